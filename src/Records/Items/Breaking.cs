/*
 * Defines the records with which the game core answers a question about breaking an item, and the
 * breaking itself; the message table returns them only if the result code is 0.
 */
namespace Quorlane.Records;

/// <summary>What the player would get for breaking an item.</summary>
[Record(0x7818435C)]
public sealed partial class KorvoItemBreakForecastResult
{
    public const int CNT = 4;

    public int vellinCount, garbageCount;
    public readonly uint[] bonusItemIndex = new uint[CNT];
    public uint orgXID, dstItemIndex;
    public readonly short[] bonusItemCount = new short[CNT];
    public short dstItemCount;
    public byte itemLostFlag, homeItemLostFlag;
}

[Record(0x536CFE44)]
public sealed partial class KorvoItemBreakResult
{
    /// <summary>
    /// Larger than the forecast's 4, so the two records need separate loop limits.
    /// </summary>
    public const int CNT = 6;

    public int homeItemErrorCode, vellinCount, garbageCount;
    public readonly uint[] bonusItemIndex = new uint[CNT];
    public uint orgXID, dstItemIndex;
    public readonly short[] bonusItemCount = new short[CNT];
    public short dstItemCount, bonusItemSetCount;
}
