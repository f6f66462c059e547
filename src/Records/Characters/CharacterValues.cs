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
    // The full hit points. Some records call them HpP and HpS, and others maxHpP and maxHpS. The other two fields are then 0.
    public short HpP, HpS, maxHpP, maxHpS;
    public short pAttackP, pAttackS, sAttackP, sAttackS, defenseP, defenseS, xDefenseP, xDefenseS, speedP, speedS, luckP, luckS;
    public byte rarityOffset, synthRank, enableEquipAccessoryFlag, lockStatus;
}
