using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

// Where a finger on the floor sends the party, and how it goes there.
partial class Play
{
    readonly Scout scout;
    /// <summary>Tells why the party stops.</summary>
    readonly Lookout lookout;
    /// <summary>Where a finger has led last. It may go on there after a stop.</summary>
    FingerWalk? fingerWalk;

    /// <summary>The party is on its way to what was tapped, or follows a finger.</summary>
    public Walk? Walk { get; private set; }
    /// <summary>The player is about to do something, or the party on its way.</summary>
    public bool IsUnderway => Walk != null || Controls.IsInUse;

    /// <summary>What becomes of a tap.</summary>
    void StartWalk(Spot spot)
    {
        var (at, goal, isOnWalker) = (Run.Actor.At, GoalOf(spot), spot is { Who: 0, IsOnGuided: true });
        // On his last step he may hide the next cell, which is meant then, but nobody sends him back.
        if (isOnWalker && Walk?.HasPassed(spot.At) == true) goal = at;
        // A finger that was slow to tap has led there already. And whoever taps the one who walks wants him to stop.
        bool isOver = Walk is FingerWalk led && (goal == at || led.IsForOtherMember) || isOnWalker && Walk is { HasArrived: false };
        Walk = null;
        if (isOver) return;
        // Whoever taps the own feet means what lies there.
        if (goal == at && Run.Floor.ItemAt(at) is { IsSeen: true }) Controls.Press = Press.Underfoot;
        else if (goal is not { } place || place == at || IsOnlyWater(place) || !Controls.Lesson.AllowsWalkTo(Run, place)) Controls.Refuse();
        else Walk = Run.StrangerAt(place) is { } being ? new Chase(Run, scout, being) : new Walk(Run, scout, place, spot.IsExact);
        lookout.NoteVisibleFoes(isForFight: Walk is Chase);
    }

    /// <summary>Where a first tap points, once. A party on its way to somewhere else waits there for the second.</summary>
    public Cell? TakeAim()
    {
        if (Controls.TakeAim() is not { } aim) return null;
        if (Open?.Kind == CommandMsg.SkillShotMenu)
        {
            // It only turns the skill, and nothing is done by it yet.
            Controls.Confirm(aim);
            return null;
        }
        var goal = GoalOf(aim);
        // Whom it goes for may have moved since its last step.
        if (Walk is { IsLedByFinger: false } walk && walk.Goal != goal && walk.Prey?.Id != aim.Who) Halt();
        return goal;
    }

    /// <summary>The next step to what was tapped, or a deed there, which ends the walk.</summary>
    Command? ContinueWalk()
    {
        // Whoever keeps the finger there sees that it leads no farther.
        if (Controls.Finger.IsHalted) Controls.Refuse();
        if (Controls.TakeTap() is { } spot) StartWalk(spot);
        else if (Controls.Finger.TakeLead()) Walk = fingerWalk = Controls.Finger.IsResumed && fingerWalk is { IsForOtherMember: false } ? fingerWalk.GoOn() : new(Run, scout, lookout, Controls.Finger);
        if (Walk is not { } walk) return null;
        bool isNew = walk.IsNew;
        var command = walk.NextCommand() is { } wish ? OrTurn(wish) : null;
        if (command != null) Controls.Accept();
        else if (walk.IsLedByFinger ? walk.IsStuck : isNew) Controls.Refuse();
        if (command is { Act: Act.Step or Act.Tread or Act.Wait } || walk.IsLedByFinger && walk.Reason == null) return command;
        if (walk.Reason?.Line is { } line) Say(line);
        // Whoever gets orders next does not follow the finger that was meant for another.
        if (walk.Reason != null || Controls.Finger.LeadsTo != null) Halt(walk.Reason);
        Walk = null;
        return command;
    }

    /// <summary>Who cannot do it at least turns there, and hears what keeps him from it.</summary>
    Command? OrTurn(Command command)
    {
        var refusal = Run.Check(command);
        if (refusal == Refusal.None) return command;
        if (refusal == Refusal.Forbidden) Explain(command.Barred);
        return command.Facing is { } way && way != Run.Actor.Facing ? new(Act.Face, Facing: way) : null;
    }

    /// <summary>Whoever taps a pool that he sees does not want to walk round it.</summary>
    bool IsOnlyWater(Cell place) => Run.Floor is var floor && floor.Ground[place] == Tile.Water && floor.IsKnown(place) && !floor.CanStand(Run.Actor, place)
        && Run.Actor.At.StepsTo(place) > 1 && floor.BeingAt(place) == null && floor.ItemAt(place) == null;

    /// <summary>What a finger points at where somebody is seen. Whoever has just fallen hides neither the next foe nor what he leaves behind.</summary>
    public Spot SpotAt(Cell cell, int seen)
    {
        if (seen == 0 || Find(seen) != null) return new(cell, seen);
        int next = Run.FoeAt(cell)?.Id ?? 0;
        return new(cell, next == 0 && Run.Floor.ItemAt(cell) is not { IsSeen: true, Type.IsCarried: true } ? seen : next);
    }

    /// <summary>Where to look for what the player points at. Whoever is gone is nowhere.</summary>
    public Cell? PlaceOf(Spot spot) => spot.Who == 0 ? spot.At : Find(spot.Who)?.At;

    /// <summary>Where a tap leads. Friends let it through to the floor that they hide, but not to where one stands already.</summary>
    public Cell? GoalOf(Spot spot) => Run.Party.Find(spot.Who) != null && spot.At != Run.Actor.At ? spot.At : PlaceOf(spot);

    /// <summary>The friend on the way to him who fights there, so that nobody else gets to him.</summary>
    public Being? GuardBefore(int foe) => Find(foe) is { Side: Side.Monsters } being && !scout.CanStrike(Run.Actor, being)
        ? scout.FindRoute(being.At, new HashSet<Cell> { Run.Actor.At })?.Cells.Where(scout.IsFightersPlace).Select(Run.Floor.BeingAt).FirstOrDefault() : null;

    /// <summary>A member of the party, or somebody whom it sees.</summary>
    public Being? Find(int who) => Run.Party.Find(who) ?? Run.Floor.Beings.Find(being => being.Id == who && Run.Sees(being));

    /// <summary>The player has just been shown him, so that he is no news on the next way.</summary>
    public void NoteFoe(int foe) => lookout.NoteFoe(foe);

    /// <summary>Nobody goes on by themselves.</summary>
    public void Halt(Stop? why = null)
    {
        Walk = null;
        Controls.Halt(why);
    }

    void StopIfNeeded(IReadOnlyList<Event> events)
    {
        if (lookout.StopAfterTurn(events, Walk) is not { } stop) return;
        if (stop.Line is { } line && Run.Guided.IsAlive && (Walk != null || Controls.Ring != null && lookout.HasMoved(events))) Say(line, stop.Place);
        Halt(stop);
    }
}
