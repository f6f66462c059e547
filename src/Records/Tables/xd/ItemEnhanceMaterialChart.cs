namespace Quorlane.Records.xd.ItemEnhanceMaterialChart;

public enum Index { NONE, MAX = 99 }

/// <summary>Tells which item a material can be turned into.</summary>
[PackedRow(0x1ABAD388)]
public sealed partial class DataInfo
{
    public uint beforeIndex, afterIndex;
}
