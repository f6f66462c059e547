using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>Chooses the parts of a terrain, which are models for one cell, such as walls and pieces of floor.</summary>
static class GroundParts
{
    /// <summary>On average, one of this many high walls has a decoration, if the terrain has decorated walls.</summary>
    const int WallsPerDecoration = 3;

    static readonly string[] floors = ["floor1", "floor2", "floor3", "floor4"], lowWalls = ["low1", "low2"];
    const string PlainWall = "wall1";

    /// <summary>Returns the name of the model that stands on a cell, such as "wall1"; null for a wall that cannot be seen yet.</summary>
    /// <param name="decoratedWalls">The names of the decorated walls that the terrain has.</param>
    public static string? At(Floor floor, Cell cell, string[] decoratedWalls) => IsVisible(floor, cell) ? Choose(floor, cell, decoratedWalls) : null;

    public static bool IsDecoratedWall(string part) => part.StartsWith("wall") && part != PlainWall;

    /// <summary>Some items, such as doors, are drawn as a part of the terrain. Returns the name of this part; null for all other items.</summary>
    public static string? PartFor(Item? item)
    {
        if (item is not { IsSeen: true }) return null;
        return item.Type.Kind switch
        {
            ItemKind.Portal => "portal",
            ItemKind.Exit => "exit",
            ItemKind.Door => "door",
            _ => null,
        };
    }

    /// <summary>Returns whether a cell can be seen. A wall can only be seen if the party has discovered floor beside it.</summary>
    static bool IsVisible(Floor floor, Cell cell) => IsOpen(floor, cell) || Directions.All.Any(direction => IsKnownFloor(floor, cell.Step(direction)));
    static bool IsKnownFloor(Floor floor, Cell cell) => IsOpen(floor, cell) && floor.IsKnown(cell);

    static bool IsOpen(Floor floor, Cell cell) => floor.Ground.Has(cell) && floor.Ground[cell] != Tile.Wall;

    static string Choose(Floor floor, Cell cell, string[] decoratedWalls)
    {
        if (floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Stairs }) return "stairsdown";
        // Derive the variant from the coordinates of the cell, so that the cell looks the same each time.
        int variant = (int)((uint)(cell.X * 73856093 ^ cell.Y * 19349663) >> 4) & 0xFFFF;
        // A high wall hides what is north of it. So use one only if there is floor to the south, but none to the north.
        bool canBeHigh = IsOpen(floor, cell.Step(Direction.South)) && !IsOpen(floor, cell.Step(Direction.North));
        bool isDecorated = variant % WallsPerDecoration == 0 && decoratedWalls.Length > 0;
        return floor.Ground[cell] switch
        {
            Tile.Water => "water",
            Tile.Wall when !canBeHigh => lowWalls[variant % lowWalls.Length],
            Tile.Wall when isDecorated => decoratedWalls[variant / WallsPerDecoration % decoratedWalls.Length],
            Tile.Wall => PlainWall,
            _ => floors[variant % floors.Length],
        };
    }
}
