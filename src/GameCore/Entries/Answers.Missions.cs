using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.GameCore.Missions;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MissionConst;
using Deed = Quorlane.Records.xd.MissionItem.Type;
using Mission = Quorlane.Records.xd.MissionItem.DataInfo;

namespace Quorlane.GameCore;

// Answers messages about missions, bingo cards and rewards. The client's id for a mission is the key of the mission's row.
sealed partial class Answers
{
    /// <summary>The greatest number of missions in one answer. More do not fit into the buffer that client and core share.</summary>
    const int MaxMissions = 2340;

    /// <summary>The categories of missions that each list of the client shows.</summary>
    static readonly Dictionary<int, GroupCategory[]> categoriesOfList = new()
    {
        [ReadMissionStateMode.Normal] = [GroupCategory.Daily, GroupCategory.Performance, GroupCategory.Event, GroupCategory.Tutorial],
        [ReadMissionStateMode.Guild] = [GroupCategory.Guild],
        [ReadMissionStateMode.GuildReward] = [GroupCategory.GuildReward],
        [ReadMissionStateMode.Episode] = [GroupCategory.Episode],
        [ReadMissionStateMode.Bingo] = [GroupCategory.Bingo],
    };

    MissionBoard Board => field ??= new(Player);

    /// <param name="list">One of <see cref="ReadMissionStateMode"/>.</param>
    IEnumerable<Mission> MissionsOf(int list)
    {
        if (!categoriesOfList.TryGetValue(list, out var categories)) return [];
        return Board.Open.Where(mission => categories.Contains(MissionBoard.GroupOf(mission).getCategory()));
    }

    /// <summary>Opens and ends missions by the date. If the date is 0, the core's own clock decides.</summary>
    void RenewMissions(int date = 0)
    {
        core.Clock.Set(date);
        Board.Update(core.Clock.Date);
    }

    public int UpdateMissionState(in Message message)
    {
        RenewMissions(message.Read<KorvoMissionDateParameter>().datetime);
        return 0;
    }

    /// <summary>Answers with the open missions of the list in Argument0. If Argument2 is not 0, answers only with the mission that has this id.</summary>
    public int ReadMissionState(in Message message)
    {
        int wantedId = message.Argument2;
        RenewMissions(date: message.Argument1);
        var missions = MissionsOf(list: message.Argument0).Where(mission => wantedId == 0 || mission.index == wantedId);
        return message.AnswerList([.. missions.Take(MaxMissions).Select(StateOf)]);
    }

    KorvoMissionStateParameter StateOf(Mission mission)
    {
        var state = Board.StateOf(mission)!;
        var group = MissionBoard.GroupOf(mission);
        // In the client's record, "hit" means that the mission is achieved, and "closed" that the player has taken its reward.
        var record = new KorvoMissionStateParameter
        {
            xid = mission.index,
            index = mission.index,
            group = mission.groupIndex,
            groupCategory = (byte)group.getCategory(),
            season = (uint)group.GetSeasonIndex(),
            nowPoint = Board.PointsOf(mission),
            goalPoint = (int)mission.parameterCount,
            limitDateTime = Board.EndOf(mission),
            hitFlag = (byte)(state.AchievedAt > 0 ? 1 : 0),
            hitDateTime = state.AchievedAt,
            closedFlag = (byte)(state.IsClosed ? 1 : 0),
            newIconFlag = (byte)(state.IsSeen ? 0 : 1),
            dailyFlag = (byte)(group.getCategory() == GroupCategory.Daily ? 1 : 0),
            tabTitle = (byte)mission.tabTitle,
            characterIndex = mission.characterIndex,
            // parameter0 is the dungeon in which the player must achieve the mission; 0 for any dungeon.
            characterDungeon = mission.parameter0,
            // The scene that the mission opens, its web page, and the text that appears when the mission is achieved.
            dramaAsciiTextId = mission.dramaString,
            chURLAsciiTextId = mission.chURL,
            divuMessageId = mission.divuMessageId,
        };
        KorvoV8.SetStringToKorvoCharArray(TextOf(mission.messageId), record.caption);
        return record;
    }

    string TextOf(uint text) => core.Texts.Text(MessageChannel.DatabaseMissionItemString, text);

