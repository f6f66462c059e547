namespace Quorlane.Records.xd.ItemEnhanceLvCost;

public enum Index { NONE, MAX = 41 }

/// <summary>The price for raising equipment to each level. The first element is for level 2.</summary>
[PackedRow(0x2026C961)]
public sealed partial class DataInfo
{
    public readonly uint[,] materialLv_count = new uint[49, 4];
    public readonly uint[] vellin = new uint[49];
    [Column("materials")] public readonly uint[] materialMax_count = new uint[4];
    [Column("money")] public uint vellinMax;
}
