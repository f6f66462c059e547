namespace Quorlane.Rules;

/// <summary>A way as a list of cells. The last cell is the goal.</summary>
/// <param name="IsAllowed">Tells whether the way may lead over a cell.</param>
public sealed record Route(Cell[] Cells, Func<Cell, bool> IsAllowed)
{
    /// <summary>Returns whether the remaining cells are still allowed. The goal itself is not checked.</summary>
    public bool IsOpenFrom(int step) => Cells[step..^1].All(IsAllowed);
}

/// <summary>Finds ways for the member who acts. It only uses what the party knows.</summary>
public sealed class Scout(Run run)
{
    /// <summary>A way that is this many times longer than the direct one counts as a detour.</summary>
    const int DetourFactor = 2;
    /// <summary>The number of extra steps that the party accepts to pass a friend who is fighting.</summary>
    const int MaxStepsPastFriend = 2;

    /// <summary>Returns the way to a cell, or else to the nearest visible cell; null if the party already stands as near as possible.</summary>
    /// <param name="excluded">Cells that the way must not use, because the party has already been there.</param>
    /// <param name="wasTappedOnMap">Whether the player pointed at the map, which shows all known cells and not only the visible ones.</param>
    public Route? FindRoute(Cell goal, IReadOnlySet<Cell> excluded, bool wasTappedOnMap = false)
    {
        if (IsGoalKnown(goal))
        {
            if (FindRouteTo(goal, excluded, Caution.ForTap, wasTappedOnMap) is { } route) return route;
            // The only known way leads over a trap, so go up to the trap.
            if (Find(goal, excluded, Hazard.Unknown) is { } overTrap) return StopBeforeTrap(overTrap);
        }
        return run.Actor.At.StepsTo(goal) > 1 ? FindNearestRoute(goal, excluded, Caution.ForTap, wasTappedOnMap) : null;
    }

    Route? StopBeforeTrap(Route route)
    {
        Cell[] safe = [.. route.Cells.TakeWhile(cell => !IsBarred(cell, Hazard.Trap))];
        return safe.Length > 0 ? route with { Cells = safe } : null;
    }

