namespace Quorlane.Rules;

/// <summary>The cells of a way in their order: from the next step to the end.</summary>
/// <param name="IsAllowed">Returns whether the route may lead over a cell.</param>
public sealed record Route(Cell[] Cells, Func<Cell, bool> IsAllowed)
{
    /// <summary>Returns whether the party can still follow the route from this index on. The last cell may be occupied.</summary>
    public bool IsOpenFrom(int step) => Cells[step..^1].All(IsAllowed);
}

/// <summary>Finds routes for the member whose turn it is, and judges the cells and foes around him.</summary>
public sealed class Scout(Run run)
{
    /// <summary>A route counts as a detour if it is more than this many times as long as the direct way.</summary>
    const int DetourFactor = 2;
    /// <summary>How many steps longer the way around a fighting friend may be than the way over the friend's cell.</summary>
    const int MaxExtraStepsAroundFriend = 2;

    /// <summary>Returns the route to a tapped cell, or to the nearest visible one; null if the party cannot get any nearer.</summary>
    /// <param name="excluded">The cells where the party has already been on this walk.</param>
    /// <param name="wasTappedOnMap">Whether the route may end on any known cell, because the map shows all of them.</param>
    public Route? FindRouteToOrNear(Cell goal, IReadOnlySet<Cell> excluded, bool wasTappedOnMap = false)
    {
        if (IsGoalKnown(goal))
        {
            if (FindRoute(goal, excluded, Caution.OnWayToTappedCell, wasTappedOnMap) is { } route) return route;
            // No safe way leads to the cell. So find a known way that may lead over a trap, and go up to the trap.
            if (FindShortestRoute(goal, excluded, avoided: Hazard.UnknownCell) is { } overTrap) return StopBeforeTrap(overTrap);
        }
        // Go as near as possible. After a tap on the map, the route may also end on a known cell that is out of sight.
        return run.Actor.At.StepsTo(goal) > 1 ? FindRouteToNearestCell(goal, excluded, Caution.OnWayToTappedCell, wasTappedOnMap) : null;
    }

    Route? StopBeforeTrap(Route route)
    {
        Cell[] safe = [.. route.Cells.TakeWhile(cell => !IsBarred(cell, Hazard.Trap))];
        return safe.Length > 0 ? route with { Cells = safe } : null;
    }

    /// <summary>Returns a route without detours to the cell or near it, for a party that follows a finger; null if there is none.</summary>
    public Route? FindDirectRouteToOrNear(Cell goal, IReadOnlySet<Cell> excluded)
    {
        // Do not end the route on an unexplored cell, a trap or stairs, because the finger may be there by accident.
        var forbiddenHazards = Caution.WhenPlayerSteers.AlwaysAvoided;
        bool canStayAtGoal = run.Floor.CanStand(run.Actor, goal) && !IsBarred(goal, forbiddenHazards);
        var toGoal = canStayAtGoal ? FindRoute(goal, excluded, Caution.WhenPlayerSteers) : null;
        if (toGoal != null && !IsDetour(toGoal)) return toGoal;
        var nearGoal = FindRouteToNearestCell(goal, excluded, Caution.WhenPlayerSteers);
        return nearGoal != null && !IsDetour(nearGoal) ? nearGoal : null;

        bool IsDetour(Route route) => route.Cells.Length > DetourFactor * run.Actor.At.StepsTo(route.Cells[^1]);
    }

    /// <summary>Returns whether the party sees a being or an item on the cell, or knows the cell and can enter it.</summary>
    public bool IsGoalKnown(Cell goal)
    {
        if (run.Floor.BeingAt(goal) is { } being && run.Sees(being)) return true;
        if (run.Floor.ItemAt(goal) is { IsSeen: true }) return true;
        return run.Floor.IsKnown(goal) && run.Floor.CanStand(run.Actor, goal);
    }

    /// <summary>Returns whether a visible trap blocks the only way to the cell.</summary>
    public bool IsCutOffByTrap(Cell goal)
    {
        bool hasSafeWay = FindRoute(goal, new HashSet<Cell>(), Caution.OnWayToTappedCell) != null;
        return !hasSafeWay && FindShortestRoute(goal, run.Floor.IsKnown) != null;
    }

