/*
 * Describes one item of the game: its price, looks, skills, sorting numbers and the way it is
 * used, worn, improved or broken. A row does not hold other rows but points to them by number, for
 * example to skills, sounds, kinds or other items. Choices such as Command or Motion are stored as
 * bytes, and the enums below name their values. Members of an enum without a number count up from
 * 0, so a member put in the middle would change the meaning of the stored numbers after it.
 */
namespace Quorlane.Records.dg.item;

/// <summary>
/// Only two values have names; the number of any other item is still a valid value of this type,
/// because C# does not check casts to enums.
/// </summary>
public enum Index { NONE, MAX = 2124 }

[Row(0x1F1B251E), CopiesTo(typeof(KorvoItemDataInfoLite))]
public sealed partial class DataInfo
{
    /// <summary>
    /// Several bits can be set at once: an identified trap has 1 | 4 = 5. Cast the number to the
    /// enum of the same name before testing it.
    /// </summary>
    [Refers(typeof(Flags))] public uint Flags;
    /// <summary>Two amounts of money: 0 is the price of the item in the shop, and 1 is what the player gets for selling it.</summary>
    public readonly uint[] Price = new uint[2];
    public uint GarbageCount;
    public uint IconNameId;
    /// <summary>The row that tells what the player gets for breaking the item.</summary>
    [Refers(typeof(xd.ItemBreak.Index))] public uint ItemBreakIndex;
    /// <summary>
    /// The attribute applies to each of the four fields, not just to the first.
    /// </summary>
    [Look] public uint GfxSymbol, GfxEquipSymbol, GfxShieldSymbol, GfxIconSymbol;
    [Refers(typeof(dg.sound.Index))] public uint AttackSound;
    [Refers(typeof(xd.ItemEnhanceLvCost.Index))] public uint EnhanceLvCost;
    public uint EnhanceLvParam;
    /// <summary>The item that this one becomes by awakening.</summary>
    [Refers(typeof(Index))] public uint EnhanceAwakeToItem;
    /// <summary>The price for awakening the item.</summary>
    public uint EnhanceAwakeCost;
    /// <summary>The row with the skills that the item can get by awakening.</summary>
    [Column("seal"), Refers(typeof(xd.ItemEnhanceAwakeSeal.Index))] public uint EnhanceAwakeSkillTable;
    public uint ThumbnailId;
    public uint NoticeWebTarget;
    public readonly float[] TypeRate = new float[3];
    public float SinkDepth, StepHeight;
    /// <summary>
    /// The array itself cannot be replaced, but its three elements can be set. An element of 0 is
    /// NONE, so it names no skill.
    /// </summary>
    [Refers(typeof(dg.skill.Index))] public readonly uint[] Skills = new uint[3];
    [Refers(typeof(dg.skill.Index))] public uint NormalAttackSkill;
    /// <summary>The skills that belong to the item.</summary>
    [Refers(typeof(dg.skill.Index))] public readonly uint[] Lapis = new uint[4];

    public readonly ushort[] SortId = new ushort[4];
    public ushort SortIdForName;
    public ushort OmoikaneIndex;
    /// <summary>
    /// Signed, unlike the other whole numbers of the row, so these can be below zero.
    /// </summary>
    public short Adon, GlobalAdon, GlobalAdonCurse;

    /// <summary>
    /// The item has no category of its own: look up the row of its kind, which names one in
    /// Category. A byte is enough, as the kinds end at MAX = 51.
    /// </summary>
    [Refers(typeof(dg.item.kind.Index))] public byte Kind;
    public byte CraftRank;
    public readonly byte[] Bunch = new byte[2];
    [Refers(typeof(Command))] public byte Command;
    [Column("breaks")] public byte DestroyRate;
    [Refers(typeof(Motion))] public byte Motion;
    [Refers(typeof(Attribute))] public byte Attribute;
    public byte Rarity;
    [Refers(typeof(Gender))] public byte Gender;
    [Column("home"), Refers(typeof(dg.terrain.Index))] public byte Terrain;
    public byte LevelUpIndex;
    [Refers(typeof(homeItemKind))] public byte HomeItemKind;
    public byte AgingType;
    [Refers(typeof(AtkMode))] public byte AtkMode;
    public byte EmjIcon;
    [Refers(typeof(AIUsage))] public byte AiUsage;

    public Index ItemIndex => (Index)Index;
}

[Flags]
public enum Flags : uint
{
    /// <summary>
    /// Each flag has its own bit. Bit 14 is the highest in use, so a further flag would take 1
    /// &lt;&lt; 15.
    /// </summary>
    FLAGS_TRAP = 1 << 0, FLAGS_SECURE = 1 << 1, FLAGS_IDENTIFIED = 1 << 2, FLAGS_BOOK = 1 << 3, FLAGS_BUNCH = 1 << 4, FLAGS_THROUGH = 1 << 5,
    FLAGS_THANKS = 1 << 6, FLAGS_BAZAAR = 1 << 7, FLAGS_COOP = 1 << 8, FLAGS_FIGHT = 1 << 9, FLAGS_ISCARRYTODUNGEON = 1 << 10,
    FLAGS_CONSUMABLE = 1 << 11, FLAGS_HYPNOSIS_USE = 1 << 12, FLAGS_DUMMY = 1 << 13, FLAGS_BACKTOGROUND = 1 << 14,
}

