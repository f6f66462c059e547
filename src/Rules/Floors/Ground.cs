namespace Quorlane.Rules;

public enum Tile : byte { Wall, Room, Path, Road, Water }

/// <summary>A room with all cells that belong to it, its thresholds included.</summary>
public sealed class Room(int number, Cell corner, int width, int height)
{
    /// <summary>Counts from 1.</summary>
    public int Number { get; } = number;
    public Cell Corner { get; } = corner;
    public int Width { get; } = width;
    public int Height { get; } = height;
    public Cell Middle => new(Corner.X + Width / 2, Corner.Y + Height / 2);
    /// <summary>One sees no further in it than in a passage.</summary>
    public bool IsDark { get; internal set; }
    /// <summary>The cells of the passages that lead into it.</summary>
    public List<Cell> Thresholds { get; init; } = [];

    public bool Frames(Cell cell) => cell.X >= Corner.X && cell.Y >= Corner.Y && cell.X < Corner.X + Width && cell.Y < Corner.Y + Height;
}

/// <summary>What a floor is built of. Its outermost cells are always wall, so a step from any other cell never leaves it.</summary>
public sealed partial class Ground(int width, int height)
{
    public const int MaxWidth = 64, MaxHeight = 64;

    readonly Tile[] tiles = new Tile[MaxWidth * MaxHeight];
    readonly byte[] rooms = new byte[MaxWidth * MaxHeight];

    public int Width { get; } = width;
    public int Height { get; } = height;
    public List<Room> Rooms { get; } = [];

    public Tile this[Cell cell]
    {
        get => tiles[At(cell)];
        internal set => tiles[At(cell)] = value;
    }

    /// <summary>The place of a cell in lists that hold something for each cell.</summary>
    public static int At(Cell cell) => cell.Y * MaxWidth + cell.X;
    public static Cell CellAt(int at) => new(at % MaxWidth, at / MaxWidth);

    public bool Has(Cell cell) => (uint)cell.X < (uint)Width && (uint)cell.Y < (uint)Height;

    public Room? RoomAt(Cell cell) => rooms[At(cell)] is var number and > 0 ? Rooms[number - 1] : null;

    /// <summary>A room of some size at the end of a passage, where nobody has to pass.</summary>
    public bool IsDeadEnd(Room room) => room.Thresholds.Count == 1 && room.Width * room.Height >= 16
        && Directions.All.Count(direction => !direction.IsDiagonal() && this[room.Thresholds[0].Step(direction)] is Tile.Path or Tile.Road) == 1;

    /// <summary>Beside it there are still rooms to arrive, to go on and to find something.</summary>
    public bool HasPlaceForShop => Rooms.Count > 3 && Rooms.Exists(IsDeadEnd);

    internal void Join(Cell cell, Room room) => rooms[At(cell)] = (byte)room.Number;

    /// <summary>Nobody squeezes past the corner of a wall.</summary>
    public bool IsCornerFree(Cell from, Direction direction) =>
        !direction.IsDiagonal() || this[from.Step(direction.Turn(-1))] != Tile.Wall && this[from.Step(direction.Turn(1))] != Tile.Wall;

    /// <summary>Somebody who stands on one of them can strike whoever stands on the other.</summary>
    public bool AreNeighbors(Cell one, Cell other) => one.StepsTo(other) == 1 && IsCornerFree(one, one.DirectionTo(other));

    public IEnumerable<Cell> Cells()
    {
        for (int y = 1; y < Height - 1; y++)
            for (int x = 1; x < Width - 1; x++) yield return new(x, y);
    }

    public IEnumerable<Cell> CellsOf(Room room)
    {
        for (int y = 0; y < room.Height; y++)
            for (int x = 0; x < room.Width; x++)
                if (room.Corner.X + x is var column && room.Corner.Y + y is var line && rooms[At(new(column, line))] == room.Number)
                    yield return new(column, line);
    }
}
