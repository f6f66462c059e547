/*
 * Copies the fields that four different game core records share into one immutable shape, so that
 * code reading a character need not know which record it came from. Each constructor takes one
 * record type and passes its fields by position to the primary constructor. In each pair of
 * fields, the one ending in P becomes the base of a Stat and the one ending in S its bonus. As
 * these are records, two instances with equal values compare as equal, whatever their source.
 */
namespace Quorlane.Client.Characters;

/// <summary>A number of a character: its own, and what equipment and effects add.</summary>
readonly record struct Stat(int Base, int Bonus = 0)
{
    /// <summary>
    /// The sum is not clamped: a base of 120 with a bonus of -20 gives 100, and a larger negative
    /// bonus can take it below zero.
    /// </summary>
    public int All => Base + Bonus;
}

/// <summary>What all of the game core's records about a character have in common.</summary>
sealed record CharacterValues(
    uint Index, uint XID, uint ClassLevelBitmap, int Experience, int Level, int MaxLevel,
    Stat Hp, Stat PhysicsAttack, Stat SkillAttack, Stat PhysicsDefence, Stat SkillDefence, Stat Speed, Stat Luck,
    byte RarityOffset, byte SynthRank, byte EnableEquipAccessoryFlag, byte LockStatus)
{
    /// <summary>
    /// Order matters here: neighbours such as experience, level and maxLevel convert to the same
    /// type, so swapped arguments would still compile.
    /// </summary>
    public CharacterValues(KorvoPartySelectMarker from) : this(
        from.index, from.XID, from.classLevelBitmap, from.experience, from.level, from.maxLevel,
        new(from.maxHpP, from.maxHpS), new(from.pAttackP, from.pAttackS), new(from.sAttackP, from.sAttackS), new(from.defenseP, from.defenseS),
        new(from.xDefenseP, from.xDefenseS), new(from.speedP, from.speedS), new(from.luckP, from.luckS),
        from.rarityOffset, from.synthRank, from.enableEquipAccessoryFlag, from.lockStatus) { }

    public CharacterValues(KorvoCreatureAttrParameterOnGroundLite from) : this(
        from.index, from.XID, from.classLevelBitmap, from.experience, from.level, from.maxLevel,
        new(from.HpP, from.HpS), new(from.pAttackP, from.pAttackS), new(from.sAttackP, from.sAttackS), new(from.defenseP, from.defenseS),
        new(from.xDefenseP, from.xDefenseS), new(from.speedP, from.speedS), new(from.luckP, from.luckS),
        from.rarityOffset, from.synthRank, from.enableEquipAccessoryFlag, from.lockStatus) { }

    public CharacterValues(KorvoCreatureAttrParameterOnGround from) : this(
        from.index, from.XID, from.classLevelBitmap, from.experience, from.level, from.maxLevel,
        new(from.HpP, from.HpS), new(from.pAttackP, from.pAttackS), new(from.sAttackP, from.sAttackS), new(from.defenseP, from.defenseS),
        new(from.xDefenseP, from.xDefenseS), new(from.speedP, from.speedS), new(from.luckP, from.luckS),
        from.rarityOffset, from.synthRank, from.enableEquipAccessoryFlag, from.lockStatus) { }

    /// <summary>
    /// Hp comes from maxHpP and maxHpS, so it holds the maximum and not what is left during a
    /// fight.
    /// </summary>
    public CharacterValues(KorvoCreatureAttrParameterInDungeon from) : this(
        from.index, from.XID, from.classLevelBitmap, from.experience, from.level, from.maxLevel,
        new(from.maxHpP, from.maxHpS), new(from.pAttackP, from.pAttackS), new(from.sAttackP, from.sAttackS), new(from.defenseP, from.defenseS),
        new(from.xDefenseP, from.xDefenseS), new(from.speedP, from.speedS), new(from.luckP, from.luckS),
        from.rarityOffset, from.synthRank, from.enableEquipAccessoryFlag, from.lockStatus) { }
}
