namespace Quorlane.Records;

/// <summary>The request to open the bag. Contains the items in the bag and the one on the floor below the leader.</summary>
[Record(0x46479FE6), CopiesTo(typeof(KorvoDoreoMenuParameter), typeof(KorvoAskRescueRequestMenuParameter))]
public sealed partial class KorvoItemMenuParameter
{
    public const int IC = 40, PC = 4, NS = 20, DEFC = 4;

    public readonly int[] itemSortKey = new int[IC];
    public readonly int[] itemPrice = new int[IC];
    public int footItemPrice;
    public readonly uint[] DefaultParam = new uint[DEFC];
    /// <summary>Bits of <see cref="KorvoConst.ItemFlag"/>.</summary>
    public readonly uint[] itemFlag = new uint[IC];
    public readonly uint[] itemKind = new uint[IC];
    public readonly uint[] itemXID = new uint[IC];
    /// <summary>What the player can do with each item, as bits of <see cref="KorvoItemMenuParameterConstant"/>.</summary>
    public readonly uint[] itemMethod = new uint[IC];
    public readonly uint[] itemIndex = new uint[IC];
    public readonly uint[] partyXID = new uint[PC];
    public uint footItemKind, footItemFlag, footItemXID, footItemMethod, footItemUseMode, footItemIndex;
    public readonly short[] itemCount = new short[IC];
    public readonly short[] itemLevel = new short[IC];
    public short footItemLevel, footItemCount;
    public readonly char[,] itemName = new char[IC, NS];
    public readonly char[,] partyName = new char[PC, NS];
    public readonly char[] footItemName = new char[NS];
    public readonly byte[] itemUseMode = new byte[IC];
    public byte footItemCurse, ExecuteMode;
    /// <summary>The number of places in the bag.</summary>
    public byte BagUsefulSize;
    public byte footFlag;
}

/// <summary>What the player does with an item in the bag.</summary>
[Record(0x422C9443)]
public sealed partial class KorvoItemMenuResult
{
    public const int DEFC = 4;

    /// <summary>
    /// The action that the player has chosen for the item, as a flag of <see cref="KorvoItemMenuParameterConstant"/>; 0 if he only looks at the item.
    /// </summary>
    public int method;
    public readonly uint[] defaultParam = new uint[DEFC];
    public uint dstItemXID, leaderChangeXID, itemXID;
}

/// <summary>The actions that are possible with an item.</summary>
public static class KorvoItemMenuParameterConstant
{
    public const uint MethodIndex_ItemUse = 0x2000, MethodIndex_Throw = 0x4000, MethodIndex_Place = 0x8000, MethodIndex_Exchange = 0x20000,
        MethodIndex_ExchangeFoot = 0x80000, MethodIndex_PickupFoot = 0x100000, MethodIndex_Doreo = 0x8000000, MethodIndex_LeaderChange = 0x10000000,
        MethodIndex_Sort = 0x20000000, MethodIndex_Cancel = 0x40000000;

    // The actions with things that belong to the floor: taking the stairs or the portal, and stepping on the trap.
    public const uint MethodIndex_Kaidan = 0x200000, MethodIndex_Portal = 0x400000, MethodIndex_StepWana = 0x800000;
}