    /// <summary>Returns the known route or, if it is a long detour, a direct one through unexplored cells, as the player expects.</summary>
    Route? FindRoute(Cell goal, IReadOnlySet<Cell> excluded, Caution caution, bool wasTappedOnMap = false)
    {
        var known = FindKnownRoute(goal, excluded, caution);
        if (wasTappedOnMap && known != null) return known;
        var direct = FindShortestRoute(goal, cell => !excluded.Contains(cell) && IsUnknownOrSafe(cell));
        if (known == null || direct == null) return known ?? direct;
        bool isDetour = known.Cells.Length > DetourFactor * direct.Cells.Length;
        return isDetour ? direct : known;

        bool IsUnknownOrSafe(Cell cell) => !run.Floor.IsKnown(cell) || !IsBarred(cell, caution.AvoidedIfPossible);
    }

    /// <summary>Returns the shortest route through known cells, if possible without hazards, and around fighting friends.</summary>
    Route? FindKnownRoute(Cell goal, IReadOnlySet<Cell> excluded, Caution caution)
    {
        var shortest = FindShortestRoute(goal, excluded, caution.AvoidedIfPossible) ?? FindShortestRoute(goal, excluded, caution.AlwaysAvoided);
        if (shortest == null || !shortest.Cells.Any(HasFightingFriend)) return shortest;
        if (FindRouteAroundFriends(caution.AvoidedIfPossible) is { } safeRoute) return safeRoute;
        // If there is no safe route around the friends, take one that avoids only the worst hazards and other beings.
        return FindRouteAroundFriends(caution.AlwaysAvoided | Hazard.Occupied) ?? shortest;

        // Returns null if the route around the friends is more than a few steps longer than the one over their cells.
        Route? FindRouteAroundFriends(Hazard avoided)
        {
            var around = FindShortestRoute(goal, excluded, avoided | Hazard.FightingFriend);
            bool isShortEnough = around?.Cells.Length <= shortest.Cells.Length + MaxExtraStepsAroundFriend;
            return isShortEnough ? around : null;
        }
    }

    /// <summary>Returns the route to the safe visible cell that is nearest to the goal; null if that is the party's own cell.</summary>
    Route? FindRouteToNearestCell(Cell goal, IReadOnlySet<Cell> excluded, Caution caution, bool wasTappedOnMap = false)
    {
        var shownCells = FindReachableCells(excluded).Where(cell => wasTappedOnMap || run.Sees(cell));
        var safeCells = shownCells.Where(cell => !IsBarred(cell, Hazard.Trap | Hazard.WayOut));
        var nearest = safeCells.Prepend(run.Actor.At).MinBy(cell => cell.SquaredDistanceTo(goal));
        return nearest == run.Actor.At ? null : FindRoute(nearest, excluded, caution, wasTappedOnMap);
    }

    /// <summary>Returns all known cells that the actor can reach, the nearest first.</summary>
    List<Cell> FindReachableCells(IReadOnlySet<Cell> excluded)
    {
        var reachable = new List<Cell>();
        // No cell is the goal, so the search asks AddIfKnown about every cell that the actor can reach.
        run.Paths.Find(run.Floor, run.Actor, isGoal: _ => false, passes: AddIfKnown);
        return reachable;

        bool AddIfKnown(Cell cell)
        {
            bool isKnown = run.Floor.IsKnown(cell) && !excluded.Contains(cell);
            if (isKnown) reachable.Add(cell);
            return isKnown;
        }
    }

    Route? FindShortestRoute(Cell goal, IReadOnlySet<Cell> excluded, Hazard avoided) =>
        FindShortestRoute(goal, cell => !excluded.Contains(cell) && !IsBarred(cell, avoided));

    Route? FindShortestRoute(Cell goal, Func<Cell, bool> isAllowed) =>
        run.Paths.Find(run.Floor, run.Actor, isGoal: cell => cell == goal, passes: isAllowed) is { } way ? new(run.Paths.Trace(way), isAllowed) : null;

    bool IsBarred(Cell cell, Hazard avoided) => run.Hazards.IsBarred(run.Actor, cell, avoided);

    /// <summary>Returns whether the player points along the passage in which the party is: at an unexplored cell, or at the end of a known passage.</summary>
    public bool PointsAlongPassage(Cell goal)
    {
        if (!IsPassage(run.Actor.At) || IsBlockedByBeing(goal) || run.Floor.ItemAt(goal) is { IsSeen: true }) return false;
        return !run.Floor.IsKnown(goal) || IsEndOfKnownPassage(goal);
    }

    bool IsEndOfKnownPassage(Cell cell) => IsPassage(cell) && IsFrontier(cell);

