using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

// Plays scenes of the story in a run. Only the client knows which ones are due, so it is asked each time.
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
        // In a continued run, request the scene of a known boss again: the player may have closed the game during this scene.
        if (introducedBosses.Count > 0)
            foreach (var pause in PlayStoryScene(run, "appear_boss")) yield return pause;
        // Play the scenes for a defeated boss and for the end of the run, because both may have happened before the player closed the game.
        foreach (var pause in PlayVictoryScene(run)) yield return pause;
        foreach (var pause in PlayEndScene(run)) yield return pause;
        // Forget that a scene has left the screen black. The caller fades in anyway when it shows the floor.
        isScreenBlack = false;
        // The player may have touched the screen to end a scene. This touch must not send the party anywhere.
        IgnoreTouchAndStopParty();
    }

    /// <summary>Returns how the party has come into the dungeon, as a word that the client uses to find a scene, such as "enter_portal".</summary>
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

    /// <summary>Plays the scene for the end of the run. This must come before the story moves on to its next chapter.</summary>
    IEnumerable<Pause> PlayEndScene(Run run) => run.Ending switch
    {
        Outcome.Clear => PlayStoryScene(run, "clear_dungeon"),
        Outcome.Dead => PlayStoryScene(run, "game_over"),
        _ => [],
    };

    /// <summary>Asks the client for a scene of the story, and waits until the player has read it. Runs that rescue another party have no scenes.</summary>
    IEnumerable<Pause> PlayStoryScene(Run run, string occasion)
    {
        bool isForRescue = run.Setup.RescueFloor > 0;
        if (isForRescue || run.Dungeon.Data() is not { } dungeon) yield break;
        // Forget answers to older requests.
        Replies.Forget(DRAMA__FINISHED, NoScene);
        Replies.Forget(DRAMA__FINISHED, SceneOver);
        DRAMA__REQUEST_PLAY.Write(commands.Next(), occasion, (uint)dungeon.Index, run.FloorNumber);
        yield return Pause.WaitFor(CanContinueAfterSceneRequest);
    }

    /// <summary>Returns whether the run can continue after it has requested a scene from the client.</summary>
    bool CanContinueAfterSceneRequest()
    {
        bool isThereNoScene = Replies.TryTake(DRAMA__FINISHED, NoScene);
        if (isThereNoScene) return true;
        bool isSceneOver = Replies.TryTake(DRAMA__FINISHED, SceneOver);
        if (isSceneOver)
        {
            // Each scene leaves the screen black when it ends.
            isScreenBlack = true;
            return true;
        }
        // Do not wait for the client's answer if an earlier scene has left the screen black.
        bool skipsWaiting = isScreenBlack;
        return skipsWaiting;
    }

    /// <summary>Shows the dungeon again if a scene of the story has left the screen black.</summary>
    IEnumerable<Pause> FadeInAfterStory()
    {
        if (!isScreenBlack) yield break;
        isScreenBlack = false;
        IgnoreTouchAndStopParty();
        yield return Fade(FadeIn);
    }

    /// <summary>Stops the party, and ignores the finger until it comes down anew.</summary>
    void IgnoreTouchAndStopParty()
    {
        core.Runs.Play?.Controls.Finger.Cancel();
        core.Runs.Play?.Halt();
    }
}
