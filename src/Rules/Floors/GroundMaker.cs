namespace Quorlane.Rules;

/// <summary>
/// Creates the ground of a floor. It is divided into sections in columns and lines. Each section gets a room or a crossing. Passages run along the borders of
/// the sections, where there are no rooms.
/// </summary>
sealed class GroundMaker
{
    const int SectionWidth = 14, SectionHeight = 13;

    /// <summary>The content of a section: a room, or a crossing, which is a single cell where passages meet.</summary>
    record struct Site(int Column, int Line, Cell Corner, int Width, int Height);

    readonly Ground ground;
    readonly Terrain terrain;
    readonly Dice dice;
    readonly int columns, lines;
    readonly Site[] sites;

    GroundMaker(Terrain terrain, int columns, int lines, Dice dice)
    {
        this.terrain = terrain;
        this.columns = columns;
        this.lines = lines;
        this.dice = dice;
        ground = new(columns * SectionWidth + 1, lines * SectionHeight + 1);
        sites = new Site[columns * lines];
    }

    public static Ground Make(Terrain terrain, IReadOnlyList<RoomPart> parts, int columns, int lines, Dice dice)
    {
        var maker = new GroundMaker(terrain, columns, lines, dice);
        maker.Build([.. parts.Where(part => part.Terrains.Length == 0 || part.Terrains.Contains(terrain))]);
        return maker.ground;
    }

    void Build(RoomPart[] parts)
    {
        // Fill the sections in random order, and begin with rooms. So there are always enough rooms for the stairs and for items.
        var order = Enumerable.Range(0, sites.Length).ToArray();
        dice.Shuffle(order);
        for (int i = 0; i < order.Length; i++)
        {
            bool crossing = i >= Math.Max(3, sites.Length / 2) && dice.Chance(terrain.Crossings);
            sites[order[i]] = crossing ? AddCrossing(order[i]) : AddRoom(order[i], dice.Pick(parts, part => part.Weight)!);
        }
        Connect();
        FillPockets();
        FindThresholds();
    }

    Site AddCrossing(int section)
    {
        int column = section % columns, line = section / columns;
        var cell = new Cell(column * SectionWidth + dice.Between(4, SectionWidth - 4), line * SectionHeight + dice.Between(4, SectionHeight - 4));
        return new(column, line, cell, 1, 1);
    }

    Site AddRoom(int section, RoomPart part)
    {
        int column = section % columns, line = section / columns;
        string[] plan = part.Plan.Length > 0 ? Turned(part.Plan) : Rough(part);
        int width = plan[0].Length, height = plan.Length;
        // Leave the border of the section and the cells beside it free for passages.
        var corner = new Cell(column * SectionWidth + 3 + dice.Roll(SectionWidth - 3 - width),
            line * SectionHeight + 3 + dice.Roll(SectionHeight - 3 - height));
        var room = new Room(ground.Rooms.Count + 1, corner, width, height);
        ground.Rooms.Add(room);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
            {
                var cell = new Cell(corner.X + x, corner.Y + y);
                ground[cell] = plan[y][x] switch { '.' => Tile.Room, '~' => Tile.Water, _ => Tile.Wall };
                if (plan[y][x] != '#') ground.AddToRoom(cell, room);
            }
        return new(column, line, corner, width, height);
    }

    /// <summary>Returns the drawing of a room. It is mirrored at random.</summary>
    string[] Turned(string[] plan)
    {
        IEnumerable<string> lines = dice.Chance(50) ? plan.Reverse() : plan;
        if (dice.Chance(50)) lines = lines.Select(line => new string([.. line.Reverse()]));
        return [.. lines];
    }

    /// <summary>Returns the drawing of a rectangular room with rough edges. Each line reaches across the middle, so the room stays in one piece.</summary>
    string[] Rough(RoomPart part)
    {
        int width = Math.Min(part.Width.Roll(dice), SectionWidth - 4), height = Math.Min(part.Height.Roll(dice), SectionHeight - 4);
        int most = Math.Min(part.Rough, (width - 1) / 2);
        var plan = new string[height];
        for (int y = 0; y < height; y++)
        {
            int left = dice.Roll(most + 1), right = dice.Roll(most + 1);
            plan[y] = new string('#', left) + new string('.', width - left - right) + new string('#', right);
        }
        return plan;
    }

    /// <summary>
    /// Connects all sections. A random tree of passages leads to every room, and some more passages make loops. Passages that end at a crossing are removed.
    /// </summary>
    void Connect()
    {
        var pairs = new List<(int A, int B)>();
        for (int i = 0; i < sites.Length; i++)
        {
            if (i % columns < columns - 1) pairs.Add((i, i + 1));
            if (i / columns < lines - 1) pairs.Add((i, i + columns));
        }
        dice.Shuffle(pairs);
        int[] group = [.. Enumerable.Range(0, sites.Length)];
        List<(int A, int B)> links = [];
        foreach (var (a, b) in pairs)
        {
            int old = group[b], now = group[a];
            if (old == now && !dice.Chance(terrain.Loops)) continue;
            for (int i = 0; i < group.Length; i++)
                if (group[i] == old) group[i] = now;
            links.Add((a, b));
        }
        while (links.FindAll(link => !IsEnd(link.A) && !IsEnd(link.B)) is var rest && rest.Count < links.Count) links = rest;
        foreach (var (a, b) in links) Dig(sites[a], sites[b]);

        bool IsEnd(int site) => sites[site] is { Width: 1, Height: 1 } && links.Count(link => link.A == site || link.B == site) == 1;
    }

