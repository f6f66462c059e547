namespace Quorlane.Records.xd.LoginBonus;

public enum Index { NONE, MAX = 8 }

/// <summary>What the first login of a day can bring. A greater weight makes it likelier.</summary>
[PackedRow(0x094EE9EA)]
public sealed partial class DataInfo
{
    [Column("gives"), Refers(typeof(dg.item.Index))] public uint itemIndex;
    public uint weight, view;
    [Column("gives", 1)] public uint count;
}
