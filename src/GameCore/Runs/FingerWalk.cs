using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// Lets the party follow a finger that stays on the screen. It never attacks. The camera moves with the party, so the finger soon only tells a direction. Along
/// a passage the party goes around all bends by itself, until it comes to a room or a branch.
/// </summary>
sealed class FingerWalk(Run run, Scout scout, Lookout lookout, Finger finger) : Walk(run, scout, finger.LeadsTo ?? run.Actor.At)
{
    /// <summary>A quarter turn, in steps of 45 degrees.</summary>
    const int QuarterTurn = 2;
    /// <summary>Seconds for which the camera still moves after a step. Until then the cell under the finger changes, so the party is not stuck yet.</summary>
    const float CameraDelay = 0.5f;

    /// <summary>
    /// The cells of the party and the finger when no step was possible last; null if that has not happened. The search is not repeated until one of the two
    /// changes.
    /// </summary>
    (Cell At, Cell Finger)? deadEnd;
    /// <summary>The cell that the party has reached last, and for how long it had followed the finger by then.</summary>
    (Cell At, float SecondsLed) lastStep = (run.Actor.At, finger.SecondsLed);
    /// <summary>
    /// Whether the party goes on after a stop, because the finger has stayed down. Until its next step, the door of a room does not stop the party again.
    /// </summary>
    bool goesOnAfterStop;
    /// <summary>The direction in which the party has stepped from a door into a room; null before that.</summary>
    Direction? directionIntoRoom;

    public override bool IsLedByFinger => finger.LeadsTo != null && Run.Actor == Walker;
    public override bool IsStuck => finger.SecondsLed - lastStep.SecondsLed > CameraDelay;

    /// <summary>Whether the party has made no step yet.</summary>
    bool IsSettingOut => Visited.Count == 1;

    /// <summary>Continues the walk after a stop, because the finger has stayed down long enough.</summary>
    public FingerWalk Resume()
    {
        goesOnAfterStop = true;
        Reason = null;
        lastStep = (Walker.At, finger.SecondsLed);
        ForgetLostLife();
        return this;
    }

    protected override Command? ChooseCommand()
    {
        bool hasMoved = Walker.At != lastStep.At;
        if (hasMoved) lastStep = (Walker.At, finger.SecondsLed);
        if (finger.LeadsTo is not { } pointed) return null;
        bool isKnownDeadEnd = deadEnd == (Walker.At, pointed);
        // At the beginning, a finger on the walker himself points in no direction yet.
        bool isUndecided = IsSettingOut && pointed == Walker.At;
        if (isKnownDeadEnd || isUndecided) return null;
        var direction = Scout.IsPassage(Walker.At) ? FollowPassage(pointed) : CrossRoom(pointed);
        Reason = lookout.StopBeforeStep(direction, Visited, goesOnAfterStop);
        if (Reason != null) return null;
        var step = direction is { } next ? StepIn(next) : null;
        // While the finger may still become a slow tap, the party stays on its cell on purpose. A missing step then does not mean that there is no way.
        bool isDeadEnd = step == null && !finger.MayBeSlowTap;
        if (isDeadEnd) deadEnd = (Walker.At, pointed);
        // After this step, the door of a room can stop the party again.
        if (step != null) goesOnAfterStop = false;
        return step;
    }

    /// <summary>Returns a step in a direction. Returns null if it would be a blow or a payment instead.</summary>
    Command? StepIn(Direction direction)
    {
        var command = CommandToward(Run, direction, isPassing: true);
        return command.Act is Act.Step or Act.Tread ? command : null;
    }

    /// <summary>Returns the next step in a passage: around its bends, or into the branch at which the finger points.</summary>
    Direction? FollowPassage(Cell pointed)
    {
        bool hasStoppedInDoor = goesOnAfterStop && Scout.HasReachedRoom(Visited);
        if (hasStoppedInDoor && Scout.StepIntoRoom() is { } intoRoom) return EnterRoom(intoRoom);
        return IsSettingOut ? SetOut(pointed) : GoOnInPassage(pointed);
    }

    /// <summary>
    /// Returns the first step in a passage: to the cell where the finger began to lead or, if there is no way, along the passage on the side to which the
    /// finger points.
    /// </summary>
    Direction? SetOut(Cell pointed)
    {
        if (HeadFor(Goal) is { } toGoal) return toGoal;
        return Scout.NextInPassage(visited: CellsBehind(pointed)) ?? HeadForFinger(pointed);
    }

