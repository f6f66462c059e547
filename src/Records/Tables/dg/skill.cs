/*
 * Describes one skill: what triggers it, what it costs, whom it reaches and which values its
 * effect has. Rows are linked by number, so the next level, the simpler effect and the skills used
 * in addition or instead are rows of this same table. The effect itself is spread over two arrays,
 * Parameter and ParamType, which belong together index by index. The enums name the values of the
 * choices; most of them count up from 0 in the order written, so changing that order would give
 * stored numbers another meaning.
 */
namespace Quorlane.Records.dg.skill;

public enum Index { NONE, MAX = 2285 }

/// <summary>A skill of a character or monster, or the effect of an item, a trap or another object.</summary>
[Row(0x5E3DE477)]
public sealed partial class DataInfo
{
    /// <summary>How the name of the skill is pronounced.</summary>
    [Text] public uint RubyId;
    [Refers(typeof(Flags))] public uint Flags;
    public uint NecessaryEquipment;
    /// <summary>
    /// A number that stands for the message, as RubyId does for the pronunciation, and not the text
    /// itself.
    /// </summary>
    [Text] public uint InvokeMessage;
    [Column("when"), Refers(typeof(InvokeType))] public uint InvokeType;
    public uint InvokeParameter;
    // FactorType contains the colours of the skill, as bit flags. FactorCategory is not used.
    [Refers(typeof(FactorCategory))] public uint FactorCategory;
    [Refers(typeof(FactorType))] public uint FactorType;
    [Refers(typeof(dg.skill.icon.main.Index))] public uint ThumbnailMain;
    [Refers(typeof(dg.skill.icon.sub.Index))] public uint ThumbnailSub;
    [Refers(typeof(dg.xclass.ability.category.Index))] public uint ClassAbilityCategory;
    /// <summary>The values of the skill. Their meanings are at the same indexes of <see cref="ParamType"/>.</summary>
    public readonly int[] Parameter = new int[32];
    /// <summary>The same skill with a simpler effect on the screen.</summary>
    [Refers(typeof(Index))] public uint SimpleEffectSkill;
    /// <summary>The next level of this skill.</summary>
    [Column("next level"), Refers(typeof(Index))] public uint NextLevelSkill;
    // AdditionalSkill is used together with this skill, and NoTargetSkill instead of it if there is no target.
    [Refers(typeof(Index))] public uint AdditionalSkill, NoTargetSkill;

    [Column("cost")] public ushort UseTp;
    public ushort UseMoney;
    public readonly ushort[] SortId = new ushort[4];
    public ushort NecessaryStatus;
    /// <summary>
    /// Signed, so the difference can be below zero as well as above.
    /// </summary>
    public short HitRateDiff;
    public readonly ushort[] Ability = new ushort[4];

    /// <summary>
    /// Must stay as long as Parameter, because each element explains the one at the same index:
    /// ParamType[3] tells what Parameter[3] means.
    /// </summary>
    public readonly byte[] ParamType = new byte[32];
    /// <summary>
    /// There is no value for "no group": 0 is GROUP_NORMAL_ATTACK, which is therefore what a new
    /// row has until its group is set.
    /// </summary>
    [Refers(typeof(Group))] public byte Group;
    [Refers(typeof(dg.xclass.Index))] public byte Xclass;
    /// <summary>
    /// Each level of a skill is a row of its own. To get to the next one, follow NextLevelSkill; a
    /// higher number in Level alone would leave the cost and the values as they are.
    /// </summary>
    public byte Level, Category;
    [Refers(typeof(Part))] public byte Part;
    [Column("rate")] public byte UseRate;
    public byte AddRate, SubRate, StrongRate, NoUseRate;
    public readonly byte[] AiType = new byte[2];
    public byte HpCondition;
    public byte SightArea, SightTarget, SightCondition;
    public byte RangeArea, Range;
    public byte HitArea, HitRange, HitTarget;
    public readonly byte[] AttackCount = new byte[2];
    public byte MinTargetCount, ItemArea, AiTypeCheck;
}

