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

    /// <summary>Whoever stands so near is hit by what somebody throws, and is in the picture.</summary>
    const int Within = 4;

    /// <summary>What even those must hear who let the party walk by itself.</summary>
    static readonly string[] urgent = ["DUNGEON_START", Danger, "DUNGEON_HUNGRY"];

    /// <summary>Whoever goes somewhere hears only this at once.</summary>
    const string Danger = "DUNGEON_DANGER";

    /// <summary>Turns in which nothing else is explained, so that one can try it.</summary>
    const int TimeToTry = 4;

    /// <summary>Seconds until the log has shown its last line. Nothing is said over it.</summary>
    const float WordsTime = 2.4f;

    int untried;
    float silent;
    /// <summary>Something was to be explained, and the player was about to do something else.</summary>
    bool isPutOff;

    /// <summary>The triggers of hints that belong to a run, and when each is due.</summary>
    public static IReadOnlyDictionary<string, Func<Run, bool>> Moments { get; } = new Dictionary<string, Func<Run, bool>>
    {
        ["DUNGEON_START"] = _ => true,
        [Danger] = run => run.Party.Living.Any(member => member.IsInDanger(member.Hp)) && Carries(run, ItemKind.Potion, Purpose.Heal),
        ["DUNGEON_HUNGRY"] = run => run.Party.Living.Any(member => member.Belly <= Hungry) && Carries(run, ItemKind.Food, Purpose.Food),
        ["DUNGEON_TIRED"] = run => run.Party.Leader is var leader && leader.Hp * 2 < leader.MaxHp && run.Party.Living.Any(other => run.Check(new(Act.Lead, other.Id)) == Refusal.None),
        ["DUNGEON_FOE"] = MeetsFoe,
        ["DUNGEON_SKILLS"] = run => run.FloorNumber > 1 && MeetsFoe(run),
        ["DUNGEON_AIM"] = run => run.Bag.Items.Any(item => item.Type.Kind == ItemKind.Stone) && HasAim(run) && !DoesWithoutThings(run),
        ["DUNGEON_THING"] = run => Finds(run, item => item.IsLoose),
        ["DUNGEON_EXIT"] = run => Finds(run, item => item.Kind == ItemKind.Exit),
        ["DUNGEON_BELOW"] = run => run.FloorNumber > 1 && IsCalm(run),
        ["DUNGEON_DEEP"] = run => run.FloorNumber > 2 && IsCalm(run),
        ["DUNGEON_WAY"] = IsUnderway,
        ["DUNGEON_CORRIDOR"] = run => run.FloorNumber > 1 && IsUnderway(run),
    };

    static bool IsUnderway(Run run) => run.Floor.Ground[run.Party.Leader.At] is Tile.Path or Tile.Road && IsCalm(run);
    static bool IsCalm(Run run) => !run.Floor.Beings.Exists(being => IsFoe(run, being));
    static bool IsFoe(Run run, Being being) => being.Side == Side.Monsters && run.Sees(being.At);
    static bool MeetsFoe(Run run) => run.Floor.Beings.Exists(being => IsFoe(run, being) && IsNext(run, being.At));
    static bool Finds(Run run, Func<ItemType, bool> isMeant) =>
        run.Floor.Items.Exists(item => item.IsSeen && isMeant(item.Type) && IsNext(run, item.At) && run.Floor.BeingAt(item.At) == null);

    /// <summary>One step away, which no button covers and a tap surely reaches.</summary>
    static bool IsNext(Run run, Cell cell) => run.Floor.Ground.AreNeighbors(run.Party.Leader.At, cell);

    /// <summary>Somebody stands far enough away to throw something.</summary>
    static bool HasAim(Run run)
    {
        var leader = run.Party.Leader;
        return !MeetsFoe(run) && Directions.All.Any(way => run.Floor.Shoot(leader, leader.At, way, Within).Hit is { } hit && IsFoe(run, hit));
    }

    /// <summary>The party can still earn more here by using nothing.</summary>
    static bool DoesWithoutThings(Run run) => run.Dungeon.Bonuses.OfType<NoItemsUsed>().Any(bonus => bonus.IsMet(run));

    /// <summary>The player knows what it is for.</summary>
    static bool Carries(Run run, ItemKind kind, Purpose purpose) =>
        run.Bag.Items.Any(item => item.Type.Kind == kind && item.Type.Purpose == purpose && !item.IsGoods && run.Guises.Knows(item.Type));

    /// <summary>Explains one thing at most, and waits as long as the player reads.</summary>
    IEnumerable<Pause> Explain(Run run)
    {
        const int LockedOn = 2;
        Learn();
        if (run.Ending != null || run.Question != null || untried-- > 0) yield break;
        var controls = core.Runs.Play?.Controls;
        bool isAlone = controls?.AutoButton == LockedOn;
        var due = Hint.All.Where(hint => Moments.TryGetValue(hint.Trigger, out var isNow) && (!isAlone || urgent.Contains(hint.Trigger))
            && hint.IsDue(core.Player) && isNow(run)).ToList();
        string? moment = due.Find(hint => !IsInTheWay(hint.Trigger))?.Trigger;
        isPutOff = moment == null && due.Count > 0;
        foreach (var hint in Hint.All.Where(hint => hint.Trigger == moment && hint.IsDue(core.Player)))
        {
            // The name of the floor may still fade over it.
            yield return new(FadeTime);
            // Whoever does not want to read on need not wait.
            yield return new(float.PositiveInfinity, () => silent >= WordsTime || core.Runs.Play?.IsUnderway == true);
            isPutOff = IsInTheWay(hint.Trigger);
            if (isPutOff) yield break;
            LetGo();
            var read = Replies.Await(HINT__FINISHED_DIALOG, 0, float.PositiveInfinity);
            HINT__REQUEST_DIALOG.Write(commands.Next(), 1, hint.Symbol);
            yield return read;
            // Whoever had a finger on a button has read nothing, and may need it in the next turn.
            if (!hint.IsDue(core.Player)) untried = TimeToTry;
        }

        // It would leave behind what is pointed at or lie over what was opened, and the player would have tapped for nothing.
        bool IsInTheWay(string trigger) => controls is { Press: not Press.None } || core.Runs.Play?.OpenMenu != null || trigger != Danger && core.Runs.Play?.IsUnderway == true;
    }

    /// <summary>Somebody who wanted something in vain still hears what was put off for it, and not only after the next turn.</summary>
    public void ShowPostponedHints(Run run)
    {
        if (!isPutOff || core.Runs.Play?.IsUnderway == true) return;
        isPutOff = false;
        Begin(Explain(run));
    }

    /// <summary>Whoever has done what a lesson teaches needs it no more.</summary>
    void Learn()
    {
        if (core.Runs.Play?.Practised is not { Count: > 0 } deeds) return;
        foreach (var known in Hint.All.Where(hint => deeds.Contains(hint.Deed))) core.Player.Hints.Values[(int)known.Symbol] = known.Times;
        deeds.Clear();
    }
}
