using Quorlane.GameCore.Runs;
using Quorlane.GameCore.Stories;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

// Shows hints in a run, which explain something when it first matters.
sealed partial class Director
{
    const int Hungry = 20;

    /// <summary>The distance in cells up to which a thrown item surely reaches a foe, and the foe is on the screen.</summary>
    const int Within = 4;

    /// <summary>The hints that also appear while automatic play is switched on permanently.</summary>
    static readonly string[] urgent = ["DUNGEON_START", Danger, "DUNGEON_HUNGRY"];

    /// <summary>The only hint that may also appear while the party is on its way.</summary>
    const string Danger = "DUNGEON_DANGER";

    /// <summary>The number of turns after a hint in which no other appears, so that the player can try what he has read.</summary>
    const int TimeToTry = 4;

    /// <summary>Seconds until the log has shown its last line. A hint waits for that, because it would cover the log.</summary>
    const float WordsTime = 2.4f;

    int untried;
    float silent;
    /// <summary>Whether a hint was postponed, because the player was about to do something else.</summary>
    bool isPutOff;

    /// <summary>The triggers of all hints that belong to a run, each with its condition.</summary>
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

    /// <summary>Returns whether a cell is next to the leader. No button covers such a cell, so the player can tap it.</summary>
    static bool IsNext(Run run, Cell cell) => run.Floor.Ground.AreNeighbors(run.Party.Leader.At, cell);

    /// <summary>Returns whether the leader can throw something at a foe. The foe must not stand right beside him.</summary>
    static bool HasAim(Run run)
    {
        var leader = run.Party.Leader;
        return !MeetsFoe(run) && Directions.All.Any(way => run.Floor.Shoot(leader, leader.At, way, Within).Hit is { } hit && IsFoe(run, hit));
    }

    /// <summary>Returns whether the party can still earn the bonus for using no items.</summary>
    static bool DoesWithoutThings(Run run) => run.Dungeon.Bonuses.OfType<NoItemsUsed>().Any(bonus => bonus.IsMet(run));

    /// <summary>Returns whether the party owns an item for this purpose, and the item is identified.</summary>
    static bool Carries(Run run, ItemKind kind, Purpose purpose) =>
        run.Bag.Items.Any(item => item.Type.Kind == kind && item.Type.Purpose == purpose && !item.IsGoods && run.Guises.Knows(item.Type));

    /// <summary>Shows at most one hint, and waits until the player has read it.</summary>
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
            // Wait until the floor's name has faded out.
            yield return new(FadeTime);
            // Wait until the log has shown its last line. If the player already goes on, do not wait.
            yield return new(float.PositiveInfinity, () => silent >= WordsTime || core.Runs.Play?.IsUnderway == true);
            isPutOff = IsInTheWay(hint.Trigger);
            if (isPutOff) yield break;
            LetGo();
            var read = Replies.Await(HINT__FINISHED_DIALOG, 0, float.PositiveInfinity);
            HINT__REQUEST_DIALOG.Write(commands.Next(), 1, hint.Symbol);
            yield return read;
            // If the hint is still due, the client could not show it, because the player was pressing a button. Then it may appear again in the next turn.
            if (!hint.IsDue(core.Player)) untried = TimeToTry;
        }

        // Returns whether a hint would disturb the player, because he has pressed a button, opened a menu, or sent the party on its way.
        bool IsInTheWay(string trigger) => controls is { Press: not Press.None } || core.Runs.Play?.OpenMenu != null || trigger != Danger && core.Runs.Play?.IsUnderway == true;
    }

    /// <summary>Called while the run waits for the player. Shows the hint that was postponed, because the next turn may be far away.</summary>
    public void ShowPostponedHints(Run run)
    {
        if (!isPutOff || core.Runs.Play?.IsUnderway == true) return;
        isPutOff = false;
        Begin(Explain(run));
    }

    /// <summary>Marks hints as known when the player has already done what they teach.</summary>
    void Learn()
    {
        if (core.Runs.Play?.Practised is not { Count: > 0 } deeds) return;
        foreach (var known in Hint.All.Where(hint => deeds.Contains(hint.Deed))) core.Player.Hints.Values[(int)known.Symbol] = known.Times;
        deeds.Clear();
    }
}
