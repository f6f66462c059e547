using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>Which part of a terrain stands on a cell.</summary>
static class GroundParts
{
    /// <summary>One in so many walls has something on it.</summary>
    const int Dressed = 3;

    static readonly string[] floors = ["floor1", "floor2", "floor3", "floor4"], lowWalls = ["low1", "low2"];
    const string PlainWall = "wall1";

    /// <summary>None in the middle of the rock.</summary>
    /// <param name="dressedWalls">Those that the terrain has.</param>
    public static string? At(Floor floor, Cell cell, string[] dressedWalls) => IsWorthSeeing(floor, cell) ? Choose(floor, cell, dressedWalls) : null;

    public static bool IsDressedWall(string part) => part.StartsWith("wall") && part != PlainWall;

    /// <summary>Things that are built like the floor itself.</summary>
    public static string? On(Item? item) => item is { IsSeen: true } ? item.Type.Kind switch
    {
        ItemKind.Portal => "portal",
        ItemKind.Exit => "exit",
        ItemKind.Door => "door",
        _ => null,
    } : null;

    static bool IsWorthSeeing(Floor floor, Cell cell) =>
        IsOpen(floor, cell) || Directions.All.Any(way => IsOpen(floor, cell.Step(way)) && floor.IsKnown(cell.Step(way)));

    static bool IsOpen(Floor floor, Cell cell) => floor.Ground.Has(cell) && floor.Ground[cell] != Tile.Wall;

    static string Choose(Floor floor, Cell cell, string[] dressedWalls)
    {
        if (floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Stairs }) return "stairsdown";
        // The same stones whenever one comes by.
        int chance = (int)((uint)(cell.X * 73856093 ^ cell.Y * 19349663) >> 4) & 0xFFFF;
        return floor.Ground[cell] switch
        {
            Tile.Water => "water",
            // Only walls behind an open place are high, so that none hides anything.
            Tile.Wall when !IsOpen(floor, cell.Step(Direction.South)) || IsOpen(floor, cell.Step(Direction.North)) => lowWalls[chance % 2],
            Tile.Wall when chance % Dressed == 0 && dressedWalls.Length > 0 => dressedWalls[chance / Dressed % dressedWalls.Length],
            Tile.Wall => PlainWall,
            _ => floors[chance % 4],
        };
    }
}
