/*
 * Describes what a mission counts, how much of it is needed and what the player gets for it. The
 * field type selects the thing to count, and parameterCount is the number to reach. Missions
 * belong to a group and can name a parent in this same table. Several small values share a field
 * and are read through the accessors below.
 */
namespace Quorlane.Records.xd.MissionItem;

public enum Index { NONE, MAX = 960 }

/// <summary>What a mission counts: actions or, from <see cref="Characters"/> on, how much the player has of something.</summary>
public enum Type
{
    /// <summary>
    /// Rows store these members as numbers, counted from None = 0: Enter is 10 and Characters is
    /// 20. A new member before the end would shift the later ones and change what existing rows
    /// mean.
    /// </summary>
    None,
    // Actions outside of dungeons.
    Login, FriendRequest, FriendRoom, Lend, Profile, Present, Draw, FreeDraw, Craft,
    // Actions in dungeons.
    Enter, Clear, ThreeStars, Floor, Defeat, Boss, Skill, Eat, Rescue, Support,
    // Totals of the player, which include everything from before the mission began.
    Characters, Monsters, Level, Friends, MostFriends, GuildPoints, Lines,
}

/// <summary>A mission.</summary>
[PackedRow(0x555EC03B)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Text("info")] public uint explaId;
    [Text] public uint divuMessageId;
    [Column("tab"), Refers(typeof(MissionConst.TabTitle))] public uint tabTitle;
    [Column("group"), Refers(typeof(xd.MissionGroup.Index))] public uint groupIndex;
    public uint parentIndexAndSortKey;
    [Refers(typeof(dg.creature.Index))] public uint characterIndex;
    [Column("does"), Refers(typeof(Type))] public uint type;
    [Column("dungeon"), Refers(typeof(dg.dungeon.Index))] public uint parameter0;
    public uint parameter1;
    [Column("number")] public uint parameterCount;
    /// <summary>
    /// 0x00050002 means reward type 2 and a count of 5.
    /// </summary>
    public uint rewardTypeAndCount;
    [Column("gives", 1), Gift] public uint rewardIndex;
    /// <summary>
    /// 0x03010005 means level 5, daily, and bingo row 3.
    /// </summary>
    public uint rewardLevelAndDailyFlagAndBingoRow;
    [Refers(typeof(dg.skill.Index))] public uint rewardSkill;
    public uint dramaString;
    [Column("goes")] public uint chURL;

    [Bits(nameof(parentIndexAndSortKey), 0, 14), Column("parent"), Refers(typeof(Index))] public partial int GetParentIndex();
    [Bits(nameof(parentIndexAndSortKey), 16, 30)] public partial int GetSortKey();
    [Bits(nameof(rewardTypeAndCount), 0, 14), Column("gives"), Refers(typeof(dg.reward.RewardType))] public partial int GetRewardType();
    [Bits(nameof(rewardTypeAndCount), 16, 30), Column("gives", 2)] public partial int GetRewardCount();
    [Bits(nameof(rewardLevelAndDailyFlagAndBingoRow), 0, 14)] public partial int GetRewardLevel();
    [Bits(nameof(rewardLevelAndDailyFlagAndBingoRow), 16, 16)] public partial bool GetDailyFlag();
    [Bits(nameof(rewardLevelAndDailyFlagAndBingoRow), 24, 27), Column("row")] public partial int GetBingoRow();
}
