namespace Quorlane.Records.dg.dungeon.map;

public enum Index { NONE, MAX = 131 }

[Row(0xEDFFFAB5)]
public sealed partial class DataInfo
{
    public uint Flags;
    public uint HashDataSymbol, HashSoundSymbol;
    /// <summary>The name of the map, for dungeons whose map is always the same.</summary>
    public readonly sbyte[] FixedSymbol = new sbyte[16];
}

[Flags]
public enum Flags : uint { FLAGS_PARTY_FIXED = 1 }
