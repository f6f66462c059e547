/*
 * Shows the score, bonuses and first-clear reward of one stage, then lets the run go on. Open
 * starts StartResult, which plays the animations in Show and then enables the Next button. That
 * button or the back key shrinks the panel and closes the dialog, and only then does Open send the
 * answer to the game core. The animations share one pace, which Hurry acts on.
 */
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The dialog with the result of a stage, which is a part of a long dungeon.</summary>
public sealed class DungeonStageResultManager : Modal
{
    const float StartX = 1080, SlideDelay = 0.3f, SlideTime = 0.3f, ShrinkTime = 0.1f;

    /// <summary>Tells the game core which part of the client sends the answer.</summary>
    const int SenderOfAnswer = 195;
    readonly ResultPace pace = new();

    public SceneObject Panel { get; set; } = null!;
    public ResultPlace Place { get; set; } = null!;
    public ResultScore Score { get; set; } = null!;
    public SceneObject Next { get; set; } = null!;

    /// <summary>Shows the result of a stage. The run goes on afterwards, even if an error has occurred.</summary>
    public static void Open(KorvoDungeonStageResultViewParameter stage) =>
        Open<DungeonStageResultManager>("result/Stage", screen => screen.Run(screen.StartResult(stage))).Finally(() => GameData.AnswerYesNo(true, SenderOfAnswer));

    public void Hurry() => pace.Hurry();

    public void OnClickNextButton()
    {
        // Next also serves as the guard: a press does nothing before it is active, and a second
        // press while the panel shrinks cannot start another close.
        if (!Next.Active) return;
        Next.Active = false;
        Panel.ScaleTo(0, ShrinkTime, Ease.OutCubic).AtEnd(Close);
    }

    public override void OnModalBackKeyPushed() => OnClickNextButton();

    async Routine StartResult(KorvoDungeonStageResultViewParameter stage)
    {
        // An error in the animations is only logged, so that Next still appears and the player can
        // leave the dialog. A stopped routine passes through and skips the lines below.
        try { await Show(stage); }
        catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("The results of the stage cannot be shown", error); }
        Next.Active = true;
        // Next has to be active by now, or this call would return without closing.
        if (GameData.Instance.IsAgingMode()) OnClickNextButton();
    }

    async Routine Show(KorvoDungeonStageResultViewParameter stage)
    {
        var dungeon = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)stage.dungeonIndex);
        Place.Show(dungeon, GameData.Instance.viewData_.floor);
        // scoreBonusHit contains the points for each condition that the party has met, and 0 for the others.
        var bonusPoints = stage.scoreBonusHit.Take(Score.Rows.Length);
        // Take keeps the first entries, so the index still fits the condition, and there are never
        // more rows than Score can show.
        var rows = bonusPoints.Select((points, index) => (ConditionOf(index), $"+{points:N0}"));
        Score.Prepare(neededScores: dungeon.MinScore, wonDiamonds: stage.starPoint, [.. rows]);
        Panel.MoveXTo(0, SlideTime, Ease.InOutCubic).From(StartX).After(SlideDelay);
        // Waits 0.6 seconds, the delay and the slide together, so that the rows start when the
        // panel has arrived.
        await pace.WaitSeconds(SlideDelay + SlideTime);
        await Score.ShowRows(pace);
        await Score.ShowBonuses(stage.scoreBonusHit, pace);
        await pace.Count(Score.Points, stage.score64bit);
        while (Score.AreDiamondsDropping) await Wait.NextFrame;
        if (stage.firstClearFlag != 0) await ShowGift(GiftOf(stage));

        string ConditionOf(int bonusIndex) => KorvoV8.GetStringByKorvoCharArray(dungeon.BonusData.str, bonusIndex);
    }

    static async Routine ShowGift(KorvoGiftRewardResult gift)
    {
        // A first clear may bring nothing, and then no dialog opens.
        if (!RunReward.HasAny(gift)) return;
        string message = Words.Of(CHECKPOINT_RESULT__CAPTION_DIVU_REWARD_GET) + "\n" + Words.Of(CHECKPOINT_RESULT__TEXT_SUPPLEMENTARY);
        await DialogRewardGet.Open(new(gift, Words.Of(CHECKPOINT_RESULT__TEXT_DIVU_REWARD_GET)), message);
    }

    static KorvoGiftRewardResult GiftOf(KorvoDungeonStageResultViewParameter stage)
    {
        // Rebuilds the stage's separate reward fields as one gift, the form that the reward dialog
        // takes. Guild points are capped at the range of a short: 40000 becomes 32767 instead of
        // wrapping to a negative number.
        var gift = new KorvoGiftRewardResult
        {
            itemIndex = stage.rewardItemIndex, itemCount = stage.rewardItemCount, vellin = stage.rewardVellin, magicRequestID = stage.rewardMagicRequestID,
            creatureIndex = stage.rewardCreatureIndex, creatureLevel = stage.rewardCreatureLevel, creatureCount = 1, recipeIndex = stage.rewardRecipeIndex,
            xtitleIndex = (int)stage.rewardXTitleIndex, guildPoint = short.CreateSaturating(stage.rewardGuildPoint),
        };
        // CopyTo fills the gift's existing buffers, which must be at least as long as the names.
        stage.rewardRecipeName.CopyTo(gift.recipeName, 0);
        stage.rewardXTitleName.CopyTo(gift.xtitleName, 0);
        return gift;
    }
}
