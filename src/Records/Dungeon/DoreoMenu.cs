namespace Quorlane.Records;

/// <summary>The request to choose one or more items from the bag, on which another item is then used.</summary>
[Record(0x73870527)]
public sealed partial class KorvoDoreoMenuParameter
{
    public const int IC = 40, NS = 20;

    public readonly int[] itemSortKey = new int[IC];
    public readonly int[] itemPrice = new int[IC];
    public int MultiLimitItemCount, MultiBaseCount, MultiLimitParameterCount, footItemPrice, useItemPrice;
    public readonly uint[] itemKind = new uint[IC];
    public readonly uint[] itemIndex = new uint[IC];
    public readonly uint[] itemXID = new uint[IC];
    public readonly uint[] itemFlag = new uint[IC];
    public uint footItemIndex, footItemKind, footItemFlag, MultiBaseItemXID, useItemXID, useItemIndex, useItemKind, useItemFlag, footItemXID;
    public readonly short[] itemLevel = new short[IC];
    public readonly short[] itemCount = new short[IC];
    public short useItemCount, footItemCount, footItemLevel, useItemLevel;
    public readonly char[,] itemName = new char[IC, NS];
    public readonly char[] footItemName = new char[NS];
    public readonly char[] useItemName = new char[NS];
    public byte footItemCurse;
    /// <summary>One of <see cref="KorvoConst.DoreoMenuSelectMode"/>.</summary>
    public byte SelectMode;
    public byte BagUsefulSize, useItemCurse;
}

/// <summary>The IDs of the items that the player has chosen. Unused elements of the array are 0.</summary>
[Record(0x59B01244)]
public sealed partial class KorvoDoreoMenuResult
{
    public const int CM = 40;

    public readonly uint[] xid = new uint[CM];
    /// <summary>One of <see cref="KorvoConst.DoreoMenuResult"/>.</summary>
    public byte result;
}
