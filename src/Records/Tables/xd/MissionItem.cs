namespace Quorlane.Records.xd.MissionItem;

public enum Index { NONE, MAX = 960 }

/// <summary>What a mission counts: deeds, or how much there is of something.</summary>
public enum Type
{
    None,
    // Away from dungeons.
    Login, FriendRequest, FriendRoom, Lend, Profile, Present, Draw, FreeDraw, Craft,
    // In dungeons.
    Enter, Clear, ThreeStars, Floor, Defeat, Boss, Skill, Eat, Rescue, Support,
    // What there is, whenever it came about.
    Characters, Monsters, Level, Friends, MostFriends, GuildPoints, Lines,
}

/// <summary>A mission.</summary>
[PackedRow(0x555EC03B)]
public sealed partial class DataInfo
{
    public uint messageId, explaId, divuMessageId;
    public uint tabTitle;
    public uint groupIndex, parentIndexAndSortKey;
    public uint characterIndex;
    public uint type, parameter0, parameter1, parameterCount;
    public uint rewardTypeAndCount, rewardIndex, rewardLevelAndDailyFlagAndBingoRow, rewardSkill;
    public uint dramaString, chURL;

    [Bits(nameof(parentIndexAndSortKey), 0, 14)] public partial int GetParentIndex();
    [Bits(nameof(parentIndexAndSortKey), 16, 30)] public partial int GetSortKey();
    [Bits(nameof(rewardTypeAndCount), 0, 14)] public partial int GetRewardType();
    [Bits(nameof(rewardTypeAndCount), 16, 30)] public partial int GetRewardCount();
    [Bits(nameof(rewardLevelAndDailyFlagAndBingoRow), 0, 14)] public partial int GetRewardLevel();
    [Bits(nameof(rewardLevelAndDailyFlagAndBingoRow), 16, 16)] public partial bool GetDailyFlag();
    [Bits(nameof(rewardLevelAndDailyFlagAndBingoRow), 24, 27)] public partial int GetBingoRow();
}
