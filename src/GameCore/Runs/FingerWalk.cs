using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Lets the party follow a resting finger. The camera moves with the party, so the finger works like a joystick.</summary>
sealed class FingerWalk(Run run, Scout scout, Lookout lookout, Finger finger) : Walk(run, scout, finger.LeadsTo ?? run.Actor.At)
{
    /// <summary>A quarter turn, in steps of 45 degrees.</summary>
    const int QuarterTurn = 2;
    /// <summary>
    /// The party only counts as stuck after this many seconds without a step. Until then, the camera may still move other cells under the finger.
    /// </summary>
    const float CameraDelay = 0.5f;

    /// <summary>Where the party and the finger were when no step was found. The party only searches again after one of the two has moved.</summary>
    (Cell At, Cell Finger)? deadEnd;
    /// <summary>The cell to which the last step has led, and the value of <see cref="Finger.SecondsFollowed"/> at that moment.</summary>
    (Cell At, float SecondsFollowed) lastStep = (run.Actor.At, finger.SecondsFollowed);
    /// <summary>Whether the party may pass the next door without stopping. True after the player has kept the finger down to end a stop.</summary>
    bool mayPassNextDoor;
    /// <summary>The direction in which the party last stepped from a door into a room; null before the first such step.</summary>
    Direction? directionIntoRoom;

    public override bool IsLedByFinger => finger.LeadsTo != null && Run.Actor == Walker;
    public override bool IsStuck => finger.SecondsFollowed - lastStep.SecondsFollowed > CameraDelay;

    /// <summary>Whether the party has made no step yet.</summary>
    bool IsSettingOut => Visited.Count == 1;

    /// <summary>Continues the walk after a stop, because the finger has stayed down long enough.</summary>
    public FingerWalk Resume()
    {
        mayPassNextDoor = true;
        StopReason = null;
        lastStep = (Walker.At, finger.SecondsFollowed);
        ForgetLostLife();
        return this;
    }

    /// <summary>Returns the next step towards the finger. Returns null if there is none, or if there is a reason to stop.</summary>
    protected override Command? ChooseCommand()
    {
        NoteLastStep();
        if (finger.LeadsTo is not { } fingerCell || !MayFindStepTo(fingerCell)) return null;
        var direction = Scout.IsPassage(Walker.At) ? FollowPassage(fingerCell) : CrossRoom(fingerCell);
        // Even if there is no way and direction is null, the party may have a reason to stop, such as a foe beside it.
        StopReason = lookout.FindStopBeforeStep(direction, Visited, mayPassNextDoor);
        if (StopReason != null) return null;
        var step = direction is { } next ? StepIn(next) : null;
        if (step == null)
        {
            RememberDeadEnd(fingerCell);
            return null;
        }
        // Stop at the next door again. The player allows each door anew, by keeping the finger down after the stop.
        mayPassNextDoor = false;
        return step;
    }

    /// <summary>If the party has moved, remembers the time of its last step. <see cref="IsStuck"/> tells whether that was too long ago.</summary>
    void NoteLastStep()
    {
        bool hasMoved = Walker.At != lastStep.At;
        if (hasMoved) lastStep = (Walker.At, finger.SecondsFollowed);
    }

    /// <summary>Returns whether a search for a step to the cell under the finger can have a result. If not, the party does not search.</summary>
    bool MayFindStepTo(Cell fingerCell)
    {
        bool isKnownDeadEnd = deadEnd == (Walker.At, fingerCell);
        // At the beginning, a finger on the walker himself points in no direction yet.
        bool hasNoDirection = IsSettingOut && fingerCell == Walker.At;
        return !isKnownDeadEnd && !hasNoDirection;
    }

    void RememberDeadEnd(Cell fingerCell)
    {
        // While this may still be a tap, the party waits on purpose. So a missing step does not mean a dead end.
        if (finger.MayBeSlowTap) return;
        deadEnd = (Walker.At, fingerCell);
    }

    /// <summary>Returns a step in a direction. Returns null if the party would strike a foe or pay a shopkeeper there instead of moving.</summary>
    Command? StepIn(Direction direction)
    {
        var command = CommandToward(Run, direction, mayUseStairsAndGoods: false);
        return command.Act is Act.Step or Act.Tread ? command : null;
    }

    /// <summary>Returns the next step in a passage: around its bends, or into the branch at which the finger points.</summary>
    Direction? FollowPassage(Cell fingerCell)
    {
        // Only enter the room if the player has kept the finger down after the party has stopped at the door.
        bool entersRoom = mayPassNextDoor && Scout.HasReachedDoor(Visited);
        if (entersRoom && Scout.StepFromDoorIntoRoom() is { } intoRoom)
        {
            NoteEntryIntoRoom(intoRoom);
            return intoRoom;
        }
        return IsSettingOut ? FindFirstStep(fingerCell) : FindNextStepInPassage(fingerCell);
    }

    /// <summary>
    /// Returns the first step of a walk that begins in a passage: to the goal if there is a way, or else along the passage or towards the finger.
    /// </summary>
    Direction? FindFirstStep(Cell fingerCell)
    {
        if (NextStepToGoal() is { } toGoal) return toGoal;
        return Scout.NextInPassage(visited: CellsBehind(fingerCell)) ?? NextStepToFinger(fingerCell);
    }

    /// <summary>Returns the next step through a passage or, where it ends or branches, towards the finger.</summary>
    Direction? FindNextStepInPassage(Cell fingerCell)
    {
        // Find this step even if it is not used below, because the search also updates the route. The finger may have moved away from this goal.
        var towardOldGoal = NextStepToGoal();
        // NextInPassage returns null where the player has to choose the way, such as at a branch.
        if (Scout.NextInPassage(Visited) is not { } alongPassage) return ChooseStepTowardFinger(towardOldGoal, fingerCell);
        return LeavesDoorAwayFromFinger(alongPassage, fingerCell) ? NextStepToFinger(fingerCell) : alongPassage;
    }

