namespace Quorlane.Records.xd.WantedPerson;

public enum Index { NONE, MAX = 36 }

/// <summary>A wanted person whom the shop offers.</summary>
[PackedRow(0x6C005A8C)]
public sealed partial class DataInfo
{
    public uint messageId, kanaId;
    /// <summary>The period of the offer, which may come again.</summary>
    public int startDate, endDate;
    public uint creatureIndex, itemIndex;
    public uint cost12, cost34, cost5andKey;

    /// <summary>Orders the offers.</summary>
    public int Key { get => (int)cost5andKey.Bits(16, 31); set => cost5andKey = cost5andKey.WithBits(16, 31, (uint)value); }
}
