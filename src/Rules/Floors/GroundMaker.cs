namespace Quorlane.Rules;

/// <summary>Creates the ground of a floor: a room or a crossing in each section, and passages between them.</summary>
sealed class GroundMaker
{
    const int SectionWidth = 14, SectionHeight = 13;
    static readonly Direction[] StraightDirections = [Direction.North, Direction.East, Direction.South, Direction.West];

    /// <summary>The content of a section: a room, or a crossing, which is a single cell where passages meet.</summary>
    readonly record struct Site(int Column, int Line, Cell Corner, int Width, int Height);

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
        int[] sections = [.. Enumerable.Range(0, sites.Length)];
        dice.Shuffle(sections);
        int minRooms = Math.Max(3, sites.Length / 2);
        for (int i = 0; i < sections.Length; i++)
        {
            int section = sections[i];
            bool isCrossing = i >= minRooms && dice.Chance(terrain.Crossings);
            sites[section] = isCrossing ? AddCrossing(section) : AddRoom(section, dice.Pick(parts, part => part.Weight)!);
        }
        ConnectSections();
        FillUnreachableCells();
        FindEntrances();
    }

    Site AddCrossing(int section)
    {
        const int margin = 4;
        int column = section % columns;
        int line = section / columns;
        int x = column * SectionWidth + dice.Between(margin, SectionWidth - margin);
        int y = line * SectionHeight + dice.Between(margin, SectionHeight - margin);
        var cell = new Cell(x, y);
        return new(column, line, cell, Width: 1, Height: 1);
    }

    Site AddRoom(int section, RoomPart part)
    {
        int column = section % columns;
        int line = section / columns;
        string[] plan = part.Plan.Length > 0 ? Mirror(part.Plan) : DrawRoughRoom(part);
        int width = plan[0].Length;
        int height = plan.Length;
        int x = column * SectionWidth + RollDistanceToRoom(SectionWidth, width);
        int y = line * SectionHeight + RollDistanceToRoom(SectionHeight, height);
        var corner = new Cell(x, y);
        var room = new Room(ground.Rooms.Count + 1, corner, width, height);
        ground.Rooms.Add(room);
        BuildRoom(room, plan);
        return new(column, line, corner, width, height);
    }

    /// <summary>Returns a random distance from the border of a section to its room.</summary>
    int RollDistanceToRoom(int sectionSize, int roomSize)
    {
        // Leave at least three cells for passages to the left of the room or above it.
        const int margin = 3;
        int freeCells = sectionSize - margin - roomSize;
        return margin + dice.Roll(freeCells);
    }

    void BuildRoom(Room room, string[] plan)
    {
        for (int y = 0; y < room.Height; y++)
            for (int x = 0; x < room.Width; x++)
            {
                var cell = new Cell(room.Corner.X + x, room.Corner.Y + y);
                ground[cell] = plan[y][x] switch { '.' => Tile.Room, '~' => Tile.Water, _ => Tile.Wall };
                if (plan[y][x] != '#') ground.AddToRoom(cell, room);
            }
    }

    /// <summary>Returns the drawing of a room, randomly mirrored in both directions.</summary>
    string[] Mirror(string[] plan)
    {
        IEnumerable<string> lines = dice.Chance(50) ? plan.Reverse() : plan;
        if (dice.Chance(50)) lines = lines.Select(line => new string([.. line.Reverse()]));
        return [.. lines];
    }

    /// <summary>Returns the drawing of a rectangular room with rough edges. The room always stays in one piece.</summary>
    string[] DrawRoughRoom(RoomPart part)
    {
        const int cellsForPassages = 4;
        int width = Math.Min(part.Width.Roll(dice), SectionWidth - cellsForPassages);
        int height = Math.Min(part.Height.Roll(dice), SectionHeight - cellsForPassages);
        int maxIndent = Math.Min(part.Rough, (width - 1) / 2);
        var plan = new string[height];
        for (int y = 0; y < height; y++)
        {
            int leftWall = dice.Roll(maxIndent + 1);
            int rightWall = dice.Roll(maxIndent + 1);
            plan[y] = new string('#', leftWall) + new string('.', width - leftWall - rightWall) + new string('#', rightWall);
        }
        return plan;
    }

    /// <summary>Digs passages, so that every room can be reached. Some make loops, but none is a dead end.</summary>
    void ConnectSections()
    {
        foreach (var (a, b) in RemoveUselessLinks(ChooseLinks())) DigPassage(sites[a], sites[b]);
    }

    /// <summary>Chooses the neighbouring sections that get a passage, so that each section can be reached.</summary>
    List<(int A, int B)> ChooseLinks()
    {
        var neighbors = FindNeighbors();
        dice.Shuffle(neighbors);
        // Sections with the same group number are connected already, directly or through others.
        int[] groups = [.. Enumerable.Range(0, sites.Length)];
        List<(int A, int B)> links = [];
        foreach (var (a, b) in neighbors)
        {
            int groupOfA = groups[a];
            int groupOfB = groups[b];
            bool areConnected = groupOfA == groupOfB;
            if (areConnected && !dice.Chance(terrain.Loops)) continue;
            for (int i = 0; i < groups.Length; i++)
                if (groups[i] == groupOfB) groups[i] = groupOfA;
            links.Add((a, b));
        }
        return links;
    }

    /// <summary>Returns all pairs of sections that lie beside or below each other.</summary>
    List<(int A, int B)> FindNeighbors()
    {
        List<(int A, int B)> neighbors = [];
        for (int section = 0; section < sites.Length; section++)
        {
            bool isLastColumn = section % columns == columns - 1;
            bool isLastLine = section / columns == lines - 1;
            if (!isLastColumn) neighbors.Add((section, section + 1));
            if (!isLastLine) neighbors.Add((section, section + columns));
        }
        return neighbors;
    }

    /// <summary>Removes passages to crossings that have no other passage.</summary>
    List<(int A, int B)> RemoveUselessLinks(List<(int A, int B)> links)
    {
        while (true)
        {
            // Removing a passage can turn another crossing into a dead end, so repeat this until nothing changes.
            var usefulLinks = links.FindAll(link => !IsDeadEnd(link.A) && !IsDeadEnd(link.B));
            if (usefulLinks.Count == links.Count) return links;
            links = usefulLinks;
        }

        bool IsDeadEnd(int section)
        {
            bool isCrossing = sites[section] is { Width: 1, Height: 1 };
            return isCrossing && links.Count(link => link.A == section || link.B == section) == 1;
        }
    }

    /// <summary>Digs a passage between two neighbouring sections. It bends on their border, where no room can be in its way.</summary>
    void DigPassage(Site a, Site b)
    {
        var tile = dice.Chance(terrain.Roads) ? Tile.Road : Tile.Path;
        bool areBesideEachOther = a.Line == b.Line;
        if (areBesideEachOther) DigPassageToEast(a, b, tile);
        else DigPassageToSouth(a, b, tile);
    }

    void DigPassageToEast(Site west, Site east, Tile tile)
    {
        int border = east.Column * SectionWidth;
        var from = new Cell(west.Corner.X + west.Width, west.Corner.Y + dice.Roll(west.Height));
        var to = new Cell(east.Corner.X - 1, east.Corner.Y + dice.Roll(east.Height));
        // The edge of a room can be rough or have water. So first dig from both ends of the passage to the floor of the rooms.
        DigIntoRoom(west, from, Direction.West);
        DigIntoRoom(east, to, Direction.East);
        DigLine(from, new(border, from.Y), tile);
        DigLine(new(border, from.Y), new(border, to.Y), tile);
        DigLine(new(border, to.Y), to, tile);
    }

    void DigPassageToSouth(Site north, Site south, Tile tile)
    {
        int border = south.Line * SectionHeight;
        var from = new Cell(north.Corner.X + dice.Roll(north.Width), north.Corner.Y + north.Height);
        var to = new Cell(south.Corner.X + dice.Roll(south.Width), south.Corner.Y - 1);
        // The edge of a room can be rough or have water. So first dig from both ends of the passage to the floor of the rooms.
        DigIntoRoom(north, from, Direction.North);
        DigIntoRoom(south, to, Direction.South);
        DigLine(from, new(from.X, border), tile);
        DigLine(new(from.X, border), new(to.X, border), tile);
        DigLine(new(to.X, border), to, tile);
    }

    /// <summary>Digs from the edge of a room to its floor, because the edge can be rough or have water.</summary>
    void DigIntoRoom(Site site, Cell from, Direction direction)
    {
        var middle = new Cell(site.Corner.X + site.Width / 2, site.Corner.Y + site.Height / 2);
        bool isVertical = direction is Direction.North or Direction.South;
        var cell = from;
        while (cell != middle)
        {
            // Go straight ahead until the cell is level with the middle of the room. Then turn towards the middle.
            bool isOnMiddleLine = isVertical ? cell.Y == middle.Y : cell.X == middle.X;
            cell = cell.Step(isOnMiddleLine ? cell.DirectionTo(middle) : direction);
            if (ground[cell] is not (Tile.Wall or Tile.Water)) return;
            ground[cell] = Tile.Path;
        }
    }

    void DigLine(Cell from, Cell to, Tile tile)
    {
        var direction = from.DirectionTo(to);
        for (var cell = from; ; cell = cell.Step(direction))
        {
            DigCell(cell, tile);
            if (tile == Tile.Road) WidenRoad(cell);
            if (cell == to) return;
        }
    }

    /// <summary>Widens a road at one of its cells: also digs the cells to the right and below or, at the edge of the floor, to the left and above.</summary>
    void WidenRoad(Cell cell)
    {
        int neighborX = cell.X + 1 < ground.Width - 1 ? cell.X + 1 : cell.X - 1;
        int neighborY = cell.Y + 1 < ground.Height - 1 ? cell.Y + 1 : cell.Y - 1;
        DigCell(new(neighborX, cell.Y), Tile.Road);
        DigCell(new(cell.X, neighborY), Tile.Road);
    }

    void DigCell(Cell cell, Tile tile)
    {
        if (ground[cell] == Tile.Wall) ground[cell] = tile;
    }

    /// <summary>Turns unreachable cells into wall, except for water. The plan of a room can contain floor that is closed off.</summary>
    void FillUnreachableCells()
    {
        var isReached = new bool[Ground.MaxWidth * Ground.MaxHeight];
        var cellsToVisit = new Stack<Cell>();
        // Start the search in a passage. A floor without passages has a single room, so start there.
        var passages = ground.Cells().Where(IsPassage);
        var rooms = ground.Cells().Where(cell => ground[cell] == Tile.Room);
        cellsToVisit.Push(passages.Concat(rooms).First());
        while (cellsToVisit.TryPop(out var cell))
        {
            if (isReached[Ground.IndexOf(cell)] || ground[cell] is Tile.Wall or Tile.Water) continue;
            isReached[Ground.IndexOf(cell)] = true;
            foreach (var direction in StraightDirections) cellsToVisit.Push(cell.Step(direction));
        }
        foreach (var cell in ground.Cells())
            if (!isReached[Ground.IndexOf(cell)] && ground[cell] != Tile.Water) ground[cell] = Tile.Wall;
    }

    bool IsPassage(Cell cell) => ground[cell] is Tile.Path or Tile.Road;

    /// <summary>Finds the last cell of each passage that leads into a room, and adds it to the room.</summary>
    void FindEntrances()
    {
        foreach (var cell in ground.Cells().Where(IsPassage))
            foreach (var direction in StraightDirections)
            {
                var neighbor = cell.Step(direction);
                if (ground[neighbor] != Tile.Room || ground.RoomAt(neighbor) is not { } room) continue;
                if (!room.Thresholds.Contains(cell)) room.Thresholds.Add(cell);
            }
        foreach (var room in ground.Rooms)
            // Add the thresholds to the room. A threshold is the last cell of a passage, but also belongs to the room.
            foreach (var cell in room.Thresholds) ground.AddToRoom(cell, room);
    }
}
