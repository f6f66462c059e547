namespace Quorlane.Records.dg.debug.floor;

public enum Index { NONE, MAX = 46 }

/// <summary>A floor to which developers can go directly.</summary>
[Row(0x75160FFB)]
public sealed partial class DataInfo
{
    public uint Dungeon, Floor;
}
