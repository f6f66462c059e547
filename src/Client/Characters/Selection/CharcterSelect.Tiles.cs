using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Hub.CharacterSelectMode;
using static Quorlane.Client.Ui.Thumbnails.CharacterThumbnail;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters;

// A card for each character, and what a tap on it does.
public partial class CharcterSelect : ScrollListBehaviour.IScrollListOwner
{
    /// <summary>What a tap does. With neither a deed nor a reason nothing happens.</summary>
    private protected readonly record struct TapRule(Action? Tap, DisableStateType Reason = DisableStateType.None)
    {
        public static implicit operator TapRule(DisableStateType reason) => new(null, reason);
        public static TapRule To(Action tap) => new(tap);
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
        tile.OnClick.ClearListeners();
        if (rule.Tap != null) tile.OnClick.Add(rule.Tap);
        tile.ShowDetailOnClick = characterSelectMode_ == SelectTypeNormal;
        tile.ShowDetailOnLongTap = !isEpisode;
        tile.SetButtonSound(rule.Tap != null || tile.ShowDetailOnClick ? AppButton.SoundType.Decide : AppButton.SoundType.None);
        (tile.DisableState, tile.OverlayState, tile.Checked) = (rule.Reason, OverlayFor(who, rule), IsPicked(who));
        (tile.UniqueIdList, tile.ShowLock, tile.ShowTerrainMatchEffect_) = (detailDesignatedList_, !isEpisode, dungeonIndex_ != dg.dungeon.Index.NONE);
        tile.Status = (who.IsCharaPublic && !isEpisode ? CharacterThumbnail.Stat.Public : CharacterThumbnail.Stat.None)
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
                return ReasonToKeep(who) ?? (who.Lock || isBase || type == COMPOSIT_TYPE_EXPERIENCE ? DisableStateType.Unknown : toggle);
            case SelectTypeCharcterAwakeTarget:
                return who.IsSearch() ? DisableStateType.Search : who.IsInHospital() ? DisableStateType.Impossible
                    : TapRule.To(() => GroundMain.Instance?.OnOpenCharacterDetailWindowAwake(id));
            case SelectTypeCharcterSale:
                return ReasonToKeep(who) ?? (who.Lock ? DisableStateType.Unknown : toggle);
            case SelectTypeSupportLevel:
                return toggle;
            case SelectTypeClassManagement:
                return isInParty ? default : toggle;
            case SelectTypeUserInfomation:
                return type != COMPOSIT_TYPE_NORMAL ? DisableStateType.Unknown : TapRule.To(() => GroundMain.Back(id));
            case SelectTypeScenarioDetail:
                return Data.GetPartyWarehouse().Contains(who)
                    ? TapRule.To(() => GroundMain.Instance?.OnOpenCharacterDetailSenarioMission((int)who.GetCreatureIndex())) : DisableStateType.Unknown;
            default:
                return default;
        }
    }

    /// <summary>Why nobody can part with somebody.</summary>
    private protected static TapRule? ReasonToKeep(PartyStatus who) => Data.GetTie(who.GetUniqueId()) switch
    {
        CharacterTie.Away => DisableStateType.Search,
        CharacterTie.Hospital => DisableStateType.Impossible,
        CharacterTie.Party => DisableStateType.Organization,
        CharacterTie.Lent => DisableStateType.Public,
        _ => null,
    };

    /// <summary>Tells which materials would also raise the rank.</summary>
    private protected virtual OverlayStateType OverlayFor(PartyStatus who, TapRule rule) =>
        characterSelectMode_ == SelectTypeCharcterOverLimitSet && rule.Tap != null ? RankSignOf(who, choosingStatus_) : OverlayStateType.None;
}
