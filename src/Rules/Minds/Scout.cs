namespace Quorlane.Rules;

/// <summary>A way of several steps, the goal last, and which cells may be trodden on it.</summary>
public sealed record Route(Cell[] Cells, Func<Cell, bool> Passes)
{
    /// <summary>Nothing has come up that speaks against the rest of it.</summary>
    public bool IsOpenFrom(int step) => Cells[step..^1].All(Passes);
}

/// <summary>Finds ways by what the party knows: where it can tread safely, what still lies in the dark, and how a passage goes on.</summary>
public sealed class Scout(Run run)
{
    /// <summary>A way that is so many times longer than the shortest one is a detour.</summary>
    const int Detour = 2;
    /// <summary>Steps that a way past a friend who fights may be longer.</summary>
    const int MostPast = 2;

    /// <summary>The way to a cell, or else to the nearest one in sight. There is none when no other is nearer.</summary>
    /// <param name="shut">Where the party does not go again.</param>
    /// <param name="isOnMap">The player sees all that is known, and means the nearest of that.</param>
    public Route? FindRoute(Cell goal, IReadOnlySet<Cell> shut, bool isOnMap = false)
    {
        if (IsGoalKnown(goal))
        {
            if (FindRouteTo(goal, shut, Caution.Tap, isOnMap) is { } way) return way;
            // Up to the trap that bars it.
            if (Find(goal, shut, Hazard.Unknown) is { } barred)
                return barred.Cells.TakeWhile(cell => !IsBarred(cell, Hazard.Trap)).ToArray() is { Length: > 0 } open ? barred with { Cells = open } : null;
        }
        return run.Actor.At.StepsTo(goal) > 1 ? FindNearestRoute(goal, shut, Caution.Tap, isOnMap) : null;
    }

    /// <summary>The same without a detour, and never up to a chest, onto a trap that one sees, or stairs.</summary>
    public Route? FindDirectRoute(Cell goal, IReadOnlySet<Cell> shut)
    {
        bool leadsThere = run.Floor.CanStand(run.Actor, goal) && !IsBarred(goal, Caution.Hold.AtWorst);
        return (leadsThere ? WithoutDetour(FindRouteTo(goal, shut, Caution.Hold)) : null) ?? WithoutDetour(FindNearestRoute(goal, shut, Caution.Hold));

        Route? WithoutDetour(Route? route) => route is { Cells: var cells } && cells.Length <= Detour * run.Actor.At.StepsTo(cells[^1]) ? route : null;
    }

    /// <summary>The party has seen a place where one can go, or somebody or something to go for.</summary>
    public bool IsGoalKnown(Cell goal) => run.Floor.BeingAt(goal) is { } being && run.Sees(being) || run.Floor.ItemAt(goal) is { IsSeen: true }
        || run.Floor.IsKnown(goal) && run.Floor.CanStand(run.Actor, goal);

    /// <summary>Only a trap that the party sees lies in the way.</summary>
    public bool IsCutOffByTrap(Cell goal) => FindRouteTo(goal, new HashSet<Cell>(), Caution.Tap) == null && Find(goal, run.Floor.IsKnown) != null;

    /// <summary>
    /// Around all that one minds if that can be, else past some of it. Whoever points at something near means the way straight there, also where nobody has
    /// looked yet, and no long one round through what is known. On the map one sees only that one.
    /// </summary>
    Route? FindRouteTo(Cell goal, IReadOnlySet<Cell> shut, Caution caution, bool isOnMap = false)
    {
        var known = Find(goal, shut, caution.Usual) ?? Find(goal, shut, caution.AtWorst);
        // Nobody takes the place of a friend who fights, if some steps lead past him.
        if (known != null && known.Cells.Any(IsFightersPlace)) known = Past(caution.Usual) ?? Past(caution.AtWorst | Hazard.Taken) ?? known;
        if (isOnMap && known != null) return known;
        var direct = Find(goal, cell => !shut.Contains(cell) && (!run.Floor.IsKnown(cell) || !IsBarred(cell, caution.Usual)));
        return known == null || direct?.Cells.Length * Detour < known.Cells.Length ? direct : known;

        Route? Past(Hazard minded) => Find(goal, shut, minded | Hazard.Fighter) is { } past && past.Cells.Length <= known.Cells.Length + MostPast ? past : null;
    }

    /// <summary>The way to the nearest cell in sight where one may stay.</summary>
    Route? FindNearestRoute(Cell goal, IReadOnlySet<Cell> shut, Caution caution, bool isOnMap = false)
    {
        var at = run.Actor.At;
        var nearest = at;
        run.Paths.Find(run.Floor, run.Actor, _ => false, cell =>
        {
            if (!run.Floor.IsKnown(cell) || shut.Contains(cell)) return false;
            if ((isOnMap || run.Sees(cell)) && !IsBarred(cell, Hazard.Trap | Hazard.WayOut) && cell.SquaredDistanceTo(goal) < nearest.SquaredDistanceTo(goal)) nearest = cell;
            return true;
        });
        return nearest == at ? null : FindRouteTo(nearest, shut, caution, isOnMap);
    }