    /// <summary>At a branch or the end of a passage, returns the step towards the finger; null if none leads nearer to it.</summary>
    Direction? ChooseStepTowardFinger(Direction? towardOldGoal, Cell fingerCell)
    {
        bool isOldGoalStillGood = towardOldGoal is { } step && !LeavesDoorAwayFromFinger(step, fingerCell);
        var next = isOldGoalStillGood ? towardOldGoal : NextStepToFinger(fingerCell);
        // If the step leads no nearer to the finger, wait until the player moves the finger.
        return BringsNearer(next, fingerCell) ? next : null;
    }

    /// <summary>Notes that the next step leads into a room. Forgets the old goal, so that inside the room the party only follows the finger.</summary>
    void NoteEntryIntoRoom(Direction direction)
    {
        directionIntoRoom = direction;
        Goal = Walker.At;
    }

    bool BringsNearer(Direction? direction, Cell goal)
    {
        if (direction is not { } step) return false;
        return Walker.At.Step(step).SquaredDistanceTo(goal) < Walker.At.SquaredDistanceTo(goal);
    }

    /// <summary>Returns whether the party stands in a door, and a step in this direction leads away from the finger.</summary>
    bool LeavesDoorAwayFromFinger(Direction direction, Cell fingerCell)
    {
        // Inside a passage, a step may lead away from the finger, because the passage may bend.
        if (Run.Floor.Ground.RoomAt(Walker.At) == null) return false;
        return fingerCell == Walker.At || direction.TurnsTo(Walker.At.DirectionTo(fingerCell)) > QuarterTurn;
    }

    /// <summary>
    /// Returns the cell of the party and the neighbouring cells on the side away from the finger. They count as visited, so that the party does not go back.
    /// </summary>
    HashSet<Cell> CellsBehind(Cell fingerCell)
    {
        var ahead = Walker.At.DirectionTo(fingerCell);
        var behind = Directions.All.Where(side => !side.IsDiagonal() && side.TurnsTo(ahead) > QuarterTurn);
        return [Walker.At, .. behind.Select(side => Walker.At.Step(side))];
    }

    /// <summary>Returns the next step in a room: towards the finger or, at the wall, to a door in its direction.</summary>
    Direction? CrossRoom(Cell fingerCell)
    {
        var directionToFinger = Walker.At.DirectionTo(fingerCell);
        bool pointsBack = directionIntoRoom?.TurnsTo(directionToFinger) > QuarterTurn;
        // If the finger points back to where the party came from, as it may after a bent passage, wait until the player moves it.
        if (pointsBack) return null;
        // Do not look for a door as long as lifting the finger would still count as a tap.
        var door = finger.MayBeSlowTap ? null : Scout.FindDoorToward(fingerCell);
        if (door != null) Goal = door.Value;
        return NextStepToGoal() ?? GoAround(fingerCell);
    }

    /// <summary>Returns a step around an obstacle; null if it would only lead sideways along a wall.</summary>
    Direction? GoAround(Cell fingerCell)
    {
        if (NextStepToFinger(fingerCell) is not { } direction) return null;
        var ahead = Walker.At.DirectionTo(fingerCell);
        bool isStepToSide = !ahead.IsDiagonal() && direction.TurnsTo(ahead) == QuarterTurn;
        bool onlyLeadsToSide = isStepToSide && Walker.At.DirectionTo(RouteEnd) == direction;
        return onlyLeadsToSide ? null : direction;
    }

    /// <summary>Makes the cell under the finger the goal, and returns the next step to it.</summary>
    Direction? NextStepToFinger(Cell fingerCell)
    {
        // Wait as long as lifting the finger would still count as a tap.
        if (finger.MayBeSlowTap) return null;
        Goal = fingerCell;
        if (NextStepToGoal() is { } toFinger) return toFinger;
        // There is no way to the cell under the finger, which may be part of a wall. So try a cell behind it.
        Goal = TwiceAsFar(fingerCell);
        return NextStepToGoal();
    }

    /// <summary>Returns the cell behind the finger, twice as far from the walker. Returns the finger's cell if the other one is outside the floor.</summary>
    Cell TwiceAsFar(Cell fingerCell)
    {
        var far = new Cell(2 * fingerCell.X - Walker.At.X, 2 * fingerCell.Y - Walker.At.Y);
        return Run.Floor.Ground.Has(far) ? far : fingerCell;
    }

    /// <summary>Returns the next step to the goal; null if there is no way, a being blocks the next cell, or the party has already been on the goal.</summary>
    Direction? NextStepToGoal()
    {
        if (Visited.Contains(Goal) || NextCell() is not { } next || Scout.IsBlockedByBeing(next)) return null;
        return Walker.At.DirectionTo(next);
    }

    /// <summary>Finds a route to the goal. If the route leaves a room, it does so by a door in the wall at which the finger points.</summary>
    protected override Route? FindRoute()
    {
        var doorsInOtherWalls = Scout.FindDoorsInOtherWalls(finger.LeadsTo ?? Goal);
        return Scout.FindDirectRouteToOrNear(Goal, excluded: new HashSet<Cell>([.. Visited, .. doorsInOtherWalls]));
    }

    protected override Command? FaceGoal() => null;

    /// <summary>Called when something like a trap has moved the party. Forgets the old goal, so that only the finger leads.</summary>
    protected override void Restart() => Goal = Walker.At;
}
