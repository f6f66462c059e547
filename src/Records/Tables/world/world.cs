namespace Quorlane.Records.world;

public enum Index { NONE, MAX = 23 }

/// <summary>A map full of areas.</summary>
[Row(0x3A771143)]
public sealed partial class DataInfo
{
    [Refers(typeof(Flags))] public uint Flags;
    public uint HashSymbol, AlphabetName, PointX, PointY;

    /// <summary>For whoever shows the world with its areas. No part of the row.</summary>
    public area.Index[] AreaIndexList { get; set; } = [];
}

[Flags]
public enum Flags : uint { FLAGS_WORLD_MAP = 1 }
