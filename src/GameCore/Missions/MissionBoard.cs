using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.Const;
using static Quorlane.Records.MissionConst;
using Deed = Quorlane.Records.xd.MissionItem.Type;
using Group = Quorlane.Records.xd.MissionGroup.DataInfo;
using Mission = Quorlane.Records.xd.MissionItem.DataInfo;

namespace Quorlane.GameCore.Missions;

/// <summary>All missions of a player, with their progress and rewards.</summary>
sealed class MissionBoard(Player player)
{
    const int HalfHours = 0xFF;

    static MasterTables Tables => MasterTables.Shared;

    PlayerMissions Kept => player.Missions;

    public static string CodeOf(Mission mission) => Tables.Of<Mission>().CodeOf(mission.index)!;
    public static Group GroupOf(Mission mission) => Tables.Row<Group>(mission.groupIndex)!;

    /// <summary>The missions that the player can see, in the order of their table.</summary>
    public IEnumerable<Mission> Open => Tables.Rows<Mission>().Where(mission => StateOf(mission) != null && !IsOwed(mission) && IsOfUse(mission));

    public IEnumerable<BingoCard> BingoCards => Open.Select(GroupOf).Distinct().Where(group => group.getCategory() == GroupCategory.Bingo)
        .Select(group => new BingoCard(Kept, group));

    public Mission? Find(int id) => Tables.Row<Mission>((uint)id) is { } mission && StateOf(mission) != null ? mission : null;
    public MissionState? StateOf(Mission mission) => Kept.States.GetValueOrDefault(CodeOf(mission));

    /// <summary>Returns whether the mission is achieved and its reward has not been taken yet.</summary>
    public bool IsDue(Mission mission) => StateOf(mission) is { AchievedAt: > 0, IsClosed: false };

    /// <summary>Returns the progress of a mission. An achieved mission keeps its full number, even if the player has fewer friends now, for example.</summary>
    public int PointsOf(Mission mission) => StateOf(mission) is { AchievedAt: > 0 } ? (int)mission.parameterCount
        : (int)Math.Clamp(Count(mission) - StateOf(mission)!.Start, 0, mission.parameterCount);

    /// <summary>
    /// Opens and ends missions by the date, and notes which missions are achieved. Rewards for a guild's common work are given at once, because the player
    /// cannot take them on any screen.
    /// </summary>
    public void Update(int now)
    {
        int last = Kept.Date;
        Kept.Date = now;
        foreach (var mission in Tables.Rows<Mission>()) Turn(mission, last);
        foreach (var mission in Tables.Rows<Mission>())
        {
            var group = GroupOf(mission);
            if (!IsOpen(mission, group)) continue;
            var state = StateOf(mission) ?? (Kept.States[CodeOf(mission)] = new() { Start = StartOf(mission, group), Since = SinceOf(group, now) });
            if (state.AchievedAt == 0 && PointsOf(mission) >= mission.parameterCount) state.AchievedAt = now;
            if (group.getCategory() == GroupCategory.GuildReward && Check(mission) == ResultCode.NoError) Give(mission);
        }
    }

    /// <summary>
    /// Restarts a mission if a new day or a new event has begun. The old progress is kept for the case that the clock was wrong: if the same day or event
    /// comes back, the mission continues as it was.
    /// </summary>
    /// <param name="last">The date of the last update.</param>
    void Turn(Mission mission, int last)
    {
        string code = CodeOf(mission);
        var group = GroupOf(mission);
        var old = StateOf(mission);
        int since = SinceOf(group, Kept.Date);
        bool isOpen = IsOpen(mission, group);
        if (old != null && (old.Since ??= SinceOf(group, last)) == since && isOpen) return;
        if (IsOwed(mission))
        {
            if (Check(mission) != ResultCode.NoError) return;
            Give(mission);
        }
        // The next event of the guild starts at 0 points, so forget what the server reported for the last event.
        if (Kept.States.Remove(code) && group.getCategory() == GroupCategory.GuildReward) Kept.Write(Deed.GuildPoints, 0);
        if (isOpen && Kept.Before.TryGetValue(code, out var before) && before.Since == since && Kept.Before.Remove(code)) Kept.States[code] = before;
        if (old is { Since: not 0 }) Kept.Before[code] = old;
    }

