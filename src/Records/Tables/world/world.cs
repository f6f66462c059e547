namespace Quorlane.Records.world;

public enum Index { NONE, MAX = 23 }

/// <summary>A world map with several areas.</summary>
[Row(0x3A771143)]
public sealed partial class DataInfo
{
    [Refers(typeof(Flags))] public uint Flags;
    public uint HashSymbol, AlphabetName, PointX, PointY;

    /// <summary>The areas on this map. This is not a column of the table.</summary>
    public area.Index[] AreaIndexList { get; set; } = [];
}

[Flags]
public enum Flags : uint { FLAGS_WORLD_MAP = 1 }
