using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Ui.Thumbnails.CharacterThumbnail;

namespace Quorlane.Client.Characters;

/// <summary>The list where the player chooses the characters (teachers) that are used up to strengthen another one (the learner).</summary>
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
        // Fill the list. The hub calls this method whenever the screen opens, before the screen is visible.
        base.OnStartFrameFadeoutAfter(opt);
        // At its highest level, a character only learns from copies of itself. Say so, because the list hides all others.
        if (targetCharacter.IsMaxLevel()) opt.Subcaption = new XString.ID(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD__CAPTION_MERGE_TRAINER_TOP).Get();
        Learner.PartyStatus = targetCharacter;
        NameParam.ValueSet(targetCharacter);
        RarityUI.SetRarity(targetCharacter.GetRarity(), targetCharacter.RarityOffset);
    }

    private protected override CharacterSelectMode ReadPurpose(FrameOption opt) => CharacterSelectMode.SelectTypeCharcterStrengtheningSet;

    private protected override bool FitsPurpose(PartyStatus character)
    {
        // A character with the highest level can only learn from copies of itself.
        return !targetCharacter.IsMaxLevel() || character.DegenerateCreatureIndex == targetCharacter.DegenerateCreatureIndex;
    }

    private protected override TapRule RuleFor(PartyStatus character)
    {
        if ((ReasonNotToGiveAway(character) ?? ReasonNotToHelp(character)) is { } refusal) return refusal;
        bool isForLimitBreaks = character.GetCompositType() == dg.creature.CompositType.COMPOSIT_TYPE_BREAKTHROUGH;
        if (isForLimitBreaks) return TapRule.Refuse(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD__REFUSED_FOR_LIMIT);
        return TapRule.To(() => Toggle(character.GetUniqueId()));
    }

    private protected override OverlayStateType RankSignFor(PartyStatus character, TapRule rule) =>
        rule.Reason == DisableStateType.None ? RankSignOf(character, targetCharacter) : OverlayStateType.None;

    private protected override void ShowChoice()
    {
        base.ShowChoice();
        UpdateLevelUpParameter();
    }

    /// <summary>Shows the present level, experience and rank of the learner, and how they would be with the chosen teachers.</summary>
    void UpdateLevelUpParameter()
    {
        var learner = targetCharacter;
        var forecast = chosenIds.Count > 0 ? Fusion.Check(learner.GetUniqueId(), chosenIds) : null;
        const int Unchanged = 0;
        LevelUI.SetResultLevels(learner.GetLevel(), learner.GetMaxLevel(), forecast?.toLevel ?? 0, nextMax: Unchanged);
        LevelUI.SetNextLevelActive(forecast != null);
        ShowExperience(learner, forecast);
        ShowRank(learner.Rank, forecast?.toSynthRank ?? learner.Rank);
    }

    /// <param name="forecast">What the chosen teachers would change; null if none is chosen.</param>
    void ShowExperience(PartyStatus learner, KorvoSynthPartyResult? forecast)
    {
        var levelBounds = GameData.Instance.GetCreatureAttrParameterOnGround(learner.GetUniqueId()).experienceOnCurrentLevel;
        int levelStart = (int)levelBounds[0];
        int levelEnd = (int)levelBounds[1];
        ExpUI.SetExp(learner.GetExperience(), levelStart, levelEnd, learner.IsMaxLevel());
        if (forecast == null) return;
        var newLevelBounds = forecast.experienceOnToLevel;
        bool reachesMaxLevel = forecast.toLevel >= learner.GetMaxLevel();
        ExpUI.SetExpNext(forecast.toExp, newLevelBounds[0], newLevelBounds[1], reachesMaxLevel);
    }

    void ShowRank(int rank, int nextRank)
    {
        bool hasChanged = nextRank != rank;
        RankValue.Text = $"{rank}";
        RankValueNext.Object.Active = hasChanged;
        RankArrow.Active = hasChanged;
        RankValueNext.Text = $"{nextRank}";
        RankValueNext.Color = Theme.Color(nextRank >= PartyStatus.SYNTH_RANK_MAX ? "good" : "ink");
    }
}
