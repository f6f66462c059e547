using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

// What the story has to say to a run. The client knows what is due and what the player has seen, so that it is asked at each occasion, also when a run goes on that was cut off.
sealed partial class Director
{
    /// <summary>How many of the bosses that have fallen the story knows of.</summary>
    int bossesTold;
    /// <summary>A story has left the curtain down.</summary>
    bool isCurtainDown;

    /// <summary>Behind the curtain of a floor, which opens afterwards.</summary>
    /// <param name="hasSetOut">The party was in the dungeon before.</param>
    IEnumerable<Pause> TellArrival(Run run, bool hasSetOut)
    {
        string way = run.Tally.Rescues > 0 ? "enter_rescued" : run.Setup.Floor > 1 ? "enter_portal" : "enter_dungeon";
        foreach (var pause in hasSetOut ? [] : Ask(run, way)) yield return pause;
        foreach (var pause in Ask(run, "floor_start")) yield return pause;
        // The game may have ended while somebody great had something to say.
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

    /// <summary>Comes before the player's data knows of the end, since a chapter is over with its dungeon.</summary>
    IEnumerable<Pause> TellEnd(Run run) => run.Ending switch
    {
        Outcome.Clear => Ask(run, "clear_dungeon"),
        Outcome.Dead => Ask(run, "game_over"),
        _ => [],
    };

    /// <summary>Waits as long as the player reads. The party of another player has a story of its own.</summary>
    IEnumerable<Pause> Ask(Run run, string occasion)
    {
        if (run.Setup.RescueFloor > 0 || run.Dungeon.Data() is not { } dungeon) yield break;
        Pause nothing = Replies.Await(DRAMA__FINISHED, 0, float.PositiveInfinity), told = Replies.Await(DRAMA__FINISHED, 1, float.PositiveInfinity);
        DRAMA__REQUEST_PLAY.Write(commands.Next(), occasion, (uint)dungeon.Index, run.FloorNumber);
        yield return new(float.PositiveInfinity, () => nothing.Until!() || (isCurtainDown |= told.Until!()));
    }

    /// <summary>Shows the dungeon again after a story.</summary>
    IEnumerable<Pause> Return()
    {
        if (!isCurtainDown) yield break;
        isCurtainDown = false;
        LetGo();
        yield return Fade(Lift);
    }

    /// <summary>A finger that has ended a scene wants nobody to go anywhere.</summary>
    void LetGo()
    {
        core.Runs.Play?.Controls.Finger.Cancel();
        core.Runs.Play?.Halt();
    }
}
