using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

// Where a tap or a held finger sends the party, and how it goes there.
partial class Play
{
    readonly Scout scout;
    readonly Lookout lookout;
    /// <summary>The last walk that a finger led. It continues if the finger stays down after the party has stopped.</summary>
    FingerWalk? fingerWalk;

    /// <summary>The way to what the player tapped, or after a finger; null while the party goes nowhere.</summary>
    public Walk? Walk { get; private set; }
    /// <summary>The party is on its way, or the player is about to do something.</summary>
    public bool IsUnderway => Walk != null || Controls.IsInUse;

    /// <summary>Begins a new walk for a tap, ends the old one, or opens the menu of what lies underfoot.</summary>
    void StartWalk(Spot spot)
    {
        var at = Run.Actor.At;
        var goal = GoalOf(spot);
        bool isOnWalker = spot is { Who: 0, IsOnGuided: true };
        // A tap on the walker means the next cell, which he hides. If the way has led over that cell, it means the walker himself.
        if (isOnWalker && Walk?.HasPassed(spot.At) == true) goal = at;
        bool isCallToStop = isOnWalker && Walk is { HasArrived: false };
        bool onlyEndsWalk = isCallToStop || IsEndOfFingerWalk(goal);
        Walk = null;
        if (onlyEndsWalk) return;
        if (goal == at && Run.Floor.ItemAt(at) is { IsSeen: true }) Controls.Press = Press.Underfoot;
        else if (goal is { } place && MayGoTo(place)) Walk = Run.StrangerAt(place) is { } being ? new Chase(Run, scout, being) : new Walk(Run, scout, place, spot.IsExact);
        else Controls.Refuse();
        lookout.NoteVisibleFoes(isForFight: Walk is Chase);
    }

    /// <summary>Returns whether a finger that was lifted as a slow tap has led the party to the goal already, or led another member.</summary>
    bool IsEndOfFingerWalk(Cell? goal) => Walk is FingerWalk led && (goal == Run.Actor.At || led.IsForOtherMember);

    bool MayGoTo(Cell place) => place != Run.Actor.At && !IsOnlyWater(place) && Controls.Lesson.AllowsWalkTo(Run, place);

    /// <summary>Returns the cell that a first tap has marked since the last call. A party on its way to another cell stops, and waits for the second tap.</summary>
    public Cell? TakeAim()
    {
        if (Controls.TakeAim() is not { } aim) return null;
        if (Open?.Kind == CommandMsg.SkillShotMenu)
        {
            // In the skill menu a tap only turns the skill, so the second tap is not needed.
            Controls.Confirm(aim);
            return null;
        }
        var goal = GoalOf(aim);
        // The being that the party goes for may have moved since the last step, and is still the same goal.
        if (Walk is { IsLedByFinger: false } walk && walk.Goal != goal && walk.Prey?.Id != aim.Who) Halt();
        return goal;
    }

    /// <summary>Returns the next command of the walk; null when it is over, or pauses.</summary>
    Command? ContinueWalk()
    {
        // Show the "cannot go there" mark while the finger stays, because the party does not follow it any more.
        if (Controls.Finger.IsHalted) Controls.Refuse();
        if (Controls.TakeTap() is { } spot) StartWalk(spot);
        else if (Controls.Finger.TakeLead()) Walk = fingerWalk = FollowFinger();
        if (Walk is not { } walk) return null;
        bool wasNew = walk.IsNew;
        var command = walk.NextCommand() is { } wish ? OrTurn(wish) : null;
        if (command != null) Controls.Accept();
        else if (walk.IsLedByFinger ? walk.IsStuck : wasNew) Controls.Refuse();
        bool isStep = command is { Act: Act.Step or Act.Tread or Act.Wait };
        bool isFingerWaiting = walk.IsLedByFinger && walk.Reason == null;
        if (isStep || isFingerWaiting) return command;
        EndWalk(walk);
        return command;
    }

    FingerWalk FollowFinger() => Controls.Finger.IsWaitingToResume && fingerWalk is { IsForOtherMember: false }
        ? fingerWalk.GoOn() : new(Run, scout, lookout, Controls.Finger);

