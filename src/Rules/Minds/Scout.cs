namespace Quorlane.Rules;

/// <summary>A way as a list of cells. The last cell is the goal.</summary>
/// <param name="IsAllowed">Tells whether the way may lead over a cell.</param>
public sealed record Route(Cell[] Cells, Func<Cell, bool> IsAllowed)
{
    /// <summary>Returns whether the way may still lead over its remaining cells, except the goal.</summary>
    public bool IsOpenFrom(int step) => Cells[step..^1].All(IsAllowed);
}

/// <summary>Finds ways for the member whose turn it is. Only uses what the party knows.</summary>
public sealed class Scout(Run run)
{
    /// <summary>A way counts as a detour if it is more than this many times as long as the direct one.</summary>
    const int DetourFactor = 2;
    /// <summary>By how many steps a way around a fighting friend may be longer than the way over his cell.</summary>
    const int MaxStepsPastFriend = 2;

    /// <summary>
    /// Returns the way to a cell or, if there is none, to the visible cell nearest to it. Returns null if the party already stands as near as possible.
    /// </summary>
    /// <param name="excluded">Cells that the way must not use, because the party has already been there on this walk.</param>
    /// <param name="wasTappedOnMap">
    /// Whether the player tapped the map. It shows all known cells, so the way may also end on one that is not visible now.
    /// </param>
    public Route? FindRoute(Cell goal, IReadOnlySet<Cell> excluded, bool wasTappedOnMap = false)
    {
        if (IsGoalKnown(goal))
        {
            if (FindRouteTo(goal, excluded, Caution.ForTap, wasTappedOnMap) is { } route) return route;
            // There is a known way, but it leads over a trap. Go up to the trap.
            if (Find(goal, excluded, Hazard.Unknown) is { } overTrap) return StopBeforeTrap(overTrap);
        }
        return run.Actor.At.StepsTo(goal) > 1 ? FindNearestRoute(goal, excluded, Caution.ForTap, wasTappedOnMap) : null;
    }

    Route? StopBeforeTrap(Route route)
    {
        Cell[] safe = [.. route.Cells.TakeWhile(cell => !IsBarred(cell, Hazard.Trap))];
        return safe.Length > 0 ? route with { Cells = safe } : null;
    }

    /// <summary>
    /// Returns a way without detours to the cell, or to the visible cell nearest to it. The way never ends on an unexplored cell, a chest, a visible trap or
    /// stairs.
    /// </summary>
    public Route? FindDirectRoute(Cell goal, IReadOnlySet<Cell> excluded)
    {
        bool canStayAtGoal = run.Floor.CanStand(run.Actor, goal) && !IsBarred(goal, Caution.ForHeldControl.IfNoOtherWay);
        var toGoal = canStayAtGoal ? FindRouteTo(goal, excluded, Caution.ForHeldControl) : null;
        if (toGoal != null && IsDirect(toGoal)) return toGoal;
        var nearGoal = FindNearestRoute(goal, excluded, Caution.ForHeldControl);
        return nearGoal != null && IsDirect(nearGoal) ? nearGoal : null;

        bool IsDirect(Route route) => route.Cells.Length <= DetourFactor * run.Actor.At.StepsTo(route.Cells[^1]);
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
        bool hasSafeWay = FindRouteTo(goal, new HashSet<Cell>(), Caution.ForTap) != null;
        return !hasSafeWay && Find(goal, run.Floor.IsKnown) != null;
    }

    /// <summary>
    /// Returns the way to a cell that avoids most hazards. If the known way is a long detour, returns a direct way through unexplored cells instead, because a
    /// player who points at a near cell expects that. If he tapped the map, a known way is always kept.
    /// </summary>
    Route? FindRouteTo(Cell goal, IReadOnlySet<Cell> excluded, Caution caution, bool wasTappedOnMap = false)
    {
        var known = FindKnownRoute(goal, excluded, caution);
        if (wasTappedOnMap && known != null) return known;
        var direct = Find(goal, cell => !excluded.Contains(cell) && IsUnknownOrSafe(cell));
        if (known == null || direct == null) return known ?? direct;
        bool isDetour = known.Cells.Length > DetourFactor * direct.Cells.Length;
        return isDetour ? direct : known;

        bool IsUnknownOrSafe(Cell cell) => !run.Floor.IsKnown(cell) || !IsBarred(cell, caution.Usual);
    }

