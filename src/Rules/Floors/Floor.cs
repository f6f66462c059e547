namespace Quorlane.Rules;

/// <summary>A floor of a dungeon, with all beings and items on it, and with the party's knowledge of it.</summary>
public sealed partial class Floor(Ground ground)
{
    /// <summary>The distance in steps that a being sees in dark rooms and narrow passages.</summary>
    const int PathSight = 2;
    /// <summary>The distance in steps that a being sees on a wide road.</summary>
    const int RoadSight = 4;

    readonly Being?[] beingAt = new Being?[Ground.MaxWidth * Ground.MaxHeight];
    readonly Item?[] itemAt = new Item?[Ground.MaxWidth * Ground.MaxHeight];
    readonly bool[] known = new bool[Ground.MaxWidth * Ground.MaxHeight];

    public Ground Ground { get; } = ground;
    /// <summary>All living beings on the floor. The party comes first.</summary>
    public List<Being> Beings { get; } = [];
    public List<Item> Items { get; } = [];
    public bool HasBoss => Beings.Exists(being => being.Species.Boss);
    /// <summary>A room full of sleeping monsters; null if there is none, or after a member has entered it.</summary>
    public Room? MonsterHouse { get; internal set; }

    readonly List<Being> copiedBeings = [];

    /// <summary>Returns a copy of the list of beings, which does not change while beings come and go. The next call overwrites the copy.</summary>
    internal List<Being> CopyBeings()
    {
        copiedBeings.Clear();
        copiedBeings.AddRange(Beings);
        return copiedBeings;
    }

    public Being? BeingAt(Cell cell) => beingAt[Ground.IndexOf(cell)];
    public Item? ItemAt(Cell cell) => itemAt[Ground.IndexOf(cell)];
    public bool IsKnown(Cell cell) => known[Ground.IndexOf(cell)];

    public void Add(Being being, Cell at)
    {
        Beings.Add(being);
        beingAt[Ground.IndexOf(at)] = being;
        being.At = at;
    }

    public void Remove(Being being)
    {
        Beings.Remove(being);
        if (BeingAt(being.At) == being) beingAt[Ground.IndexOf(being.At)] = null;
    }

    public void Move(Being being, Cell to)
    {
        if (BeingAt(being.At) == being) beingAt[Ground.IndexOf(being.At)] = null;
        beingAt[Ground.IndexOf(to)] = being;
        being.At = to;
    }

    public void Add(Item item, Cell at)
    {
        Items.Add(item);
        itemAt[Ground.IndexOf(at)] = item;
        item.At = at;
    }

    public void Remove(Item item)
    {
        Items.Remove(item);
        itemAt[Ground.IndexOf(item.At)] = null;
    }

    /// <summary>Returns whether a being can stand on a cell. Does not check whether another being stands there.</summary>
    public bool CanStand(Being being, Cell cell)
    {
        bool carriesBeing = Ground[cell] switch
        {
            Tile.Wall => (being.Ways & Ways.Wall) != 0 && Ground.IsInside(cell),
            Tile.Water => (being.Ways & (Ways.Water | Ways.Air)) != 0,
            _ => true,
        };
        return carriesBeing && ItemAt(cell) is not { Type.IsSolid: true };
    }

    /// <summary>Returns whether walls, water and solid items let a being take a step. Does not check for other beings.</summary>
    public bool IsPassable(Being being, Cell from, Direction direction) =>
        CanStand(being, from.Step(direction)) && ((being.Ways & Ways.Wall) != 0 || Ground.IsCornerFree(from, direction));

    public bool CanStep(Being being, Direction direction) => BeingAt(being.At.Step(direction)) == null && IsPassable(being, being.At, direction);

    /// <summary>Returns whether one can see from one cell to another: in a lit room everywhere, and elsewhere only near cells.</summary>
    public bool Sees(Cell from, Cell to)
    {
        int distance = from.StepsTo(to);
        if (distance <= 1) return true;
        if (Ground.RoomAt(from) is { IsDark: false } room && Ground.RoomAt(to) == room) return true;
        return distance <= SightAt(from) && IsLineFree(from, to);
    }

    public int SightAt(Cell cell) => Ground[cell] == Tile.Road ? RoadSight : PathSight;

    /// <summary>Returns whether no wall stands between two cells.</summary>
    public bool IsLineFree(Cell from, Cell to)
    {
        int steps = from.StepsTo(to);
        for (int step = 1; step < steps; step++)
        {
            var cell = new Cell(CoordinateAt(step, steps, from.X, to.X), CoordinateAt(step, steps, from.Y, to.Y));
            if (Ground[cell] == Tile.Wall) return false;
        }
        return true;
    }