    Route? Find(Cell goal, IReadOnlySet<Cell> shut, Hazard minded) => Find(goal, cell => !shut.Contains(cell) && !IsBarred(cell, minded));

    Route? Find(Cell goal, Func<Cell, bool> passes) =>
        run.Paths.Find(run.Floor, run.Actor, cell => cell == goal, passes) is { } way ? new(run.Paths.Trace(way), passes) : null;

    bool IsBarred(Cell cell, Hazard minded) => run.Hazards.IsBarred(run.Actor, cell, minded);

    /// <summary>Whoever stands in a passage points along it to where nobody has looked yet, and not at a foe or a thing.</summary>
    public bool PointsAlongPassage(Cell goal) => IsPassage(run.Actor.At) && !IsTaken(goal) && run.Floor.ItemAt(goal) is not { IsSeen: true }
        && (!run.Floor.IsKnown(goal) || IsPassage(goal) && IsFrontier(goal));

    /// <summary>The only way on along a passage, for whoever sets out or has come that way. There is none at its end, at a branch, in the door of the next room and before a thing.</summary>
    /// <param name="trodden">Where the party has been.</param>
    public Direction? NextInPassage(IReadOnlySet<Cell> trodden)
    {
        var at = run.Actor.At;
        if (!IsPassage(at) || HasReachedRoom(trodden)) return null;
        Cell[] ahead = [.. Around(at).Where(IsNew).OrderBy(at.SquaredDistanceTo).ThenBy(cell => at.DirectionTo(cell).TurnsTo(run.Actor.Facing))];
        // In a wide passage the other lane ends beside a bend, and leads nowhere.
        if (ahead.Length > 1 && ahead.Where(LeadsAway).ToArray() is { Length: > 0 } leading) ahead = leading;
        return ahead is [var next, ..] && IsOnePlace(ahead) && !IsTaken(next) && run.Floor.ItemAt(next) is not { IsSeen: true } ? at.DirectionTo(next) : null;

        bool IsNew(Cell cell) => IsPassage(cell) && !trodden.Any(old => IsPassage(old) && old.StepsTo(cell) <= 1 && IsBeside(old, cell));
        bool LeadsAway(Cell cell) => run.Floor.Ground.RoomAt(cell) != null || Around(cell).Any(far => IsPassage(far) && !trodden.Any(old => old.StepsTo(far) <= 1));
        // What lies beside the way that the party has come is no other way. What is as near to where it stands now may still be ahead.
        bool IsBeside(Cell old, Cell cell) => old.SquaredDistanceTo(cell) < at.SquaredDistanceTo(cell) + (old == at ? 0 : 1);
    }

    /// <summary>One gets from each of the cells to all others. All doors of a room are one.</summary>
    bool IsOnePlace(Cell[] cells)
    {
        List<Cell> left = [.. cells], found = [left[0]];
        while (found.Count > 0)
        {
            left.RemoveAll(found.Contains);
            found = left.FindAll(cell => found.Exists(other => other.SquaredDistanceTo(cell) == 1 || run.Floor.Ground.RoomAt(cell) is { } room && room == run.Floor.Ground.RoomAt(other)));
        }
        return left.Count == 0;
    }

    /// <summary>A passage has just led to the door of another room.</summary>
    public bool HasReachedRoom(IReadOnlySet<Cell> trodden) => IsPassage(run.Actor.At)
        && run.Floor.Ground.RoomAt(run.Actor.At) is { } room && trodden.Count(cell => run.Floor.Ground.RoomAt(cell) == room) == 1;

    /// <summary>The same way, or else the only step aside after which it goes on where a wall juts into it. Round a corner one goes as one looks.</summary>
    public Direction SlideAlong(Direction way)
    {
        var (floor, actor, at) = (run.Floor, run.Actor, run.Actor.At);
        if (floor.IsPassable(actor, at, way)) return way;
        int turn = way.IsDiagonal() ? 1 : 2;
        var asides = new[] { way.Turn(turn), way.Turn(-turn) }.Where(aside => floor.IsPassable(actor, at, aside) && at.Step(aside) is var cell
            && !IsBarred(cell, Caution.Hold.Usual) && (way.IsDiagonal() || floor.IsPassable(actor, cell, way))).ToArray();
        return asides.Length == 1 || way.IsDiagonal() && asides.Length > 0 ? asides.MinBy(aside => aside.TurnsTo(actor.Facing)) : way;
    }

