using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Ui.Thumbnails.CharacterThumbnail;

namespace Quorlane.Client.Characters;

/// <summary>The list where the player chooses the teachers of a character. Above the list, it shows what the character would learn from them.</summary>
public sealed class CharcterPowerupSelect : CharcterSelect
{
    public CharacterThumbnail Learner { get; set; } = null!;
    public GrouhdCharacterNameParam NameParam { get; set; } = null!;
    public LevelResultUI LevelUI { get; set; } = null!;
    public BaseExpUI ExpUI { get; set; } = null!;
    public RarityUI RarityUI { get; set; } = null!;
    public Label RankValue { get; set; } = null!;
    public SceneObject RankArrow { get; set; } = null!;
    public Label RankValueNext { get; set; } = null!;

    public override void OnStartFrame(FrameOption opt)
    {
        base.OnStartFrame(opt);
        opt.Background = FrameBackgroundType.Character;
        opt.InfoButtonEntry = "talkhelp_strength_chara";
    }

    public override void OnStartFrameFadeoutAfter(FrameOption opt)
    {
        base.OnStartFrameFadeoutAfter(opt);
        // A character at its highest level can only learn from its own kind. Say so, because the list hides all others.
        if (choosingStatus_.IsMaxLevel()) opt.Subcaption = new XString.ID(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD__CAPTION_MERGE_TRAINER_TOP).Get();
        Learner.PartyStatus = choosingStatus_;
        NameParam.ValueSet(choosingStatus_);
        RarityUI.SetRarity(choosingStatus_.GetRarity(), choosingStatus_.RarityOffset);
    }

    private protected override CharacterSelectMode ReadMode(FrameOption opt) => CharacterSelectMode.SelectTypeCharcterStrengtheningSet;

    private protected override bool BelongsHere(PartyStatus who) => !choosingStatus_.IsMaxLevel() || who.DegenerateCreatureIndex == choosingStatus_.DegenerateCreatureIndex;

    private protected override TapRule RuleFor(PartyStatus who) => ReasonToKeep(who) ?? ReasonNotToHelp(who)
        ?? (who.GetCompositType() == dg.creature.CompositType.COMPOSIT_TYPE_BREAKTHROUGH
            ? TapRule.Refuse(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD__REFUSED_FOR_LIMIT) : TapRule.To(() => Toggle(who.GetUniqueId())));

    private protected override OverlayStateType OverlayFor(PartyStatus who, TapRule rule) =>
        rule.Reason == DisableStateType.None ? RankSignOf(who, choosingStatus_) : OverlayStateType.None;

    private protected override void ShowPicks()
    {
        base.ShowPicks();
        UpdateLevelUpParameter();
    }

    /// <summary>Shows the present level, experience and rank of the learner, and how they would be with the chosen teachers.</summary>
    void UpdateLevelUpParameter()
    {
        var now = choosingStatus_;
        var result = selectMemberList_.Count > 0 ? Fusion.Check(choosingStatus_.GetUniqueId(), selectMemberList_) : null;
        int[] bounds = [.. GameData.Instance.GetCreatureAttrParameterOnGround(now.GetUniqueId()).experienceOnCurrentLevel.Select(edge => (int)edge)];
        LevelUI.SetResultLevels(now.GetLevel(), now.GetMaxLevel(), result?.toLevel ?? 0, 0);
        LevelUI.SetNextLevelActive(result != null);
        ExpUI.SetExp(now.GetExperience(), bounds[0], bounds[1], now.IsMaxLevel());
        if (result != null) ExpUI.SetExpNext(result.toExp, result.experienceOnToLevel[0], result.experienceOnToLevel[1], result.toLevel >= now.GetMaxLevel());
        int rank = result?.toSynthRank ?? now.Rank;
        RankValue.Text = $"{now.Rank}";
        RankArrow.Active = RankValueNext.Object.Active = rank != now.Rank;
        RankValueNext.Text = $"{rank}";
        RankValueNext.Color = Theme.Color(rank >= PartyStatus.SYNTH_RANK_MAX ? "good" : "ink");
    }
}
