using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// Goes wherever a finger points that stays on the screen, and strikes nobody. The picture moves with the party: once it is where the finger pointed, that
/// has become a direction. Along a passage the finger need not point: the party follows all bends, until a room or a branch leaves a choice.
/// </summary>
sealed class FingerWalk(Run run, Scout scout, Lookout lookout, Finger finger) : Walk(run, scout, finger.LeadsTo ?? run.Actor.At)
{
    /// <summary>A quarter turn.</summary>
    const int Turn = 2;
    /// <summary>Seconds in which the picture still follows the party, so that the finger may come to point elsewhere.</summary>
    const float Glide = 0.5f;

    /// <summary>From here the party came no nearer to the finger.</summary>
    (Cell At, Cell Finger)? deadEnd;
    /// <summary>Where the party has come last, and how long the finger had led then.</summary>
    (Cell At, float SecondsLed) last = (run.Actor.At, finger.SecondsLed);

    /// <summary>The party has stopped for what lies ahead, and the finger has stayed all the same.</summary>
    bool isSure;
    /// <summary>How it came into the last room.</summary>
    Direction? entry;

    public override bool IsLedByFinger => finger.LeadsTo != null && Run.Actor == Walker;
    public override bool IsStuck => finger.SecondsLed - last.SecondsLed > Glide;

    /// <summary>The finger says how to set out.</summary>
    bool IsSettingOut => Visited.Count == 1;

    public FingerWalk GoOn()
    {
        (isSure, Reason, last) = (true, null, (Walker.At, finger.SecondsLed));
        ForgetLostLife();
        return this;
    }

    protected override Command? ChooseCommand()
    {
        if (Walker.At != last.At) last = (Walker.At, finger.SecondsLed);
        // Drawn to the one who goes, it tells no way yet.
        if (finger.LeadsTo is not { } there || deadEnd == (Walker.At, there) || IsSettingOut && there == Walker.At) return null;
        var way = Scout.IsPassage(Walker.At) ? Along(there) : Across(there);
        Reason = lookout.StopBeforeStep(way, Visited, isSure);
        if (Reason != null) return null;
        if (way is { } on && CommandToward(Run, on, passes: true) is { Act: Act.Step or Act.Tread } step)
        {
            isSure = false;
            return step;
        }
        if (!finger.MayBeSlowTap) deadEnd = (Walker.At, there);
        return null;
    }

    /// <summary>In a passage: round its bends, or into the arm that the finger points at.</summary>
    Direction? Along(Cell there)
    {
        // Whoever still points there when the party has stopped in a door wants to see the room, and no corner of the passage.
        if (isSure && Scout.HasReachedRoom(Visited) && Scout.StepIntoRoom() is { } into)
        {
            (entry, Goal) = (into, Walker.At);
            return into;
        }
        Direction? ahead = Ahead(Goal), along = Scout.NextInPassage(IsSettingOut ? Behind(there) : Visited);
        var way = IsSettingOut ? ahead ?? along : along ?? ahead;
        if (way is not { } next || LeadsBack(next, there)) way = On(there);
        // Whoever points at the wall between two arms has chosen none of them.
        return IsSettingOut || along != null || way is { } arm && IsNearer(arm, there) ? way : null;
    }

    bool IsNearer(Direction way, Cell goal) => Walker.At.Step(way).SquaredDistanceTo(goal) < Walker.At.SquaredDistanceTo(goal);

    /// <summary>A step inside a room may end on one of its doors. Nobody goes out by it who points into the room.</summary>
    bool LeadsBack(Direction way, Cell there) =>
        !IsSettingOut && Run.Floor.Ground.RoomAt(Walker.At) != null && (there == Walker.At || way.TurnsTo(Walker.At.DirectionTo(there)) > Turn);

    /// <summary>Where nobody wants to go who points there, as if the party had come from there.</summary>
    HashSet<Cell> Behind(Cell there) =>
        [Walker.At, .. Directions.All.Where(way => !way.IsDiagonal() && way.TurnsTo(Walker.At.DirectionTo(there)) > Turn).Select(way => Walker.At.Step(way))];

    /// <summary>In a room: that way up to the wall, then out by a door in it, or else along it.</summary>
    Direction? Across(Cell there)
    {
        // The passage has led round, and the finger only seems to point back to it. From here the player has to point anew.
        if (entry?.TurnsTo(Walker.At.DirectionTo(there)) > Turn) return null;
        // Nobody slips along the wall past a door.
        var exit = finger.MayBeSlowTap ? null : Scout.FindExit(there);
        return Ahead(exit ?? Goal) ?? Around(there);
    }

    /// <summary>Round what stands in the way. Whoever points straight at a wall does not want to go along it.</summary>
    Direction? Around(Cell there) => On(there) is { } way
        && !(Walker.At.DirectionTo(there) is var pointed && !pointed.IsDiagonal() && way.TurnsTo(pointed) == Turn && Walker.At.DirectionTo(RouteEnd) == way) ? way : null;

    /// <summary>What is pointed at may only stand in the way.</summary>
    Direction? On(Cell there) => finger.MayBeSlowTap ? null : Ahead(there) ?? Ahead(Beyond(there));

    /// <summary>The same way, and twice as far.</summary>
    Cell Beyond(Cell there) => new Cell(2 * there.X - Walker.At.X, 2 * there.Y - Walker.At.Y) is var far && Run.Floor.Ground.Has(far) ? far : there;

    Direction? Ahead(Cell goal)
    {
        Goal = goal;
        return !Visited.Contains(goal) && NextCell() is { } next && !Scout.IsTaken(next) ? Walker.At.DirectionTo(next) : null;
    }

    /// <summary>Out of a room it leads only by doors in the wall at which it points.</summary>
    protected override Route? FindRoute() => Scout.FindDirectRoute(Goal, new HashSet<Cell>([.. Visited, .. Scout.OtherDoorsBeside(finger.LeadsTo ?? Goal)]));

    protected override Command? FaceGoal() => null;

    /// <summary>From there it goes on the same way, and not to where the finger was before. It leads nobody back, whatever has happened.</summary>
    protected override void Restart() => Goal = Walker.At;
}