    /// <summary>Returns when the current or next day or event of a mission began or will begin; 0 for a mission without a time limit.</summary>
    static int SinceOf(Group group, int date) => group.getCategory() == GroupCategory.Daily ? date & ~HalfHours
        : group.endDate == 0 ? 0 : new Period(group.startDate, group.endDate).Next(date)?.Start ?? 0;

    /// <summary>Returns whether the player has earned a reward in a guild event that is over, but had no room for it yet.</summary>
    bool IsOwed(Mission mission) => GroupOf(mission) is var group && group.getCategory() == GroupCategory.GuildReward && !IsOpen(mission, group) && IsDue(mission);

    /// <summary>Returns whether the reward is useful to the player. Guild points are useless without a guild.</summary>
    bool IsOfUse(Mission mission) => player.Guild.IsMember || (dg.reward.RewardType)mission.GetRewardType() != dg.reward.RewardType.REWARD_TYPE_GUILD_POINT;

    bool IsOpen(Mission mission, Group group) =>
        (group.endDate == 0 || new Period(group.startDate, group.endDate).IsOn(Kept.Date))
        && (group.getCategory() != GroupCategory.Bingo || BingoCard.IsOpen(Kept, group))
        && (mission.GetParentIndex() == 0 || StateOf(Tables.Row<Mission>((uint)mission.GetParentIndex())!) is { IsClosed: true });

    /// <summary>
    /// Returns the count at which a new mission begins. Permanent missions begin at 0, so that earlier deeds count too. So do missions about what the player
    /// has, such as a number of friends. All others begin at the present count.
    /// </summary>
    int StartOf(Mission mission, Group group) => (Deed)mission.type >= Deed.Characters
        || group.getCategory() is GroupCategory.Performance or GroupCategory.Tutorial or GroupCategory.Episode ? 0 : Count(mission);

    int Count(Mission mission) => (Deed)mission.type switch
    {
        // Count either the different names in the book or the characters that the player has now. Two copies of a character have only one page in the book.
        // An awakened character has a page of its own, but the same name.
        Deed.Characters => Math.Max(FriendsAmong(player.Books.Characters.Keys).Distinct().Count(), FriendsAmong(player.Characters.Select(own => own.Code)).Count()),
        Deed.Monsters => player.Books.Monsters.Count,
        Deed.Level => (int)PlayerLevels.At(player.Purse.Experience).Index,
        Deed.Lines => new BingoCard(Kept, GroupOf(mission)).LinesComplete,
        var deed => Kept.Count(deed, Tables.Of<dg.dungeon.DataInfo>().CodeOf(mission.parameter0) ?? ""),
    };

    /// <summary>Returns the names of all characters in the list, except those that exist only to train others.</summary>
    static IEnumerable<string> FriendsAmong(IEnumerable<string> characters) =>
        characters.Select(GameTables.Shared.Species.Find).OfType<Species>().Where(one => one.Class != null).Select(one => one.Name);

    /// <summary>Returns when the mission ends; 0 if it has no time limit.</summary>
    public int EndOf(Mission mission)
    {
        var group = GroupOf(mission);
        if (group.getCategory() == GroupCategory.Daily) return Kept.Date & ~HalfHours | ABS_UTIL.LastSecond;
        return group.endDate == 0 ? 0 : new Period(group.startDate, group.endDate).Next(Kept.Date)?.End ?? 0;
    }

    public static Award? GiftOf(Mission mission) =>
        Gift.Of((dg.reward.RewardType)mission.GetRewardType(), mission.rewardIndex, mission.GetRewardCount(), mission.GetRewardLevel());

    /// <summary>Returns the reason why the player cannot take the reward now; NoError if there is none.</summary>
    public ResultCode Check(Mission mission)
    {
        if (StateOf(mission) is not { IsClosed: false } state) return ResultCode.MissionRewardError_Closed;
        if (state.AchievedAt == 0) return ResultCode.MissionRewardError_NotRiseYet;
        return Gift.LackOfRoom(player, GiftOf(mission) is { } gift ? [gift] : []) switch
        {
            Lack.Materials => ResultCode.MissionRewardError_HomeItemFull,
            Lack.Items => ResultCode.MissionRewardError_ItemWarehouseOver,
            Lack.Characters => ResultCode.MissionRewardError_PartyWarehouseOver,
            _ => ResultCode.NoError,
        };
    }

    public KorvoGiftRewardResult Give(Mission mission)
    {
        StateOf(mission)!.IsClosed = true;
        return Gift.Give(player, GiftOf(mission));
    }
}