    public int ReadMissionStateString(in Message message)
    {
        var answer = new KorvoMissionStateString();
        if (Tables.Row<Mission>((uint)message.Argument0) is not { } mission) return message.Answer(answer);
        answer.index = mission.index;
        answer.xid = mission.index;
        KorvoV8.SetStringToKorvoCharArray(TextOf(mission.messageId), answer.caption);
        KorvoV8.SetStringToKorvoCharArray(TextOf(mission.explaId), answer.expla);
        // The text "divu" appears when the mission is achieved.
        KorvoV8.SetStringToKorvoCharArray(TextOf(mission.divuMessageId), answer.divu);
        return message.Answer(answer);
    }

    public int ReadMissionStateLite(in Message message)
    {
        var missions = MissionsOf(list: message.Argument0).Where(mission => Board.StateOf(mission) is { IsClosed: false }).ToArray();
        var newMissions = missions.Where(mission => Board.StateOf(mission) is { IsSeen: false }).ToArray();
        // The client's word "hit" means that the mission is achieved, and its reward is waiting.
        return message.Answer(new KorvoMissionStateLite
        {
            itemCount = (short)missions.Length, hitCount = (short)missions.Count(Board.IsRewardDue),
            newItemCount = (short)newMissions.Length, newHitCount = (short)newMissions.Count(Board.IsRewardDue),
        });
    }

    /// <summary>Counts the rewards that the player can take now. Leaves out missions that no screen lists.</summary>
    public int ReadMissionStateAttentionNumber(in Message message)
    {
        RenewMissions(date: message.Argument0);
        var rewardable = Board.Open.Where(Board.IsRewardDue).ToLookup(mission => MissionBoard.GroupOf(mission).getCategory());
        var bingo = rewardable[GroupCategory.Bingo];
        GroupCategory[] listedCategories = [GroupCategory.Daily, GroupCategory.Performance, GroupCategory.Event, GroupCategory.Tutorial, GroupCategory.Guild];
        return message.Answer(new KorvoMissionAttentionNumberResult
        {
            missionCount = listedCategories.Sum(category => rewardable[category].Count()),
            bingoCount = bingo.Count(), bingoLineCount = bingo.Count(AsksForLines),
        });

        // Returns whether the player achieves the mission by completing lines on the bingo card.
        static bool AsksForLines(Mission mission) => (Deed)mission.type == Deed.Lines;
    }

    public int ClearMissionStateNewIconFlag(in Message message)
    {
        if (Board.Find(message.Argument0) is { } mission) Board.StateOf(mission)!.IsSeen = true;
        return 0;
    }

    public int ReadMissionRewardEx(in Message message) => Tables.Row<Mission>((uint)message.Argument0) is { } mission
        ? AnswerReward(message, (byte)mission.GetRewardType(), mission.rewardIndex, mission.GetRewardCount(), mission.GetRewardLevel())
        : message.Answer(new KorvoRewardParameter());

    /// <summary>Answers with the reward that the player would get for a mission.</summary>
    public int ReadMissionRewardStateByXID(in Message message) => Tables.Row<Mission>((uint)message.Argument0) is { } mission
        ? message.Answer(Gift.Describe(Player, MissionBoard.GiftOf(mission)))
        : message.Answer(new KorvoGiftRewardResult { nothingGift = 1 });

    /// <summary>Answers with a list of the rewards that the player can take now, because he has achieved their missions.</summary>
    public int ReadMissionRewardState(in Message message) =>
        message.AnswerList([.. Board.Open.Where(Board.IsRewardDue).Select(mission => Gift.Describe(Player, MissionBoard.GiftOf(mission)))]);

    public int CheckMissionReward(in Message message) => (int)CheckMissionReward(id: message.Argument0, date: message.Argument1);

    /// <summary>Returns NoError if the player can take the reward of a mission, and otherwise the reason why he cannot.</summary>
    Const.ResultCode CheckMissionReward(int id, int date)
    {
        RenewMissions(date);
        if (Tables.Row<Mission>((uint)id) is not { } mission) return Const.ResultCode.MissionRewardError_InvalidXID;
        return Board.Check(mission);
    }

