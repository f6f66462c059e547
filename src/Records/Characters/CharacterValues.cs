namespace Quorlane.Records;

/// <summary>
/// The values that all records about a character have in common. The names with P are the character's own values; those with S are added by equipment and
/// effects.
/// </summary>
public sealed class CharacterValues
{
    public uint index, XID, classLevelBitmap;
    public int experience;
    public short level, maxLevel;
    // The maximum hit points: the character's own (P), and those that equipment and effects add (S). A record fills either HpP and HpS, or maxHpP and maxHpS.
    public short HpP, HpS, maxHpP, maxHpS;
    public short pAttackP, pAttackS, sAttackP, sAttackS, defenseP, defenseS, xDefenseP, xDefenseS, speedP, speedS, luckP, luckS;
    public byte rarityOffset, synthRank, enableEquipAccessoryFlag, lockStatus;
}