public enum Motion
{
    MOTION_NONE, MOTION_HAND, MOTION_SINGLE_SWORD, MOTION_WAND, MOTION_GUN, MOTION_LARGE_SWORD, MOTION_KNUCKLE, MOTION_BOW, MOTION_ROD,
    MOTION_RAPIER, MOTION_CLAW, MOTION_BALL, MOTION_DOUBLE_SWORD,
}

public enum AIUsage { AIUSAGE_NOUSE, AIUSAGE_USE, AIUSAGE_USE_BUT_NOTHROW, AIUSAGE_USE_ROT_FOOD, AIUSAGE_USE_BUT_NOTHROW_1D }
public enum AtkMode { ATK_MODE_NONE, ATK_MODE_DAMAGE, ATK_MODE_EFFECT }

public enum Command
{
    COMMAND_NONE, COMMAND_COMMON, COMMAND_SELECT, COMMAND_SELECT_UNKNOWN, COMMAND_SELECT_POLLUTION, COMMAND_SELECT_NOT_POLLUTION, COMMAND_NO_USE,
    COMMAND_FOOD, COMMAND_WAND, COMMAND_STONE, COMMAND_MONEY, COMMAND_TRAP, COMMAND_STAIR, COMMAND_PORTAL, COMMAND_SELECT_CRYSTAL,
    COMMAND_SELECT_NOT_MONEY,
}

/// <summary>
/// Within this namespace, Attribute means this enum and not System.Attribute. PHYSICAL is 1 here,
/// but 0 in dg.skill.Attribute and dg.creature.AttackAttribute, so a number must not be carried
/// over between them.
/// </summary>
public enum Attribute { ATTRIBUTE_NONE, ATTRIBUTE_PHYSICAL, ATTRIBUTE_SPECIAL }

public enum homeItemKind
{
    HOME_ITEM_KIND_NONE, HOME_ITEM_KIND_NORMAL, HOME_ITEM_KIND_ELEMENT, HOME_ITEM_KIND_MATERIAL, HOME_ITEM_KIND_WANTED, HOME_ITEM_KIND_METAL,
    HOME_ITEM_KIND_GARBAGE, HOME_ITEM_KIND_GUILD_EVENT_POINT, HOME_ITEM_KIND_BOOST, HOME_ITEM_KIND_RECONSTRUCTION_POINT,
}

public enum Gender { GENDER_NONE, GENDER_MALE, GENDER_FEMALE }

/// <summary>The icons that can stand in texts.</summary>
public enum EmjIcon
{
    EMJ_ICON_IC00, EMJ_ICON_IC01, EMJ_ICON_IC02, EMJ_ICON_IC03, EMJ_ICON_IC04, EMJ_ICON_IC05, EMJ_ICON_IC06, EMJ_ICON_IC07, EMJ_ICON_IC08,
    EMJ_ICON_IC09, EMJ_ICON_IC10, EMJ_ICON_IC11, EMJ_ICON_IC12, EMJ_ICON_IC13, EMJ_ICON_IC14, EMJ_ICON_IC15, EMJ_ICON_IC16, EMJ_ICON_IC17,
    EMJ_ICON_IC18, EMJ_ICON_IC19, EMJ_ICON_IC20, EMJ_ICON_IC21, EMJ_ICON_IC22, EMJ_ICON_IC23, EMJ_ICON_IC24, EMJ_ICON_IC25, EMJ_ICON_IC26,
    EMJ_ICON_IC27, EMJ_ICON_IC28, EMJ_ICON_IC29, EMJ_ICON_IC30, EMJ_ICON_IC31, EMJ_ICON_IC32, EMJ_ICON_IC33, EMJ_ICON_IC34, EMJ_ICON_IC35,
    EMJ_ICON_IC36, EMJ_ICON_IC37, EMJ_ICON_IC38, EMJ_ICON_IC39, EMJ_ICON_IC40, EMJ_ICON_IC41, EMJ_ICON_IC42, EMJ_ICON_IC43, EMJ_ICON_IC44,
    EMJ_ICON_IC45, EMJ_ICON_IC46, EMJ_ICON_IC47, EMJ_ICON_IC48, EMJ_ICON_IC49, EMJ_ICON_IC50, EMJ_ICON_JUNK, EMJ_ICON_KIZUNA, EMJ_ICON_ESCAPE,
    EMJ_ICON_GIMMICK, EMJ_ICON_UNDEFINED, EMJ_ICON_TRAP, EMJ_ICON_POLLUTED, EMJ_ICON_LEADER, EMJ_ICON_PARTY, EMJ_ICON_GUEST, EMJ_ICON_WANDERER,
    EMJ_ICON_MASTER, EMJ_ICON_REQUEST, EMJ_ICON_ZAKO, EMJ_ICON_BOSS, EMJ_ICON_BUFF, EMJ_ICON_DEBUFF, EMJ_ICON_STAMINA, EMJ_ICON_VESTREL,
    EMJ_ICON_LEVEL, EMJ_ICON_HP, EMJ_ICON_SP, EMJ_ICON_BELLY, EMJ_ICON_EXP, EMJ_ICON_PATK, EMJ_ICON_PDEF, EMJ_ICON_SATK, EMJ_ICON_SDEF,
    /// <summary>
    /// From here on, the number in the name is not the value: EMJ_ICON_IC50 is 50, but thirty other
    /// icons follow it, so EMJ_ICON_IC51 is 81.
    /// </summary>
    EMJ_ICON_SPEED, EMJ_ICON_LUCK, EMJ_ICON_IC51, EMJ_ICON_IC52, EMJ_ICON_IC53, EMJ_ICON_IC54, EMJ_ICON_IC55,
}
