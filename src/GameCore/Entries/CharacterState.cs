namespace Quorlane.GameCore;

/// <summary>All values of a character that the client's records can contain. Each record gets the values for which it has a field.</summary>
[CopiesTo(typeof(KorvoPartySelectMarker), typeof(KorvoCreatureAttrParameterOnGround), typeof(KorvoCreatureAttrParameterOnGroundLite),
    typeof(KorvoCreatureAttrParameterInDungeon), typeof(KorvoCreatureSkillParameter))]
sealed partial class CharacterState
{
    const int Skills = KorvoPartySelectMarker.SM, FullBelly = 100, FullSp = 100;

    public readonly int[] experienceOnCurrentLevel = new int[2];
    public int experience, leaveHospitalTime;
    public readonly uint[] activeSkillIndex = new uint[Skills], passiveSkillIndex = new uint[Skills], classSkillIndex = new uint[Skills];
    public uint XID, index, classLevelBitmap, rankSkillIndex, defaultRankSkillIndex;
    public short level, maxLevel, HpP, HpS, maxHpP, maxHpS, pAttackP, pAttackS, defenseP, defenseS, sAttackP, sAttackS, xDefenseP, xDefenseS,
        speedP, speedS, luckP, luckS, nowHp, nowSp = FullSp, nowBelly = FullBelly, maxBelly = FullBelly;
    public readonly char[] name = new char[KorvoPartySelectMarker.MC], iconName = new char[KorvoPartySelectMarker.MC];
    public ushort unitIndexBitmap;
    public byte lockStatus, rarityOffset, synthRank, enableEquipAccessoryFlag;

    // Clear names for attributes. The fields above end in P for the character's own value, and in S for what gear and skills add.
    public short OwnHp => HpP;
    public short OwnAttack => pAttackP;
    public short OwnDefense => defenseP;
    public short OwnMagic => sAttackP;
    public short OwnSpirit => xDefenseP;
    public short OwnSpeed => speedP;
    public short OwnLuck => luckP;
    public short AddedAttack => pAttackS;
    public short AddedDefense => defenseS;
    public short AddedMagic => sAttackS;
    public short AddedSpirit => xDefenseS;
    public int TotalHp => HpP + HpS;
    public int TotalAttack => pAttackP + pAttackS;
    public int TotalDefense => defenseP + defenseS;
    public int TotalMagic => sAttackP + sAttackS;
    public int TotalSpirit => xDefenseP + xDefenseS;
    public int TotalSpeed => speedP + speedS;
    public int TotalLuck => luckP + luckS;
}
