namespace Quorlane.Records.xd.LoginBonus;

public enum Index { NONE, MAX = 8 }

/// <summary>A possible bonus for the first login of a day. A higher weight makes it more likely.</summary>
[PackedRow(0x094EE9EA)]
public sealed partial class DataInfo
{
    [Column("gives"), Refers(typeof(dg.item.Index))] public uint itemIndex;
    public uint weight, view;
    [Column("gives", 1)] public uint count;
}