    /// <summary>Returns the next step along a passage; null where the player has to decide, such as at a branch or a door.</summary>
    /// <param name="visited">Cells that the party has passed on this way.</param>
    public Direction? NextInPassage(IReadOnlySet<Cell> visited)
    {
        if (!IsPassage(run.Actor.At) || HasReachedDoor(visited)) return null;
        var ahead = FindCellsAhead(visited);
        // Cells ahead that touch each other belong to one wide passage. If they do not, the passage branches.
        bool isBranch = !AreConnected(ahead);
        if (ahead.Length == 0 || isBranch) return null;
        // The list begins with the best cell for the next step.
        var next = ahead[0];
        bool isFree = !IsBlockedByBeing(next) && run.Floor.ItemAt(next) is not { IsSeen: true };
        return isFree ? run.Actor.At.DirectionTo(next) : null;
    }

    /// <summary>Returns the cells beside the actor where the passage goes on, the best one for the next step first.</summary>
    Cell[] FindCellsAhead(IReadOnlySet<Cell> visited)
    {
        var at = run.Actor.At;
        var notBehind = NeighborsOf(at).Where(cell => IsPassage(cell) && !LeadsBack(cell, visited));
        // Sort straight steps before diagonal ones. Among equals, the step that needs the smallest turn comes first.
        Cell[] ahead = [.. notBehind.OrderBy(at.SquaredDistanceTo).ThenBy(cell => at.DirectionTo(cell).TurnsTo(run.Actor.Facing))];
        if (ahead.Length <= 1) return ahead;
        // In a wide passage, one of the cells ahead can be a dead end at a bend. Leave it out if another one leads on.
        Cell[] leadingOn = [.. ahead.Where(cell => LeadsOn(cell, visited))];
        return leadingOn.Length > 0 ? leadingOn : ahead;
    }

    /// <summary>Returns whether a step to the cell would lead back, because the party has already been beside it, and at least as near to it as now.</summary>
    bool LeadsBack(Cell cell, IReadOnlySet<Cell> visited)
    {
        var at = run.Actor.At;
        var earlierCells = visited.Where(earlier => earlier != at && IsPassage(earlier));
        return earlierCells.Any(WasAtLeastAsNear);

        bool WasAtLeastAsNear(Cell earlier) => earlier.StepsTo(cell) <= 1 && earlier.SquaredDistanceTo(cell) <= at.SquaredDistanceTo(cell);
    }

    /// <summary>Returns whether the passage goes on after this cell: it is a door, or has a neighbour that touches no visited cell.</summary>
    bool LeadsOn(Cell cell, IReadOnlySet<Cell> visited)
    {
        bool isDoor = run.Floor.Ground.RoomAt(cell) != null;
        return isDoor || NeighborsOf(cell).Any(next => IsPassage(next) && !IsBesideVisited(next));

        bool IsBesideVisited(Cell next) => visited.Any(earlier => earlier.StepsTo(next) <= 1);
    }

    /// <summary>Returns whether the cells ahead form one way: they lie side by side, or are doors of the same room. If not, the passage branches.</summary>
    bool AreConnected(Cell[] cells)
    {
        List<Cell> unreached = [.. cells];
        List<Cell> lastReached = [.. cells.Take(1)];
        // Begin with the first cell. Then go to the cells beside it, then to the cells beside those, and so on.
        while (lastReached.Count > 0)
        {
            unreached.RemoveAll(lastReached.Contains);
            lastReached = unreached.FindAll(cell => lastReached.Exists(other => AreTouching(cell, other)));
        }
        return unreached.Count == 0;

        bool AreTouching(Cell cell, Cell other)
        {
            if (cell.SquaredDistanceTo(other) == 1) return true;
            return run.Floor.Ground.RoomAt(cell) is { } room && room == run.Floor.Ground.RoomAt(other);
        }
    }

    /// <summary>Returns whether the party has come through a passage to the door of another room.</summary>
    /// <param name="visited">Cells that the party has passed on this way.</param>
    public bool HasReachedDoor(IReadOnlySet<Cell> visited)
    {
        if (!IsPassage(run.Actor.At) || run.Floor.Ground.RoomAt(run.Actor.At) is not { } room) return false;
        // The party stands in the door, which is a cell of the room. If it has visited more cells of this room, it came from inside.
        int visitedCellsOfRoom = visited.Count(cell => run.Floor.Ground.RoomAt(cell) == room);
        return visitedCellsOfRoom == 1;
    }

