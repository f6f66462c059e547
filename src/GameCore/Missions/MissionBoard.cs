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
    /// <summary>The bits of a packed date that contain the time of day.</summary>
    const int TimeOfDay = 0xFF;

    static MasterTables Tables => MasterTables.Shared;

    PlayerMissions Saved => player.Missions;

    public static string CodeOf(Mission mission) => Tables.Of<Mission>().CodeOf(mission.index)!;
    public static Group GroupOf(Mission mission) => Tables.Row<Group>(mission.groupIndex)!;

    /// <summary>The missions that the player can see, in the order of their table.</summary>
    public IEnumerable<Mission> Open => Tables.Rows<Mission>().Where(mission => StateOf(mission) != null && !IsUnpaidGuildReward(mission) && IsRewardUseful(mission));

    public IEnumerable<BingoCard> BingoCards => Open.Select(GroupOf).Distinct().Where(group => group.getCategory() == GroupCategory.Bingo)
        .Select(group => new BingoCard(Saved, group));

    public Mission? Find(int id) => Tables.Row<Mission>((uint)id) is { } mission && StateOf(mission) != null ? mission : null;
    public MissionState? StateOf(Mission mission) => Saved.States.GetValueOrDefault(CodeOf(mission));

    /// <summary>Returns whether the mission is achieved and its reward has not been taken yet.</summary>
    public bool IsRewardDue(Mission mission) => StateOf(mission) is { AchievedAt: > 0, IsClosed: false };

    /// <summary>Returns the progress of a mission. An achieved one keeps its full count, even if the player's count has fallen.</summary>
    public int PointsOf(Mission mission)
    {
        var state = StateOf(mission)!;
        if (state.AchievedAt > 0) return (int)mission.parameterCount;
        return (int)Math.Clamp(Count(mission) - state.Start, 0, mission.parameterCount);
    }

    /// <summary>Opens and ends missions by the date, notes which are achieved, and gives the rewards for a guild's common work.</summary>
    public void Update(int now)
    {
        int lastUpdate = Saved.Date;
        Saved.Date = now;
        foreach (var mission in Tables.Rows<Mission>()) RestartInNewPeriod(mission, lastUpdate);
        foreach (var mission in Tables.Rows<Mission>())
        {
            var group = GroupOf(mission);
            if (!IsOpen(mission, group)) continue;
            if (StateOf(mission) == null) Begin(mission, group, now);
            var state = StateOf(mission)!;
            if (state.AchievedAt == 0 && PointsOf(mission) >= mission.parameterCount) state.AchievedAt = now;
            // Give the player his rewards for the guild's work at once, because he cannot take them on any screen.
            if (group.getCategory() == GroupCategory.GuildReward && CanTakeReward(mission)) Give(mission);
        }
    }

    void Begin(Mission mission, Group group, int now)
    {
        // Store the player's count at the start. For most missions, only what he does from now on is progress.
        Saved.States[CodeOf(mission)] = new() { Start = StartOf(mission, group), Since = PeriodStartOf(group, now) };
    }

    bool CanTakeReward(Mission mission) => Check(mission) == ResultCode.NoError;

    /// <summary>Restarts a mission on a new day or event. Keeps the old progress, in case a wrong clock is corrected.</summary>
    /// <param name="lastUpdate">The date of the last update.</param>
    void RestartInNewPeriod(Mission mission, int lastUpdate)
    {
        string code = CodeOf(mission);
        var group = GroupOf(mission);
        var oldState = StateOf(mission);
        int periodStart = PeriodStartOf(group, Saved.Date);
        bool isOpen = IsOpen(mission, group);
        // Since is the start of the mission's period. Older saved games do not contain it, so find it from the date of the last update.
        if (oldState != null) oldState.Since ??= PeriodStartOf(group, lastUpdate);
        bool isSamePeriod = oldState?.Since == periodStart;
        if (isSamePeriod && isOpen) return;
        // First give the player the reward for his guild's work in the old period. If he has no room for it, the old period only ends at a later update.
        bool isRewardSettled = PayGuildReward(mission);
        if (!isRewardSettled) return;
        EndOldPeriod(code, group);
        // A wrong clock can make a period begin twice. So restore what the player has already done in the new period, and keep the old progress.
        // Restore first, because only one earlier period is kept for each mission.
        if (isOpen) RestoreProgress(code, periodStart);
        if (oldState != null) KeepProgress(code, oldState);
    }

    /// <summary>Keeps the progress of a period that is over, because the period can begin again if a wrong clock is corrected.</summary>
    void KeepProgress(string code, MissionState oldState)
    {
        // Since is the start of the period; 0 for missions without a time limit.
        bool hadTimeLimit = oldState.Since != 0;
        if (hadTimeLimit) ProgressInEarlierPeriods[code] = oldState;
    }

    /// <summary>Gives the player a reward that he has earned with his guild. Returns false if his warehouse is too full for it.</summary>
    bool PayGuildReward(Mission mission)
    {
        if (!IsUnpaidGuildReward(mission)) return true;
        if (!CanTakeReward(mission)) return false;
        Give(mission);
        return true;
    }

    Dictionary<string, MissionState> ProgressInEarlierPeriods => Saved.Before;

    void EndOldPeriod(string code, Group group)
    {
        bool wasOpen = Saved.States.Remove(code);
        // The next event of the guild starts at 0 points, so forget what the server reported for the last event.
        if (wasOpen && group.getCategory() == GroupCategory.GuildReward) Saved.Write(Deed.GuildPoints, 0);
    }

    /// <summary>Restores the progress that the player has already made in this period. A period can begin twice if the clock was wrong.</summary>
    void RestoreProgress(string code, int periodStart)
    {
        if (ProgressInEarlierPeriods.GetValueOrDefault(code) is not { } earlier || earlier.Since != periodStart) return;
        ProgressInEarlierPeriods.Remove(code);
        Saved.States[code] = earlier;
    }

    /// <summary>Returns the start of the day for a daily mission, or else of the current or next event; 0 if there is none.</summary>
    static int PeriodStartOf(Group group, int date)
    {
        if (group.getCategory() == GroupCategory.Daily) return date & ~TimeOfDay;
        return group.endDate == 0 ? 0 : new Period(group.startDate, group.endDate).CurrentOrNext(date)?.Start ?? 0;
    }

    /// <summary>Returns whether the player has earned a reward in a guild event that is over, but had no room for it yet.</summary>
    bool IsUnpaidGuildReward(Mission mission)
    {
        var group = GroupOf(mission);
        return group.getCategory() == GroupCategory.GuildReward && !IsOpen(mission, group) && IsRewardDue(mission);
    }

    /// <summary>Returns whether the reward is useful to the player. Guild points are useless without a guild.</summary>
    bool IsRewardUseful(Mission mission) => player.Guild.IsMember || (dg.reward.RewardType)mission.GetRewardType() != dg.reward.RewardType.REWARD_TYPE_GUILD_POINT;

    /// <summary>Returns whether the mission is open by its date, its bingo card and the mission before it.</summary>
    bool IsOpen(Mission mission, Group group)
    {
        bool isInPeriod = group.endDate == 0 || new Period(group.startDate, group.endDate).Includes(Saved.Date);
        if (!isInPeriod) return false;
        if (group.getCategory() == GroupCategory.Bingo && !BingoCard.IsOpen(Saved, group)) return false;
        if (mission.GetParentIndex() == 0) return true;
        var parent = Tables.Row<Mission>((uint)mission.GetParentIndex())!;
        // Return whether the player has taken the reward of the parent mission. Only then does this mission open.
        return StateOf(parent) is { IsClosed: true };
    }

    /// <summary>Returns how often the player had already done the deed when the mission began. 0 if the mission also counts earlier deeds.</summary>
    int StartOf(Mission mission, Group group)
    {
        bool isAboutPossessions = (Deed)mission.type >= Deed.Characters;
        bool isPermanent = group.getCategory() is GroupCategory.Performance or GroupCategory.Tutorial or GroupCategory.Episode;
        return isAboutPossessions || isPermanent ? 0 : Count(mission);
    }

    /// <summary>Returns how often the player has done the mission's deed or, for some missions, how much he has of something.</summary>
    int Count(Mission mission) => (Deed)mission.type switch
    {
        Deed.Characters => CountCharacters(),
        Deed.Monsters => player.Books.Monsters.Count,
        Deed.Level => (int)PlayerLevels.At(player.Purse.Experience).Index,
        Deed.Lines => new BingoCard(Saved, GroupOf(mission)).LinesComplete,
        var deed => CountDeed(deed, mission),
    };

    int CountDeed(Deed deed, Mission mission)
    {
        // Find the dungeon in which the deed must be done. If the mission names no dungeon, the deed counts everywhere.
        string? dungeon = Tables.Of<dg.dungeon.DataInfo>().CodeOf(mission.parameter0);
        return Saved.Count(deed, dungeon ?? "");
    }

    /// <summary>Returns the number of characters in the player's book or the number that he owns now, whichever is greater.</summary>
    int CountCharacters()
    {
        int namesInBook = NamesOf(player.Books.Characters.Keys).Distinct().Count();
        int ownCharacters = NamesOf(player.Characters.Select(character => character.Code)).Count();
        return Math.Max(namesInBook, ownCharacters);
    }

    /// <summary>Returns the names of all characters in the list, except those that exist only to train others.</summary>
    static IEnumerable<string> NamesOf(IEnumerable<string> characters) =>
        characters.Select(GameTables.Shared.Species.Find).OfType<Species>().Where(species => species.Class != null).Select(species => species.Name);

    /// <summary>Returns when the mission ends; 0 if it has no time limit.</summary>
    public int EndOf(Mission mission)
    {
        var group = GroupOf(mission);
        if (group.getCategory() == GroupCategory.Daily) return Saved.Date & ~TimeOfDay | ABS_UTIL.EndOfDay;
        return group.endDate == 0 ? 0 : new Period(group.startDate, group.endDate).CurrentOrNext(Saved.Date)?.End ?? 0;
    }

    public static Award? GiftOf(Mission mission) =>
        Gift.Of((dg.reward.RewardType)mission.GetRewardType(), mission.rewardIndex, mission.GetRewardCount(), mission.GetRewardLevel());

    /// <summary>Returns the reason why the player cannot take the reward now; NoError if there is none.</summary>
    public ResultCode Check(Mission mission)
    {
        if (StateOf(mission) is not { IsClosed: false } state) return ResultCode.MissionRewardError_Closed;
        if (state.AchievedAt == 0) return ResultCode.MissionRewardError_NotRiseYet;
        var gift = GiftOf(mission);
        return Gift.LackOfRoom(player, gifts: gift == null ? [] : [gift]) switch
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
