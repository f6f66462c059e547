namespace Quorlane.Records;

/// <summary>An item that can be enhanced, and the character who wears it.</summary>
[Record(0x517BAB93)]
public sealed partial class KorvoItemEnhanceXID
{
    public uint charaXID, itemXID;
    public byte method;
}

/// <summary>The price and the result of raising an item by one level.</summary>
[Record(0x2DCC2C7B)]
public sealed partial class KorvoItemEnhanceLevelResult
{
    public const int CNT = 4;

    public int result, vellinCount;
    public readonly uint[] materialCount = new uint[CNT];
    public readonly uint[] materialIndex = new uint[CNT];
    public uint itemXID, enhanceLvCost;
    public short newItemLevel, nowItemLevel, nowPAttack, nowSAttack, nowDefense, nowXDefense, newPAttack, newSAttack, newDefense, newXDefense,
        nowPAttackPure, nowSAttackPure, nowDefensePure, nowXDefensePure, newPAttackPure, newSAttackPure, newDefensePure, newXDefensePure;
}

/// <summary>The price and the result of raising an item by several levels at once.</summary>
[Record(0x2C910A6D)]
public sealed partial class KorvoItemEnhanceLevelExResult
{
    public const int CNT = 12;

    public int result, needVellinCount, nowVellinCount;
    public readonly uint[] nowMaterialCount = new uint[CNT];
    public readonly uint[] needMaterialIndex = new uint[CNT];
    public readonly uint[] needMaterialCount = new uint[CNT];
    public uint enhanceLvCost, itemXID;
    public short nowItemLevel, newItemLevel, nowPAttack, nowSAttack, nowDefense, nowXDefense, newPAttack, newSAttack, newDefense, newXDefense,
        nowPAttackPure, nowSAttackPure, nowDefensePure, nowXDefensePure, newPAttackPure, newSAttackPure, newDefensePure, newXDefensePure;
}

/// <summary>The price of raising an item's level limit, and the ids of the crystals for it. Unused places are 0.</summary>
[Record(0x1284057F)]
public sealed partial class KorvoItemEnhanceMaxLevelXIDList
{
    public const int CC = 1500, CL = 4;

    public int vellinCount;
    public readonly uint[] materialCount = new uint[CL];
    public readonly uint[] materialIndex = new uint[CL];
    public readonly uint[] xid = new uint[CC];
}

[Record(0x63A4031E)]
public sealed partial class KorvoItemEnhanceMaxLevelResult
{
    public const int CL = 4;

    public int result, vellinCount;
    public readonly uint[] materialCount = new uint[CL];
    public readonly uint[] materialIndex = new uint[CL];
    public uint itemXID, enhanceLvCost;
    public short newItemMaxLevel, nowItemMaxLevel;
}

/// <summary>The price and the result of awakening an item for a terrain.</summary>
[Record(0x1C8AEE0B)]
public sealed partial class KorvoItemEnhanceAwakeResult
{
    public const int TZC = 8, CNT = 3;

    public int result, garbageCount, vellinCount;
    public readonly uint[] materialIndex = new uint[CNT];
    public readonly uint[] materialCount = new uint[CNT];
    public uint itemIndex, newUpperSkill, itemXID;
    public short newUpperLevel, nowPAttack, nowSAttack, nowDefense, nowXDefense, newPAttack, newSAttack, newDefense, newXDefense, nowPAttackPure,
        nowSAttackPure, nowDefensePure, nowXDefensePure, newPAttackPure, newSAttackPure, newDefensePure, newXDefensePure;
    /// <summary>For each terrain, not 0 if the item can be awakened for it.</summary>
    public readonly byte[] tzResult = new byte[TZC];
    public byte newTz, newRank;
}

/// <summary>The result of raising the level of an item with points from broken items.</summary>
[Record(0x4D0D4B26)]
public sealed partial class KorvoLevelupItemResult
{
    public int result, beforeLevel, beforeGarbageCount, afterLevel, afterGarbageCount, maxAfterLevel, maxAfterGarbageCount;
}
