namespace Quorlane.Records;

/// <summary>The values in all records about a character. P marks the character's own values, and S what equipment and effects add.</summary>
public sealed class CharacterValues
{
    public uint index, XID, classLevelBitmap;
    public int experience;
    public short level, maxLevel;
    // P is the character's own value, and S is what equipment and effects add. A record fills either Hp or maxHp.
    public short HpP, HpS, maxHpP, maxHpS;
    public short pAttackP, pAttackS, sAttackP, sAttackS, defenseP, defenseS, xDefenseP, xDefenseS, speedP, speedS, luckP, luckS;
    public byte rarityOffset, synthRank, enableEquipAccessoryFlag, lockStatus;
}
