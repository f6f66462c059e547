namespace Quorlane.Records.dg.dungeon;

/// <summary>The type for the keys of dungeons. A key is the checksum of a name, so it can be any number, and not only one from 0 to MAX.</summary>
public enum Index { NONE, MAX = 1196 }

[Row(0x3FFA1F90)]
public sealed partial class DataInfo
{
    [Refers(typeof(Flags))] public uint Flags;
    public uint NumItems, NumParties, Group;
    /// <summary>Sort[0] is the position in the area, and Sort[1] the position among its dungeons of the same difficulty.</summary>
    public readonly uint[] Sort = new uint[4];
    public uint HashDataSymbol;
    [Refers(typeof(world.area.Index))] public uint AreaId;
    [Refers(typeof(dg.creature.Index))] public uint BossSymbol;
    public readonly uint[] BonusParam = new uint[9];
    /// <summary>The item that every party brings home if it was dispatched to this dungeon.</summary>
    [Refers(typeof(dg.item.Index))] public uint DeliveryItem;
    [Refers(typeof(dg.item.Index))] public readonly uint[] PlaceItem = new uint[3];
    /// <summary>The lowest scores for one, two and three stars.</summary>
    [Column("stars")] public readonly uint[] MinScore = new uint[3];
    [Column("bonuses"), Refers(typeof(dg.dungeon.bonus.Index))] public readonly uint[] Bonus = new uint[3];
    [Column("first", 1), Gift] public uint RewardFirstData;
    [Column("every", 1), Gift] public uint RewardEveryData;
    [Column("three stars", 1), Gift] public uint RewardTripleStarData;
    [Column("boss drop", 1), Gift] public uint RewardBossDropData;
    // Not used. Rewards have no skills except those that all items of their kind have.
    public uint RewardFirstSkill, RewardEverySkill, RewardTripleStarSkill, RewardBossDropSkill;
    public uint EventHouseMod;
    [Column("bonuses", 1)] public readonly uint[] BonusRate = new uint[3];

    public readonly ushort[] DamageRatioByTZ = new ushort[2];
    [Column("first", 2)] public ushort RewardFirstCount;
    [Column("every", 2)] public ushort RewardEveryCount;
    [Column("three stars", 2)] public ushort RewardTripleStarCount;
    [Column("boss drop", 2)] public ushort RewardBossDropCount;
    [Column("first", 3)] public ushort RewardFirstLevel;
    [Column("every", 3)] public ushort RewardEveryLevel;
    [Column("three stars", 3)] public ushort RewardTripleStarLevel;
    [Column("boss drop", 3)] public ushort RewardBossDropLevel;
    public readonly ushort[] PortalCount = new ushort[2];
    /// <summary>The recommended level.</summary>
    [Column("level")] public ushort RightLevel;
    public ushort ClearDifficulty, BossDropRate;
    [Column("floors")] public ushort LastFloor;
    public ushort DeliveryMinute;
    [Column("event points")] public ushort MinEventPoint;
    [Column("event points", 1)] public ushort MaxEventPoint;

    public byte UseKeyCount, CurseRate;
    public readonly sbyte[] ReinforceLimit = new sbyte[2];
    /// <summary>Not 0 if the dungeon belongs to the extended difficulty of its area.</summary>
    public byte ExtendDifficulty;
    [Column("rescues")] public byte RescueCount;
    public byte ItemPenaltyRate, Stamina;
    [Refers(typeof(dg.terrain.Index))] public byte Terrain;
    [Column("learning"), Refers(typeof(DeathPenaltyCharaMethod))] public byte DeathPenaltyCharaMethod;
    public byte DeathPenaltyEquipLostValue, DeathPenaltyItemBagLostValue;
    [Column("gear loss")] public byte DeathPenaltyEquipLostRate;
    [Column("bag loss")] public byte DeathPenaltyItemBagLostRate;
    [Column("first"), Refers(typeof(dg.reward.RewardType))] public byte RewardFirstType;
    [Column("every"), Refers(typeof(dg.reward.RewardType))] public byte RewardEveryType;
    [Column("three stars"), Refers(typeof(dg.reward.RewardType))] public byte RewardTripleStarType;
    [Column("boss drop"), Refers(typeof(dg.reward.RewardType))] public byte RewardBossDropType;
    [Refers(typeof(DifficultyMode))] public byte DifficultyMode;
    [Refers(typeof(PlayType))] public byte PlayType;
    public byte TutorialMode;
    public readonly sbyte[] LabelSymbol = new sbyte[8];