[Flags]
public enum Flags : uint
{
    FLAGS_ENEMY_IN_SPOT = 1 << 0, FLAGS_AIR = 1 << 1, FLAGS_WATER = 1 << 2, FLAGS_WALL = 1 << 3, FLAGS_KADONUKE = 1 << 4,
    FLAGS_SHOP_MASTER = 1 << 5, FLAGS_COUNTER = 1 << 6, FLAGS_PURSUIT = 1 << 7, FLAGS_HYPNOSIS = 1 << 8, FLAGS_RANDOM = 1 << 9,
    /// <summary>
    /// The four FLAGS_STOP_FAILED flags have neighbouring bits: number n is bit 12 + n, so number 2
    /// is 1 &lt;&lt; 14, and all four together are 0xF000.
    /// </summary>
    FLAGS_ENEMY_PENETRATION = 1 << 10, FLAGS_FORCE_EXECUTE = 1 << 11, FLAGS_STOP_FAILED_0 = 1 << 12, FLAGS_STOP_FAILED_1 = 1 << 13,
    FLAGS_STOP_FAILED_2 = 1 << 14, FLAGS_STOP_FAILED_3 = 1 << 15, FLAGS_SUPPORT_NOT_INVOLVE = 1 << 16, FLAGS_BAD = 1 << 17,
    FLAGS_NOT_SEAL = 1 << 18, FLAGS_ENABLE_OVERLAP = 1 << 19, FLAGS_NOT_EXPAND = 1 << 20, FLAGS_TARGET_COORD = 1 << 21,
    FLAGS_PARTY_COPY = 1 << 22, FLAGS_IGNORE_CONFUSE = 1 << 23, FLAGS_MOVE_FIRST = 1 << 24, FLAGS_IGNORE_NO_ACTION = 1 << 25,
    /// <summary>
    /// Bits 29 to 31 are free. The last one would have to be written 1u &lt;&lt; 31, because 1
    /// &lt;&lt; 31 is a negative int, which the compiler does not accept as a value of a uint enum.
    /// </summary>
    FLAGS_SHOOT_ACTIVE_SKILL = 1 << 26, FLAGS_WIDE_AREA_ACTIVE_SKILL = 1 << 27, FLAGS_IGNORE_CLEAR_PARALYSIS = 1 << 28,
}

public enum InvokeType
{
    INVOKE_TYPE_NONE, INVOKE_TYPE_ACTIVE, INVOKE_TYPE_CONTINUOUS, [Also("always")] INVOKE_TYPE_PASSIVE, INVOKE_TYPE_ZONE, INVOKE_TYPE_FIXED_ZONE,
    INVOKE_TYPE_EQUIPMENT, [Also("wounded")] INVOKE_TYPE_COUNTER, INVOKE_TYPE_DAMAGED, INVOKE_TYPE_NORMAL_ATTACK,
    [Also("afflicted")] INVOKE_TYPE_BAD_STATUS, [Also("fallen")] INVOKE_TYPE_DEAD, [Also("dying")] INVOKE_TYPE_BEFORE_DEAD,
    /// <summary>
    /// INVOKE_TYPE_DAMAGE is 14 and has the further word "joined". Do not confuse it with
    /// INVOKE_TYPE_DAMAGED, which is 8 and has none.
    /// </summary>
    [Also("struck")] INVOKE_TYPE_ADDITIONAL, [Also("joined")] INVOKE_TYPE_DAMAGE, INVOKE_TYPE_ITEM, [Also("defeated")] INVOKE_TYPE_KILL,
    [Also("surprised")] INVOKE_TYPE_HOUSE_START, [Also("risen")] INVOKE_TYPE_REVIVAL, [Also("setout")] INVOKE_TYPE_DUNGEON_START,
    [Also("arrived")] INVOKE_TYPE_FLOOR_START, [Also("dared")] INVOKE_TYPE_BOSS_FLOOR_START, INVOKE_TYPE_SYMPATHY_PASSIVE,
    INVOKE_TYPE_SYMPATHY_ADDITIONAL, INVOKE_TYPE_SYMPATHY_SELF_PASSIVE, INVOKE_TYPE_SYMPATHY_SELF_ADDITIONAL,
}

public enum FactorCategory
{
    FACTOR_CATEGORY_NONE, FACTOR_CATEGORY_NORMAL_ATTACK, FACTOR_CATEGORY_SPECIAL_ATTACK, FACTOR_CATEGORY_COUNTER, FACTOR_CATEGORY_SKILL,
    FACTOR_CATEGORY_PASSIVE, FACTOR_CATEGORY_RESONANCE, FACTOR_CATEGORY_ADDITIONAL, FACTOR_CATEGORY_ITEM, FACTOR_CATEGORY_TRAP,
}