    void EndWalk(Walk walk)
    {
        if (walk.Reason?.Line is { } line) Say(line);
        // The next member who gets orders shall not follow a finger that was meant for this one.
        if (walk.Reason != null || Controls.Finger.LeadsTo != null) Halt(walk.Reason);
        Walk = null;
    }

    /// <summary>Returns the command, or a turn in its direction if it is refused. The player hears which status forbids it.</summary>
    Command? OrTurn(Command command)
    {
        var refusal = Run.Check(command);
        if (refusal == Refusal.None) return command;
        if (refusal == Refusal.Forbidden) Explain(command.Barred);
        return command.Facing is { } direction && direction != Run.Actor.Facing ? new(Act.Face, Facing: direction) : null;
    }

    /// <summary>Returns whether a cell is nothing but a known pool some steps away. A player who taps it does not want the party to walk around it.</summary>
    bool IsOnlyWater(Cell place)
    {
        var floor = Run.Floor;
        if (floor.Ground[place] != Tile.Water || !floor.IsKnown(place) || floor.CanStand(Run.Actor, place)) return false;
        return Run.Actor.At.StepsTo(place) > 1 && floor.BeingAt(place) == null && floor.ItemAt(place) == null;
    }

    /// <summary>Returns what a finger points at where a being is seen. A being that has just fallen does not hide the next foe, nor the item that it left.</summary>
    public Spot SpotAt(Cell cell, int seen)
    {
        if (seen == 0 || Find(seen) != null) return new(cell, seen);
        if (Run.FoeAt(cell) is { } foe) return new(cell, foe.Id);
        bool hasItem = Run.Floor.ItemAt(cell) is { IsSeen: true, Type.IsCarried: true };
        return new(cell, hasItem ? 0 : seen);
    }

    /// <summary>Returns where the being or the cell is that the player points at; null if the being is gone.</summary>
    public Cell? PlaceOf(Spot spot) => spot.Who == 0 ? spot.At : Find(spot.Who)?.At;

    /// <summary>Returns where a tap leads. On a friend it means the floor that he hides, unless the party stands there.</summary>
    public Cell? GoalOf(Spot spot) => Run.Party.Find(spot.Who) != null && spot.At != Run.Actor.At ? spot.At : PlaceOf(spot);

    /// <summary>Returns the friend who fights with a foe in the only way to him; null if the party can get at the foe.</summary>
    public Being? GuardBefore(int foe)
    {
        if (Find(foe) is not { Side: Side.Monsters } being || scout.CanStrike(Run.Actor, being)) return null;
        var route = scout.FindRoute(being.At, new HashSet<Cell> { Run.Actor.At });
        return route?.Cells.Where(scout.IsFightersPlace).Select(Run.Floor.BeingAt).FirstOrDefault();
    }

    /// <summary>Returns a member of the party, or another being that the party sees.</summary>
    public Being? Find(int who) => Run.Party.Find(who) ?? Run.Floor.Beings.Find(being => being.Id == who && Run.Sees(being));

    /// <summary>Remembers that the player has just been shown a foe, so that the party does not stop for the sight of him.</summary>
    public void NoteFoe(int foe) => lookout.NoteFoe(foe);

    /// <summary>Ends the walk, and clears all taps and presses.</summary>
    /// <param name="stop">Why the party stops. The reason decides how long a finger must stay down until the party follows it again; null means never.</param>
    public void Halt(Stop? stop = null)
    {
        Walk = null;
        Controls.Halt(stop);
    }

    void StopIfNeeded(IReadOnlyList<Event> events)
    {
        if (lookout.StopAfterTurn(events, Walk) is not { } stop) return;
        bool isLedByRing = Controls.Ring != null && lookout.HasMoved(events);
        bool wasMoving = Walk != null || isLedByRing;
        if (stop.Line is { } line && wasMoving && Run.Guided.IsAlive) Say(line, stop.Place);
        Halt(stop);
    }
}
