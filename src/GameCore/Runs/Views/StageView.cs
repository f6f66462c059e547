using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the screen for the end of a stage. Long dungeons consist of several stages.</summary>
static class StageView
{
    public static KorvoDungeonStageResultViewParameter Of(Run run, Stage stage, Player player)
    {
        // Count the score as if the party had cleared the dungeon here.
        var score = new Score(run, Outcome.Clear);
        var gift = Gift.Describe(player, stage.Reward);
        int scoreWithoutBonuses = score.Parts.Sum();
        var view = new KorvoDungeonStageResultViewParameter
        {
            dungeonIndex = run.Dungeon.Key(),
            // The party has already entered the next floor.
            nextFloorIndex = Short(run.FloorNumber),
            starPoint = (byte)score.Stars,
            score64bit = score.Sum,
            scoreBase64bit = scoreWithoutBonuses,
            firstClearFlag = (byte)(IsNew(run, stage, player) ? 1 : 0),
            rewardItemIndex = gift.itemIndex,
            rewardItemCount = gift.itemCount,
            rewardItemLevel = gift.itemLevel,
            rewardVellin = gift.vellin,
            rewardCreatureIndex = gift.creatureIndex,
            rewardCreatureLevel = gift.creatureLevel,
            rewardRecipeIndex = gift.recipeIndex,
            rewardXTitleIndex = (uint)gift.xtitleIndex,
            rewardMagicRequestID = gift.magicRequestID,
            rewardGuildPoint = gift.guildPoint,
        };
        gift.itemName.CopyTo(view.rewardItemName, 0);
        gift.creatureName.CopyTo(view.rewardCreatureName, 0);
        gift.recipeName.CopyTo(view.rewardRecipeName, 0);
        gift.xtitleName.CopyTo(view.rewardXTitleName, 0);
        score.Parts.ToArray().CopyTo(view.scoreParameter, 0);
        ShowBonusPoints(view, run, score.BonusesMet, scoreWithoutBonuses);
        return view;
    }

    /// <summary>Shows how many points each bonus of the dungeon has brought. A bonus that was not met keeps 0 points.</summary>
    static void ShowBonusPoints(KorvoDungeonStageResultViewParameter view, Run run, IEnumerable<bool> bonusesMet, int scoreWithoutBonuses)
    {
        // Despite its name, scoreBonusHit holds points.
        short[] bonusPoints = view.scoreBonusHit;
        foreach (var (index, isMet) in bonusesMet.Take(bonusPoints.Length).Index())
        {
            if (!isMet) continue;
            int percentOfScore = run.Dungeon.Bonuses[index].Rate;
            bonusPoints[index] = Short(percentOfScore * scoreWithoutBonuses / 100);
        }
    }

    /// <summary>Returns whether the player has completed the stage for the first time, and so gets its reward.</summary>
    static bool IsNew(Run run, Stage stage, Player player)
    {
        var record = player.Progress.RecordOf(run.Dungeon.StoryCode());
        return record.IsReached(run.Setup.FirstFloor) && record.FloorsPassed < stage.Floors.High;
    }
}