    public static readonly string[] DifficultyNames = ["なし", "ノーマル", "ハード", "超ハード"];

    public enum LockReason { None, Extent, JCost }

    public Index DungeonIndex => (Index)Index;
    public terrain.Index TerrainIndex => (terrain.Index)Terrain;
    public creature.Index BossCreatureIndex => (creature.Index)BossSymbol;
    public bool IsDummy() => ((Flags)Flags).HasFlag(dungeon.Flags.FLAGS_DUMMY);
    public int GetUseStamina() => Stamina;

    public DifficultyMode Difficulty => NormalizeDifficulty((DifficultyMode)DifficultyMode);
    public int DifficultyNumber => Difficulty - dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL;
    public string DifficultyName => DifficultyNames[DifficultyMode];

    public static DifficultyMode NormalizeDifficulty(DifficultyMode difficultyMode) =>
        difficultyMode == dungeon.DifficultyMode.DIFFICULTY_MODE_NONE ? dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL : difficultyMode;

    /// <summary>Returns the usual version of a dungeon if this is the version for new players. Returns any other dungeon unchanged.</summary>
    public static Index NormalizeDungeonIndex(Index index) => (int)index switch
    {
        Const.DungeonIndex.D01050 => (Index)Const.DungeonIndex.D11001,
        Const.DungeonIndex.D01051 => (Index)Const.DungeonIndex.D11002,
        Const.DungeonIndex.D01052 => (Index)Const.DungeonIndex.D11003,
        _ => index,
    };

    /// <summary>Returns whether the dungeon is missing in all lists, because only the story leads to it.</summary>
    public static bool IsHidden(Index index) => (int)index is Const.DungeonIndex.D01050 or Const.DungeonIndex.D01051 or Const.DungeonIndex.D01200;

    public static bool IsSameIndex(Index index1, Index index2) => NormalizeDungeonIndex(index1) == NormalizeDungeonIndex(index2);
}

[Flags]
public enum Flags : uint { FLAGS_BELLY = 1 << 0, FLAGS_EXPERIENCE = 1 << 1, FLAGS_MONEY = 1 << 2, FLAGS_RETRY = 1 << 3, FLAGS_DUMMY = 1 << 4 }
public enum DifficultyMode { DIFFICULTY_MODE_NONE, DIFFICULTY_MODE_NORMAL, DIFFICULTY_MODE_HARD, DIFFICULTY_MODE_VERYHARD }

public enum RewardType
{
    REWARD_TYPE_NONE, REWARD_TYPE_ITEM, REWARD_TYPE_CREATURE, REWARD_TYPE_RECIPE, REWARD_TYPE_MAGIC, REWARD_TYPE_ITEM_WAREHOUSE_INCREASE,
    REWARD_TYPE_PARTY_WAREHOUSE_INCREASE, REWARD_TYPE_GUILD_POINT, REWARD_TYPE_GUILD_EVENT_POINT, REWARD_TYPE_XTITLE,
}

/// <summary>Whether characters who were defeated keep the experience of the run.</summary>
public enum DeathPenaltyCharaMethod { DEATH_PENALTY_CHARA_METHOD_RESTORE, DEATH_PENALTY_CHARA_METHOD_KEEP }

public enum PlayType
{
    PLAY_TYPE_NONE, PLAY_TYPE_SCENARIO, PLAY_TYPE_WEAPON, PLAY_TYPE_CHARA, PLAY_TYPE_AWAKE, PLAY_TYPE_DAY, PLAY_TYPE_GUILD, PLAY_TYPE_EVENT,
    PLAY_TYPE_BABEL, PLAY_TYPE_TEST, PLAY_TYPE_SUB_SCENARIO,
}
