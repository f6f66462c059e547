namespace Quorlane.Records.xd.HomeItem;

public enum Index { NONE, MAX = 110 }

/// <summary>A material that is kept at home. Rows are asked for by the key of the item.</summary>
[PackedRow(0x7E3C0D28)]
public sealed partial class DataInfo
{
    public uint effectIndexAndIngotStatus, effectCount;
    public uint startDate, endDate, endPrice;
    public uint viewIndexAndViewKeyAndFlags;

    [Bits(nameof(effectIndexAndIngotStatus), 0, 15)] public partial int GetEffectIndex();
    [Bits(nameof(effectIndexAndIngotStatus), 16, 23)] public partial int GetIngotStatus();
    [Bits(nameof(effectIndexAndIngotStatus), 24, 31)] public partial int GetUpperItemMode();

    [Bits(nameof(viewIndexAndViewKeyAndFlags), 0, 15)] public partial int GetViewIndex();
    /// <summary>Orders materials.</summary>
    [Bits(nameof(viewIndexAndViewKeyAndFlags), 16, 27)] public partial int GetViewKey();
    [Bits(nameof(viewIndexAndViewKeyAndFlags), 28, 29)] public partial int GetExMetalMode();
    [Bits(nameof(viewIndexAndViewKeyAndFlags), 30, 30)] public partial bool GetListViewFlag();
}