public enum FactorType { FACTOR_TYPE_NONE, FACTOR_TYPE_R, FACTOR_TYPE_B, FACTOR_TYPE_G, FACTOR_TYPE_THUNDER }

public enum Group
{
    GROUP_NORMAL_ATTACK, GROUP_CHARA_SKILL, GROUP_CHARA_SPECIAL, GROUP_CHARA_RESONANCE, GROUP_CHARA_PASSIVE, GROUP_CLASS_PASSIVE, GROUP_CREATURE,
    GROUP_BAD_STATUS, GROUP_GIMMICK, GROUP_ITEM, GROUP_TRAP, GROUP_LAPIS, GROUP_AWAKE_LAPIS, GROUP_NPC, GROUP_SYSTEM, GROUP_GUILD_PASSIVE,
    GROUP_RANK_PASSIVE, GROUP_UNUSED, GROUP_TEST_DEBUG,
}

/// <summary>
/// These values do not match those of InvokeType, although some names are alike: CATEGORY_PASSIVE
/// is 2, but INVOKE_TYPE_PASSIVE is 3.
/// </summary>
public enum Category { CATEGORY_NONE, CATEGORY_ACTIVE, CATEGORY_PASSIVE, CATEGORY_RESONANCE }
public enum Part { PART_NONE, PART_HEAD, PART_ARM, PART_LEG }

public enum AIType
{
    AITYPE_NONE, AITYPE_FREE, AITYPE_UPPER_LIMIT, AITYPE_LOWER_LIMIT, AITYPE_OVERLAP, AITYPE_TRAP, AITYPE_FUKITOBI, AITYPE_TANK, AITYPE_UHHO,
    AITYPE_TOUSENRYU, AITYPE_HEAL, AITYPE_SPEED_UP, AITYPE_SPEED_DOWN, AITYPE_SPECIAL_STATUS, AITYPE_FOOT_ITEM, AITYPE_FOOT_ITEM_MONEY,
    AITYPE_FOOT_TRAP, AITYPE_ITEM_PICKUP, AITYPE_DIVE, AITYPE_FLOAT_UP, AITYPE_SUMMON, AITYPE_SUMMON_FOR_BOSS, AITYPE_MOVING_ATTACK, AITYPE_SEAL,
    AITYPE_DORAGON, AITYPE_GAZE, AITYPE_DEBUTA,
}

public enum AITypeCheck { AITYPE_CHECK_NONE, AITYPE_CHECK_SIGHT, AITYPE_CHECK_HIT }
public enum HpCondition { HP_CONDITION_NONE, HP_CONDITION_ABOVE_HALF, HP_CONDITION_BELOW_SEVEN, HP_CONDITION_BELOW_HALF, HP_CONDITION_BELOW_TWO }

public enum SightCondition
{
    /// <summary>
    /// Values 0 to 4 have the same names and order as in HpCondition, so BELOW_HALF is 3 in both.
    /// Those from SIGHT_CONDITION_BELLY_ZERO = 5 on exist only here.
    /// </summary>
    SIGHT_CONDITION_NONE, SIGHT_CONDITION_ABOVE_HALF, SIGHT_CONDITION_BELOW_SEVEN, SIGHT_CONDITION_BELOW_HALF, SIGHT_CONDITION_BELOW_TWO,
    SIGHT_CONDITION_BELLY_ZERO, SIGHT_CONDITION_BELLY_UNDER_20, SIGHT_CONDITION_BAD_STATUS, SIGHT_CONDITION_SLEEP_STATUS, SIGHT_CONDITION_CURE_SP,
    SIGHT_CONDITION_NOT_YOKUMIE, SIGHT_CONDITION_BAD_STATUS_EXCEPT_PARALYSIS,
}

public enum RangeArea
{
    RANGE_AREA_NONE, RANGE_AREA_SELF, RANGE_AREA_RANGE, RANGE_AREA_RANGE_3WAY, RANGE_AREA_RANGE_5WAY, RANGE_AREA_RANGE_8WAY, RANGE_AREA_BEAM,
    RANGE_AREA_FAN, RANGE_AREA_THROW_DIR_NEAR, RANGE_AREA_THROW_DIR_FAR, RANGE_AREA_THROW_RANDOM, RANGE_AREA_SELECT_PARTY,
    RANGE_AREA_SELECT_BLOCK, RANGE_AREA_KEIMA, RANGE_AREA_AROUND, RANGE_AREA_ROOM, RANGE_AREA_PARTY, RANGE_AREA_FLOOR, RANGE_AREA_ATTACKER,
    RANGE_AREA_TARGET, RANGE_AREA_GATHER, RANGE_AREA_RESONANCE,
}