    /// <summary>
    /// Returns the shortest way that avoids all usual hazards. If there is none, only avoids the hazards that the party never accepts. If the way leads over
    /// the cells of fighting friends, looks for a way around them.
    /// </summary>
    Route? FindKnownRoute(Cell goal, IReadOnlySet<Cell> excluded, Caution caution)
    {
        var shortest = Find(goal, excluded, caution.Usual) ?? Find(goal, excluded, caution.IfNoOtherWay);
        if (shortest == null || !shortest.Cells.Any(HasFightingFriend)) return shortest;
        if (FindWayAroundFriends(caution.Usual) is { } safe) return safe;
        // Now only avoid the worst hazards, and beings that would block the party just like the friends.
        return FindWayAroundFriends(caution.IfNoOtherWay | Hazard.Occupied) ?? shortest;

        // Returns null if the way around the friends is more than a few steps longer than the way through them.
        Route? FindWayAroundFriends(Hazard avoided)
        {
            var wayAround = Find(goal, excluded, avoided | Hazard.FightingFriend);
            bool isShortEnough = wayAround?.Cells.Length <= shortest.Cells.Length + MaxStepsPastFriend;
            return isShortEnough ? wayAround : null;
        }
    }

    /// <summary>
    /// Returns the way to the visible cell nearest to the goal; null if that is the party's own cell. If the player tapped the map, all known cells count.
    /// Cells with traps or stairs never do.
    /// </summary>
    Route? FindNearestRoute(Cell goal, IReadOnlySet<Cell> excluded, Caution caution, bool wasTappedOnMap = false)
    {
        var shownCells = FindReachableCells(excluded).Where(cell => wasTappedOnMap || run.Sees(cell));
        var safeCells = shownCells.Where(cell => !IsBarred(cell, Hazard.Trap | Hazard.WayOut));
        var nearest = safeCells.Prepend(run.Actor.At).MinBy(cell => cell.SquaredDistanceTo(goal));
        return nearest == run.Actor.At ? null : FindRouteTo(nearest, excluded, caution, wasTappedOnMap);
    }

    /// <summary>Returns all known cells that the actor can reach, the nearest first.</summary>
    List<Cell> FindReachableCells(IReadOnlySet<Cell> excluded)
    {
        var reachable = new List<Cell>();
        // Without a goal, the search goes through all cells.
        run.Paths.Find(run.Floor, run.Actor, isGoal: _ => false, passes: AddIfKnown);
        return reachable;

        bool AddIfKnown(Cell cell)
        {
            bool isKnown = run.Floor.IsKnown(cell) && !excluded.Contains(cell);
            if (isKnown) reachable.Add(cell);
            return isKnown;
        }
    }

    Route? Find(Cell goal, IReadOnlySet<Cell> excluded, Hazard avoided) => Find(goal, cell => !excluded.Contains(cell) && !IsBarred(cell, avoided));

    Route? Find(Cell goal, Func<Cell, bool> isAllowed) =>
        run.Paths.Find(run.Floor, run.Actor, cell => cell == goal, isAllowed) is { } way ? new(run.Paths.Trace(way), isAllowed) : null;

    bool IsBarred(Cell cell, Hazard avoided) => run.Hazards.IsBarred(run.Actor, cell, avoided);

    /// <summary>
    /// Returns whether the party stands in a passage, and the player points at unexplored ground or at the end of the explored part of a passage. He then wants
    /// the party to follow the passage.
    /// </summary>
    public bool PointsAlongPassage(Cell goal)
    {
        if (!IsPassage(run.Actor.At) || IsTaken(goal) || run.Floor.ItemAt(goal) is { IsSeen: true }) return false;
        return !run.Floor.IsKnown(goal) || IsEndOfKnownPassage(goal);
    }

    bool IsEndOfKnownPassage(Cell cell) => IsPassage(cell) && IsFrontier(cell);

    /// <summary>
    /// Returns the next step along a passage. Returns null where the player has to decide: at the end, at a branch, at the door of a room, and before an item
    /// or a being.
    /// </summary>
    /// <param name="visited">Cells that the party has passed on this way.</param>
    public Direction? NextInPassage(IReadOnlySet<Cell> visited)
    {
        if (!IsPassage(run.Actor.At) || HasReachedRoom(visited)) return null;
        var ahead = FindCellsAhead(visited);
        bool isBranch = !AreConnected(ahead);
        if (ahead.Length == 0 || isBranch) return null;
        var next = ahead[0];
        bool isFree = !IsTaken(next) && run.Floor.ItemAt(next) is not { IsSeen: true };
        return isFree ? run.Actor.At.DirectionTo(next) : null;
    }

    /// <summary>Returns the cells beside the actor where the passage goes on, the best one for the next step first.</summary>
    Cell[] FindCellsAhead(IReadOnlySet<Cell> visited)
    {
        var at = run.Actor.At;
        var notBehind = NeighborsOf(at).Where(cell => IsPassage(cell) && !LiesBesideVisited(cell, visited));
        // Straight steps come before diagonal ones, and then those that need the smallest turn.
        Cell[] ahead = [.. notBehind.OrderBy(at.SquaredDistanceTo).ThenBy(cell => at.DirectionTo(cell).TurnsTo(run.Actor.Facing))];
        if (ahead.Length <= 1) return ahead;
        // In a wide passage, one of the two lanes can end at a bend. Ignore it if the other leads on.
        Cell[] leadingOn = [.. ahead.Where(cell => LeadsOn(cell, visited))];
        return leadingOn.Length > 0 ? leadingOn : ahead;
    }

