namespace Quorlane.Records;

/// <summary>The request to break the level limit of a character. Other characters are used up for it.</summary>
[Record(0x00903AEB)]
public sealed partial class KorvoPartyLimitterParameter
{
    public const int CNT = 8;

    public readonly uint[] feedXID = new uint[CNT];
    public uint targetXID;
}

[Record(0x5D822208)]
public sealed partial class KorvoPartyLimitterResult
{
    public int needVellin, result;
    public uint targetXID;
    public short newLevel, newSynthRank, newMaxLevel, newPAttackP, newSAttackP, newDefenseP, newXDefenseP, newPAttackS, newSAttackS, newDefenseS,
        newXDefenseS, newHp;
    public byte newRarity, newRarityOffset;
}

/// <summary>The request to awaken a character, who thereby becomes another one.</summary>
[Record(0x70881C38)]
public sealed partial class KorvoPartyAwakeParameter
{
    public int year;
    public uint xid;
    public short month, day;
}

[Record(0x3789D395)]
public sealed partial class KorvoPartyAwakeResult
{
    public const int CNT = 4, SKCNT = 6;

    public int result, nowExp, newExp, needVellin;
    public readonly uint[] materialIndex = new uint[CNT];
    public readonly uint[] newSkill = new uint[SKCNT];
    public uint newIndex;
    public readonly short[] materialCount = new short[CNT];
    public short nowXDefense, nowSpeed, nowLuck, newLevel, nowLevel, newHp, newPAttack, newDefense, newSAttack, newXDefense, newSpeed, newLuck,
        needLevel, nowHp, nowPAttack, nowDefense, nowSAttack;
}

/// <summary>The request for the values that a character would have at a certain level.</summary>
[Record(0x4626F4ED)]
public sealed partial class KorvoCreatureProductParameter
{
    public uint index;
    public short level;
    public byte rarityOffset;
}

[Record(0x5A25750A)]
public sealed partial class KorvoCreatureProductResult
{
    public int exp;
    public short level, hp, pAttack, sAttack, defense, xDefense, speed, luck;
    public byte enableEquipAccessoryFlag, rarity;
}