    /// <summary>Returns the x or y coordinate on a line after some steps. Rounds halves down, to get the same line both ways.</summary>
    static int CoordinateAt(int step, int steps, int start, int end)
    {
        int sum = start * (steps - step) + end * step;
        return (2 * sum + steps - 1) / (2 * steps);
    }

    /// <summary>Returns where a shot ends, and which being it hits; null if none. Shots pass bystanders and usually friends.</summary>
    public (Cell End, Being? Hit) Shoot(Being shooter, Cell from, Direction direction, int range)
    {
        var cell = from;
        for (int i = 0; i < range; i++)
        {
            var next = cell.Step(direction);
            if (!LetsShotsPass(next) || !Ground.IsCornerFree(cell, direction) || ItemAt(next) is { Type.IsSolid: true }) break;
            cell = next;
            if (BeingAt(cell) is { } being && StopsShot(being, shooter)) return (cell, being);
        }
        return (cell, null);
    }

    /// <summary>Returns whether a shot hits a being on its way instead of passing it.</summary>
    static bool StopsShot(Being being, Being shooter)
    {
        if (being.Side == Side.Bystanders) return false;
        return being.Side != shooter.Side || shooter.HitsFriends;
    }

    /// <summary>Returns whether a shot can enter a cell. Walls stop shots, but a being in a wall can be hit.</summary>
    public bool LetsShotsPass(Cell cell) => Ground[cell] != Tile.Wall || BeingAt(cell) != null;

    /// <summary>Returns whether the plain attack of a being would hit a foe from a certain cell.</summary>
    public bool CanStrikeFrom(Being by, Cell from, Being foe) =>
        from.IsInLineWith(foe.At) && Shoot(by, from, from.DirectionTo(foe.At), by.Strike.Reach.Range).Hit == foe;

    public void FindAround(Cell center, int radius, List<Being> found)
    {
        foreach (var being in Beings)
            if (being.At.StepsTo(center) <= radius) found.Add(being);
    }

    /// <summary>Returns the nearest cell that fits, which may be the center itself; null if there is none within the radius.</summary>
    public Cell? FindNear(Cell center, Func<Cell, bool> fits, int radius = 6)
    {
        for (int distance = 0; distance <= radius; distance++)
            for (int y = center.Y - distance; y <= center.Y + distance; y++)
                for (int x = center.X - distance; x <= center.X + distance; x++)
                {
                    var cell = new Cell(x, y);
                    // Check only the cells at exactly this distance, because the nearer ones were checked before.
                    if (center.StepsTo(cell) == distance && Ground.Has(cell) && fits(cell)) return cell;
                }
        return null;
    }

    /// <summary>Returns whether an item can be put on a cell.</summary>
    public bool CanHoldItem(Cell cell) => Ground[cell] is Tile.Room or Tile.Path or Tile.Road && ItemAt(cell) == null;

    /// <summary>Returns whether all eight cells around this cell are free floor of a room. An obstacle on this cell then blocks no way.</summary>
    public bool IsOpenAround(Cell cell)
    {
        return Directions.All.All(direction => IsFree(cell.Step(direction)));

        bool IsFree(Cell neighbor) => Ground[neighbor] == Tile.Room && ItemAt(neighbor) is not { Type.IsSolid: true };
    }

    /// <summary>Marks everything that is visible from a cell as known, except hidden traps.</summary>
    public void Discover(Cell from)
    {
        if (Ground.RoomAt(from) is { IsDark: false } litRoom) MarkRoomSeen(litRoom);
        int sight = SightAt(from);
        for (int y = from.Y - sight; y <= from.Y + sight; y++)
            for (int x = from.X - sight; x <= from.X + sight; x++)
            {
                var cell = new Cell(x, y);
                if (Ground.Has(cell) && Sees(from, cell)) MarkSeen(cell);
            }
    }

    /// <summary>Marks a room and the walls around it as known.</summary>
    void MarkRoomSeen(Room room)
    {
        for (int y = -1; y <= room.Height; y++)
            for (int x = -1; x <= room.Width; x++) MarkSeen(new(room.Corner.X + x, room.Corner.Y + y));
    }

    /// <summary>Marks a cell as known, and the item on it as seen. Traps stay hidden.</summary>
    void MarkSeen(Cell cell)
    {
        if (!Ground.Has(cell)) return;
        MarkKnown(cell);
        if (ItemAt(cell) is { Type.Kind: not ItemKind.Trap } item) item.IsSeen = true;
    }

    /// <summary>Marks a cell as known.</summary>
    public void MarkKnown(Cell cell) => known[Ground.IndexOf(cell)] = true;
}