    /// <summary>If a wall blocks the direction, returns another direction that leads past the wall. If there is none, returns the given one.</summary>
    public Direction SlideAlong(Direction direction)
    {
        if (run.Floor.IsPassable(run.Actor, run.Actor.At, direction)) return direction;
        return direction.IsDiagonal() ? SlideAroundCorner(direction) : SlideAlongWall(direction);
    }

    /// <summary>Returns a free straight direction next to a blocked diagonal one. If both are blocked, returns the diagonal unchanged.</summary>
    Direction SlideAroundCorner(Direction diagonal)
    {
        Direction[] sides = [diagonal.Turn(1), diagonal.Turn(-1)];
        Direction[] freeSides = [.. sides.Where(IsSafeStep)];
        return freeSides.Length > 0 ? freeSides.MinBy(side => side.TurnsTo(run.Actor.Facing)) : diagonal;
    }

    /// <summary>
    /// If one step to the left or to the right leads past the wall, returns that side. If this is so for both or for none, returns the given direction.
    /// </summary>
    Direction SlideAlongWall(Direction direction)
    {
        Direction[] sides = [direction.Turn(Mind.QuarterTurn), direction.Turn(-Mind.QuarterTurn)];
        Direction[] leadingPast = [.. sides.Where(side => IsSafeStep(side) && IsWayFreeAfter(side))];
        return leadingPast.Length == 1 ? leadingPast[0] : direction;

        bool IsWayFreeAfter(Direction side) => run.Floor.IsPassable(run.Actor, run.Actor.At.Step(side), direction);
    }

    bool IsSafeStep(Direction direction)
    {
        var next = run.Actor.At.Step(direction);
        return run.Floor.IsPassable(run.Actor, run.Actor.At, direction) && !IsBarred(next, Caution.WhenPlayerSteers.AvoidedIfPossible);
    }

    /// <summary>Returns the known door in the wall at which the finger points; null if there is none, or if the party is not at this wall.</summary>
    public Cell? FindDoorToward(Cell fingerCell)
    {
        var at = run.Actor.At;
        if (run.Floor.Ground.RoomAt(at) is not { } room) return null;
        // Only look for a door on the sides where a wall stops the party.
        Direction[] blockedSides = [.. SidesToward(fingerCell).Where(side => !run.Floor.IsPassable(run.Actor, at, side))];
        var doorsInWalls = room.Thresholds.Where(door => run.Floor.IsKnown(door) && blockedSides.Any(side => IsDoorOnSide(side, door)));
        // Leave out doors whose direction is more than a quarter turn away from the direction of the finger.
        var doorsAhead = doorsInWalls.Where(door => TurnsFromFinger(door) <= Mind.QuarterTurn);
        Cell[] bestFirst = [.. doorsAhead.OrderBy(TurnsFromFinger).ThenBy(at.StepsTo)];
        return bestFirst.Length > 0 ? bestFirst[0] : null;

        int TurnsFromFinger(Cell door) => at.DirectionTo(door).TurnsTo(at.DirectionTo(fingerCell));
    }

    /// <summary>Returns which of north, east, south and west leads nearest to the finger. For a finger at an exact diagonal, returns two of them.</summary>
    Direction[] SidesToward(Cell fingerCell)
    {
        Direction[] sides = [Direction.North, Direction.East, Direction.South, Direction.West];
        int leastDistance = sides.Min(DistanceAfterStep);
        return [.. sides.Where(side => DistanceAfterStep(side) == leastDistance)];

        int DistanceAfterStep(Direction side) => run.Actor.At.Step(side).SquaredDistanceTo(fingerCell);
    }

    /// <summary>Returns the doors beside the actor that are not in the direction of the finger.</summary>
    public IEnumerable<Cell> FindDoorsInOtherWalls(Cell fingerCell)
    {
        if (IsPassage(run.Actor.At)) return [];
        var sides = SidesToward(fingerCell);
        var doorsBeside = NeighborsOf(run.Actor.At).Where(cell => cell != fingerCell && IsPassage(cell));
        return doorsBeside.Where(door => !sides.Any(side => IsDoorOnSide(side, door)));
    }

    /// <summary>Returns whether a door is in this wall of its room, such as the northern one.</summary>
    bool IsDoorOnSide(Direction side, Cell door)
    {
        var cellInside = door.Step(side.Turn(Mind.HalfTurn));
        return run.Floor.Ground[cellInside] == Tile.Room;
    }

