namespace Quorlane.Records;

/// <summary>All data of a character who is in a dungeon.</summary>
[Record(0x7955F4D3), CopiesTo(typeof(CharacterValues))]
public sealed partial class KorvoCreatureAttrParameterInDungeon
{
    public const int NL = 20, SM = 6, BAST = 10;

    /// <summary>The experience at which the current level begins, and the experience at which the next one begins.</summary>
    public readonly int[] experienceOnCurrentLevel = new int[2];
    public int experience;
    public readonly uint[] passiveSkillIndex = new uint[SM];
    public readonly uint[] classSkillIndex = new uint[SM];
    public readonly uint[] terrainSkillIndex = new uint[SM];
    public readonly uint[] guildSkillIndex = new uint[SM];
    public readonly uint[] activeSkillIndex = new uint[SM];
    public uint rankSkillIndex, defaultRankSkillIndex, XID, index;
    /// <summary>The learnt nodes in the skill tree of the character's class. Each node is one bit.</summary>
    public uint classLevelBitmap;
    public short sAttackP, xDefenseP, speedP, luckP, pAttackS, defenseS, sAttackS, xDefenseS, speedS, luckS, level, maxLevel, nowHp, nowSp, maxHpP,
        maxHpS, nowBelly, maxBelly, pAttackP, defenseP;
    public readonly char[] name = new char[NL];
    /// <summary>The name of the player who owns a helper.</summary>
    public readonly char[] sukettoName = new char[NL];
    public readonly byte[] badStatus = new byte[BAST];
    public byte deadFlag;
    /// <summary>Flags. Bit 0: the character is locked. Bit 4: the character is public.</summary>
    public byte lockStatus;
    /// <summary>The number of stars by which limit breaks have raised the rarity.</summary>
    public byte rarityOffset;
    public byte synthRank, sukettoFlag, enableEquipAccessoryFlag;
}

/// <summary>All data of a character who is at home.</summary>
[Record(0x5D0CBDA2), CopiesTo(typeof(CharacterValues))]
public sealed partial class KorvoCreatureAttrParameterOnGround
{
    public const int NL = 20, SM = 6;

    /// <summary>The experience at which the current level begins, and the experience at which the next one begins.</summary>
    public readonly int[] experienceOnCurrentLevel = new int[2];
    /// <summary>When the character leaves the hospital, in Unix seconds; 0 if the character is not there.</summary>
    public int leaveHospitalTime;
    public int experience;
    public readonly uint[] passiveSkillIndex = new uint[SM];
    public readonly uint[] classSkillIndex = new uint[SM];
    public readonly uint[] activeSkillIndex = new uint[SM];
    public uint classLevelBitmap, XID, rankSkillIndex, defaultRankSkillIndex, index;
    public short luckP, pAttackS, defenseS, sAttackS, xDefenseS, speedS, luckS, level, maxLevel, HpP, HpS, pAttackP, defenseP, sAttackP, xDefenseP,
        speedP;
    public readonly char[] name = new char[NL];
    /// <summary>The parties of the character. Each party is one bit.</summary>
    public ushort unitIndexBitmap;
    public readonly char[] iconName = new char[NL];
    public byte lockStatus, rarityOffset, synthRank, enableEquipAccessoryFlag;
}

/// <summary>The values of a character that is not in a dungeon. It has no texts and skills, so that it is read quickly.</summary>
[Record(0x0EF314C6), CopiesTo(typeof(CharacterValues))]
public sealed partial class KorvoCreatureAttrParameterOnGroundLite
{
    public int experience;
    public uint XID, index, classLevelBitmap, leaveHospitalTime;
    public short HpS, pAttackP, defenseP, sAttackP, xDefenseP, speedP, luckP, pAttackS, defenseS, sAttackS, xDefenseS, speedS, luckS, level, maxLevel,
        HpP;
    public ushort unitIndexBitmap;
    public byte rarityOffset, synthRank, enableEquipAccessoryFlag, lockStatus;
}

/// <summary>A character in the list of all characters.</summary>
[Record(0x6DB9CB56), CopiesTo(typeof(CharacterValues))]
public sealed partial class KorvoPartySelectMarker
{
    public const int MC = 20, SM = 6;

    public int experience, nowBelly, maxBelly;
    public readonly uint[] activeSkillIndex = new uint[SM];
    public readonly uint[] passiveSkillIndex = new uint[SM];
    public readonly uint[] classSkillIndex = new uint[SM];
    public readonly uint[] guildSkillIndex = new uint[SM];
    public readonly uint[] terrainSkillIndex = new uint[SM];
    public uint index, XID, attribute, rankSkillIndex, defaultRankSkillIndex, classLevelBitmap, leaveHospitalTime;
    public short xDefenseP, speedP, luckP, pAttackS, defenseS, sAttackS, xDefenseS, speedS, luckS, maxHpP, maxHpS, level, maxLevel, pAttackP,
        defenseP, sAttackP;
    public readonly char[] name = new char[MC];
    public ushort unitIndexBitmap;
    public readonly char[] iconName = new char[MC];
    public byte rarityOffset, synthRank, enableEquipAccessoryFlag, lockStatus;
}

[Record(0x08F09A4B)]
public sealed partial class KorvoCreatureSkillParameter
{
    public const int SM = 6;

    public readonly uint[] passiveSkillIndex = new uint[SM];
    public readonly uint[] classSkillIndex = new uint[SM];
    public readonly uint[] activeSkillIndex = new uint[SM];
    public readonly uint[] terrainSkillIndex = new uint[SM];
    public uint defaultRankSkillIndex, rankSkillIndex;
}

/// <summary>The most used values of a character's row in the master table.</summary>
[Record(0x20397869)]
public sealed partial class KorvoCreatureDataInfoLite
{
    public readonly uint[] aSkills = new uint[6];
    public uint flags;
    /// <summary>The hash of the name under which images and models of the character are found.</summary>
    public uint gfxSymbol;
    public uint evolutionIndex, retrogressIndex, messageId, normalAttackSkill, startDate, awakeCost, awakeScenario, thumbnailId, index;
    public readonly short[] commonValue = new short[2];
    /// <summary>Numbers for sorting. The first one is also the character's number in the picture book.</summary>
    public readonly ushort[] sortId = new ushort[4];
    public ushort sortIdForName;
    [Inline] public readonly byte[] terrain = new byte[2];
    [Inline] public readonly byte[] type = new byte[2];
    public byte rarity, compositType, xclass, dummyGrowthType, awaken;
}
