using Quorlane.GameCore.Growth;
using static Quorlane.Records.KorvoConst;
using Reward = Quorlane.GameCore.Rules.Reward;

namespace Quorlane.GameCore;

// Missions, and whatever is given to the player. The state of a mission is known by the mission's own key.
sealed partial class Answers
{
    const int HalfHours = 0xFF;
    const byte MagicGift = 1;

    static string CodeOf(xd.MissionItem.DataInfo mission) => Tables.Of<xd.MissionItem.DataInfo>().CodeOf(mission.index)!;
    static string CodeOfCreature(uint key) => Tables.Of<dg.creature.DataInfo>().CodeOf(key)!;

    int PointsOf(xd.MissionItem.DataInfo mission) => Tables.Words[mission.type] switch
    {
        "friends" => Player.Books.Characters.Count,
        "monsters" => Player.Books.Monsters.Count,
        "clear" when mission.parameter0 != 0 => RecordOf(DungeonOf((int)mission.parameter0)!)?.Clears ?? 0,
        var deed => Player.Missions.Count(deed, mission.GetDailyFlag()),
    };

    bool IsAchieved(xd.MissionItem.DataInfo mission) => PointsOf(mission) >= mission.parameterCount;
    bool IsRewarded(xd.MissionItem.DataInfo mission) => Player.Missions.Rewarded.Contains(CodeOf(mission));

    /// <summary>Days change with the date of the server.</summary>
    public int UpdateMissionState(in Message message)
    {
        Player.Missions.Renew(message.Read<KorvoMissionDateParameter>().datetime & ~HalfHours,
            Tables.Rows<xd.MissionItem.DataInfo>().Where(mission => mission.GetDailyFlag()).Select(CodeOf));
        return 0;
    }

    public int MissionProgress_Login(in Message message)
    {
        Player.Missions.Note("login");
        return 0;
    }

    /// <summary>Only missions for everybody are there yet: none of guilds, episodes or bingo cards.</summary>
    static IEnumerable<xd.MissionItem.DataInfo> MissionsOf(int mode) => mode == ReadMissionStateMode.Normal ? Tables.Rows<xd.MissionItem.DataInfo>() : [];

    public int ReadMissionState(in Message message)
    {
        int now = message.P1;
        return message.AnswerList([.. MissionsOf(message.P0).Select(mission =>
        {
            var group = Tables.Row<xd.MissionGroup.DataInfo>(mission.groupIndex)!;
            var state = new KorvoMissionStateParameter
            {
                xid = mission.index, index = mission.index, group = mission.groupIndex, groupCategory = (byte)group.getCategory(),
                tabTitle = (byte)mission.tabTitle, limitDateTime = (int)group.endDate,
                nowPoint = (int)Math.Min(PointsOf(mission), mission.parameterCount), goalPoint = (int)mission.parameterCount,
                hitFlag = (byte)(IsAchieved(mission) ? 1 : 0), hitDateTime = IsAchieved(mission) ? now : 0,
                closedFlag = (byte)(IsRewarded(mission) ? 1 : 0), dailyFlag = (byte)(mission.GetDailyFlag() ? 1 : 0),
                newIconFlag = (byte)(Player.Missions.Seen.Contains(CodeOf(mission)) ? 0 : 1),
            };
            KorvoV8.SetStringToKorvoCharArray(core.Texts.Text(MessageChannel.DatabaseMissionItemString, mission.messageId), state.caption);
            return state;
        })]);
    }

    public int ReadMissionStateString(in Message message)
    {
        var answer = new KorvoMissionStateString();
        if (Tables.Row<xd.MissionItem.DataInfo>((uint)message.P0) is not { } mission) return message.Answer(answer);
        (answer.index, answer.xid) = (mission.index, mission.index);
        KorvoV8.SetStringToKorvoCharArray(core.Texts.Text(MessageChannel.DatabaseMissionItemString, mission.messageId), answer.caption);
        KorvoV8.SetStringToKorvoCharArray(core.Texts.Text(MessageChannel.DatabaseMissionItemString, mission.explaId), answer.expla);
        return message.Answer(answer);
    }

