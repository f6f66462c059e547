namespace Quorlane.Records;

/// <summary>The values in all records about a character. Names with P at the end are the character's own values, names with S what equipment and effects add.</summary>
public sealed class CharacterValues
{
    public uint index, XID, classLevelBitmap;
    public int experience;
    public short level, maxLevel;
    // P is the character's own value, and S is what equipment and effects add. Each record fills either Hp or maxHp, and the other stays 0.
    public short HpP, HpS, maxHpP, maxHpS;
    public short pAttackP, pAttackS, sAttackP, sAttackS, defenseP, defenseS, xDefenseP, xDefenseS, speedP, speedS, luckP, luckS;
    public byte rarityOffset, synthRank, enableEquipAccessoryFlag, lockStatus;
}