    void Dig(Site a, Site b)
    {
        var tile = dice.Chance(terrain.Roads) ? Tile.Road : Tile.Path;
        if (a.Line == b.Line)
        {
            int border = b.Column * SectionWidth;
            var from = new Cell(a.Corner.X + a.Width, a.Corner.Y + dice.Roll(a.Height));
            var to = new Cell(b.Corner.X - 1, b.Corner.Y + dice.Roll(b.Height));
            Enter(a, from, Direction.West);
            Enter(b, to, Direction.East);
            Line(from, new(border, from.Y), tile);
            Line(new(border, from.Y), new(border, to.Y), tile);
            Line(new(border, to.Y), to, tile);
        }
        else
        {
            int border = b.Line * SectionHeight;
            var from = new Cell(a.Corner.X + dice.Roll(a.Width), a.Corner.Y + a.Height);
            var to = new Cell(b.Corner.X + dice.Roll(b.Width), b.Corner.Y - 1);
            Enter(a, from, Direction.North);
            Enter(b, to, Direction.South);
            Line(from, new(from.X, border), tile);
            Line(new(from.X, border), new(to.X, border), tile);
            Line(new(to.X, border), to, tile);
        }
    }

    /// <summary>
    /// Digs from the edge of a room until the passage reaches its floor. This is needed where the edge is rough, or where there is water. The passage goes
    /// straight ahead, and from the middle line on towards the middle.
    /// </summary>
    void Enter(Site site, Cell from, Direction direction)
    {
        var middle = new Cell(site.Corner.X + site.Width / 2, site.Corner.Y + site.Height / 2);
        for (var cell = from; cell != middle;)
        {
            bool isDeep = direction is Direction.North or Direction.South ? cell.Y == middle.Y : cell.X == middle.X;
            cell = cell.Step(isDeep ? cell.DirectionTo(middle) : direction);
            if (ground[cell] is not (Tile.Wall or Tile.Water)) return;
            ground[cell] = Tile.Path;
        }
    }

    void Line(Cell from, Cell to, Tile tile)
    {
        var direction = from.DirectionTo(to);
        for (var cell = from; ; cell = cell.Step(direction))
        {
            DigCell(cell, tile);
            if (tile == Tile.Road)
            {
                // Roads are two cells wide. Dig the second cell so that the outermost cells of the floor stay wall.
                DigCell(new(cell.X + 1 < ground.Width - 1 ? cell.X + 1 : cell.X - 1, cell.Y), tile);
                DigCell(new(cell.X, cell.Y + 1 < ground.Height - 1 ? cell.Y + 1 : cell.Y - 1), tile);
            }
            if (cell == to) return;
        }
    }

    void DigCell(Cell cell, Tile tile)
    {
        if (ground[cell] == Tile.Wall) ground[cell] = tile;
    }

    /// <summary>Turns all cells into wall that cannot be reached, such as floor that a drawing cuts off.</summary>
    void FillPockets()
    {
        var reached = new bool[Ground.MaxWidth * Ground.MaxHeight];
        var open = new Stack<Cell>();
        // Begin in a passage. If there is none, the floor has a single room, so begin in that.
        open.Push(ground.Cells().Where(cell => ground[cell] is Tile.Path or Tile.Road)
            .Concat(ground.Cells().Where(cell => ground[cell] == Tile.Room)).First());
        while (open.TryPop(out var cell))
        {
            if (reached[Ground.IndexOf(cell)] || ground[cell] is Tile.Wall or Tile.Water) continue;
            reached[Ground.IndexOf(cell)] = true;
            for (int i = 0; i < 8; i += 2) open.Push(cell.Step((Direction)i));
        }
        foreach (var cell in ground.Cells())
            if (!reached[Ground.IndexOf(cell)] && ground[cell] != Tile.Water) ground[cell] = Tile.Wall;
    }

    void FindThresholds()
    {
        foreach (var cell in ground.Cells())
        {
            if (ground[cell] is not (Tile.Path or Tile.Road)) continue;
            for (int i = 0; i < 8; i += 2)
                if (ground[cell.Step((Direction)i)] == Tile.Room && ground.RoomAt(cell.Step((Direction)i)) is { } room
                    && !room.Thresholds.Contains(cell)) room.Thresholds.Add(cell);
        }
        foreach (var room in ground.Rooms)
            foreach (var cell in room.Thresholds) ground.AddToRoom(cell, room);
    }
}
