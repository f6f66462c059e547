using Quorlane.Client.Characters;
using Quorlane.Client.Hub;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>This part of the class opens the detail window of the character, after a tap or a long tap.</summary>
public sealed partial class CharacterThumbnail
{
    Action? finishAction;

    /// <summary>Whether the player can switch to the other members of the current party in the detail window.</summary>
    public bool EnablePartyMode { get; set; }
    /// <summary>The ids of the characters to which the player can switch in the detail window.</summary>
    [NotAuthored] public List<int>? UniqueIdList { get; set; }
    /// <summary>
    /// All icons on the screen, including this one. They are redrawn when the detail window closes, because the player may have changed their characters there.
    /// If null, only this icon is redrawn.
    /// </summary>
    [NotAuthored] public List<CharacterThumbnail>? CharacterThumbnailList { get; set; }

    /// <summary>Whether the player can lock the character in the detail window.</summary>
    public bool ShowDetaiModelLockMark { get; set; } = true;
    /// <summary>Whether the detail window says that it shows the character at its highest level. The caller must pass the character with this level.</summary>
    public bool isLevelMax_ { get; set; }

    /// <summary>
    /// Whether the details of another player's character open as a screen of the hub. Icons in dialogs set this to false, because the dialog would cover this
    /// screen. They open a window instead.
    /// </summary>
    public bool ShowTypeFrameBaseMode { get; set; } = true;
    /// <summary>Whether the character is shown as a prize of a lottery.</summary>
    public bool isGacha_ { get; set; }
    public bool ShowTerrainMatchEffectDetailFriend_ { get; set; }

    /// <summary>Sets the action that is called when the detail window has closed.</summary>
    public void SetFinishAction(Action? action) => finishAction = action;

    protected override void OpenDetail()
    {
        var who = PartyStatus!;
        bool belongsToPlayer = who.GetUniqueId() > 0;
        if (CanSwitchToParty) OnOpenModalCharacter(who, uniqueIds: IdsOfParty());
        else if (belongsToPlayer) OnOpenModalCharacter(who, uniqueIds: UniqueIdList);
        else if (CanOpenScreen) GroundMain.Instance!.OnOpenCharcterDetailWindowFromOtherMember(who, isGacha_, isLevelMax_, ShowTerrainMatchEffectDetailFriend_);
        else OnOpenModalCharacter(who, uniqueIds: null);
    }

    bool CanSwitchToParty => EnablePartyMode;
    /// <summary>Whether the details can open as a screen of the hub. An open dialog or other modal would cover this screen.</summary>
    bool CanOpenScreen => ShowTypeFrameBaseMode && GroundMain.Instance != null && !ScreenLocker.IsModaled;

    public void OnOpenModalCharacter(PartyStatus who, List<int>? uniqueIds)
    {
        if (GroundCharacterDetailBase.IsOpen) return;
        GroundCharacterDetailBase.Open(who, new()
        {
            UniqueIds = uniqueIds, ShowsLock = ShowDetaiModelLockMark, ShowsTerrainGlow = ShowTerrainMatchEffect_, IsLevelMax = isLevelMax_,
            IsGuest = Status == Stat.Guest, IsInDungeon = !GameData.Instance.IsGround(),
        }).Done(_ => UpdateIcons());

        void UpdateIcons()
        {
            foreach (var icon in CharacterThumbnailList ?? [this])
                if (icon.IsAlive) icon.ReadAgain();
            finishAction?.Invoke();
        }
    }

    /// <summary>
    /// Reads the character's data again and redraws the icon. The game creates new objects when it saves, so this icon may still hold an old object with the
    /// values from before the change.
    /// </summary>
    void ReadAgain()
    {
        if (PartyStatus is { Guest: false } who)
        {
            int id = who.GetUniqueId();
            // IsGround means that the player is in the hub.
            if (id > 0 && GameData.Instance.IsGround()) who.readStatusByUniqueIdOfBase(id);
        }
        Redraw();
    }

    static List<int>? IdsOfParty() => GameData.Instance.GetPartyUnitCurrent()?.GetMemberPartyList(false)
        .Where(member => member.IsCharacterEnable() && member.GetUniqueId() > 0).Select(member => member.GetUniqueId()).ToList();
}
