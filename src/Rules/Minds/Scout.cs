namespace Quorlane.Rules;

/// <summary>A way of several steps, the goal last.</summary>
/// <param name="IsAllowed">Tells which cells the way may lead over.</param>
public sealed record Route(Cell[] Cells, Func<Cell, bool> IsAllowed)
{
    /// <summary>Returns whether the rest of the way is still good. What stands on the goal does not matter.</summary>
    public bool IsOpenFrom(int step) => Cells[step..^1].All(IsAllowed);
}

/// <summary>Finds ways for the member who acts, by what the party knows: where it can walk safely, what it has not seen yet, and how a passage goes on.</summary>
public sealed class Scout(Run run)
{
    /// <summary>A way that is so many times longer than the direct one is a detour.</summary>
    const int DetourFactor = 2;
    /// <summary>Steps that a way past a friend who fights may be longer.</summary>
    const int MaxStepsPastFriend = 2;

    /// <summary>Returns the way to a cell, or else to the nearest cell in sight; null when the party already stands as near as it can.</summary>
    /// <param name="excluded">Cells where the party has been and does not go again.</param>
    /// <param name="isOnMap">The player pointed at the map. There he sees all known cells, and means the nearest of those.</param>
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

    /// <summary>Like <see cref="FindRoute"/>, but without detours, and never up to a chest, onto a trap that the party sees, or onto stairs.</summary>
    public Route? FindDirectRoute(Cell goal, IReadOnlySet<Cell> excluded)
    {
        bool canStayThere = run.Floor.CanStand(run.Actor, goal) && !IsBarred(goal, Caution.Hold.IfNoOtherWay);
        if (canStayThere && FindRouteTo(goal, excluded, Caution.Hold) is { } route && IsDirect(route)) return route;
        return FindNearestRoute(goal, excluded, Caution.Hold) is { } nearest && IsDirect(nearest) ? nearest : null;

        bool IsDirect(Route route) => route.Cells.Length <= DetourFactor * run.Actor.At.StepsTo(route.Cells[^1]);
    }

    /// <summary>Returns whether the party has seen the cell and can go there, or sees a being or an item on it.</summary>
    public bool IsGoalKnown(Cell goal)
    {
        if (run.Floor.BeingAt(goal) is { } being && run.Sees(being)) return true;
        if (run.Floor.ItemAt(goal) is { IsSeen: true }) return true;
        return run.Floor.IsKnown(goal) && run.Floor.CanStand(run.Actor, goal);
    }

    /// <summary>Returns whether there is a way, and only a trap that the party sees bars it.</summary>
    public bool IsCutOffByTrap(Cell goal) => FindRouteTo(goal, new HashSet<Cell>(), Caution.Tap) == null && Find(goal, run.Floor.IsKnown) != null;

    /// <summary>
    /// Returns the way that avoids most hazards. If that is a long detour over known cells, returns the direct way over unknown cells instead, because a player
    /// who points at something near expects that one. On the map he expects the known one.
    /// </summary>
    Route? FindRouteTo(Cell goal, IReadOnlySet<Cell> excluded, Caution caution, bool isOnMap = false)
    {
        var known = Find(goal, excluded, caution.Usual) ?? Find(goal, excluded, caution.IfNoOtherWay);
        if (known != null && known.Cells.Any(IsFightersPlace)) known = FindPastFighter(caution.Usual) ?? FindPastFighter(caution.IfNoOtherWay | Hazard.Occupied) ?? known;
        if (isOnMap && known != null) return known;
        var direct = Find(goal, cell => !excluded.Contains(cell) && (!run.Floor.IsKnown(cell) || !IsBarred(cell, caution.Usual)));
        return known == null || direct?.Cells.Length * DetourFactor < known.Cells.Length ? direct : known;

        // The party does not take the place of a friend who fights, if some steps lead past him.
        Route? FindPastFighter(Hazard avoided)
        {
            var past = Find(goal, excluded, avoided | Hazard.FightingFriend);
            return past?.Cells.Length <= known.Cells.Length + MaxStepsPastFriend ? past : null;
        }
    }

