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
    /// <summary>All icons on the screen, which are redrawn when the detail window closes; null to redraw only this icon.</summary>
    [NotAuthored] public List<CharacterThumbnail>? CharacterThumbnailList { get; set; }

    /// <summary>Whether the player can lock the character in the detail window.</summary>
    public bool ShowDetaiModelLockMark { get; set; } = true;
    /// <summary>Whether the detail window says "highest level". This only adds the text, and does not change the level of the shown character.</summary>
    public bool isLevelMax_ { get; set; }

    /// <summary>Whether another player's character opens as a screen of the hub. False in dialogs, because they would cover it.</summary>
    public bool ShowTypeFrameBaseMode { get; set; } = true;
    /// <summary>Whether the character is shown as a prize of a lottery.</summary>
    public bool isGacha_ { get; set; }
    public bool ShowTerrainMatchEffectDetailFriend_ { get; set; }

    /// <summary>Sets the action that is called when the detail window has closed.</summary>
    public void SetFinishAction(Action? action) => finishAction = action;

    protected override void OpenDetail()
    {
        var character = PartyStatus!;
        bool belongsToPlayer = character.GetUniqueId() > 0;
        // The detail window shows this character. There, the player can also switch to the characters with the ids in idsToBrowse.
        if (EnablePartyMode) OnOpenModalCharacter(character, idsToBrowse: IdsOfParty());
        else if (belongsToPlayer) OnOpenModalCharacter(character, idsToBrowse: UniqueIdList);
        // Show another player's character in a screen of the hub if possible, and otherwise in a window over the current screen.
        else if (CanOpenScreen)
        {
            // The terrain icon glows if the character fits the terrain of the chosen dungeon.
            bool doesTerrainGlow = ShowTerrainMatchEffectDetailFriend_;
            GroundMain.Instance!.OnOpenCharcterDetailWindowFromOtherMember(character, gacha: isGacha_, lvlMax: isLevelMax_, showTerrainEffect: doesTerrainGlow);
        }
        else OnOpenModalCharacter(character, idsToBrowse: null);
    }

    /// <summary>Whether the details can open as a screen of the hub. An open dialog or other modal would cover this screen.</summary>
    bool CanOpenScreen => ShowTypeFrameBaseMode && GroundMain.Instance != null && !ScreenLocker.IsModaled;

    /// <param name="idsToBrowse">The ids of the characters to which the player can switch in the detail window; null for none.</param>
    public void OnOpenModalCharacter(PartyStatus who, List<int>? idsToBrowse)
    {
        if (GroundCharacterDetailBase.IsOpen) return;
        GroundCharacterDetailBase.Open(who, new()
        {
            UniqueIds = idsToBrowse, ShowsLock = ShowDetaiModelLockMark, ShowsTerrainGlow = ShowTerrainMatchEffect_, IsLevelMax = isLevelMax_,
            IsGuest = Status == Stat.Guest, IsInDungeon = !GameData.Instance.IsGround(),
        }).Done(_ => UpdateIcons());

        void UpdateIcons()
        {
            foreach (var icon in CharacterThumbnailList ?? [this])
                if (icon.IsAlive) icon.ReadAgain();
            finishAction?.Invoke();
        }
    }

    /// <summary>Reads the character's data again and redraws the icon. After saving, this icon may still hold the old data.</summary>
    void ReadAgain()
    {
        if (PartyStatus is { Guest: false } who)
        {
            int id = who.GetUniqueId();
            bool isInHub = GameData.Instance.IsGround();
            // This method reads the values that the character has in the hub, and not those in a dungeon.
            if (id > 0 && isInHub) who.readStatusByUniqueIdOfBase(id);
        }
        Redraw();
    }

    static List<int>? IdsOfParty() => GameData.Instance.GetPartyUnitCurrent()?.GetMemberPartyList(false)
        .Where(member => member.IsCharacterEnable() && member.GetUniqueId() > 0).Select(member => member.GetUniqueId()).ToList();
}