    /// <summary>
    /// Returns a later step in a passage: along the passage or, where it does not go on by itself, to the last goal. If that would lead away from the finger,
    /// returns a step to the finger.
    /// </summary>
    Direction? GoOnInPassage(Cell pointed)
    {
        var toLastGoal = HeadFor(Goal);
        var alongPassage = Scout.NextInPassage(Visited);
        var planned = alongPassage ?? toLastGoal;
        bool isPlanGood = planned != null && !LeadsAwayFromFinger(planned.Value, pointed);
        var direction = isPlanGood ? planned : HeadForFinger(pointed);
        if (alongPassage != null) return direction;
        // At a branch, only take a step that leads nearer to the finger. Otherwise the party waits.
        return LeadsNearer(direction, pointed) ? direction : null;
    }

    /// <summary>
    /// Called when the party has stopped in a door, and the finger has stayed down. Forgets the old goal, so that only the finger leads the party in the room.
    /// </summary>
    Direction EnterRoom(Direction direction)
    {
        directionIntoRoom = direction;
        Goal = Walker.At;
        return direction;
    }

    bool LeadsNearer(Direction? direction, Cell goal)
    {
        if (direction is not { } step) return false;
        return Walker.At.Step(step).SquaredDistanceTo(goal) < Walker.At.SquaredDistanceTo(goal);
    }

    /// <summary>Returns whether the party stands in a door, and a step would lead away from the finger.</summary>
    bool LeadsAwayFromFinger(Direction direction, Cell pointed)
    {
        if (Run.Floor.Ground.RoomAt(Walker.At) == null) return false;
        return pointed == Walker.At || direction.TurnsTo(Walker.At.DirectionTo(pointed)) > QuarterTurn;
    }

    /// <summary>
    /// Returns the walker's cell, and those beside it that lead away from the finger. They count as visited, so that the party does not go there.
    /// </summary>
    HashSet<Cell> CellsBehind(Cell pointed)
    {
        var ahead = Walker.At.DirectionTo(pointed);
        var behind = Directions.All.Where(side => !side.IsDiagonal() && side.TurnsTo(ahead) > QuarterTurn);
        return [Walker.At, .. behind.Select(side => Walker.At.Step(side))];
    }

    /// <summary>Returns the next step in a room: towards the finger as far as the wall, and then out by a door in that wall. Obstacles are passed.</summary>
    Direction? CrossRoom(Cell pointed)
    {
        // After a passage with bends, the finger may point back to where the party came from. Wait until the player moves the finger.
        bool pointsBack = directionIntoRoom?.TurnsTo(Walker.At.DirectionTo(pointed)) > QuarterTurn;
        if (pointsBack) return null;
        var exit = finger.MayBeSlowTap ? null : Scout.FindExit(pointed);
        return HeadFor(exit ?? Goal) ?? GoAround(pointed);
    }

    /// <summary>Returns a step around an obstacle between the party and the finger. Returns null if that would only lead sideways along a wall.</summary>
    Direction? GoAround(Cell pointed)
    {
        if (HeadForFinger(pointed) is not { } direction) return null;
        var ahead = Walker.At.DirectionTo(pointed);
        bool isStepToSide = !ahead.IsDiagonal() && direction.TurnsTo(ahead) == QuarterTurn;
        bool onlyLeadsToSide = isStepToSide && Walker.At.DirectionTo(RouteEnd) == direction;
        return onlyLeadsToSide ? null : direction;
    }

    /// <summary>
    /// Returns a step towards the cell under the finger or, if there is none, towards a cell twice as far away. Returns null while the finger may still become
    /// a slow tap.
    /// </summary>
    Direction? HeadForFinger(Cell pointed)
    {
        if (finger.MayBeSlowTap) return null;
        return HeadFor(pointed) ?? HeadFor(TwiceAsFar(pointed));
    }

    Cell TwiceAsFar(Cell pointed)
    {
        var far = new Cell(2 * pointed.X - Walker.At.X, 2 * pointed.Y - Walker.At.Y);
        return Run.Floor.Ground.Has(far) ? far : pointed;
    }

    /// <summary>
    /// Sets the goal, and returns the next step to it. Returns null if there is no way, if the party has been there already, or if a being blocks the next
    /// cell.
    /// </summary>
    Direction? HeadFor(Cell goal)
    {
        Goal = goal;
        if (Visited.Contains(goal) || NextCell() is not { } next || Scout.IsTaken(next)) return null;
        return Walker.At.DirectionTo(next);
    }

    /// <summary>Finds a route to the goal that leaves a room only through the wall at which the finger points.</summary>
    protected override Route? FindRoute()
    {
        var doorsInOtherWalls = Scout.OtherDoorsBeside(finger.LeadsTo ?? Goal);
        return Scout.FindDirectRoute(Goal, excluded: new HashSet<Cell>([.. Visited, .. doorsInOtherWalls]));
    }

    protected override Command? FaceGoal() => null;

    /// <summary>
    /// Called when something has moved the party, such as a trap. Forgets the old goal, so that only the finger leads the party from the new place.
    /// </summary>
    protected override void Restart() => Goal = Walker.At;
}
