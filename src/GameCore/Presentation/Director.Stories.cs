using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

// Plays scenes of the story in a run. Only the client knows which scenes are due and which the player has seen. So the client is asked on every occasion, also
// when a saved run continues.
sealed partial class Director
{
    /// <summary>The client answers this if the story has no scene for the occasion.</summary>
    const int NoScene = 0;
    /// <summary>The client answers this after the player has seen a scene of the story to its end.</summary>
    const int SceneOver = 1;

    /// <summary>How many bosses had been defeated when the last victory scene was requested from the client.</summary>
    int defeatsTold;
    /// <summary>Whether a scene of the story has left the screen black.</summary>
    bool isScreenBlack;

    /// <summary>Plays the scenes of the story that belong to a new floor, while the screen is still black.</summary>
    /// <param name="comesFromOtherFloor">Whether the party comes from another floor. False if the run has just been started or continued.</param>
    IEnumerable<Pause> PlayArrivalScenes(Run run, bool comesFromOtherFloor)
    {
        if (!comesFromOtherFloor)
            foreach (var pause in PlayStoryScene(run, EntryOccasion(run))) yield return pause;
        foreach (var pause in PlayStoryScene(run, "floor_start")) yield return pause;
        // In a continued run, the party may already have met the boss. Request the scene for this again, because the player may have closed the game during it.
        if (introducedBosses.Count > 0)
            foreach (var pause in PlayStoryScene(run, "appear_boss")) yield return pause;
        foreach (var pause in PlayVictoryScene(run)) yield return pause;
        foreach (var pause in PlayEndScene(run)) yield return pause;
        isScreenBlack = false;
        IgnoreFinger();
    }

    /// <summary>Returns the story's name for how the party has come into the dungeon: after a rescue, through a portal, or through the entrance.</summary>
    static string EntryOccasion(Run run)
    {
        if (run.Tally.Rescues > 0) return "enter_rescued";
        return run.Setup.FirstFloor > 1 ? "enter_portal" : "enter_dungeon";
    }

    /// <summary>If the party has just defeated a boss, plays the scene for this victory.</summary>
    IEnumerable<Pause> PlayVictoryScene(Run run)
    {
        if (run.Tally.BossesDefeated <= defeatsTold) return [];
        defeatsTold = run.Tally.BossesDefeated;
        return PlayStoryScene(run, "kill_boss");
    }

    /// <summary>
    /// Plays the scene for the end of the run. This must come before the player's data changes, because the story may then already be in its next chapter.
    /// </summary>
    IEnumerable<Pause> PlayEndScene(Run run) => run.Ending switch
    {
        Outcome.Clear => PlayStoryScene(run, "clear_dungeon"),
        Outcome.Dead => PlayStoryScene(run, "game_over"),
        _ => [],
    };

    /// <summary>
    /// Asks the client for a scene of the story, and waits until the player has read it. There are no scenes while the party rescues another player's party.
    /// </summary>
    IEnumerable<Pause> PlayStoryScene(Run run, string occasion)
    {
        bool isForRescue = run.Setup.RescueFloor > 0;
        if (isForRescue || run.Dungeon.Data() is not { } dungeon) yield break;
        // Forget older answers of both kinds, so that only the answer to this request counts.
        Replies.Forget(DRAMA__FINISHED, NoScene);
        Replies.Forget(DRAMA__FINISHED, SceneOver);
        DRAMA__REQUEST_PLAY.Write(commands.Next(), occasion, (uint)dungeon.Index, run.FloorNumber);
        yield return Pause.WaitFor(CanContinue);

        bool CanContinue()
        {
            bool isThereNoScene = Replies.TryTake(DRAMA__FINISHED, NoScene);
            if (isThereNoScene) return true;
            // Each scene leaves the screen black when it ends.
            bool isSceneOver = Replies.TryTake(DRAMA__FINISHED, SceneOver);
            if (isSceneOver) isScreenBlack = true;
            // The screen can also be black because of an earlier scene. Then the run continues without waiting for the end of this scene.
            return isScreenBlack;
        }
    }

    /// <summary>Shows the dungeon again if a scene of the story has left the screen black.</summary>
    IEnumerable<Pause> FadeInAfterStory()
    {
        if (!isScreenBlack) yield break;
        isScreenBlack = false;
        IgnoreFinger();
        yield return Fade(FadeIn);
    }

    /// <summary>
    /// Ignores the finger on the screen and stops the party. The player has tapped to end a scene, and not to send the party somewhere.
    /// </summary>
    void IgnoreFinger()
    {
        core.Runs.Play?.Controls.Finger.Cancel();
        core.Runs.Play?.Halt();
    }
}