    public int ReadMissionStateLite(in Message message)
    {
        var missions = MissionsOf(message.P0).Where(mission => !IsRewarded(mission)).ToArray();
        var news = missions.Where(mission => !Player.Missions.Seen.Contains(CodeOf(mission))).ToArray();
        return message.Answer(new KorvoMissionStateLite
        {
            itemCount = (short)missions.Length, hitCount = (short)missions.Count(IsAchieved),
            newItemCount = (short)news.Length, newHitCount = (short)news.Count(IsAchieved),
        });
    }

    /// <summary>Counts rewards that wait to be taken.</summary>
    public int ReadMissionStateAttentionNumber(in Message message) => message.Answer(new KorvoMissionAttentionNumberResult
    {
        missionCount = Tables.Rows<xd.MissionItem.DataInfo>().Count(mission => IsAchieved(mission) && !IsRewarded(mission)),
    });

    public int ClearMissionStateNewIconFlag(in Message message)
    {
        if (Tables.Row<xd.MissionItem.DataInfo>((uint)message.P0) is { } mission) Player.Missions.Seen.Add(CodeOf(mission));
        return 0;
    }

    public int ReadMissionRewardEx(in Message message) => Tables.Row<xd.MissionItem.DataInfo>((uint)message.P0) is { } mission
        ? AnswerReward(message, (byte)mission.GetRewardType(), mission.rewardIndex, mission.GetRewardCount(), mission.GetRewardLevel())
        : message.Answer(new KorvoRewardParameter());

    public int CheckMissionReward(in Message message)
    {
        if (Tables.Row<xd.MissionItem.DataInfo>((uint)message.P0) is not { } mission) return (int)Const.ResultCode.MissionRewardError_InvalidXID;
        if (IsRewarded(mission)) return (int)Const.ResultCode.MissionRewardError_Closed;
        return (int)(IsAchieved(mission) ? HindranceOf(mission) : Const.ResultCode.MissionRewardError_NotRiseYet);
    }

    static Reward? GiftOf(xd.MissionItem.DataInfo mission) =>
        Gift.Of((dg.reward.RewardType)mission.GetRewardType(), mission.rewardIndex, mission.GetRewardCount(), mission.GetRewardLevel());

    Const.ResultCode HindranceOf(xd.MissionItem.DataInfo mission) => Gift.LackOfRoom(Player, GiftOf(mission) is { } gift ? [gift] : []) switch
    {
        Lack.Materials => Const.ResultCode.MissionRewardError_HomeItemFull,
        Lack.Items => Const.ResultCode.MissionRewardError_ItemWarehouseOver,
        Lack.Characters => Const.ResultCode.MissionRewardError_PartyWarehouseOver,
        _ => Const.ResultCode.NoError,
    };

    public int GiftMissionReward(in Message message)
    {
        int hindrance = CheckMissionReward(message);
        var given = new KorvoGiftRewardResult { nothingGift = 1 };
        if (hindrance == 0)
        {
            var mission = Tables.Row<xd.MissionItem.DataInfo>((uint)message.P0)!;
            Player.Missions.Rewarded.Add(CodeOf(mission));
            given = Gift.Give(Player, GiftOf(mission));
        }
        message.Answer(given);
        return hindrance;
    }

    public int GiftRewardByIndex(in Message message)
    {
        var reward = Tables.Row<dg.reward.DataInfo>((uint)message.P0) ?? new();
        return message.Answer(Gift.Give(Player, Gift.Of((dg.reward.RewardType)reward.RewardType, reward.Data, reward.Count, reward.Level)));
    }

    /// <summary>Premium currency is the server's business. The client takes it there.</summary>
    public int ReadAndClearBrennikGiftItem(in Message message)
    {
        if (message.P0 != MagicGift || Player.Purse.Jewels == 0) return message.AnswerList<KorvoBrennikGiftItem>([]);
        var gift = new KorvoBrennikGiftItem { value = (uint)Player.Purse.Jewels, type = MagicGift };
        Player.Purse.Jewels = 0;
        return message.AnswerList([gift]);
    }
}
