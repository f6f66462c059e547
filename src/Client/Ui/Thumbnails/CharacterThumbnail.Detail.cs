using Quorlane.Client.Characters;
using Quorlane.Client.Hub;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>A tap or a long tap tells everything about the character.</summary>
public sealed partial class CharacterThumbnail
{
    Action? finishAction;

    /// <summary>The detail leads on through the current party.</summary>
    public bool EnablePartyMode { get; set; }
    /// <summary>The characters through which the detail leads on.</summary>
    [NotAuthored] public List<int>? UniqueIdList { get; set; }
    /// <summary>Icons of the same list. What the player changes in the detail shows on all of them.</summary>
    [NotAuthored] public List<CharacterThumbnail>? CharacterThumbnailList { get; set; }

    /// <summary>The detail offers to lock the character.</summary>
    public bool ShowDetaiModelLockMark { get; set; } = true;
    /// <summary>The detail shows the character as it can become.</summary>
    public bool isLevelMax_ { get; set; }

    /// <summary>In the hub, a character that is not the player's opens as a screen of its own. Dialogs do without, since they would stay over it.</summary>
    public bool ShowTypeFrameBaseMode { get; set; } = true;
    /// <summary>The character comes from a lottery.</summary>
    public bool isGacha_ { get; set; }
    public bool ShowTerrainMatchEffectDetailFriend_ { get; set; }

    /// <summary>What the screen does once the detail is closed.</summary>
    public void SetFinishAction(Action? action) => finishAction = action;

    protected override void OpenDetail()
    {
        var who = PartyStatus!;
        if (EnablePartyMode) OnOpenModalCharacter(who, IdsOfParty());
        else if (who.GetUniqueId() > 0) OnOpenModalCharacter(who, UniqueIdList);
        else if (ShowTypeFrameBaseMode && GroundMain.Instance is { } hub && !ScreenLocker.IsModaled)
            hub.OnOpenCharcterDetailWindowFromOtherMember(who, isGacha_, isLevelMax_, ShowTerrainMatchEffectDetailFriend_);
        else OnOpenModalCharacter(who, null);
    }

    public void OnOpenModalCharacter(PartyStatus who, List<int>? uniqueIds)
    {
        if (GroundCharacterDetailBase.IsOpen) return;
        GroundCharacterDetailBase.Open(who, new()
        {
            UniqueIds = uniqueIds, ShowsLock = ShowDetaiModelLockMark, ShowsTerrain = ShowTerrainMatchEffect_, IsLevelMax = isLevelMax_,
            IsGuest = Status == Stat.Guest, StopsWorld = !GameData.Instance.IsGround(),
        }).Done(_ =>
        {
            foreach (var icon in CharacterThumbnailList ?? [this])
                if (icon.IsAlive) icon.ReadAgain();
            finishAction?.Invoke();
        });
    }

    /// <summary>A save may have put another object into the roster, which the detail then changed instead of this one.</summary>
    void ReadAgain()
    {
        if (PartyStatus is { Guest: false } who && who.GetUniqueId() > 0 && GameData.Instance.IsGround()) who.readStatusByUniqueIdOfBase(who.GetUniqueId());
        Redraw();
    }

    static List<int>? IdsOfParty() => GameData.Instance.GetPartyUnitCurrent()?.GetMemberPartyList(false)
        .Where(member => member.IsCharacterEnable() && member.GetUniqueId() > 0).Select(member => member.GetUniqueId()).ToList();
}
