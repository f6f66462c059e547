/*
 * Describes each character class, mostly through keys into the item, weapon kind and ability
 * category tables.
 */
namespace Quorlane.Records.dg.xclass;

public enum Index
{
    /// <summary>
    /// The values count up from 0, so DUMMY is 23 and MAX is 24; inserting a name shifts all later
    /// keys.
    /// </summary>
    NONE, FIGHTER, GUARDIAN, WIZARD, GUNNER, PRIEST, MERCHANT, COOK, ANGLER, QUELLAN, ZOMBIE, THIEF, HUNTER, NINJA, SAMURAI, DRAGONIC, DIGGER,
    SCIENTIST, SWINDLER, ARLEQUIN, SUMMONER, MECHANIC, FORTUNE, DUMMY, MAX,
}

/// <summary>A class of characters, such as fighters.</summary>
[Row(0xED4B199F)]
public sealed partial class DataInfo
{
    /// <summary>
    /// Inside typeof only types are looked up, so Flags means the enum below, not this field.
    /// </summary>
    [Refers(typeof(Flags))] public uint Flags;
    /// <summary>The kind of weapon that the class uses.</summary>
    [Refers(typeof(dg.item.kind.Index))] public uint Arms;
    public uint ClassThumbnailId, ThumbnailId;
    [Refers(typeof(dg.xclass.ability.category.Index))] public readonly uint[] ClassAbilityCategory = new uint[6];
    [Refers(typeof(dg.item.Index))] public readonly uint[] DefaultEquip = new uint[3];
    public uint StartDate;
    public float AttackRate, DefenseRate;
    public short SortIndex;
    [Column("role"), Refers(typeof(AIType))] public byte AiType;
}

[Flags]
public enum Flags : uint { FLAGS_ITEM_WALK = 1, FLAGS_DUMMY = 2, FLAGS_CLASS_VIEW_ENABLE = 4 }
public enum AIType { AITYPE_FRONT, AITYPE_BACK, [Also("shooter")] AITYPE_GUNNER, AITYPE_HEALER }
