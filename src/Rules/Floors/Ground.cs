namespace Quorlane.Rules;

public enum Tile : byte { Wall, Room, Path, Road, Water }

/// <summary>A room of a floor. Its corner and size describe a rectangle. The cells of its entrances also belong to it, but can lie outside.</summary>
public sealed class Room(int number, Cell corner, int width, int height)
{
    /// <summary>The number of the room on its floor, from 1.</summary>
    public int Number { get; } = number;
    public Cell Corner { get; } = corner;
    public int Width { get; } = width;
    public int Height { get; } = height;
    public Cell Middle => new(Corner.X + Width / 2, Corner.Y + Height / 2);
    /// <summary>Whether the room is dark. Beings then see no farther than in a passage.</summary>
    public bool IsDark { get; internal set; }
    /// <summary>The last cell of each passage that leads into the room.</summary>
    public List<Cell> Thresholds { get; init; } = [];

    public bool Frames(Cell cell) => cell.X >= Corner.X && cell.Y >= Corner.Y && cell.X < Corner.X + Width && cell.Y < Corner.Y + Height;
}

/// <summary>The walls, rooms and passages of a floor. The outermost cells are always wall, so no step leads off the floor.</summary>
public sealed partial class Ground(int width, int height)
{
    public const int MaxWidth = 64, MaxHeight = 64;
    /// <summary>The smallest size, in cells, with which a room at the end of a passage can become a shop or a locked room.</summary>
    const int MinSizeOfDeadEnd = 16;

    readonly Tile[] tiles = new Tile[MaxWidth * MaxHeight];
    readonly byte[] rooms = new byte[MaxWidth * MaxHeight];

    public int Width { get; } = width;
    public int Height { get; } = height;
    public List<Room> Rooms { get; } = [];

    public Tile this[Cell cell]
    {
        get => tiles[IndexOf(cell)];
        internal set => tiles[IndexOf(cell)] = value;
    }

    /// <summary>Returns the index of a cell in arrays that have an element for each cell.</summary>
    public static int IndexOf(Cell cell) => cell.Y * MaxWidth + cell.X;
    public static Cell CellAt(int at) => new(at % MaxWidth, at / MaxWidth);

    /// <summary>Returns whether a cell belongs to the floor.</summary>
    public bool Has(Cell cell) => (uint)cell.X < (uint)Width && (uint)cell.Y < (uint)Height;
    /// <summary>Returns whether a cell belongs to the floor, and is not one of its outermost cells.</summary>
    public bool IsInside(Cell cell) => cell.X > 0 && cell.Y > 0 && cell.X < Width - 1 && cell.Y < Height - 1;

    public Room? RoomAt(Cell cell) => rooms[IndexOf(cell)] is var number and > 0 ? Rooms[number - 1] : null;

    /// <summary>Returns whether a room is large enough for a shop, and lies at the end of a passage. No way leads through such a room.</summary>
    public bool IsDeadEnd(Room room)
    {
        if (room.Thresholds.Count != 1 || room.Width * room.Height < MinSizeOfDeadEnd) return false;
        var entrance = room.Thresholds[0];
        // The entrance can get a door. If several passages met in this cell, the door would also block the way between them.
        int passages = Directions.All.Count(direction => !direction.IsDiagonal() && this[entrance.Step(direction)] is Tile.Path or Tile.Road);
        return passages == 1;
    }

    /// <summary>Whether the floor has a dead end for a shop, and enough other rooms for the start, the stairs and items.</summary>
    public bool HasPlaceForShop => Rooms.Count > 3 && Rooms.Exists(IsDeadEnd);

    internal void AddToRoom(Cell cell, Room room) => rooms[IndexOf(cell)] = (byte)room.Number;

    /// <summary>Returns whether no corner of a wall blocks a step or a blow in this direction. Only diagonal ones can be blocked.</summary>
    public bool IsCornerFree(Cell from, Direction direction)
    {
        if (!direction.IsDiagonal()) return true;
        return this[from.Step(direction.Turn(-1))] != Tile.Wall && this[from.Step(direction.Turn(1))] != Tile.Wall;
    }

    /// <summary>Returns whether beings on two cells can strike each other: the cells touch, and no corner of a wall is between them.</summary>
    public bool AreNeighbors(Cell one, Cell other) => one.StepsTo(other) == 1 && IsCornerFree(one, one.DirectionTo(other));

    /// <summary>Returns all cells except the outermost ones.</summary>
    public IEnumerable<Cell> Cells()
    {
        for (int y = 1; y < Height - 1; y++)
            for (int x = 1; x < Width - 1; x++) yield return new(x, y);
    }

    /// <summary>Returns all cells within the rectangle of a room that belong to the room.</summary>
    public IEnumerable<Cell> CellsOf(Room room)
    {
        for (int y = 0; y < room.Height; y++)
            for (int x = 0; x < room.Width; x++)
            {
                var cell = new Cell(room.Corner.X + x, room.Corner.Y + y);
                // A room need not fill its whole rectangle.
                if (rooms[IndexOf(cell)] == room.Number) yield return cell;
            }
    }
}
