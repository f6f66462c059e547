namespace Quorlane.Records;

/// <summary>What all records about a character have in common: who it is, and its own values beside what equipment and effects add to them.</summary>
public sealed class CharacterValues
{
    public uint index, XID, classLevelBitmap;
    public int experience;
    public short level, maxLevel;
    /// <summary>Records have one or the other.</summary>
    public short HpP, HpS, maxHpP, maxHpS;
    public short pAttackP, pAttackS, sAttackP, sAttackS, defenseP, defenseS, xDefenseP, xDefenseS, speedP, speedS, luckP, luckS;
    public byte rarityOffset, synthRank, enableEquipAccessoryFlag, lockStatus;
}
