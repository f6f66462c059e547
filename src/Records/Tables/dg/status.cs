namespace Quorlane.Records.dg.status;

public enum Index
{
    NONE, KAMIN, SLEEP, POISON, POISON_STRONG, PARALYSIS, CONFUSION, HYPNOSIS, FUUIN, TERROR, ITAMIWAKE, KARABURI, KAGENUI, TEFUUJI, MIGAWARI,
    BERSERKER, CHARGE, HATE_UP, ZOMBIE, KUUFUKU, DEAD, MUTEKI, MUTEKI2, REGENATION, ENDURE, SKILLUP, RESURRECT_RESERVE, WATER_MOVE, ATTACK_UP,
    DEFENCE_UP, S_ATTACK_UP, S_DEFENCE_UP, SPEED_UP, HIT_UP, ABOID_UP, LUCK_UP, BAISOKU, ATTACK_DOWN, DEFENCE_DOWN, S_ATTACK_DOWN, S_DEFENCE_DOWN,
    SPEED_DOWN, HIT_DOWN, ABOID_DOWN, LUCK_DOWN, DONSOKU, YOBOU, COUNTER, KABAI, DAMAGE_CUT_50, PURSUIT_HIGH, PURSUIT_DOUBLE, BOSS_OD_CHARGE,
    BOSS_OD_BREAK, CLOSET, BIRTH_HOUSE, DIVING, BAD_STATUS, DUMMY, PARALYSIS_MOMENT, DOROBOU_START, HIROEZU, DONSOKU_CHECK, SLOW0, SLOW1, SLOW2,
    SLOW3, SLOW4, SLOW5, SLOW6, SLOW7, FAST0, FAST1, FAST2, FAST3, FAST4, FAST5, FAST6, FAST7, PINCH, ZOMBIE_RESERVE, RARE_GOLD, RARE_SILVER,
    RARE_BRONZE, NOMOVE, SELECT_CHAR, RESCUER, NOATTACK, ACCURACY_CRITICAL, COUNT_DOWN, SLEEP_BOSS, CONFUSION_BOSS, FUUIN_BOSS, TERROR_BOSS,
    KAGENUI_BOSS, DAMAGE_CUT_BOSS, DAMAGE_COUBLE_BOSS, KARABURI_BOSS, PURSUIT_ABSOLUTE, DRAIN, YOBI22, YOBI23, YOBI24, YOBI25, YOBI26, YOBI27,
    YOBI28, YOBI29, YOBI30, YOBI31, YOBI32, YOBI33, YOBI34, YOBI35, YOBI36, YOBI37, YOBI38, YOBI39, YOBI40, YOBI41, YOBI42, YOBI43, YOBI44,
    YOBI45, YOBI46, YOBI47, YOBI48, YOBI49, YOBI50, YOBI51, YOBI52, YOBI53, YOBI54, YOBI55, YOBI56, YOBI57, YOBI58, YOBI59, YOBI60, YOBI61,
    YOBI62, YOBI63, YOBI64, YOBI65, YOBI66, YOBI67, YOBI68, YOBI69, YOBI70, YOBI71, YOBI72, YOBI73, YOBI74, YOBI75, YOBI76, YOBI77, YOBI78,
    YOBI79, YOBI80, YOBI81, YOBI82, YOBI83, YOBI84, YOBI85, YOBI86, YOBI87, YOBI88, YOBI89, YOBI90, YOBI91, YOBI92, YOBI93, YOBI94, YOBI95,
    YOBI96, YOBI97, YOBI98, YOBI99, YOBI100, MAX,
}

/// <summary>A status that a character or monster has for some rounds, such as poison.</summary>
[Row(0x7B00651C)]
public sealed partial class DataInfo
{
    [Column("bans"), Refers(typeof(Flags))] public uint Flags;
    /// <summary>The icon over the head of the character.</summary>
    public uint Manpu;
    public uint ThumbnailId;
    /// <summary>The message when the status begins.</summary>
    [Text("begins")] public uint BeginMessage;
    /// <summary>The message when the status ends.</summary>
    [Text("ends")] public uint EndMessage;
    /// <summary>The message when the character tries an action that the status makes impossible.</summary>
    [Text("hinders")] public uint ErrorMessage;
    public uint BeginEffect, EndEffect;
    [Refers(typeof(dg.sound.Index))] public uint BeginSound, EndSound;
    /// <summary>The skill that works as long as the status lasts.</summary>
    [Refers(typeof(dg.skill.Index))] public uint PassiveSkill;

    public short MaxHp, MaxSp, BeginWait, EndWait;
    [Column("sort"), Refers(typeof(Category))] public byte Category;
    /// <summary>The group of the status. A new status replaces another one of the same group, depending on their priorities.</summary>
    public byte OverwriteGroup;
    [Column("strength")] public byte GroupPriority;
    [Refers(typeof(dg.status.color.Index))] public byte Color;
    [Column("boss turns")] public sbyte BossTurn;
    // How much the status raises or lowers each of these values of the character.
    public sbyte MaxBelly, PhysicalAttack, Defense, SpecialAttack, ExtraDefense, Agility, Hit, Dodge, Luck, Speed;
}

[Flags]
public enum Flags : uint
{
    FLAGS_HIDE = 1 << 0, FLAGS_SKILL = 1 << 1, FLAGS_ATTACK = 1 << 2, FLAGS_ITEM = 1 << 3, FLAGS_WALK = 1 << 4, FLAGS_SWAP = 1 << 5,
    FLAGS_MENU = 1 << 6, [Also("act")] FLAGS_ACTION = 1 << 7, [Also("lead")] FLAGS_LEADER_CHANGE = 1 << 8, FLAGS_TALK = 1 << 9, FLAGS_STAIRS = 1 << 10,
    FLAGS_INTERRUPT = 1 << 11, FLAGS_GRADABLE = 1 << 12, FLAGS_KAMIN = 1 << 13, FLAGS_OVERWRITE = 1 << 14, FLAGS_BOSS_CURE = 1 << 15,
    FLAGS_TURN_CHANGE = 1 << 16, FLAGS_LEVELUP_MOTION = 1 << 17, FLAGS_CHARGE_CANCEL = 1 << 18, FLAGS_COUNT_DOWN = 1 << 19,
}

public enum Category { CATEGORY_BAD, CATEGORY_STRONG, CATEGORY_WEAK, CATEGORY_CHARGE, [Also("other")] CATEGORY_ETC }
