namespace Quorlane.Records;

/// <summary>The values in all records about a character: its own ones (P), and those that equipment and effects add (S).</summary>
public sealed class CharacterValues
{
    public uint index, XID, classLevelBitmap;
    public int experience;
    public short level, maxLevel;
    // A record fills either HpP and HpS, or maxHpP and maxHpS.
    public short HpP, HpS, maxHpP, maxHpS;
    public short pAttackP, pAttackS, sAttackP, sAttackS, defenseP, defenseS, xDefenseP, xDefenseS, speedP, speedS, luckP, luckS;
    public byte rarityOffset, synthRank, enableEquipAccessoryFlag, lockStatus;
}
