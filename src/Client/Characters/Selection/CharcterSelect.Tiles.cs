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
        /// <summary>Creates a rule without an action, for a reason that the card itself shows.</summary>
        public static implicit operator TapRule(DisableStateType reason) => new(null, reason);
        public static TapRule To(Action tap) => new(tap);
        /// <summary>Creates a rule for a reason that the card cannot show. A tap opens a message with the reason.</summary>
        public static TapRule Refuse(MESSAGE_MD_COMMON why) => new(() => CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(why)), DisableStateType.Unknown);
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var who = (PartyStatus)item.Data!;
        var row = CharacterImageWindowPool.Create(ListController.ScrollView.Content, true);
        row.GetOrAdd<GuideMaskMarker>().MarkerName = $"Character{item.Index}";
        Fill(row.Part<CharacterThumbnail>("CharacterThumbnail"), who);
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => CharacterImageWindowPool.Release(item.Obj!);

    void Fill(CharacterThumbnail tile, PartyStatus who)
    {
        bool isEpisode = characterSelectMode_ == SelectTypeScenarioDetail;
        var rule = RuleFor(who);
        // If the character has finished an errand, a tap welcomes it home.
        if (rule.Reason == DisableStateType.Search && GroundDispatchUtil.IsBack(who.GetPlayingStatus())) rule = rule with { Tap = () => GroundDispatchUtil.WelcomeWhoIsBack() };
        tile.OnClick.ClearListeners();
        if (rule.Tap != null) tile.OnClick.Add(rule.Tap);
        tile.ShowDetailOnClick = characterSelectMode_ == SelectTypeNormal;
        tile.ShowDetailOnLongTap = !isEpisode;
        tile.SetButtonSound(rule.Tap != null || tile.ShowDetailOnClick ? AppButton.SoundType.Decide : AppButton.SoundType.None);
        tile.DisableState = rule.Reason;
        tile.OverlayState = OverlayFor(who, rule);
        tile.Checked = IsPicked(who);
        tile.UniqueIdList = detailDesignatedList_;
        tile.ShowLock = !isEpisode;
        tile.ShowTerrainMatchEffect_ = dungeonIndex_ != dg.dungeon.Index.NONE;
        tile.Status = (who.IsCharaPublic && !isEpisode ? CharacterThumbnail.Stat.Public : CharacterThumbnail.Stat.None)
            | (isEpisode && rule.Reason == DisableStateType.None && episodes.HasNewsOf(who.DegenerateCreatureIndex) ? CharacterThumbnail.Stat.New : CharacterThumbnail.Stat.None)
            | (who.GetPlayingStatus() == Const.PartyUnitPlayingStatus.Delivery ? CharacterThumbnail.Stat.Delivery : CharacterThumbnail.Stat.None)
            | (who.IsInHospital() ? CharacterThumbnail.Stat.Hospital : CharacterThumbnail.Stat.None);
        if (dungeonIndex_ != dg.dungeon.Index.NONE) who.SetMatchDungeon(Data.GetDungeonDataInfo(dungeonIndex_).TerrainIndex);
        tile.PartyStatus = who;
    }

    private protected virtual TapRule RuleFor(PartyStatus who)
    {
        int id = who.GetUniqueId();
        var type = who.GetCompositType();
        bool isInParty = who.GetUnitId() > 0, isBase = id == choosingStatus_.GetUniqueId();
        var toggle = TapRule.To(() => Toggle(id));
        switch (characterSelectMode_)
        {
            case SelectTypePartyEdit:
                return RuleForParty(who);
            case SelectTypeCharcterStrengtheningTarget:
                return who.IsSearch() ? DisableStateType.Search : TapRule.To(() => GroundMain.Instance?.OnOpenCharacterDetailStr(id));
            case SelectTypeCharcterStrengtheningSet:
                return ReasonToKeep(who) != null || who.Lock || isBase || type == COMPOSIT_TYPE_BREAKTHROUGH ? default : toggle;
            case SelectTypeCharcterOverLimitTarget:
                return who.IsSearch() ? DisableStateType.Search
                    : who.IsMaxLevel() ? TapRule.To(() => GroundMain.Instance?.OnOpenCharacterDetailOverLimit(id)) : DisableStateType.LevelShortage;
            case SelectTypeCharcterOverLimitSet:
                return ReasonToKeep(who) ?? ReasonNotToHelp(who)
                    ?? (type == COMPOSIT_TYPE_EXPERIENCE ? TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_FOR_MERGE) : toggle);
            case SelectTypeCharcterAwakeTarget:
                return who.IsSearch() ? DisableStateType.Search : who.IsInHospital() ? DisableStateType.Impossible
                    : TapRule.To(() => GroundMain.Instance?.OnOpenCharacterDetailWindowAwake(id));
            case SelectTypeCharcterSale:
                return ReasonToKeep(who) ?? (who.Lock ? TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_LOCKED) : toggle);
            case SelectTypeSupportLevel:
                return toggle;
            case SelectTypeClassManagement:
                return isInParty ? default : toggle;
            case SelectTypeUserInfomation:
                return type != COMPOSIT_TYPE_NORMAL ? TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_MATERIAL) : TapRule.To(() => GroundMain.Back(id));
            case SelectTypeScenarioDetail:
                return Data.GetPartyWarehouse().Contains(who)
                    ? TapRule.To(() => GroundMain.Instance?.OnOpenCharacterDetailSenarioMission((int)who.GetCreatureIndex()))
                    : TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_STRANGER);
            default:
                return default;
        }
    }

    /// <summary>Returns why the player cannot give this character away; null if he can.</summary>
    private protected static TapRule? ReasonToKeep(PartyStatus who) => Data.GetTie(who.GetUniqueId()) switch
    {
        CharacterTie.Away => DisableStateType.Search,
        CharacterTie.Hospital => DisableStateType.Impossible,
        CharacterTie.Party => DisableStateType.Organization,
        CharacterTie.Lent => DisableStateType.Public,
        _ => null,
    };

    /// <summary>Returns why a character cannot help the chosen one to grow; null if it can.</summary>
    private protected TapRule? ReasonNotToHelp(PartyStatus who) =>
        who.GetUniqueId() == choosingStatus_.GetUniqueId() ? TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_SELF)
        : who.Lock ? TapRule.Refuse(CHARCTER_SELECT_BASE_BORAD__REFUSED_LOCKED) : null;

    /// <summary>Returns the mark that tells whether this character would also raise the rank of the one that grows.</summary>
    private protected virtual OverlayStateType OverlayFor(PartyStatus who, TapRule rule) =>
        characterSelectMode_ == SelectTypeCharcterOverLimitSet && rule.Reason == DisableStateType.None ? RankSignOf(who, choosingStatus_) : OverlayStateType.None;
}
