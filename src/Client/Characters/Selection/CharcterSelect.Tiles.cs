using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Hub.CharacterSelectMode;
using static Quorlane.Client.Ui.Thumbnails.CharacterThumbnail;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters;

// This part of the class shows a card for each character, and decides what a tap on the card does.
public partial class CharcterSelect : ScrollListBehaviour.IScrollListOwner
{
    /// <summary>What a tap on a card does, and the reason if the character cannot be chosen. Without an action, the tap does nothing.</summary>
    private protected readonly record struct TapRule(Action? Tap, DisableStateType Reason = DisableStateType.None)
    {
        /// <summary>Creates the rule for a card that does nothing when it is tapped. The card itself shows the reason.</summary>
        public static TapRule Disable(DisableStateType reason) => new(null, reason);
        public static TapRule To(Action tap) => new(tap);
        public static TapRule Nothing => default;
        /// <summary>Creates the rule for a character that cannot be chosen. The card shows no reason, so a tap opens a message with it.</summary>
        public static TapRule Refuse(MESSAGE_MD_COMMON why) => new(() => CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(why)), DisableStateType.Unknown);
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var character = (PartyStatus)item.Data!;
        var row = CharacterImageWindowPool.Create(ListController.ScrollView.Content, true);
        row.GetOrAdd<GuideMaskMarker>().MarkerName = $"Character{item.Index}";
        Fill(row.Part<CharacterThumbnail>("CharacterThumbnail"), character);
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => CharacterImageWindowPool.Release(item.Obj!);

    void Fill(CharacterThumbnail tile, PartyStatus character)
    {
        var rule = RuleFor(character);
        bool isAwayWithParty = rule.Reason == DisableStateType.Search;
        bool canBeWelcomed = isAwayWithParty && GroundDispatchUtil.IsBack(character.GetPlayingStatus());
        // Make a tap bring the character's party home if the party has finished its errand.
        if (canBeWelcomed) rule = rule with { Tap = () => GroundDispatchUtil.BringFinishedPartyHome() };
        SetTaps(tile, rule);
        tile.DisableState = rule.Reason;
        tile.OverlayState = RankSignFor(character, rule);
        tile.Checked = IsChosen(character);
        tile.UniqueIdList = listedIds;
        // A lock marks an own character that cannot be sold. Show no locks if the player chooses episodes, because he may not own the characters.
        tile.ShowLock = !ListsEpisodes;
        tile.Status = StatusSignsOf(character, rule);
        bool hasDungeon = dungeonIndex_ != dg.dungeon.Index.NONE;
        tile.ShowTerrainMatchEffect_ = hasDungeon;
        if (hasDungeon) character.SetMatchDungeon(Data.GetDungeonDataInfo(dungeonIndex_).TerrainIndex);
        tile.PartyStatus = character;
    }

    /// <summary>Whether the player chooses a character to see its episodes. The list then also contains characters that he does not own.</summary>
    bool ListsEpisodes => purpose == SelectTypeScenarioDetail;

    void SetTaps(CharacterThumbnail tile, TapRule rule)
    {
        tile.OnClick.ClearListeners();
        if (rule.Tap != null) tile.OnClick.Add(rule.Tap);
        tile.ShowDetailOnClick = purpose == SelectTypeNormal;
        tile.ShowDetailOnLongTap = !ListsEpisodes;
        bool reactsToTaps = rule.Tap != null || tile.ShowDetailOnClick;
        tile.SetButtonSound(reactsToTaps ? AppButton.SoundType.Decide : AppButton.SoundType.None);
    }

    /// <summary>Returns the signs on the card, such as the sign for a character in hospital.</summary>
    CharacterThumbnail.Stat StatusSignsOf(PartyStatus character, TapRule rule)
    {
        var signs = CharacterThumbnail.Stat.None;
        bool canBeChosen = rule.Reason == DisableStateType.None;
        // A character keeps its episodes when it awakens. They are listed under its first form.
        var firstForm = character.DegenerateCreatureIndex;
        if (character.IsCharaPublic && !ListsEpisodes) signs |= CharacterThumbnail.Stat.Public;
        if (ListsEpisodes && canBeChosen && episodes.HasNewsOf(firstForm)) signs |= CharacterThumbnail.Stat.New;
        if (character.GetPlayingStatus() == Const.PartyUnitPlayingStatus.Delivery) signs |= CharacterThumbnail.Stat.Delivery;
        if (character.IsInHospital()) signs |= CharacterThumbnail.Stat.Hospital;
        return signs;
    }