    public int GiftMissionReward(in Message message)
    {
        int missionId = message.Argument0;
        var result = CheckMissionReward(missionId, message.Read<KorvoMissionDateParameter>().datetime);
        bool canTake = result == Const.ResultCode.NoError;
        message.Answer(canTake ? Board.Give(Board.Find(missionId)!) : new KorvoGiftRewardResult { nothingGift = 1 });
        return (int)result;
    }

    // Bingo cards. Their missions are read and rewarded like all others.

    public int ReadMissionBingoState(in Message message)
    {
        RenewMissions();
        return message.AnswerList([.. Board.BingoCards.Take(Const.ArrayLimit.MissionBingoState).Select(card => card.Read())]);
    }

    public int WriteMarkMissionBingoState(in Message message)
    {
        FindCard(message.Argument0)?.SaveSeenLines(message.Read<KorvoMarkMissionBingoState>().hitLineState);
        return 0;
    }

    /// <summary>If the player has taken all rewards of a bingo card, removes the card and opens the next one.</summary>
    public int StepMissionBingo(in Message message)
    {
        FindCard(message.Argument0)?.OpenNextIfDone();
        RenewMissions(date: message.Argument1);
        return 0;
    }

    BingoCard? FindCard(int group) => Board.BingoCards.FirstOrDefault(card => card.Index == group);

    public int GiftRewardByIndex(in Message message)
    {
        var reward = Tables.Row<dg.reward.DataInfo>((uint)message.Argument0) ?? new();
        var gift = Gift.Of((dg.reward.RewardType)reward.RewardType, reward.Data, reward.Count, reward.Level);
        message.Answer(Gift.Give(Player, gift));
        return gift == null ? InvalidIndex : 0;
    }

    /// <summary>First removes the gift with the value in Argument1, if there is one. Then answers with the remaining gifts of the same type.</summary>
    public int ReadAndClearBrennikGiftItem(in Message message)
    {
        var type = (BrennikGift.Type)message.Argument0;
        uint valueOfGivenGift = (uint)message.Argument1;
        Player.Purse.Gifts.Remove(new(type, valueOfGivenGift));
        var waiting = Player.Purse.Gifts.Where(gift => gift.Type == type).Take(Const.GameData.BrennikGiftItemMax);
        return message.AnswerList([.. waiting.Select(gift => new KorvoBrennikGiftItem { value = gift.Value, type = (byte)gift.Type })]);
    }

    // The client reports these deeds, because they happen outside the core.

    public int MissionProgress_FriendApply(in Message message) => CountDeed(Deed.FriendRequest);
    public int MissionProgress_GuestApply(in Message message) => CountDeed(Deed.Lend);
    public int MissionProgress_FriendCount(in Message message) => CountDeed(Deed.FriendRoom);
    public int MissionProgress_ProfileApply(in Message message) => CountDeed(Deed.Profile);
    public int MissionProgress_PresentBox(in Message message) => CountDeed(Deed.Present);
    public int MissionProgress_FreeGacha(in Message message) => CountDeed(Deed.FreeDraw);
    public int MissionProgress_Gacha(in Message message) => CountDeed(Deed.Draw, message.Argument0 == (int)Const.GachaMode.Eleven ? 10 : 1);
    public int MissionProgress_AddChosenGuestCounter(in Message message) => CountDeed(Deed.Support, message.Argument0);

    public int MissionProgress_AddDungeonChosenGuestCounter(in Message message) =>
        ClientKeys.StoryCodeOf(message.Argument0) is { } dungeon ? CountDeed(Deed.Support, count: message.Argument1, dungeon) : InvalidIndex;

    public int MissionProgress_WriteFriendCount(in Message message) => SetDeedCount(Deed.Friends, message.Argument0);
    public int MissionProgress_WriteMaxFriendCount(in Message message) => SetDeedCount(Deed.MostFriends, message.Argument0);

    int CountDeed(Deed deed, int count = 1, string dungeon = "")
    {
        Player.Missions.Note(deed, Math.Max(0, count), dungeon);
        return 0;
    }

    int SetDeedCount(Deed state, int count)
    {
        Player.Missions.Write(state, count);
        return 0;
    }
}
