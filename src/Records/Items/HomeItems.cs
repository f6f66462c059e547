namespace Quorlane.Records;

[Record(0x74A90350)]
public sealed partial class KorvoHomeItemSet
{
    public uint index;
    public ushort count;
}

/// <summary>A material, and the next higher and lower grades of it.</summary>
[Record(0x54F1E9FB)]
public sealed partial class KorvoHomeItemViewListResult
{
    public const int NL = 20, DL = 30;

    public uint itemIndex, upperItemIndex, lowerItemIndex;
    public readonly char[] name = new char[NL];
    public short count;
    public readonly byte[] thumbnail = new byte[DL];
    public byte exMetalMode, homeItemKind, ingotStatus, upperItemMode;
}
