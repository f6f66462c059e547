namespace Quorlane.Records.world;

public enum Index { NONE, MAX = 23 }

/// <summary>A map full of areas.</summary>
[Row(0x3A771143)]
public sealed partial class DataInfo
{
    public uint Flags, HashSymbol, AlphabetName, PointX, PointY;
}

[Flags]
public enum Flags : uint { FLAGS_WORLD_MAP = 1 }