    /// <summary>Like <see cref="FindRoute"/>, but without detours, and never to a chest, a visible trap or stairs.</summary>
    public Route? FindDirectRoute(Cell goal, IReadOnlySet<Cell> excluded)
    {
        bool canStayThere = run.Floor.CanStand(run.Actor, goal) && !IsBarred(goal, Caution.ForHeldControl.IfNoOtherWay);
        if (canStayThere && FindRouteTo(goal, excluded, Caution.ForHeldControl) is { } route && IsDirect(route)) return route;
        return FindNearestRoute(goal, excluded, Caution.ForHeldControl) is { } nearest && IsDirect(nearest) ? nearest : null;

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
    public bool IsCutOffByTrap(Cell goal) => FindRouteTo(goal, new HashSet<Cell>(), Caution.ForTap) == null && Find(goal, run.Floor.IsKnown) != null;

    /// <summary>
    /// Returns the way to a cell, avoiding as many hazards as possible. If the known way is a long detour, returns a direct way through unexplored cells instead, because
    /// a player who points at a near cell expects the direct way. If the player pointed at the map, a known way is always kept.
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

    /// <summary>Returns the way over known cells that avoids most hazards. If it leads through friends who are fighting, looks for a way past them.</summary>
    Route? FindKnownRoute(Cell goal, IReadOnlySet<Cell> excluded, Caution caution)
    {
        var shortest = Find(goal, excluded, caution.Usual) ?? Find(goal, excluded, caution.IfNoOtherWay);
        if (shortest == null || !shortest.Cells.Any(IsFightersPlace)) return shortest;
        // A way around the friends is no better if another being blocks it. The usual hazards include such beings already.
        var leastCaution = caution.IfNoOtherWay | Hazard.Occupied;
        return FindWayAroundFriends(caution.Usual) ?? FindWayAroundFriends(leastCaution) ?? shortest;

        // Returns null if the way around the friends is more than a few steps longer than the way through them.
        Route? FindWayAroundFriends(Hazard avoided)
        {
            var past = Find(goal, excluded, avoided | Hazard.FightingFriend);
            bool isShortEnough = past?.Cells.Length <= shortest.Cells.Length + MaxStepsPastFriend;
            return isShortEnough ? past : null;
        }
    }

    /// <summary>Returns the way to the visible cell that is nearest to the goal. Cells with traps or stairs are left out.</summary>
    Route? FindNearestRoute(Cell goal, IReadOnlySet<Cell> excluded, Caution caution, bool wasTappedOnMap = false)
    {
        var visible = FindReachableCells(excluded).Where(cell => wasTappedOnMap || run.Sees(cell));
        var safe = visible.Where(cell => !IsBarred(cell, Hazard.Trap | Hazard.WayOut));
        var nearest = safe.Prepend(run.Actor.At).MinBy(cell => cell.SquaredDistanceTo(goal));
        return nearest == run.Actor.At ? null : FindRouteTo(nearest, excluded, caution, wasTappedOnMap);
    }

    /// <summary>Returns all known cells that the actor can reach, the nearest first.</summary>
    List<Cell> FindReachableCells(IReadOnlySet<Cell> excluded)
    {
        var reachable = new List<Cell>();
        // No cell is the goal, so the search goes through all of them.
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

    /// <summary>Returns whether the party stands in a passage and the goal is unexplored. The player then wants to follow the passage.</summary>
    public bool PointsAlongPassage(Cell goal)
    {
        if (!IsPassage(run.Actor.At) || IsTaken(goal) || run.Floor.ItemAt(goal) is { IsSeen: true }) return false;
        return !run.Floor.IsKnown(goal) || IsUnexploredPassage(goal);
    }

    bool IsUnexploredPassage(Cell cell) => IsPassage(cell) && IsFrontier(cell);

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

    /// <summary>Returns the cells beside the actor where the passage goes on, those straight ahead first.</summary>
    Cell[] FindCellsAhead(IReadOnlySet<Cell> visited)
    {
        var at = run.Actor.At;
        var notBehind = Around(at).Where(cell => IsPassage(cell) && !LiesBesideVisited(cell, visited));
        // Cells at the sides come before diagonal ones, and then those that need the smallest turn.
        Cell[] ahead = [.. notBehind.OrderBy(at.SquaredDistanceTo).ThenBy(cell => at.DirectionTo(cell).TurnsTo(run.Actor.Facing))];
        if (ahead.Length <= 1) return ahead;
        // In a wide passage, one of the two lanes can end at a bend. Ignore it if the other leads on.
        Cell[] leadingOn = [.. ahead.Where(cell => LeadsOn(cell, visited))];
        return leadingOn.Length > 0 ? leadingOn : ahead;
    }

    /// <summary>Returns whether a cell lies beside the way that the party came, and so is no way on.</summary>
    bool LiesBesideVisited(Cell cell, IReadOnlySet<Cell> visited)
    {
        var at = run.Actor.At;
        var earlierCells = visited.Where(earlier => earlier != at && IsPassage(earlier));
        return earlierCells.Any(earlier => earlier.StepsTo(cell) <= 1 && earlier.SquaredDistanceTo(cell) <= at.SquaredDistanceTo(cell));
    }

    /// <summary>Returns whether a cell is a door, or the passage goes on behind it.</summary>
    bool LeadsOn(Cell cell, IReadOnlySet<Cell> visited)
    {
        bool isDoor = run.Floor.Ground.RoomAt(cell) != null;
        return isDoor || Around(cell).Any(next => IsPassage(next) && !visited.Any(earlier => earlier.StepsTo(next) <= 1));
    }

    /// <summary>Returns whether all cells are connected, directly or through each other. Doors of the same room count as connected.</summary>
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
        return visited.Count(cell => run.Floor.Ground.RoomAt(cell) == room) == 1;
    }

    /// <summary>Returns the direction if it is free. If a wall juts into the way, returns a step to the side that leads past the wall.</summary>
    public Direction SlideAlong(Direction direction)
    {
        if (run.Floor.IsPassable(run.Actor, run.Actor.At, direction)) return direction;
        return direction.IsDiagonal() ? SlideAroundCorner(direction) : SlideAlongWall(direction);
    }

    /// <summary>Returns the free side of a corner that blocks a diagonal step. If both sides are free, returns the one to which the actor looks more.</summary>
    Direction SlideAroundCorner(Direction diagonal)
    {
        Direction[] free = [.. new[] { diagonal.Turn(1), diagonal.Turn(-1) }.Where(IsSafeStep)];
        return free.Length > 0 ? free.MinBy(side => side.TurnsTo(run.Actor.Facing)) : diagonal;
    }

    /// <summary>Returns a step along a wall, if the way goes on after it. If that is so on both sides, the player has to choose, so the party stays.</summary>
    Direction SlideAlongWall(Direction direction)
    {
        Direction[] leadingPast = [.. new[] { direction.Turn(2), direction.Turn(-2) }.Where(IsSafeStep).Where(GoesOnAfter)];
        return leadingPast.Length == 1 ? leadingPast[0] : direction;

        bool GoesOnAfter(Direction side) => run.Floor.IsPassable(run.Actor, run.Actor.At.Step(side), direction);
    }

    bool IsSafeStep(Direction direction)
    {
        var next = run.Actor.At.Step(direction);
        return run.Floor.IsPassable(run.Actor, run.Actor.At, direction) && !IsBarred(next, Caution.ForHeldControl.Usual);
    }

    /// <summary>Returns the nearest door in the wall at which the finger points. Returns null if the party does not stand at that wall.</summary>
    public Cell? FindExit(Cell finger)
    {
        var at = run.Actor.At;
        if (run.Floor.Ground.RoomAt(at) is not { } room) return null;
        Direction[] blockedSides = [.. SidesToward(finger).Where(side => !run.Floor.IsPassable(run.Actor, at, side))];
        var doorsThere = room.Thresholds.Where(door => run.Floor.IsKnown(door) && blockedSides.Any(side => IsDoorOnSide(side, door)));
        // Of the doors up to a quarter turn beside the finger, take the one that it points at best.
        Cell[] doors = [.. doorsThere.Where(door => TurnsFromFinger(door) <= 2).OrderBy(TurnsFromFinger).ThenBy(at.StepsTo)];
        return doors.Length > 0 ? doors[0] : null;

        int TurnsFromFinger(Cell door) => at.DirectionTo(door).TurnsTo(at.DirectionTo(finger));
    }

    /// <summary>Returns the side of the room at which a finger points, or both sides when it points at a corner.</summary>
    Direction[] SidesToward(Cell finger) =>
        [.. Directions.All.Where(side => !side.IsDiagonal()).GroupBy(side => run.Actor.At.Step(side).SquaredDistanceTo(finger)).MinBy(equallyNear => equallyNear.Key)!];

    /// <summary>Returns the doors beside the actor that are in another wall than the one at which the finger points.</summary>
    public IEnumerable<Cell> OtherDoorsBeside(Cell finger)
    {
        if (IsPassage(run.Actor.At)) return [];
        return Around(run.Actor.At).Where(door => door != finger && IsPassage(door) && !SidesToward(finger).Any(side => IsDoorOnSide(side, door)));
    }

    /// <summary>Returns whether a door is in the wall on this side of the room.</summary>
    bool IsDoorOnSide(Direction side, Cell door) => run.Floor.Ground[door.Step(side.Turn(4))] == Tile.Room;

    /// <summary>Returns the step from a door into its room, ahead or to the side. The door itself counts as part of the room.</summary>
    public Direction? StepIntoRoom()
    {
        var at = run.Actor.At;
        if (run.Floor.Ground.RoomAt(at) is not { } room) return null;
        // Up to a quarter turn to each side.
        var directions = Mind.SmallestTurnsFirst.Where(turn => Math.Abs(turn) <= 2).Select(turn => run.Actor.Facing.Turn(turn));
        foreach (var direction in directions)
            if (run.Floor.IsPassable(run.Actor, at, direction) && IsSafeInside(at.Step(direction))) return direction;
        return null;

        bool IsSafeInside(Cell cell) => run.Floor.Ground.RoomAt(cell) == room && !IsPassage(cell) && !IsBarred(cell, Caution.ForHeldControl.Usual);
    }

    /// <summary>Returns the cells that the actor could reach from a cell in one step.</summary>
    IEnumerable<Cell> Around(Cell cell) => Directions.All.Where(direction => run.Floor.IsPassable(run.Actor, cell, direction)).Select(direction => cell.Step(direction));

    /// <summary>Returns whether the cell is part of a passage. Doors count too.</summary>
    public bool IsPassage(Cell cell) => run.Floor.Ground[cell] is Tile.Path or Tile.Road;

    /// <summary>Returns whether a foe is about to come around a corner. The party should wait for him, because it then strikes first.</summary>
    public bool ShouldAwait(Being foe)
    {
        var at = run.Actor.At;
        if (at.StepsTo(foe.At) != 1 || !run.Sees(foe) || !IsFreeToCome(foe)) return false;
        return Directions.All.Any(direction => !direction.IsDiagonal() && run.Floor.CanStep(foe, direction) && foe.At.Step(direction).StepsTo(at) == 1);
    }

    /// <summary>Returns whether a foe hunts the party, and no member is in his reach yet.</summary>
    public bool IsFreeToCome(Being foe) => IsHunting(foe) && !run.Party.Living.Any(member => AreInReach(member, foe));

    /// <summary>Returns whether a monster looks for a fight, and can act.</summary>
    public static bool IsHunting(Being foe) => foe is { Side: Side.Monsters, Species.Temper: Temper.Hunter } && !foe.Bans.HasFlag(Bans.Act);

    public bool IsFightersPlace(Cell cell) => IsBarred(cell, Hazard.FightingFriend);

    /// <summary>Returns whether a being stands there that does not give way.</summary>
    public bool IsTaken(Cell cell) => IsBarred(cell, Hazard.Occupied);

    /// <summary>Returns whether the two stand side by side, with no corner between them.</summary>
    public bool AreInReach(Being member, Being foe) => run.Floor.Ground.AreNeighbors(member.At, foe.At);

    public bool HasAwakeFoeBeside(Being being) => run.Floor.Beings.Exists(foe => foe.IsFoeOf(being) && !foe.Bans.HasFlag(Bans.Act) && AreInReach(being, foe));

    /// <summary>Returns whether a plain blow of the member reaches the foe from where he stands.</summary>
    public bool CanStrike(Being member, Being foe)
    {
        if (AreInReach(member, foe)) return true;
        return run.Sees(foe) && run.Floor.CanStrikeFrom(member, member.At, foe);
    }

    /// <summary>Returns whether the cell is known, and has an unknown one beside it that the party could see from there.</summary>
    public bool IsFrontier(Cell cell)
    {
        if (!run.Floor.IsKnown(cell) || run.Floor.Ground[cell] is Tile.Wall or Tile.Water || run.Hazards.IsShop(cell)) return false;
        // North, east, south and west.
        for (var side = Direction.North; side <= Direction.West; side += 2)
            if (!run.Floor.IsKnown(cell.Step(side))) return true;
        return false;
    }
}