    /// <summary>The next door in the wall that a finger points at, for whoever stands before it.</summary>
    public Cell? FindExit(Cell finger)
    {
        var (ground, at) = (run.Floor.Ground, run.Actor.At);
        if (ground.RoomAt(at) is not { } room) return null;
        var way = at.DirectionTo(finger);
        var sides = Sides(finger).Where(side => !run.Floor.IsPassable(run.Actor, at, side)).ToArray();
        return room.Thresholds.Where(LeadsOut).Cast<Cell?>().MinBy(door => (at.DirectionTo(door!.Value).TurnsTo(way), at.StepsTo(door.Value)));

        bool LeadsOut(Cell door) => run.Floor.IsKnown(door) && at.DirectionTo(door).TurnsTo(way) <= 2 && sides.Any(side => IsDoorIn(side, door));
    }

    /// <summary>The wall at which a finger points, or two.</summary>
    Direction[] Sides(Cell finger) =>
        [.. Directions.All.Where(side => !side.IsDiagonal()).GroupBy(side => run.Actor.At.Step(side).SquaredDistanceTo(finger)).MinBy(equal => equal.Key)!];

    /// <summary>Doors beside the one who goes in other walls than the one that a finger points at.</summary>
    public IEnumerable<Cell> OtherDoorsBeside(Cell finger) => IsPassage(run.Actor.At) ? []
        : Around(run.Actor.At).Where(door => door != finger && IsPassage(door) && !Sides(finger).Any(side => IsDoorIn(side, door)));

    /// <summary>That way out of its room.</summary>
    bool IsDoorIn(Direction side, Cell door) => run.Floor.Ground[door.Step(side.Turn(4))] == Tile.Room;

    /// <summary>The way from a door into its room, ahead or to the side.</summary>
    public Direction? StepIntoRoom()
    {
        if (run.Floor.Ground.RoomAt(run.Actor.At) is not { } room) return null;
        foreach (int turn in Mind.SmallestTurnsFirst)
            if (run.Actor.Facing.Turn(turn) is var way && Math.Abs(turn) <= 2 && run.Floor.IsPassable(run.Actor, run.Actor.At, way) && IsInside(run.Actor.At.Step(way))) return way;
        return null;

        bool IsInside(Cell cell) => run.Floor.Ground.RoomAt(cell) == room && !IsPassage(cell) && !IsBarred(cell, Caution.Hold.Usual);
    }

    /// <summary>Where one step leads from there.</summary>
    IEnumerable<Cell> Around(Cell cell) => Directions.All.Where(way => run.Floor.IsPassable(run.Actor, cell, way)).Select(way => cell.Step(way));

    /// <summary>Part of a passage, with its doors.</summary>
    public bool IsPassage(Cell cell) => run.Floor.Ground[cell] is Tile.Path or Tile.Road;

    /// <summary>Behind the next corner is a foe who is free to come. The first blow is for who lets the other come.</summary>
    public bool ShouldAwait(Being foe)
    {
        var at = run.Actor.At;
        return at.StepsTo(foe.At) == 1 && run.Sees(foe) && IsFreeToCome(foe)
            && Directions.All.Any(way => !way.IsDiagonal() && run.Floor.CanStep(foe, way) && foe.At.Step(way).StepsTo(at) == 1);
    }

    /// <summary>He has found nobody yet to fight with.</summary>
    public bool IsFreeToCome(Being foe) => IsHunting(foe) && !run.Party.Living.Any(member => AreInReach(member, foe));

    /// <summary>He looks for a fight, and nothing keeps him from it.</summary>
    public static bool IsHunting(Being foe) => foe is { Side: Side.Monsters, Species.Temper: Temper.Hunter } && !foe.Bans.HasFlag(Bans.Act);

    public bool IsFightersPlace(Cell cell) => IsBarred(cell, Hazard.Fighter);

    /// <summary>Somebody stands there who makes no way.</summary>
    public bool IsTaken(Cell cell) => IsBarred(cell, Hazard.Taken);

    /// <summary>They can strike each other.</summary>
    public bool AreInReach(Being member, Being foe) => run.Floor.Ground.AreNeighbors(member.At, foe.At);

    /// <summary>A foe who is awake stands beside him.</summary>
    public bool HasAwakeFoeBeside(Being being) => run.Floor.Beings.Exists(foe => foe.IsFoeOf(being) && !foe.Bans.HasFlag(Bans.Act) && AreInReach(being, foe));

    /// <summary>A plain blow gets there from where the member stands.</summary>
    public bool CanStrike(Being member, Being foe) => AreInReach(member, foe) || run.Sees(foe) && run.Floor.CanStrikeFrom(member, member.At, foe);

    /// <summary>A known cell from which one could see something new.</summary>
    public bool IsFrontier(Cell cell)
    {
        if (!run.Floor.IsKnown(cell) || run.Floor.Ground[cell] is Tile.Wall or Tile.Water || run.Hazards.IsShop(cell)) return false;
        for (int i = 0; i < 8; i += 2)
            if (!run.Floor.IsKnown(cell.Step((Direction)i))) return true;
        return false;
    }
}