    /// <summary>
    /// Returns whether a cell lies beside the way that the party came, so that a step there would not lead on. A cell that is nearer to the actor than to that
    /// way does not count.
    /// </summary>
    bool LiesBesideVisited(Cell cell, IReadOnlySet<Cell> visited)
    {
        var at = run.Actor.At;
        var earlierCells = visited.Where(earlier => earlier != at && IsPassage(earlier));
        return earlierCells.Any(IsAtLeastAsNear);

        bool IsAtLeastAsNear(Cell earlier) => earlier.StepsTo(cell) <= 1 && earlier.SquaredDistanceTo(cell) <= at.SquaredDistanceTo(cell);
    }

    /// <summary>Returns whether a cell is a door, or has a cell of the passage behind it that is not beside the way that the party came.</summary>
    bool LeadsOn(Cell cell, IReadOnlySet<Cell> visited)
    {
        bool isDoor = run.Floor.Ground.RoomAt(cell) != null;
        return isDoor || NeighborsOf(cell).Any(next => IsPassage(next) && !IsBesideVisited(next));

        bool IsBesideVisited(Cell next) => visited.Any(earlier => earlier.StepsTo(next) <= 1);
    }

    /// <summary>
    /// Returns whether all cells are connected, directly or through each other. Otherwise they belong to different branches. Doors of the same room count as
    /// connected.
    /// </summary>
    bool AreConnected(Cell[] cells)
    {
        List<Cell> unreached = [.. cells], reached = [.. cells.Take(1)];
        // Go from the first cell to those that touch it, then to those that touch them, and so on.
        while (reached.Count > 0)
        {
            unreached.RemoveAll(reached.Contains);
            reached = unreached.FindAll(cell => reached.Exists(other => AreTouching(cell, other)));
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
    public bool HasReachedRoom(IReadOnlySet<Cell> visited)
    {
        if (!IsPassage(run.Actor.At) || run.Floor.Ground.RoomAt(run.Actor.At) is not { } room) return false;
        // If the party came from inside the room, it has visited other cells of the room before.
        int visitedCellsOfRoom = visited.Count(cell => run.Floor.Ground.RoomAt(cell) == room);
        return visitedCellsOfRoom == 1;
    }

    /// <summary>
    /// Returns the direction if it is free. If a wall is in the way, returns a direction that leads past it; or the blocked direction if there is none.
    /// </summary>
    public Direction SlideAlong(Direction direction)
    {
        if (run.Floor.IsPassable(run.Actor, run.Actor.At, direction)) return direction;
        return direction.IsDiagonal() ? SlideAroundCorner(direction) : SlideAlongWall(direction);
    }

    /// <summary>
    /// Called when a corner blocks a diagonal step. Returns the direction that leads past the corner. If both sides are free, returns the one to which the
    /// actor looks more. If none is, returns the diagonal.
    /// </summary>
    Direction SlideAroundCorner(Direction diagonal)
    {
        Direction[] sides = [diagonal.Turn(1), diagonal.Turn(-1)];
        Direction[] freeSides = [.. sides.Where(IsSafeStep)];
        return freeSides.Length > 0 ? freeSides.MinBy(side => side.TurnsTo(run.Actor.Facing)) : diagonal;
    }

    /// <summary>
    /// Called when a wall is straight ahead. Returns the direction along the wall if the wall ends after one step. If it does so on both sides, the player has
    /// to choose, so returns the blocked direction.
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
        return run.Floor.IsPassable(run.Actor, run.Actor.At, direction) && !IsBarred(next, Caution.ForHeldControl.Usual);
    }

    /// <summary>
    /// Returns the door in the wall at which the finger points; null if the party does not stand at that wall, or knows no door there. Of several doors,
    /// returns the one at which the finger points best.
    /// </summary>
    public Cell? FindExit(Cell finger)
    {
        var at = run.Actor.At;
        if (run.Floor.Ground.RoomAt(at) is not { } room) return null;
        Direction[] wallsAhead = [.. SidesToward(finger).Where(side => !run.Floor.IsPassable(run.Actor, at, side))];
        var doorsInWalls = room.Thresholds.Where(door => run.Floor.IsKnown(door) && wallsAhead.Any(side => IsDoorOnSide(side, door)));
        // Leave out doors more than a quarter turn beside the finger.
        var doorsAhead = doorsInWalls.Where(door => TurnsFromFinger(door) <= Mind.QuarterTurn);
        Cell[] bestFirst = [.. doorsAhead.OrderBy(TurnsFromFinger).ThenBy(at.StepsTo)];
        return bestFirst.Length > 0 ? bestFirst[0] : null;

        int TurnsFromFinger(Cell door) => at.DirectionTo(door).TurnsTo(at.DirectionTo(finger));
    }

    /// <summary>
    /// Returns the straight direction that leads nearest to the finger. Returns two directions if they lead equally near, because the finger points at a
    /// corner.
    /// </summary>
    Direction[] SidesToward(Cell finger)
    {
        Direction[] sides = [Direction.North, Direction.East, Direction.South, Direction.West];
        int leastDistance = sides.Min(DistanceAfterStep);
        return [.. sides.Where(side => DistanceAfterStep(side) == leastDistance)];

        int DistanceAfterStep(Direction side) => run.Actor.At.Step(side).SquaredDistanceTo(finger);
    }

    /// <summary>Returns the doors beside the actor that are in another wall than the one at which the finger points.</summary>
    public IEnumerable<Cell> OtherDoorsBeside(Cell finger)
    {
        if (IsPassage(run.Actor.At)) return [];
        var sides = SidesToward(finger);
        var doorsBeside = NeighborsOf(run.Actor.At).Where(cell => cell != finger && IsPassage(cell));
        return doorsBeside.Where(door => !sides.Any(side => IsDoorOnSide(side, door)));
    }

    /// <summary>Returns whether a door is in the wall on one side of its room.</summary>
    bool IsDoorOnSide(Direction side, Cell door)
    {
        var cellInside = door.Step(side.Turn(Mind.HalfTurn));
        return run.Floor.Ground[cellInside] == Tile.Room;
    }

    /// <summary>Returns a safe step from a door into its room, ahead or to the side; null if there is none. A door belongs to its room, too.</summary>
    public Direction? StepIntoRoom()
    {
        var at = run.Actor.At;
        if (run.Floor.Ground.RoomAt(at) is not { } room) return null;
        var turnsNotBack = Mind.SmallestTurnsFirst.Where(turn => Math.Abs(turn) <= Mind.QuarterTurn);
        foreach (var direction in turnsNotBack.Select(turn => run.Actor.Facing.Turn(turn)))
            if (run.Floor.IsPassable(run.Actor, at, direction) && IsSafeInside(at.Step(direction))) return direction;
        return null;

        bool IsSafeInside(Cell cell) => run.Floor.Ground.RoomAt(cell) == room && !IsPassage(cell) && !IsBarred(cell, Caution.ForHeldControl.Usual);
    }

    /// <summary>Returns the cells that the actor could reach from a cell in one step.</summary>
    IEnumerable<Cell> NeighborsOf(Cell cell) =>
        Directions.All.Where(direction => run.Floor.IsPassable(run.Actor, cell, direction)).Select(direction => cell.Step(direction));

    /// <summary>Returns whether the cell is part of a passage. Doors count too.</summary>
    public bool IsPassage(Cell cell) => run.Floor.Ground[cell] is Tile.Path or Tile.Road;

    /// <summary>
    /// Returns whether a hunting foe stands around a corner, and can come out of it with one step. The party should wait for him, because it then strikes
    /// first.
    /// </summary>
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

    /// <summary>Returns whether a being stands on the cell that does not give way.</summary>
    public bool IsTaken(Cell cell) => IsBarred(cell, Hazard.Occupied);

    /// <summary>Returns whether the two stand side by side with no corner between them, so that each can strike the other.</summary>
    public bool AreInReach(Being member, Being foe) => run.Floor.Ground.AreNeighbors(member.At, foe.At);

    public bool HasAwakeFoeBeside(Being being) => run.Floor.Beings.Exists(foe => foe.IsFoeOf(being) && foe.CanAct && AreInReach(being, foe));

    /// <summary>Returns whether a plain blow of the member reaches the foe from where he stands.</summary>
    public bool CanStrike(Being member, Being foe)
    {
        if (AreInReach(member, foe)) return true;
        return run.Sees(foe) && run.Floor.CanStrikeFrom(member, member.At, foe);
    }

    /// <summary>
    /// Returns whether the cell is known, and has an unknown one beside it. Walls, water and shops do not count, because the party does not explore from there.
    /// </summary>
    public bool IsFrontier(Cell cell)
    {
        if (!run.Floor.IsKnown(cell) || run.Floor.Ground[cell] is Tile.Wall or Tile.Water || run.Hazards.IsKnownShop(cell)) return false;
        bool areNeighborsKnown = run.Floor.IsKnown(cell.Step(Direction.North)) && run.Floor.IsKnown(cell.Step(Direction.East))
            && run.Floor.IsKnown(cell.Step(Direction.South)) && run.Floor.IsKnown(cell.Step(Direction.West));
        return !areNeighborsKnown;
    }
}
