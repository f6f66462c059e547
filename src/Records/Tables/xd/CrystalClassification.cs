namespace Quorlane.Records.xd.CrystalClassification;

/// <summary>This table has no keys of its own. Each row belongs to an item, and has the key of that item.</summary>
public enum Index { NONE, MAX = 57 }

[PackedRow(0x29005485)]
public sealed partial class DataInfo
{
    [Column("terrain"), Refers(typeof(dg.terrain.Index))] public uint tzIndex;
    public uint type, flag;

    public dg.terrain.Index Terrain => (dg.terrain.Index)tzIndex;
}