    /// <summary>Returns a safe step from the actor's door into its room, ahead or to the side; null if there is none.</summary>
    public Direction? StepFromDoorIntoRoom()
    {
        var at = run.Actor.At;
        // Each door is also a cell of its room.
        if (run.Floor.Ground.RoomAt(at) is not { } roomOfDoor) return null;
        foreach (int turn in Mind.SmallestTurnsFirst)
        {
            bool leadsBack = Math.Abs(turn) > Mind.QuarterTurn;
            if (leadsBack) break;
            var direction = run.Actor.Facing.Turn(turn);
            if (run.Floor.IsPassable(run.Actor, at, direction) && IsSafeInside(roomOfDoor, at.Step(direction))) return direction;
        }
        return null;
    }

    /// <summary>Returns whether a cell is inside a room, not in one of its doors, and has no hazard.</summary>
    bool IsSafeInside(Room room, Cell cell)
    {
        bool isDoor = IsPassage(cell);
        return run.Floor.Ground.RoomAt(cell) == room && !isDoor && !IsBarred(cell, Caution.WhenPlayerSteers.AvoidedIfPossible);
    }

    /// <summary>Returns the cells that the actor could reach from a cell in one step.</summary>
    IEnumerable<Cell> NeighborsOf(Cell cell) =>
        Directions.All.Where(direction => run.Floor.IsPassable(run.Actor, cell, direction)).Select(direction => cell.Step(direction));

    /// <summary>Returns whether the cell belongs to a passage. Doors also do, because they are the last cells of passages.</summary>
    public bool IsPassage(Cell cell) => run.Floor.Ground[cell] is Tile.Path or Tile.Road;

    /// <summary>Returns whether to wait for a hunting foe behind a corner. He comes around it, and the party then strikes first.</summary>
    public bool ShouldAwait(Being foe)
    {
        var at = run.Actor.At;
        if (at.StepsTo(foe.At) != 1 || !run.Sees(foe) || !IsFreeToCome(foe)) return false;
        return Directions.All.Any(LeadsAroundCorner);

        bool LeadsAroundCorner(Direction step) => !step.IsDiagonal() && run.Floor.CanStep(foe, step) && foe.At.Step(step).StepsTo(at) == 1;
    }

    /// <summary>Returns whether a foe hunts the party, and stands beside no member yet, so that nothing keeps him from coming.</summary>
    public bool IsFreeToCome(Being foe) => IsHunting(foe) && !run.Party.Living.Any(member => AreInReach(member, foe));

    /// <summary>Returns whether a monster looks for a fight, and can act.</summary>
    public static bool IsHunting(Being foe) => foe is { Side: Side.Monsters, Species.Temper: Temper.Hunter, CanAct: true };

    /// <summary>Returns whether a friend with a foe beside him stands on the cell, and does not let the actor pass.</summary>
    public bool HasFightingFriend(Cell cell) => IsBarred(cell, Hazard.FightingFriend);

    /// <summary>Returns whether the cell is occupied by a being that does not give way.</summary>
    public bool IsBlockedByBeing(Cell cell) => IsBarred(cell, Hazard.Occupied);

    /// <summary>Returns whether the member and the foe can strike each other: side by side, with no corner between them.</summary>
    public bool AreInReach(Being member, Being foe) => run.Floor.Ground.AreNeighbors(member.At, foe.At);

    public bool HasAwakeFoeBeside(Being being) => run.Floor.Beings.Exists(foe => foe.IsFoeOf(being) && foe.CanAct && AreInReach(being, foe));

    /// <summary>Returns whether a plain blow of the member reaches the foe from where he stands.</summary>
    public bool CanStrike(Being member, Being foe)
    {
        if (AreInReach(member, foe)) return true;
        return run.Sees(foe) && run.Floor.CanStrikeFrom(member, member.At, foe);
    }

    /// <summary>Returns whether the party can explore from this cell: it is known, but a cell beside it is not.</summary>
    public bool IsFrontier(Cell cell)
    {
        if (!run.Floor.IsKnown(cell) || run.Floor.Ground[cell] is Tile.Wall or Tile.Water || run.Hazards.IsKnownShop(cell)) return false;
        bool areNeighborsKnown = run.Floor.IsKnown(cell.Step(Direction.North)) && run.Floor.IsKnown(cell.Step(Direction.East))
            && run.Floor.IsKnown(cell.Step(Direction.South)) && run.Floor.IsKnown(cell.Step(Direction.West));
        return !areNeighborsKnown;
    }
}
