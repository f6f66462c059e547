namespace Quorlane.Records.dg.creature;

public enum Index { NONE, MAX = 1144 }

/// <summary>A character or a monster.</summary>
[Row(0x2A6C6AF4), CopiesTo(typeof(KorvoCreatureDataInfoLite))]
public sealed partial class DataInfo
{
    [Column("ways"), Column("boss"), Refers(typeof(Flags))] public uint Flags;
    [Look] public uint GfxSymbol;
    public uint IconNameId;
    [Column("drops"), Refers(typeof(dg.item.Index))] public readonly uint[] NormalDropItem = new uint[3];
    [Refers(typeof(dg.item.Index))] public uint ConditionDropItem;
    [Refers(typeof(dg.voice.set.Index))] public uint VoiceSet;
    [Refers(typeof(dg.sound.Index))] public uint AttackSound, CutinVoice;
    /// <summary>EvolutionIndex is the character that this one becomes by awakening, and RetrogressIndex the one that it was before.</summary>
    [Refers(typeof(Index))] public uint EvolutionIndex, RetrogressIndex;
    public uint BookIndex;
    /// <summary>The skills of the character: 0 to 3 are its own, 4 is the skill of its rank, and 5 is not used.</summary>
    public readonly uint[] DefSkills = new uint[6];
    [Column("skills"), Refers(typeof(dg.skill.Index))] public uint SpecialSkill { get => DefSkills[0]; set => DefSkills[0] = value; }
    /// <summary>The skill that works while another member with the same skill is in the party.</summary>
    [Column("resonance"), Refers(typeof(dg.skill.Index))] public uint ResonanceSkill { get => DefSkills[1]; set => DefSkills[1] = value; }
    [Column("skills", 1), Refers(typeof(dg.skill.Index))] public uint OrdinarySkill { get => DefSkills[2]; set => DefSkills[2] = value; }
    [Column("skills", 2), Refers(typeof(dg.skill.Index))] public uint LastingSkill { get => DefSkills[3]; set => DefSkills[3] = value; }
    [Refers(typeof(dg.skill.Index))] public uint RankSkill { get => DefSkills[4]; set => DefSkills[4] = value; }
    [Column("strike"), Refers(typeof(dg.skill.Index))] public uint NormalAttackSkill;
    public uint StartDate;
    [Refers(typeof(xd.CharAwake.Index))] public uint AwakeCost;
    [Refers(typeof(dg.dungeon.Index))] public uint AwakeScenario;
    public uint ThumbnailId;

    /// <summary>Numbers for sorting. The first one is also the character's number in the picture book.</summary>
    public readonly ushort[] SortId = new ushort[4];
    public ushort SortIdForName;
    public readonly short[] CommonValue = new short[2];
    // Weakness contains the elements that cause more damage than usual to the character, and Strength those that cause less.
    [Column("weak"), Refers(typeof(Element))] public short Weakness { get => CommonValue[0]; set => CommonValue[0] = value; }
    [Column("resists"), Refers(typeof(Element))] public short Strength { get => CommonValue[1]; set => CommonValue[1] = value; }
    public ushort MaxBelly;

    public byte Rarity;
    [Column("class"), Refers(typeof(dg.xclass.Index))] public byte Xclass;
    public byte Size;
    [Refers(typeof(AttackAttribute))] public byte AttackAttribute;
    [Refers(typeof(Speed))] public byte Speed;
    [Refers(typeof(Condition))] public byte Condition;
    public sbyte ConditionDropRate;
    [Column("drop rate")] public byte NormalDropRate;
    [Column("drops", 1)] public readonly byte[] NormalItemRate = new byte[3];
    /// <summary>The terrains of the character, which is stronger in dungeons of the same terrain. Only the first one is shown.</summary>
    [Column("home"), Refers(typeof(dg.terrain.Index))] public readonly byte[] Terrain = new byte[2];
    /// <summary>What other characters gain when this one is used up to strengthen them.</summary>
    [Refers(typeof(CompositType))] public byte CompositType;
    public byte DecreaseBelly;
    [Column("kin"), Refers(typeof(Type))] public readonly byte[] Type = new byte[2];
    public byte AgingType;
    [Refers(typeof(DummyGrowthType))] public byte DummyGrowthType;
    public byte KaminRate;
    public readonly byte[] NormalItemCount = new byte[3];
    public readonly sbyte[] Growth = new sbyte[16];

    public Index CreatureIndex => (Index)Index;
}

[Flags]
public enum Flags : uint
{
    FLAGS_BOSS = 1 << 0, FLAGS_WATER = 1 << 1, FLAGS_AIR = 1 << 2, FLAGS_WALL = 1 << 3, FLAGS_BOOK = 1 << 4, FLAGS_NO_INSTANT_DEATH = 1 << 5,
    FLAGS_MEAT = 1 << 6, FLAGS_ANIMAL = 1 << 7, FLAGS_MACHINE = 1 << 8, FLAGS_SUPER = 1 << 9, FLAGS_FREE_GACHA = 1 << 10,
    FLAGS_STANDING_GACHA = 1 << 11, FLAGS_SPECIAL_GACHA = 1 << 12, FLAGS_DUMMY = 1 << 13, FLAGS_AWAKEN = 1 << 14,
    FLAGS_ALWAYS_ATTENTION = 1 << 15,
}

[Flags]
public enum Element : short { BODY = 1 << 0, MAGIC = 1 << 1, FIRE = 1 << 2, ICE = 1 << 3, THUNDER = 1 << 4, BLAST = 1 << 5 }

public enum Condition { CONDITION_NONE, CONDITION_SLEEP, CONDITION_CONFUSION, CONDITION_POISON, CONDITION_INSTANT }
public enum Speed { SPEED_NORMAL, SPEED_HALF, SPEED_DOUBLE }
public enum Type { TYPE_NONE, TYPE_ZOMBIE, TYPE_MACHINE, TYPE_PLANT, TYPE_INSECT, TYPE_DRAGON, TYPE_PSI, TYPE_ANIMAL }
public enum AttackAttribute { ATTACK_ATTRIBUTE_PHYSICAL, ATTACK_ATTRIBUTE_SPECIAL }
public enum DummyGrowthType { DUMMY_GROWTH_TYPE_NONE, DUMMY_GROWTH_TYPE_ZOMBIE, DUMMY_GROWTH_TYPE_BOUREIMUSHA }

public enum CompositType
{
    COMPOSIT_TYPE_NONE, COMPOSIT_TYPE_NORMAL, COMPOSIT_TYPE_LUCK, COMPOSIT_TYPE_EXPERIENCE, COMPOSIT_TYPE_BREAKTHROUGH, COMPOSIT_TYPE_DRESSUP,
}
