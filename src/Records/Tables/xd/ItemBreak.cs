namespace Quorlane.Records.xd.ItemBreak;

public enum Index { NONE, MAX = 43 }

/// <summary>What the player gets for breaking an item.</summary>
[PackedRow(0x655EA7C9)]
public sealed partial class DataInfo
{
    public uint messageId;
    public uint dstItem, dstCount;
    public readonly uint[] bonusItem = new uint[4];
    public uint bonusCount0123, bonusPercent0123;
}