/// <summary>
/// Shares names with RangeArea but not values: ROOM is 3 here and 15 there, and AROUND is 2 here
/// and 14 there.
/// </summary>
public enum HitArea { HIT_AREA_NONE, HIT_AREA_HIT, HIT_AREA_AROUND, HIT_AREA_ROOM }

public enum ItemArea
{
    /// <summary>
    /// ROOM is 3 as in HitArea, but 2 is FLOOR here and AROUND there, so the two enums cannot
    /// replace each other.
    /// </summary>
    ITEM_AREA_NONE, ITEM_AREA_HIT, ITEM_AREA_FLOOR, ITEM_AREA_ROOM, ITEM_AREA_TARGET, ITEM_AREA_INVOKE, ITEM_AREA_SELECT, ITEM_AREA_INHERIT,
}

public enum Target
{
    TARGET_NONE, TARGET_NOBODY, TARGET_NOBODY2, TARGET_ENEMY, TARGET_ALL, TARGET_SELF, TARGET_OTHER, TARGET_PARTY, TARGET_SUPPORT,
    TARGET_ENEMY_SUPPORT, TARGET_ZOMBIE, TARGET_PLY_PARTY,
}

/// <summary>
/// Numbered differently from Target: the party is 2 here, but 7 there.
/// </summary>
public enum AbilityTarget { ABILITY_TARGET_TARGET, ABILITY_TARGET_USER, ABILITY_TARGET_PARTY, ABILITY_TARGET_FLOOR }

public enum Attribute
{
    /// <summary>
    /// Plain numbers, while dg.creature.Element has one bit for each element. A cast between them
    /// gives a wrong element: ATTRIBUTE_ICE is 4, and 4 is FIRE in Element.
    /// </summary>
    ATTRIBUTE_PHYSICAL, ATTRIBUTE_SPECIAL, ATTRIBUTE_HEAL, ATTRIBUTE_FIRE, ATTRIBUTE_ICE, ATTRIBUTE_THUNDER, ATTRIBUTE_EXPLOSION,
}

public enum SkillType
{
    SKILL_TYPE_NONE, SKILL_TYPE_ATTACK, SKILL_TYPE_BUFF, SKILL_TYPE_HEAL, SKILL_TYPE_HP_HEAL, SKILL_TYPE_SP_HEAL, SKILL_TYPE_FP_HEAL,
    SKILL_TYPE_STATUS_CANCEL, SKILL_TYPE_RESURRECT,
}

/// <summary>
/// The name of the value 0 consists of the prefix alone.
/// </summary>
public enum NarrowTarget { NARROW_TARGET_, NARROW_TARGET_CURRENT, NARROW_TARGET_RANDOM }

public enum StatusParam
{
    /// <summary>
    /// No value stands for "none", because 0 is already STATUS_PARAM_HP. A number that was never
    /// set therefore looks like HP.
    /// </summary>
    STATUS_PARAM_HP, STATUS_PARAM_SP, STATUS_PARAM_PHYSICAL_ATTACK, STATUS_PARAM_PHYSICAL_DEFENSE, STATUS_PARAM_SPECIAL_ATTACK,
    STATUS_PARAM_SPECIAL_DEFENSE, STATUS_PARAM_AGILITY, STATUS_PARAM_LUCK, STATUS_PARAM_BELLY,
}

public enum HitType { HIT_TYPE_NORMAL, HIT_TYPE_PENETRATION, HIT_TYPE_ELECTRIFICATION }
/// <summary>
/// Starts with a real kind at 0, whereas enhanceType in dg.item.kind has NONE there.
/// </summary>
public enum CrystalKind { CRYSTAL_KIND_ZAN, CRYSTAL_KIND_DA, CRYSTAL_KIND_MA, CRYSTAL_KIND_SHA, CRYSTAL_KIND_BOU, CRYSTAL_KIND_ALL }
/// <summary>
/// Here and in the next two enums only 0 has a name, but a cast can still produce other values.
/// </summary>
public enum ConfirmType { CONFIRM_TYPE_NONE }
public enum StatusType { STATUS_TYPE_NONE }
public enum MonsterType { MONSTER_TYPE_NONE }
