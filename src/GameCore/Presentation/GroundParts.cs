using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>Which part of a terrain stands on a cell.</summary>
static class GroundParts
{
    /// <summary>One in so many walls has something on it.</summary>
    const int Dressed = 3;

    static readonly string[] floors = ["floor1", "floor2", "floor3", "floor4"], lowWalls = ["low1", "low2"],
        dressedWalls = ["wall2", "wall3", "wall4", "wall5"];

    /// <summary>None in the middle of the rock.</summary>
    public static string? At(Floor floor, Cell cell) => IsWorthSeeing(floor, cell) ? Choose(floor, cell) : null;

    /// <summary>Things that are built like the floor itself.</summary>
    public static string? On(Item? item) => item is { IsSeen: true } ? item.Type.Kind switch
    {
        ItemKind.Portal or ItemKind.Exit => "portal",
        ItemKind.Door => "door",
        _ => null,
    } : null;

    static bool IsWorthSeeing(Floor floor, Cell cell) =>
        IsOpen(floor, cell) || Directions.All.Any(way => IsOpen(floor, cell.Step(way)) && floor.IsKnown(cell.Step(way)));

    static bool IsOpen(Floor floor, Cell cell) => floor.Ground.Has(cell) && floor.Ground[cell] != Tile.Wall;

    static string Choose(Floor floor, Cell cell)
    {
        if (floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Stairs }) return "stairsdown";
        // The same stones whenever one comes by.
        int chance = (int)((uint)(cell.X * 73856093 ^ cell.Y * 19349663) >> 4) & 0xFFFF;
        return floor.Ground[cell] switch
        {
            Tile.Water => "water",
            // Only walls behind an open place are high, so that none hides anything.
            Tile.Wall when !IsOpen(floor, cell.Step(Direction.South)) || IsOpen(floor, cell.Step(Direction.North)) => lowWalls[chance % 2],
            Tile.Wall when chance % Dressed == 0 => dressedWalls[chance / Dressed % 4],
            Tile.Wall => "wall1",
            _ => floors[chance % 4],
        };
    }
}
