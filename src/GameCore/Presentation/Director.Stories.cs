using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

// Plays scenes of the story in a run. Only the client knows which scenes are due and which the player has seen. So the client is asked on every occasion,
// also when a saved run continues.
sealed partial class Director
{
    /// <summary>The number of defeated bosses for which the story was already asked.</summary>
    int bossesTold;
    /// <summary>Whether a scene of the story has left the screen black.</summary>
    bool isCurtainDown;

    /// <summary>Plays the scenes of the story that belong to a new floor, while the screen is still black.</summary>
    /// <param name="hasSetOut">Whether the party comes from another floor. If not, it has just entered the dungeon.</param>
    IEnumerable<Pause> TellArrival(Run run, bool hasSetOut)
    {
        string way = run.Tally.Rescues > 0 ? "enter_rescued" : run.Setup.Floor > 1 ? "enter_portal" : "enter_dungeon";
        foreach (var pause in hasSetOut ? [] : Ask(run, way)) yield return pause;
        foreach (var pause in Ask(run, "floor_start")) yield return pause;
        // Ask again for the scene before a boss, because the program may have ended while that scene was playing.
        foreach (var pause in greeted.Count > 0 ? Ask(run, "appear_boss") : []) yield return pause;
        foreach (var pause in TellVictory(run)) yield return pause;
        foreach (var pause in TellEnd(run)) yield return pause;
        isCurtainDown = false;
        LetGo();
    }

    IEnumerable<Pause> TellVictory(Run run)
    {
        if (run.Tally.Bosses <= bossesTold) return [];
        bossesTold = run.Tally.Bosses;
        return Ask(run, "kill_boss");
    }

    /// <summary>
    /// Plays the scene for the end of the run. This must come before the player's data changes, because the story may then already be in its next chapter.
    /// </summary>
    IEnumerable<Pause> TellEnd(Run run) => run.Ending switch
    {
        Outcome.Clear => Ask(run, "clear_dungeon"),
        Outcome.Dead => Ask(run, "game_over"),
        _ => [],
    };

    /// <summary>
    /// Asks the client for a scene of the story, and waits until the player has read it. In a dungeon where the party rescues another player's party, there
    /// are no scenes.
    /// </summary>
    IEnumerable<Pause> Ask(Run run, string occasion)
    {
        if (run.Setup.RescueFloor > 0 || run.Dungeon.Data() is not { } dungeon) yield break;
        Pause nothing = Replies.Await(DRAMA__FINISHED, 0, float.PositiveInfinity), told = Replies.Await(DRAMA__FINISHED, 1, float.PositiveInfinity);
        DRAMA__REQUEST_PLAY.Write(commands.Next(), occasion, (uint)dungeon.Index, run.FloorNumber);
        yield return new(float.PositiveInfinity, () => nothing.Until!() || (isCurtainDown |= told.Until!()));
    }

    /// <summary>Shows the dungeon again if a scene of the story has left the screen black.</summary>
    IEnumerable<Pause> Return()
    {
        if (!isCurtainDown) yield break;
        isCurtainDown = false;
        LetGo();
        yield return Fade(Lift);
    }

    /// <summary>Ignores the finger on the screen and stops the party. The player has tapped to end a scene, and not to send the party somewhere.</summary>
    void LetGo()
    {
        core.Runs.Play?.Controls.Finger.Cancel();
        core.Runs.Play?.Halt();
    }
}
