using Quorlane.GameCore.Runs;
using Quorlane.GameCore.Stories;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

// Shows hints in a run, which explain something when it first matters.
sealed partial class Director
{
    /// <summary>A member is hungry enough for a hint if his belly contains this much food or less.</summary>
    const int HungryBelly = 20;

    /// <summary>Up to this distance in cells, a thrown item surely reaches a foe, and the foe is on the screen.</summary>
    const int ThrowDistance = 4;

    /// <summary>The hints that also appear while automatic play is switched on permanently.</summary>
    static readonly string[] urgentHints = ["DUNGEON_START", DangerHint, "DUNGEON_HUNGRY"];

    /// <summary>The only hint that may also appear while the party is on its way.</summary>
    const string DangerHint = "DUNGEON_DANGER";

    /// <summary>The number of turns between two hints. In this time, the player can try what he has read.</summary>
    const int TurnsBetweenHints = 4;

    /// <summary>Seconds that the log needs to show a new line. A hint would cover the log, so it waits for this time.</summary>
    const float LogTime = 2.4f;

    /// <summary>The number of turns until the next hint may appear.</summary>
    int turnsUntilNextHint;
    float secondsSinceLogLine;
    /// <summary>Whether a hint is due, but was postponed because the player had already begun to do something else.</summary>
    bool isHintPostponed;

    /// <summary>The situations that trigger hints: the name of each situation, and a check whether the party is in it now.</summary>
    public static IReadOnlyDictionary<string, Func<Run, bool>> Moments { get; } = new Dictionary<string, Func<Run, bool>>
    {
        ["DUNGEON_START"] = _ => true,
        [DangerHint] = run => run.Party.Living.Any(member => member.IsInDanger(member.Hp)) && HasKnownItem(run, ItemKind.Potion, Purpose.Heal),
        ["DUNGEON_HUNGRY"] = run => run.Party.Living.Any(member => member.Belly <= HungryBelly) && HasKnownItem(run, ItemKind.Food, Purpose.Food),
        ["DUNGEON_TIRED"] = run => IsLeaderWeak(run) && CanChangeLeader(run),
        ["DUNGEON_FOE"] = IsBesideFoe,
        ["DUNGEON_SKILLS"] = run => run.FloorNumber > 1 && IsBesideFoe(run),
        ["DUNGEON_AIM"] = run => HasStone(run) && CanThrowAtFoe(run) && !CanEarnNoItemsBonus(run),
        ["DUNGEON_THING"] = run => IsBesideItem(run, item => item.CanBePickedUp),
        ["DUNGEON_EXIT"] = run => IsBesideItem(run, item => item.Kind == ItemKind.Exit),
        ["DUNGEON_BELOW"] = run => run.FloorNumber > 1 && SeesNoFoe(run),
        ["DUNGEON_DEEP"] = run => run.FloorNumber > 2 && SeesNoFoe(run),
        ["DUNGEON_WAY"] = IsSafeInPassage,
        ["DUNGEON_CORRIDOR"] = run => run.FloorNumber > 1 && IsSafeInPassage(run),
    };

    static bool IsSafeInPassage(Run run) => run.Floor.Ground[run.Party.Leader.At] is Tile.Path or Tile.Road && SeesNoFoe(run);
    static bool SeesNoFoe(Run run) => !run.Floor.Beings.Exists(being => IsVisibleFoe(run, being));
    static bool IsVisibleFoe(Run run, Being being) => being.Side == Side.Monsters && run.Sees(being.At);
    static bool IsBesideFoe(Run run) => run.Floor.Beings.Exists(being => IsVisibleFoe(run, being) && IsBesideLeader(run, being.At));

    /// <summary>Returns whether a visible item of the wanted type lies next to the leader, and no being stands on it.</summary>
    static bool IsBesideItem(Run run, Func<ItemType, bool> isWanted) =>
        run.Floor.Items.Exists(item => item.IsSeen && isWanted(item.Type) && IsBesideLeader(run, item.At) && run.Floor.BeingAt(item.At) == null);

    /// <summary>Returns whether a cell is next to the leader. No button covers such a cell, so the player can tap it.</summary>
    static bool IsBesideLeader(Run run, Cell cell) => run.Floor.Ground.AreNeighbors(run.Party.Leader.At, cell);

    static bool IsLeaderWeak(Run run) => run.Party.Leader.Hp * 2 < run.Party.Leader.MaxHp;
    static bool CanChangeLeader(Run run) => run.Party.Living.Any(member => run.Check(new(Act.Lead, member.Id)) == Refusal.None);
    static bool HasStone(Run run) => run.Bag.Items.Any(item => item.Type.Kind == ItemKind.Stone);

    /// <summary>Returns whether the leader could hit a foe by throwing something. Returns false if a foe stands right beside him.</summary>
    static bool CanThrowAtFoe(Run run)
    {
        if (IsBesideFoe(run)) return false;
        var leader = run.Party.Leader;
        return Directions.All.Any(direction => run.Floor.Shoot(leader, leader.At, direction, ThrowDistance).Hit is { } target && IsVisibleFoe(run, target));
    }

