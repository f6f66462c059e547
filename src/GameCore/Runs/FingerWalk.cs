using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// Follows a finger that stays on the screen, and never attacks. The picture moves with the party: once the party has reached the cell at which the finger
/// pointed, the finger only tells a direction. Along a passage the party goes around all bends by itself, until a room or a branch leaves a choice.
/// </summary>
sealed class FingerWalk(Run run, Scout scout, Lookout lookout, Finger finger) : Walk(run, scout, finger.LeadsTo ?? run.Actor.At)
{
    /// <summary>In steps of 45 degrees.</summary>
    const int QuarterTurn = 2;
    /// <summary>Seconds in which the picture follows the party after a step. Meanwhile the finger may come to point elsewhere.</summary>
    const float PictureDelay = 0.5f;

    /// <summary>The party stood here, the finger pointed there, and no step led nearer. It is not tried again.</summary>
    (Cell At, Cell Finger)? deadEnd;
    /// <summary>Where the party made its last step to, and for how long the finger had led then.</summary>
    (Cell At, float SecondsLed) lastStep = (run.Actor.At, finger.SecondsLed);
    /// <summary>The party has stopped for what lies ahead, and the finger has stayed all the same.</summary>
    bool isConfirmed;
    /// <summary>The direction in which the party came into the last room.</summary>
    Direction? entry;

    public override bool IsLedByFinger => finger.LeadsTo != null && Run.Actor == Walker;
    public override bool IsStuck => finger.SecondsLed - lastStep.SecondsLed > PictureDelay;

    /// <summary>The party has made no step yet, so only the finger tells the direction.</summary>
    bool IsSettingOut => Visited.Count == 1;

    /// <summary>Goes on after a stop, because the finger has stayed.</summary>
    public FingerWalk GoOn()
    {
        isConfirmed = true;
        Reason = null;
        lastStep = (Walker.At, finger.SecondsLed);
        ForgetLostLife();
        return this;
    }

    protected override Command? ChooseCommand()
    {
        if (Walker.At != lastStep.At) lastStep = (Walker.At, finger.SecondsLed);
        if (finger.LeadsTo is not { } pointed || deadEnd == (Walker.At, pointed)) return null;
        // On the walker himself, the finger tells no direction yet.
        if (IsSettingOut && pointed == Walker.At) return null;
        var direction = Scout.IsPassage(Walker.At) ? FollowPassage(pointed) : CrossRoom(pointed);
        Reason = lookout.StopBeforeStep(direction, Visited, isConfirmed);
        if (Reason != null) return null;
        if (direction is { } next && CommandToward(Run, next, isPassing: true) is { Act: Act.Step or Act.Tread } step)
        {
            isConfirmed = false;
            return step;
        }
        if (!finger.MayBeSlowTap) deadEnd = (Walker.At, pointed);
        return null;
    }

    /// <summary>Returns the way around the bends of a passage, or into the arm at which the finger points.</summary>
    Direction? FollowPassage(Cell pointed)
    {
        // If the finger stays after the party has stopped in a door, the player wants to see the room, and not a corner of the passage.
        if (isConfirmed && Scout.HasReachedRoom(Visited) && Scout.StepIntoRoom() is { } intoRoom)
        {
            entry = intoRoom;
            Goal = Walker.At;
            return intoRoom;
        }
        Direction? toGoal = FindStep(Goal);
        Direction? alongPassage = Scout.NextInPassage(IsSettingOut ? CellsBehind(pointed) : Visited);
        var direction = IsSettingOut ? toGoal ?? alongPassage : alongPassage ?? toGoal;
        if (direction is not { } next || LeadsBack(next, pointed)) direction = FindStepToFinger(pointed);
        if (IsSettingOut || alongPassage != null) return direction;
        // A finger on the wall between two arms has chosen neither of them.
        return direction is { } arm && IsNearer(arm, pointed) ? direction : null;
    }

    bool IsNearer(Direction direction, Cell goal) => Walker.At.Step(direction).SquaredDistanceTo(goal) < Walker.At.SquaredDistanceTo(goal);

    /// <summary>Returns whether a step would leave the room by a door, while the finger points into the room. A step inside a room may end on a door.</summary>
    bool LeadsBack(Direction direction, Cell pointed)
    {
        if (IsSettingOut || Run.Floor.Ground.RoomAt(Walker.At) == null) return false;
        return pointed == Walker.At || direction.TurnsTo(Walker.At.DirectionTo(pointed)) > QuarterTurn;
    }

    /// <summary>Returns the cells on the side away from the finger. They count as visited, so that the party does not set out that way.</summary>
    HashSet<Cell> CellsBehind(Cell pointed)
    {
        var ahead = Walker.At.DirectionTo(pointed);
        var behind = Directions.All.Where(side => !side.IsDiagonal() && side.TurnsTo(ahead) > QuarterTurn);
        return [Walker.At, .. behind.Select(side => Walker.At.Step(side))];
    }

    /// <summary>Returns the way up to the wall of a room, out by a door in that wall, or along it.</summary>
    Direction? CrossRoom(Cell pointed)
    {
        // After a bend the finger may seem to point back to the passage. The player has to point anew then.
        if (entry?.TurnsTo(Walker.At.DirectionTo(pointed)) > QuarterTurn) return null;
        var exit = finger.MayBeSlowTap ? null : Scout.FindExit(pointed);
        return FindStep(exit ?? Goal) ?? GoAround(pointed);
    }

    /// <summary>Returns the way around an obstacle. A finger that points straight at a wall does not lead along it.</summary>
    Direction? GoAround(Cell pointed)
    {
        if (FindStepToFinger(pointed) is not { } direction) return null;
        var ahead = Walker.At.DirectionTo(pointed);
        bool isAlongWall = !ahead.IsDiagonal() && direction.TurnsTo(ahead) == QuarterTurn && Walker.At.DirectionTo(RouteEnd) == direction;
        return isAlongWall ? null : direction;
    }

    /// <summary>Returns a step to the cell under the finger, or beyond it, because the finger may point at an obstacle in the way.</summary>
    Direction? FindStepToFinger(Cell pointed) => finger.MayBeSlowTap ? null : FindStep(pointed) ?? FindStep(TwiceAsFar(pointed));

    Cell TwiceAsFar(Cell pointed)
    {
        var far = new Cell(2 * pointed.X - Walker.At.X, 2 * pointed.Y - Walker.At.Y);
        return Run.Floor.Ground.Has(far) ? far : pointed;
    }

    /// <summary>Makes a cell the goal, and returns the first step to it; null if there is none, or the party was there already.</summary>
    Direction? FindStep(Cell goal)
    {
        Goal = goal;
        if (Visited.Contains(goal) || NextCell() is not { } next || Scout.IsTaken(next)) return null;
        return Walker.At.DirectionTo(next);
    }

    /// <summary>Finds a route that leaves a room only by doors in the wall at which the finger points.</summary>
    protected override Route? FindRoute() => Scout.FindDirectRoute(Goal, new HashSet<Cell>([.. Visited, .. Scout.OtherDoorsBeside(finger.LeadsTo ?? Goal)]));

    protected override Command? FaceGoal() => null;

    /// <summary>Goes on in the same direction from where the party was moved to. The visited cells stay, so that the finger does not lead back.</summary>
    protected override void Restart() => Goal = Walker.At;
}