    /// <summary>Returns what a tap on the card of this character does.</summary>
    private protected virtual TapRule RuleFor(PartyStatus character)
    {
        int id = character.GetUniqueId();
        var choose = TapRule.To(() => Toggle(id));
        switch (purpose)
        {
            case SelectTypePartyEdit:
                return RuleForParty(character);
            // "Target" is the character that the player wants to strengthen.
            case SelectTypeCharcterStrengtheningTarget or SelectTypeCharcterOverLimitTarget or SelectTypeCharcterAwakeTarget:
                bool isAwayWithParty = character.IsSearch();
                return isAwayWithParty ? TapRule.Disable(DisableStateType.Search) : RuleForGrowth(character);
            // "Set" are the characters that will be used up to strengthen the target.
            case SelectTypeCharcterStrengtheningSet:
                return CanBeUsedForExperience(character) ? choose : TapRule.Nothing;
            case SelectTypeCharcterOverLimitSet:
                return ReasonNotToUseForLimitBreak(character) ?? choose;
            case SelectTypeCharcterSale:
                return ReasonNotToSell(character) ?? choose;
            case SelectTypeSupportLevel:
                return choose;
            case SelectTypeClassManagement:
                bool isInParty = character.GetUnitId() > 0;
                return isInParty ? TapRule.Nothing : choose;
            case SelectTypeUserInfomation:
                bool isOnlyMaterial = character.GetCompositType() != COMPOSIT_TYPE_NORMAL;
                return isOnlyMaterial ? TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_MATERIAL) : TapRule.To(() => GroundMain.Back(id));
            case SelectTypeScenarioDetail:
                return RuleForEpisodes(character);
            default:
                return TapRule.Nothing;
        }
    }

    /// <summary>Returns whether the player can use up this character, so that the target character gains experience.</summary>
    bool CanBeUsedForExperience(PartyStatus character)
    {
        bool mustStay = ReasonNotToGiveAway(character) != null || character.Lock;
        bool isTarget = character.GetUniqueId() == targetCharacter.GetUniqueId();
        bool isOnlyForLimitBreaks = character.GetCompositType() == COMPOSIT_TYPE_BREAKTHROUGH;
        return !mustStay && !isTarget && !isOnlyForLimitBreaks;
    }

    /// <summary>Returns why this character cannot be used up for a limit break of the target; null if it can.</summary>
    TapRule? ReasonNotToUseForLimitBreak(PartyStatus character)
    {
        if ((ReasonNotToGiveAway(character) ?? ReasonNotToHelp(character)) is { } refusal) return refusal;
        bool isOnlyForExperience = character.GetCompositType() == COMPOSIT_TYPE_EXPERIENCE;
        return isOnlyForExperience ? TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_FOR_MERGE) : null;
    }

    /// <summary>Returns a rule that tells why the player cannot sell this character; null if he can.</summary>
    static TapRule? ReasonNotToSell(PartyStatus character)
    {
        if (ReasonNotToGiveAway(character) is { } refusal) return refusal;
        return character.Lock ? TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_LOCKED) : null;
    }

    /// <summary>Returns what a tap does when the player is choosing a character to read its episodes.</summary>
    static TapRule RuleForEpisodes(PartyStatus character)
    {
        bool isOwned = Data.GetPartyWarehouse().Contains(character);
        if (!isOwned) return TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_STRANGER);
        return TapRule.To(() => GroundMain.Instance?.OnOpenCharacterDetailSenarioMission((int)character.GetCreatureIndex()));
    }

    /// <summary>Returns what a tap does when the player is choosing a character to strengthen, and this character is at home.</summary>
    TapRule RuleForGrowth(PartyStatus character)
    {
        int id = character.GetUniqueId();
        switch (purpose)
        {
            case SelectTypeCharcterStrengtheningTarget:
                return TapRule.To(() => GroundMain.Instance?.OnOpenCharacterDetailStr(id));
            case SelectTypeCharcterOverLimitTarget:
                if (!character.IsMaxLevel()) return TapRule.Disable(DisableStateType.LevelShortage);
                return TapRule.To(() => GroundMain.Instance?.OnOpenCharacterDetailOverLimit(id));
            default:
                // "Impossible" stands for characters in hospital.
                if (character.IsInHospital()) return TapRule.Disable(DisableStateType.Impossible);
                return TapRule.To(() => GroundMain.Instance?.OnOpenCharacterDetailWindowAwake(id));
        }
    }

    /// <summary>Returns a rule that disables the card if the player cannot give this character away; null if he can.</summary>
    private protected static TapRule? ReasonNotToGiveAway(PartyStatus character)
    {
        // Find out why the character must stay with the player. The card shows the reason as a text.
        DisableStateType? reason = Data.GetTie(character.GetUniqueId()) switch
        {
            CharacterTie.Away => DisableStateType.Search,
            CharacterTie.Hospital => DisableStateType.Impossible,
            CharacterTie.Party => DisableStateType.Organization,
            CharacterTie.Lent => DisableStateType.Public,
            _ => null,
        };
        return reason == null ? null : TapRule.Disable(reason.Value);
    }

    /// <summary>Returns why the player cannot use up a character in order to strengthen the target; null if he can.</summary>
    private protected TapRule? ReasonNotToHelp(PartyStatus character)
    {
        if (character.GetUniqueId() == targetCharacter.GetUniqueId()) return TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_SELF);
        return character.Lock ? TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_LOCKED) : null;
    }

    /// <summary>Returns the mark that shows whether the target character gains a rank if the player uses up this character for it.</summary>
    private protected virtual OverlayStateType RankSignFor(PartyStatus character, TapRule rule)
    {
        bool canHelpToGrow = purpose == SelectTypeCharcterOverLimitSet && rule.Reason == DisableStateType.None;
        return canHelpToGrow ? RankSignOf(character, targetCharacter) : OverlayStateType.None;
    }
}
