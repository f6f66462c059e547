using Quorlane.GameCore.Runs;
using Quorlane.GameCore.Stories;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

// What the lamp explains in a run.
sealed partial class Director
{
    const int Hungry = 20;

    /// <summary>So many steps away something can be pointed at.</summary>
    const int Near = 2;

    /// <summary>What even those must hear who let the party walk by itself.</summary>
    static readonly string[] urgent = ["DUNGEON_START", "DUNGEON_DANGER", "DUNGEON_HUNGRY"];

    /// <summary>Turns in which nothing else is explained, so that one can try it.</summary>
    const int TimeToTry = 4;

    int untried;

    /// <summary>The triggers of hints that belong to a run, and when each is due.</summary>
    public static IReadOnlyDictionary<string, Func<Run, bool>> Moments { get; } = new Dictionary<string, Func<Run, bool>>
    {
        ["DUNGEON_START"] = _ => true,
        ["DUNGEON_DANGER"] = run => run.Party.Living.Any(member => member.Hp * 100 <= member.MostHp * PanelView.Danger) && run.Bag.Items.Any(item => item.Type.Purpose == Purpose.Heal),
        ["DUNGEON_HUNGRY"] = run => run.Party.Living.Any(member => member.Belly <= Hungry),
        ["DUNGEON_TIRED"] = run => run.Party.Leader is var leader && leader.Hp * 2 < leader.MostHp && run.Party.Living.Any(other => other != leader && run.Party.CanLead(other)),
        ["DUNGEON_FOE"] = MeetsFoe,
        ["DUNGEON_SKILLS"] = run => run.FloorNumber > 1 && MeetsFoe(run),
        ["DUNGEON_THING"] = run => Finds(run, item => item.Kind < ItemKind.Trap),
        ["DUNGEON_EXIT"] = run => Finds(run, item => item.Kind == ItemKind.Exit),
        ["DUNGEON_BELOW"] = run => run.FloorNumber > 1,
        ["DUNGEON_DEEP"] = run => run.FloorNumber > 2,
        ["DUNGEON_CORRIDOR"] = run => run.FloorNumber > 1 && run.Floor.Ground[run.Party.Leader.At] is Tile.Path or Tile.Road && !MeetsFoe(run),
    };

    static bool MeetsFoe(Run run) => run.Floor.Beings.Exists(being => being.Side == Side.Monsters && run.Sees(being.At) && IsNear(run, being.At));
    static bool IsNear(Run run, Cell cell) => run.Party.Leader.At.To(cell) <= Near;
    static bool Finds(Run run, Func<ItemType, bool> isMeant) => run.Floor.Items.Exists(item => item.IsSeen && isMeant(item.Type) && run.Sees(item.At) && IsNear(run, item.At) && run.Floor.BeingAt(item.At) == null);

    /// <summary>Explains one thing at most, and waits as long as the player reads.</summary>
    IEnumerable<Pause> Explain(Run run)
    {
        const int LockedOn = 2;
        if (run.Ending != null || run.Question != null || untried-- > 0) yield break;
        bool isAlone = core.Runs.Play?.Controls.Auto == LockedOn;
        // Who lets the party walk needs no lesson in it.
        if (isAlone) foreach (var known in Hint.All.Where(hint => hint.Trigger == "DUNGEON_CORRIDOR")) core.Player.Hints.Values[(int)known.Symbol] = known.Times;
        string? moment = Hint.All.FirstOrDefault(hint => Moments.TryGetValue(hint.Trigger, out var isNow) && (!isAlone || urgent.Contains(hint.Trigger))
            && hint.IsDue(core.Player) && isNow(run))?.Trigger;
        foreach (var hint in Hint.All.Where(hint => hint.Trigger == moment && hint.IsDue(core.Player)))
        {
            var read = Replies.Await(HINT__FINISHED_DIALOG, 0, float.PositiveInfinity);
            // What it points at would be left behind.
            core.Runs.Play?.Controls.Halt();
            // The name of the floor may still fade over it.
            yield return new(FadeTime);
            HINT__REQUEST_DIALOG.Write(commands.Next(), 1, hint.Symbol);
            yield return read;
            untried = TimeToTry;
        }
    }
}