    /// <summary>Returns whether the party can still earn the bonus for using no items.</summary>
    static bool CanEarnNoItemsBonus(Run run) => run.Dungeon.Bonuses.OfType<NoItemsUsed>().Any(bonus => bonus.IsMet(run));

    /// <summary>Returns whether the party owns an identified item of this kind for this purpose.</summary>
    static bool HasKnownItem(Run run, ItemKind kind, Purpose purpose)
    {
        var suitable = run.Bag.Items.Where(item => item.Type.Kind == kind && item.Type.Purpose == purpose);
        return suitable.Any(item => !item.IsGoods && run.Guises.IsIdentified(item.Type));
    }

    /// <summary>If a hint fits the present situation, shows it and all others for this situation, and waits until the player has read them.</summary>
    IEnumerable<Pause> ShowHints(Run run)
    {
        MarkPractisedHints();
        if (run.Ending != null || run.Question != null) yield break;
        if (turnsUntilNextHint > 0)
        {
            turnsUntilNextHint--;
            yield break;
        }
        if (FindNextHint(run)?.Trigger is not { } trigger) yield break;
        foreach (var pause in ShowHintsOf(trigger)) yield return pause;
    }

    IEnumerable<Pause> ShowHintsOf(string trigger)
    {
        foreach (var hint in Hint.All.Where(hint => hint.Trigger == trigger && hint.IsDue(core.Player)))
        {
            // Wait a moment, because the name of the floor may still be fading out.
            yield return new(FadeTime);
            // Wait until the player has had time to read the log, or the party sets out. Then postpone the hint if it would disturb the player.
            yield return Pause.WaitFor(() => IsLogRead() || IsPartyOnItsWay());
            isHintPostponed = WouldDisturb(trigger);
            if (isHintPostponed) yield break;
            foreach (var pause in ShowHint(hint)) yield return pause;
        }

        bool IsLogRead() => secondsSinceLogLine >= LogTime;
        bool IsPartyOnItsWay() => core.Runs.Play?.IsUnderway == true;
    }

    /// <summary>Returns the first due hint that would not disturb the player; null if there is none. Also updates isHintPostponed.</summary>
    Hint? FindNextHint(Run run)
    {
        Hint[] due = [.. Hint.All.Where(hint => IsHintDue(run, hint))];
        var next = Array.Find(due, hint => !WouldDisturb(hint.Trigger));
        isHintPostponed = due.Length > 0 && next == null;
        return next;
    }

    IEnumerable<Pause> ShowHint(Hint hint)
    {
        IgnoreTouchAndStopParty();
        // Any dialog id will do, because only one hint can be open at a time. Replies stores the answer under the id 0.
        const int DialogId = 1, AnswerId = 0;
        var untilRead = Replies.Await(HINT__FINISHED_DIALOG, AnswerId, limit: float.PositiveInfinity);
        HINT__REQUEST_DIALOG.Write(commands.Next(), DialogId, hint.Symbol);
        yield return untilRead;
        // A hint is no longer due after the player has read it. He may have missed it, for example because he was pressing a button.
        bool wasRead = !hint.IsDue(core.Player);
        if (wasRead) turnsUntilNextHint = TurnsBetweenHints;
    }

    /// <summary>Returns whether the player needs this hint now.</summary>
    bool IsHintDue(Run run, Hint hint)
    {
        const int LockedOn = 2;
        bool playsAlone = core.Runs.Play?.Controls.AutoButton == LockedOn;
        if (playsAlone && !urgentHints.Contains(hint.Trigger)) return false;
        return Moments.TryGetValue(hint.Trigger, out var isMoment) && hint.IsDue(core.Player) && isMoment(run);
    }

    /// <summary>Returns whether a hint would disturb what the player is doing, such as using a menu.</summary>
    bool WouldDisturb(string trigger)
    {
        if (core.Runs.Play is not { } play) return false;
        if (play.Controls.Press != Press.None || play.OpenMenu != null) return true;
        return play.IsUnderway && trigger != DangerHint;
    }

    /// <summary>Shows hints that were postponed because they would have disturbed the player. Called while the game waits for his next command.</summary>
    public void ShowPostponedHints(Run run)
    {
        if (!isHintPostponed || core.Runs.Play?.IsUnderway == true) return;
        isHintPostponed = false;
        Begin(ShowHints(run));
    }

    /// <summary>Marks hints as known when the player has already done what they teach.</summary>
    void MarkPractisedHints()
    {
        if (core.Runs.Play?.Practised is not { Count: > 0 } deeds) return;
        foreach (var hint in Hint.All.Where(hint => deeds.Contains(hint.Deed))) core.Player.Hints.Values[(int)hint.Symbol] = hint.Times;
        deeds.Clear();
    }
}