    /// <summary>Returns the way to the cell in sight that is nearest to the goal. Cells with traps or stairs do not count.</summary>
    Route? FindNearestRoute(Cell goal, IReadOnlySet<Cell> excluded, Caution caution, bool isOnMap = false)
    {
        var nearest = run.Actor.At;
        // The search has no goal, so it comes to every cell that can be reached.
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

    /// <summary>Returns whether a player whose party stands in a passage points along it into the dark, and not at a being or an item.</summary>
    public bool PointsAlongPassage(Cell goal)
    {
        if (!IsPassage(run.Actor.At) || IsTaken(goal) || run.Floor.ItemAt(goal) is { IsSeen: true }) return false;
        return !run.Floor.IsKnown(goal) || IsUnexploredPassage(goal);
    }

    bool IsUnexploredPassage(Cell cell) => IsPassage(cell) && IsFrontier(cell);

    /// <summary>Returns the only way on along a passage; null at its end, at a branch, in the door of the next room, and before an item or a being.</summary>
    /// <param name="visited">Cells where the party has been on this way.</param>
    public Direction? NextInPassage(IReadOnlySet<Cell> visited)
    {
        var at = run.Actor.At;
        if (!IsPassage(at) || HasReachedRoom(visited)) return null;
        Cell[] ahead = [.. Around(at).Where(IsNew).OrderBy(at.SquaredDistanceTo).ThenBy(cell => at.DirectionTo(cell).TurnsTo(run.Actor.Facing))];
        // In a wide passage the other lane ends beside a bend, and leads nowhere.
        Cell[] leadingOn = ahead.Length > 1 ? [.. ahead.Where(LeadsOn)] : [];
        if (leadingOn.Length > 0) ahead = leadingOn;
        if (ahead.Length == 0 || !AreOnePlace(ahead)) return null;
        bool isFree = !IsTaken(ahead[0]) && run.Floor.ItemAt(ahead[0]) is not { IsSeen: true };
        return isFree ? at.DirectionTo(ahead[0]) : null;

        bool IsNew(Cell cell) => IsPassage(cell) && !visited.Any(old => IsBesideEarlier(old, cell));

        // What lies beside an earlier cell is no other way on, unless it is nearer to the present one.
        bool IsBesideEarlier(Cell old, Cell cell) => old != at && IsPassage(old) && old.StepsTo(cell) <= 1
            && old.SquaredDistanceTo(cell) <= at.SquaredDistanceTo(cell);

        bool LeadsOn(Cell cell) => run.Floor.Ground.RoomAt(cell) != null || Around(cell).Any(IsFarFromEarlier);
        bool IsFarFromEarlier(Cell cell) => IsPassage(cell) && !visited.Any(old => old.StepsTo(cell) <= 1);
    }

    /// <summary>Returns whether the cells touch each other, so that each can be reached from all others. All doors of a room count as touching.</summary>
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

    /// <summary>Returns whether a passage has just led to the door of another room.</summary>
    /// <param name="visited">Cells where the party has been on this way.</param>
    public bool HasReachedRoom(IReadOnlySet<Cell> visited)
    {
        if (!IsPassage(run.Actor.At) || run.Floor.Ground.RoomAt(run.Actor.At) is not { } room) return false;
        return visited.Count(cell => run.Floor.Ground.RoomAt(cell) == room) == 1;
    }

    /// <summary>Returns the direction itself, or where a wall juts into the way, the only step aside after which it goes on.</summary>
    public Direction SlideAlong(Direction direction)
    {
        var floor = run.Floor;
        var actor = run.Actor;
        if (floor.IsPassable(actor, actor.At, direction)) return direction;
        bool isDiagonal = direction.IsDiagonal();
        int turn = isDiagonal ? 1 : 2;
        Direction[] asides = [.. new[] { direction.Turn(turn), direction.Turn(-turn) }.Where(LeadsPast)];
        if (asides.Length == 1) return asides[0];
        // Around a corner both sides may be free. Then the actor goes to the side to which he looks.
        return isDiagonal && asides.Length > 0 ? asides.MinBy(aside => aside.TurnsTo(actor.Facing)) : direction;

        bool LeadsPast(Direction aside)
        {
            var cell = actor.At.Step(aside);
            if (!floor.IsPassable(actor, actor.At, aside) || IsBarred(cell, Caution.Hold.Usual)) return false;
            return isDiagonal || floor.IsPassable(actor, cell, direction);
        }
    }

    /// <summary>Returns the next door in the wall at which a finger points, if the party stands before that wall.</summary>
    public Cell? FindExit(Cell finger)
    {
        var at = run.Actor.At;
        if (run.Floor.Ground.RoomAt(at) is not { } room) return null;
        var pointed = at.DirectionTo(finger);
        Direction[] walls = [.. SidesToward(finger).Where(side => !run.Floor.IsPassable(run.Actor, at, side))];
        return room.Thresholds.Where(LeadsOut).Cast<Cell?>().MinBy(door => (at.DirectionTo(door!.Value).TurnsTo(pointed), at.StepsTo(door.Value)));

        bool LeadsOut(Cell door) => run.Floor.IsKnown(door) && at.DirectionTo(door).TurnsTo(pointed) <= 2 && walls.Any(side => IsDoorIn(side, door));
    }

    /// <summary>Returns the side of the room at which a finger points, or two when it points between them.</summary>
    Direction[] SidesToward(Cell finger) =>
        [.. Directions.All.Where(side => !side.IsDiagonal()).GroupBy(side => run.Actor.At.Step(side).SquaredDistanceTo(finger)).MinBy(equallyNear => equallyNear.Key)!];

    /// <summary>Returns the doors beside the actor that are in other walls than the one at which a finger points.</summary>
    public IEnumerable<Cell> OtherDoorsBeside(Cell finger)
    {
        if (IsPassage(run.Actor.At)) return [];
        return Around(run.Actor.At).Where(door => door != finger && IsPassage(door) && !SidesToward(finger).Any(side => IsDoorIn(side, door)));
    }

    /// <summary>Returns whether one leaves a room by this door in the direction of the side.</summary>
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

    /// <summary>Returns whether the cell is part of a passage. The doors at its ends are.</summary>
    public bool IsPassage(Cell cell) => run.Floor.Ground[cell] is Tile.Path or Tile.Road;

    /// <summary>Returns whether a foe stands diagonally behind a corner and can come. The party then waits, because the one who lets the other come strikes first.</summary>
    public bool ShouldAwait(Being foe)
    {
        var at = run.Actor.At;
        if (at.StepsTo(foe.At) != 1 || !run.Sees(foe) || !IsFreeToCome(foe)) return false;
        return Directions.All.Any(direction => !direction.IsDiagonal() && run.Floor.CanStep(foe, direction) && foe.At.Step(direction).StepsTo(at) == 1);
    }

    /// <summary>Returns whether a foe hunts the party and has no member in reach yet.</summary>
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
