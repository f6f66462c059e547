using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.Const;
using static Quorlane.Records.MissionConst;
using Deed = Quorlane.Records.xd.MissionItem.Type;
using Group = Quorlane.Records.xd.MissionGroup.DataInfo;
using Mission = Quorlane.Records.xd.MissionItem.DataInfo;

namespace Quorlane.GameCore.Missions;

/// <summary>All missions as they stand for a player.</summary>
sealed class MissionBoard(Player player)
{
    const int HalfHours = 0xFF;

    static MasterTables Tables => MasterTables.Shared;

    PlayerMissions Kept => player.Missions;

    public static string CodeOf(Mission mission) => Tables.Of<Mission>().CodeOf(mission.index)!;
    public static Group GroupOf(Mission mission) => Tables.Row<Group>(mission.groupIndex)!;

    /// <summary>The missions that are open, in the order of their table.</summary>
    public IEnumerable<Mission> Open => Tables.Rows<Mission>().Where(mission => StateOf(mission) != null && !IsOwed(mission) && IsOfUse(mission));

    public IEnumerable<BingoCard> BingoCards => Open.Select(GroupOf).Distinct().Where(group => group.getCategory() == GroupCategory.Bingo)
        .Select(group => new BingoCard(Kept, group));

    public Mission? Find(int id) => Tables.Row<Mission>((uint)id) is { } mission && StateOf(mission) != null ? mission : null;
    public MissionState? StateOf(Mission mission) => Kept.States.GetValueOrDefault(CodeOf(mission));

    /// <summary>The reward waits to be taken.</summary>
    public bool IsDue(Mission mission) => StateOf(mission) is { AchievedAt: > 0, IsClosed: false };

    /// <summary>What was achieved once stays so, also when friends have left since.</summary>
    public int PointsOf(Mission mission) => StateOf(mission) is { AchievedAt: > 0 } ? (int)mission.parameterCount
        : (int)Math.Clamp(Count(mission) - StateOf(mission)!.Start, 0, mission.parameterCount);

    /// <summary>
    /// Opens and ends missions by the date, and notes which have been achieved. No screen hands out what a guild has earned together, so that it
    /// comes by itself.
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
    /// What comes each day or each year is new then. But a clock may have been wrong, and whoever comes back to a day or an event finds it as it was.
    /// </summary>
    /// <param name="last">When the player was here before.</param>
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
        // The next event of the guild begins with nothing, whatever the server told of the last one.
        if (Kept.States.Remove(code) && group.getCategory() == GroupCategory.GuildReward) Kept.Write(Deed.GuildPoints, 0);
        if (isOpen && Kept.Before.TryGetValue(code, out var before) && before.Since == since && Kept.Before.Remove(code)) Kept.States[code] = before;
        if (old is { Since: not 0 }) Kept.Before[code] = old;
    }

    /// <summary>When the day or the event began that is on, or when the next one will; 0 for what lasts.</summary>
    static int SinceOf(Group group, int date) => group.getCategory() == GroupCategory.Daily ? date & ~HalfHours
        : group.endDate == 0 ? 0 : new Period(group.startDate, group.endDate).Next(date)?.Start ?? 0;

    /// <summary>The guild's event is over, and the player has had no room yet for what it earned.</summary>
    bool IsOwed(Mission mission) => GroupOf(mission) is var group && group.getCategory() == GroupCategory.GuildReward && !IsOpen(mission, group) && IsDue(mission);

    /// <summary>Nobody without a guild works for its points.</summary>
    bool IsOfUse(Mission mission) => player.Guild.IsMember || (dg.reward.RewardType)mission.GetRewardType() != dg.reward.RewardType.REWARD_TYPE_GUILD_POINT;

    bool IsOpen(Mission mission, Group group) =>
        (group.endDate == 0 || new Period(group.startDate, group.endDate).IsOn(Kept.Date))
        && (group.getCategory() != GroupCategory.Bingo || BingoCard.IsOpen(Kept, group))
        && (mission.GetParentIndex() == 0 || StateOf(Tables.Row<Mission>((uint)mission.GetParentIndex())!) is { IsClosed: true });

    /// <summary>What lasts for ever also counts what was done before anybody asked for it.</summary>
    int StartOf(Mission mission, Group group) => (Deed)mission.type >= Deed.Characters
        || group.getCategory() is GroupCategory.Performance or GroupCategory.Tutorial or GroupCategory.Episode ? 0 : Count(mission);

    int Count(Mission mission) => (Deed)mission.type switch
    {
        // Twins are two friends and one page of the book. Those who have awakened have another page, and keep their name.
        Deed.Characters => Math.Max(FriendsAmong(player.Books.Characters.Keys).Distinct().Count(), FriendsAmong(player.Characters.Select(own => own.Code)).Count()),
        Deed.Monsters => player.Books.Monsters.Count,
        Deed.Level => (int)PlayerLevels.At(player.Purse.Experience).Index,
        Deed.Lines => new BingoCard(Kept, GroupOf(mission)).LinesComplete,
        var deed => Kept.Count(deed, Tables.Of<dg.dungeon.DataInfo>().CodeOf(mission.parameter0) ?? ""),
    };

    /// <summary>Their names, without those who are only there to make others stronger.</summary>
    static IEnumerable<string> FriendsAmong(IEnumerable<string> characters) =>
        characters.Select(GameTables.Shared.Species.Find).OfType<Species>().Where(one => one.Class != null).Select(one => one.Name);

    /// <summary>When the mission ends; 0 for never.</summary>
    public int EndOf(Mission mission)
    {
        var group = GroupOf(mission);
        if (group.getCategory() == GroupCategory.Daily) return Kept.Date & ~HalfHours | ABS_UTIL.LastSecond;
        return group.endDate == 0 ? 0 : new Period(group.startDate, group.endDate).Next(Kept.Date)?.End ?? 0;
    }

    public static Award? GiftOf(Mission mission) =>
        Gift.Of((dg.reward.RewardType)mission.GetRewardType(), mission.rewardIndex, mission.GetRewardCount(), mission.GetRewardLevel());

    /// <summary>What keeps the player from taking the reward.</summary>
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
