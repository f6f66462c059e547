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
    /// <param name="isOnMap">Whether the player pointed at the map, which shows all known cells and not only the visible ones.</param>
    public Route? FindRoute(Cell goal, IReadOnlySet<Cell> excluded, bool isOnMap = false)
    {
        if (IsGoalKnown(goal))
        {
            if (FindRouteTo(goal, excluded, Caution.Tap, isOnMap) is { } route) return route;
            if (Find(goal, excluded, Hazard.Unknown) is { } overTrap) return UpToTrap(overTrap);
        }
        return run.Actor.At.StepsTo(goal) > 1 ? FindNearestRoute(goal, excluded, Caution.Tap, isOnMap) : null;
    }

    Route? UpToTrap(Route route)
    {
        Cell[] safe = [.. route.Cells.TakeWhile(cell => !IsBarred(cell, Hazard.Trap))];
        return safe.Length > 0 ? route with { Cells = safe } : null;
    }

    /// <summary>Like <see cref="FindRoute"/>, but without detours, and never to a chest, a visible trap or stairs.</summary>
    public Route? FindDirectRoute(Cell goal, IReadOnlySet<Cell> excluded)
    {
        bool canStayThere = run.Floor.CanStand(run.Actor, goal) && !IsBarred(goal, Caution.Hold.IfNoOtherWay);
        if (canStayThere && FindRouteTo(goal, excluded, Caution.Hold) is { } route && IsDirect(route)) return route;
        return FindNearestRoute(goal, excluded, Caution.Hold) is { } nearest && IsDirect(nearest) ? nearest : null;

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
    public bool IsCutOffByTrap(Cell goal) => FindRouteTo(goal, new HashSet<Cell>(), Caution.Tap) == null && Find(goal, run.Floor.IsKnown) != null;

    /// <summary>
    /// Returns the way to a cell that avoids most hazards. If the known way is a long detour, returns a direct way through unexplored cells instead, because
    /// a player who points at a near cell expects the direct way. On the map, always returns the known way.
    /// </summary>
    Route? FindRouteTo(Cell goal, IReadOnlySet<Cell> excluded, Caution caution, bool isOnMap = false)
    {
        var known = Find(goal, excluded, caution.Usual) ?? Find(goal, excluded, caution.IfNoOtherWay);
        if (known != null && known.Cells.Any(IsFightersPlace)) known = FindPastFighter(caution.Usual) ?? FindPastFighter(caution.IfNoOtherWay | Hazard.Occupied) ?? known;
        if (isOnMap && known != null) return known;
        var direct = Find(goal, cell => !excluded.Contains(cell) && (!run.Floor.IsKnown(cell) || !IsBarred(cell, caution.Usual)));
        return known == null || direct?.Cells.Length * DetourFactor < known.Cells.Length ? direct : known;

        // Returns a way past friends who are fighting; null if it is more than a few steps longer.
        Route? FindPastFighter(Hazard avoided)
        {
            var past = Find(goal, excluded, avoided | Hazard.FightingFriend);
            return past?.Cells.Length <= known.Cells.Length + MaxStepsPastFriend ? past : null;
        }
    }

    /// <summary>Returns the way to the visible cell that is nearest to the goal. Cells with traps or stairs are left out.</summary>
    Route? FindNearestRoute(Cell goal, IReadOnlySet<Cell> excluded, Caution caution, bool isOnMap = false)
    {
        var nearest = run.Actor.At;
        // Search without a goal, to look at every cell that can be reached.
        run.Paths.Find(run.Floor, run.Actor, _ => false, cell =>
        {
            if (!run.Floor.IsKnown(cell) || excluded.Contains(cell)) return false;
            bool isInView = isOnMap || run.Sees(cell);
            if (isInView && !IsBarred(cell, Hazard.Trap | Hazard.WayOut) && cell.SquaredDistanceTo(goal) < nearest.SquaredDistanceTo(goal)) nearest = cell;
            return true;
        });
        return nearest == run.Actor.At ? null : FindRouteTo(nearest, excluded, caution, isOnMap);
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
        var at = run.Actor.At;
        if (!IsPassage(at) || HasReachedRoom(visited)) return null;
        Cell[] ahead = [.. Around(at).Where(IsNew).OrderBy(at.SquaredDistanceTo).ThenBy(cell => at.DirectionTo(cell).TurnsTo(run.Actor.Facing))];
        // In a wide passage, one of the two lanes can end at a bend. Ignore such cells if others lead on.
        Cell[] leadingOn = ahead.Length > 1 ? [.. ahead.Where(LeadsOn)] : [];
        if (leadingOn.Length > 0) ahead = leadingOn;
        if (ahead.Length == 0 || !AreOnePlace(ahead)) return null;
        bool isFree = !IsTaken(ahead[0]) && run.Floor.ItemAt(ahead[0]) is not { IsSeen: true };
        return isFree ? at.DirectionTo(ahead[0]) : null;

        bool IsNew(Cell cell) => IsPassage(cell) && !visited.Any(old => IsBesideEarlier(old, cell));

        // Returns whether the cell lies beside the way that the party came. Such a cell is not a new way.
        bool IsBesideEarlier(Cell old, Cell cell) => old != at && IsPassage(old) && old.StepsTo(cell) <= 1
            && old.SquaredDistanceTo(cell) <= at.SquaredDistanceTo(cell);

        bool LeadsOn(Cell cell) => run.Floor.Ground.RoomAt(cell) != null || Around(cell).Any(IsFarFromEarlier);
        bool IsFarFromEarlier(Cell cell) => IsPassage(cell) && !visited.Any(old => old.StepsTo(cell) <= 1);
    }

    /// <summary>Returns whether all cells are connected, directly or through each other. Doors of the same room count as connected.</summary>
    bool AreOnePlace(Cell[] cells)
    {
        List<Cell> left = [.. cells], reached = [left[0]];
        while (reached.Count > 0)
        {
            left.RemoveAll(reached.Contains);
            reached = left.FindAll(cell => reached.Exists(other => AreTouching(cell, other)));
        }
        return left.Count == 0;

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
        var floor = run.Floor;
        var actor = run.Actor;
        if (floor.IsPassable(actor, actor.At, direction)) return direction;
        bool isDiagonal = direction.IsDiagonal();
        int eighthsOfTurn = isDiagonal ? 1 : 2;
        Direction[] asides = [.. new[] { direction.Turn(eighthsOfTurn), direction.Turn(-eighthsOfTurn) }.Where(LeadsPast)];
        if (asides.Length == 1) return asides[0];
        bool isCorner = isDiagonal && asides.Length == 2;
        // Around a corner, take the side to which the actor looks more.
        return isCorner ? asides.MinBy(aside => aside.TurnsTo(actor.Facing)) : direction;

        bool LeadsPast(Direction aside)
        {
            var cell = actor.At.Step(aside);
            if (!floor.IsPassable(actor, actor.At, aside) || IsBarred(cell, Caution.Hold.Usual)) return false;
            return isDiagonal || floor.IsPassable(actor, cell, direction);
        }
    }

    /// <summary>Returns the nearest door in the wall at which the finger points. Returns null if the party does not stand at that wall.</summary>
    public Cell? FindExit(Cell finger)
    {
        var at = run.Actor.At;
        if (run.Floor.Ground.RoomAt(at) is not { } room) return null;
        var pointed = at.DirectionTo(finger);
        Direction[] walls = [.. SidesToward(finger).Where(side => !run.Floor.IsPassable(run.Actor, at, side))];
        return room.Thresholds.Where(LeadsOut).Cast<Cell?>().MinBy(door => (at.DirectionTo(door!.Value).TurnsTo(pointed), at.StepsTo(door.Value)));

        bool LeadsOut(Cell door) => run.Floor.IsKnown(door) && at.DirectionTo(door).TurnsTo(pointed) <= 2 && walls.Any(side => IsDoorIn(side, door));
    }

    /// <summary>Returns the side of the room at which a finger points, or both sides when it points at a corner.</summary>
    Direction[] SidesToward(Cell finger) =>
        [.. Directions.All.Where(side => !side.IsDiagonal()).GroupBy(side => run.Actor.At.Step(side).SquaredDistanceTo(finger)).MinBy(equallyNear => equallyNear.Key)!];

    /// <summary>Returns the doors beside the actor that are in another wall than the one at which the finger points.</summary>
    public IEnumerable<Cell> OtherDoorsBeside(Cell finger)
    {
        if (IsPassage(run.Actor.At)) return [];
        return Around(run.Actor.At).Where(door => door != finger && IsPassage(door) && !SidesToward(finger).Any(side => IsDoorIn(side, door)));
    }

    /// <summary>Returns whether a door is in the wall on this side of the room.</summary>
    bool IsDoorIn(Direction side, Cell door) => run.Floor.Ground[door.Step(side.Turn(4))] == Tile.Room;

    /// <summary>Returns the step from a door into its room, ahead or to the side.</summary>
    public Direction? StepIntoRoom()
    {
        var at = run.Actor.At;
        if (run.Floor.Ground.RoomAt(at) is not { } room) return null;
        foreach (int turn in Mind.SmallestTurnsFirst)
        {
            var direction = run.Actor.Facing.Turn(turn);
            if (Math.Abs(turn) <= 2 && run.Floor.IsPassable(run.Actor, at, direction) && IsInside(at.Step(direction))) return direction;
        }
        return null;

        bool IsInside(Cell cell) => run.Floor.Ground.RoomAt(cell) == room && !IsPassage(cell) && !IsBarred(cell, Caution.Hold.Usual);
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
