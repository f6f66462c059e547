namespace Quorlane.Records.world.area;

public enum Index { NONE, MAX = 296 }

public enum Category
{
    CATEGORY_SCENARIO, CATEGORY_CHARACTER, CATEGORY_WEAPON, CATEGORY_WEEKDAY, CATEGORY_KEY, CATEGORY_GUILD, CATEGORY_OTHER, CATEGORY_SPECIAL,
    CATEGORY_BABEL, CATEGORY_SUB_SCENARIO,
}

/// <summary>The days when an area is open.</summary>
public enum Cycle { CYCLE_ALWAYS, CYCLE_MON, CYCLE_TUE, CYCLE_WED, CYCLE_THU, CYCLE_FRI, CYCLE_SAT, CYCLE_SUN, CYCLE_SATSUN }

/// <summary>The player's progress in an area at one difficulty.</summary>
public enum AreaState { Closed, New, Opened, Cleared, Completed, Challenge }

/// <summary>An area of a world map. It contains several dungeons.</summary>
[Row(0x0950FFBC)]
public sealed partial class DataInfo
{
    [Text] public uint RubyId;
    [Refers(typeof(Flags))] public uint Flags;
    public uint HashSymbol;
    [Refers(typeof(world.Index))] public uint WorldId;
    public uint Reward, GuildEventReward, StartDate;
    [LastDay] public uint EndDate, PointEndDate;
    [Text] public uint DialogMessage;
    // The ids of texts that contain the names of the pictures for event banners.
    public uint EventBanner, EventBannerExtended;
    public uint ExtendStartDate, FdStartDate;
    [LastDay] public uint FdEndDate;
    public uint ChildEvent, AreaImage;
    public uint NoticeWebTarget;
    public ushort KeyNumber, KeySort, Priority;
    /// <summary>The number that the map shows for the area; 0 if it shows none.</summary>
    public byte FillNumber;
    public byte CaptionX, CaptionY;
    [Refers(typeof(Category))] public byte Category;
    [Refers(typeof(Cycle))] public byte Cycle;
    public byte FdRate;

    /// <summary>Whether the map shows a new area as closed, until the animation for its opening has ended. Not a column.</summary>
    public bool CloseForOpenEffect { get; set; }
}

[Flags]
public enum Flags : uint { FLAGS_DUMMY = 1, FLAGS_FRIEND_DUNGEON = 2, FLAGS_VIEW_AT_HOME = 4 }
