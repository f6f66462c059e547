using Quorlane.Client.Characters;
using static Quorlane.Client.Hub.CharacterSelectMode;

namespace Quorlane.Client.Hub;

// Methods that open the hub's screens for characters. Menus and other screens call them.
public sealed partial class GroundMain
{
    public void OnOpenCharcterTopList() => OnOpenCharcterSelectNormalMode();
    public void OnOpenCharcterSelectCore(CharacterSelectMode mode) => SetFrame($"menu/CharcterSelectBaseBorad?SetSelectMode={mode}");
    public void OnOpenCharcterSelectNormalMode() => OnOpenCharcterSelectCore(SelectTypeNormal);
    public void OnOpenCharcterStrengtheningTargetMode() => OnOpenCharcterSelectCore(SelectTypeCharcterStrengtheningTarget);
    public void OnOpenCharcterSelectOverLimitMode() => OnOpenCharcterSelectCore(SelectTypeCharcterOverLimitTarget);
    public void OnOpenCharcterAwakeMode() => OnOpenCharcterSelectCore(SelectTypeCharcterAwakeTarget);
    public void OnOpenCharcterSaleMenu() => OnOpenCharcterSelectCore(SelectTypeCharcterSale);
    public void OnOpenSupportLevelMode() => OnOpenCharcterSelectCore(SelectTypeSupportLevel);
    public void OnOpenClassManagementMode() => OnOpenCharcterSelectCore(SelectTypeClassManagement);
    public void OnOpenCharacterUserInfomationMode() => OnOpenCharcterSelectCore(SelectTypeUserInfomation);

    public void OnOpenCharacterScenarioDetailMode(FrameOption option) =>
        SetFrame($"menu/CharcterSelectBaseBorad?SetSelectMode={SelectTypeScenarioDetail}", option);

    public void OnOpenCharacterOverLimitMode(int uniqueId) =>
        SetFrame($"menu/CharcterSelectBaseBorad?UniqueId={uniqueId}?SetSelectMode={SelectTypeCharcterOverLimitSet}");

    public void OnOpenCharcterStrengtheningSetMode(int uniqueId) =>
        SetFrame($"menu/CharcterPowerUpSelectBaseBorad?UniqueId={uniqueId}?SetSelectMode={SelectTypeCharcterStrengtheningSet}");

    public void OnOpenCharcterSelectPartyEditMode(int prisetId, int memberId, dg.dungeon.Index dungeonIndex) =>
        SetFrame($"menu/CharcterSelectBaseBorad?PrisetId={prisetId}&MemberId={memberId}&DungeonIndex={(uint)dungeonIndex}");

    public void OnOpenCharcterPartyMenu() => SetFrame("menu/CharcterPartyEdit");
    public void OnOpenCharacterPartyMenuBackGroundNone() => SetFrame("menu/CharcterPartyEdit?bg=false");
    public void OnOldFrameMapOpenCharcterPartyMenu(uint dungeonIndex) => SetFrame($"menu/CharcterPartyEdit?dungeonIndex={dungeonIndex}");
    public void OnOpenCharacterStrMenuTop() => SetFrame("menu/CharacterStrTop");
    public void OnOpenClassManagementTopWindow() => SetFrame("menu/ClassSkillTreeTop");

    public void OnOpenCharcterDetaiBase(int uniqueId) => SetFrame($"menu/CharcterDetailBase?UniqueId={uniqueId}");

    public void OnOpenCharcterDetailWindowFromUniqueId_GroundUniqueId(int uniqueId) =>
        SetFrame($"menu/CharcterDetailBase?UniqueId={uniqueId}?oldFrameName=uniqueId");

    /// <param name="uniqIdList">The unique ids of the characters that the player can page through.</param>
    /// <param name="uniqId">The unique id of the character to show; -1 for the character in the parameter stat.</param>
    public void OnOpenCharcterDetailWindowFromUniqueId_Ground(PartyStatus stat, List<int> uniqIdList, int uniqId = -1)
    {
        int shownId = uniqId == -1 ? stat.GetUniqueId() : uniqId;
        SetFrame($"menu/CharcterDetailBase?UniqueId={shownId}?oldFrameName=charaThumbnail", With(stat, uniqIdList));
    }

    /// <summary>Opens the details of a character that the player does not own.</summary>
    public void OnOpenCharcterDetailWindowFromOtherMember(PartyStatus stat, bool gacha, bool lvlMax, bool showTerrainEffect)
    {
        string effect = gacha ? "" : $"?effect={showTerrainEffect}";
        string state = (gacha ? "gacha" : "other") + (lvlMax ? "max" : "");
        SetFrame($"menu/CharcterDetailBase?UniqueId=0{effect}?oldFrameName=charaThumbnail?viewState={state}", With(stat, null));
    }

    public void OnOpenCharacterDetailStr(int uniqueId) => SetFrame($"menu/CharcterStrengthening?UniqueId={uniqueId}");
    public void OnOpenCharacterDetailOverLimit(int uniqueId) => SetFrame($"menu/CharacterOverLimit?UniqueId={uniqueId}");
    public void OnOpenCharacterDetailWindowAwake(int uniqueId) => SetFrame($"menu/CharcterAwake?UniqueId={uniqueId}?oldFrameName=ground_awake");

    public void OnOpenCharacterDetailSenarioMission(int creatureIndex) => SetFrame($"menu/CharacterEpisode?CreatureIndex={creatureIndex}");

    /// <summary>Opens the details of a character again, when the player comes back to a screen over which these details were open.</summary>
    public void OnOpenModalCharacter(FrameOption.CharacterModalOption? option)
    {
        if (option?.Status is not { } status) return;
        if (option.Xid > 0) status.readStatusByUniqueId(option.Xid, PartyStatus.EXTRACT_TYPE.NOMARL);
        OnOpenModalCharacterCore(status, option.XidList, option.LockMarkVisible);
    }

    public void OnOpenModalCharacterCore(PartyStatus partyStatus, List<int> xidList, bool lockMarkVisible) =>
        GroundCharacterDetailBase.Open(partyStatus, new() { UniqueIds = xidList, ShowsLock = lockMarkVisible });
}
