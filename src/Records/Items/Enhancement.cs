namespace Quorlane.Records;

/// <summary>An item that could be enhanced.</summary>
[Record(0x517BAB93)]
public sealed partial class KorvoItemEnhanceXID
{
    public uint charaXID, itemXID;
    public byte method;
}

/// <summary>One level more.</summary>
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

/// <summary>Several levels at once.</summary>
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

/// <summary>What a higher limit costs, and the crystals that can raise it, with gaps.</summary>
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

/// <summary>An item awakens to a terrain.</summary>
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
    /// <summary>Not 0 for each terrain that is possible.</summary>
    public readonly byte[] tzResult = new byte[TZC];
    public byte newTz, newRank;
}

/// <summary>Levels for junk points.</summary>
[Record(0x4D0D4B26)]
public sealed partial class KorvoLevelupItemResult
{
    public int result, beforeLevel, beforeGarbageCount, afterLevel, afterGarbageCount, maxAfterLevel, maxAfterGarbageCount;
}
