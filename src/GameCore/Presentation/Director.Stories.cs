using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

// Plays scenes of the story in a run. Only the client knows which scenes are due and which the player has seen. So the client is asked on every occasion, also
// when a saved run continues.
sealed partial class Director
{
    /// <summary>The client's answers to a request for a scene: there is none, or the player has seen it to the end.</summary>
    const int NoScene = 0, SceneOver = 1;

    /// <summary>The number of defeated bosses for which the client was already asked for a scene.</summary>
    int bossesTold;
    /// <summary>Whether a scene of the story has left the screen black.</summary>
    bool isScreenBlack;

    /// <summary>Plays the scenes of the story that belong to a new floor, while the screen is still black.</summary>
    /// <param name="hasSetOut">Whether the party comes from another floor. If not, it has just entered the dungeon.</param>
    IEnumerable<Pause> TellArrival(Run run, bool hasSetOut)
    {
        if (!hasSetOut)
            foreach (var pause in TellStory(run, EntryOccasion(run))) yield return pause;
        foreach (var pause in TellStory(run, "floor_start")) yield return pause;
        // Ask again for the scene before a boss, because the program may have ended while that scene was playing.
        if (greeted.Count > 0)
            foreach (var pause in TellStory(run, "appear_boss")) yield return pause;
        foreach (var pause in TellVictory(run)) yield return pause;
        foreach (var pause in TellEnd(run)) yield return pause;
        isScreenBlack = false;
        IgnoreFinger();
    }

    /// <summary>Returns how the party has come into the dungeon, by the name that the story has for it.</summary>
    static string EntryOccasion(Run run)
    {
        if (run.Tally.Rescues > 0) return "enter_rescued";
        return run.Setup.Floor > 1 ? "enter_portal" : "enter_dungeon";
    }

    /// <summary>Plays the scene for a boss that the party has just defeated.</summary>
    IEnumerable<Pause> TellVictory(Run run)
    {
        if (run.Tally.BossesDefeated <= bossesTold) return [];
        bossesTold = run.Tally.BossesDefeated;
        return TellStory(run, "kill_boss");
    }

    /// <summary>
    /// Plays the scene for the end of the run. This must come before the player's data changes, because the story may then already be in its next chapter.
    /// </summary>
    IEnumerable<Pause> TellEnd(Run run) => run.Ending switch
    {
        Outcome.Clear => TellStory(run, "clear_dungeon"),
        Outcome.Dead => TellStory(run, "game_over"),
        _ => [],
    };

    /// <summary>
    /// Asks the client for a scene of the story, and waits until the player has read it. In a dungeon where the party rescues another player's party, there are
    /// no scenes.
    /// </summary>
    IEnumerable<Pause> TellStory(Run run, string occasion)
    {
        bool isForRescue = run.Setup.RescueFloor > 0;
        if (isForRescue || run.Dungeon.Data() is not { } dungeon) yield break;
        var noScene = Replies.Await(DRAMA__FINISHED, NoScene, float.PositiveInfinity);
        var sceneOver = Replies.Await(DRAMA__FINISHED, SceneOver, float.PositiveInfinity);
        DRAMA__REQUEST_PLAY.Write(commands.Next(), occasion, (uint)dungeon.Index, run.FloorNumber);
        yield return new(float.PositiveInfinity, IsAnswered);

        bool IsAnswered()
        {
            if (noScene.Until!()) return true;
            isScreenBlack |= sceneOver.Until!();
            return isScreenBlack;
        }
    }

    /// <summary>Shows the dungeon again if a scene of the story has left the screen black.</summary>
    IEnumerable<Pause> LeaveStory()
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
