namespace Quorlane.Records;

[Record(0x12CD9CDB)]
public sealed partial class KorvoPortal
{
    public const int PBC = 16;

    public uint seed;
    public short openFloor;
    public readonly byte[] exist = new byte[PBC];
}

/// <summary>The floors of a dungeon from which the player can begin a run, instead of the first floor.</summary>
public sealed class DungeonPortal
{
    public required uint DungeonIndex { get; init; }
    public required Portal[] Portals { get; init; }

    public static DungeonPortal GetByDungeon(uint dungeonId) => new() { DungeonIndex = dungeonId, Portals = [new() { Floor = 5 }, new() { Floor = 10 }] };
}

public sealed class Portal
{
    public int Floor;
}
