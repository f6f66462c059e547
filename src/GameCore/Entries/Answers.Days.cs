using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using Bonus = Quorlane.Records.xd.LoginBonus.DataInfo;
using Deed = Quorlane.Records.xd.MissionItem.Type;
using Notice = Quorlane.Records.xd.NoticeEvent.DataInfo;

namespace Quorlane.GameCore;

// Answers messages about the beginning of a day: the login, its bonus, and notices.
sealed partial class Answers
{
    /// <summary>The bits of a date that contain the time of day.</summary>
    const int TimeOfDay = 0xFF;

    int Today => core.Clock.Date & ~TimeOfDay;

    /// <summary>Counts a login of the player. Only the first login of a day counts.</summary>
    public int MissionProgress_Login(in Message message)
    {
        RenewMissions(date: message.Argument0);
        if (Player.Days.LastLogin == Today) return 0;
        Player.Days.LastLogin = Today;
        Player.Days.Logins++;
        bool givesFriendDungeonPoints = message.Argument1 != 0;
        if (givesFriendDungeonPoints) Player.Purse.FriendDungeonPoints += Tuning.IntOf(dg.probability.Index.FD_POINT_LOGIN);
        return CountDeed(Deed.Login);
    }

    public int ReadLoginCounter(in Message message) => Player.Days.Logins;

    /// <summary>Gives the player the bonus for the login, once a day. If there is no room for it, he can get it later on the same day.</summary>
    public int GiftLoginBonusGoods(in Message message)
    {
        var answer = new KorvoLoginBonusResult();
        if (Player.Days.LastBonus == Today) return message.Answer(answer);
        // Choose the bonus by the date, so that the player cannot try again for a better one.
        var bonus = Dice.For(seed: (ulong)Today, purpose: 0).Pick([.. Tables.Rows<Bonus>()], bonus => (int)bonus.weight);
        if (bonus == null) return message.Answer(answer);
        var gift = Gift.Of(dg.reward.RewardType.REWARD_TYPE_ITEM, bonus.itemIndex, (int)bonus.count, level: 1)!;
        if (Gift.LackOfRoom(Player, [gift]) != Lack.None) return message.Answer(answer);
        Player.Days.LastBonus = Today;
        Gift.Give(Player, gift);
        answer.view = (int)bonus.view;
        answer.count = (int)bonus.count;
        answer.itemIndex = bonus.itemIndex;
        return message.Answer(answer);
    }

    static string CodeOf(Notice notice) => Tables.Of<Notice>().CodeOf(notice.index)!;

    /// <summary>Lists the notices to show now, each at most once a day and only as often as its row allows.</summary>
    public int UpdateNoticeEvent(in Message message)
    {
        int dateOfClient = message.Argument0;
        core.Clock.Set(dateOfClient);
        var lastSeenDates = Player.Days.LastNotices;
        var seenCounts = Player.Days.Notices;
        var dueNotices = new List<KorvoNoticeEventResult>();
        foreach (var notice in Tables.Rows<Notice>())
        {
            if (new Period(notice.startDate, notice.endDate).CurrentOrNext(core.Clock.Date) is not { } period) continue;
            bool hasBegun = period.Start <= core.Clock.Date;
            if (!hasBegun) continue;
            string code = CodeOf(notice);
            int lastSeenDate = lastSeenDates.GetValueOrDefault(code);
            // Count anew in each period of the notice, and also if a wrong clock has left a date in the future.
            if (lastSeenDate < period.Start || lastSeenDate > Today) seenCounts.Remove(code);
            int timesSeen = seenCounts.GetValueOrDefault(code);
            int maxTimesShown = notice.GetCount();
            bool isDue = timesSeen < maxTimesShown && lastSeenDate != Today;
            if (isDue) dueNotices.Add(ResultFor(notice, period, timesSeen));
        }
        return message.AnswerList(dueNotices.Take(Const.ArrayLimit.NoticeEventIndex).ToArray());
    }

    static KorvoNoticeEventResult ResultFor(Notice notice, Period period, int timesSeen) => new()
    {
        index = (int)notice.index, date = (uint)period.Start, messageId = notice.messageId, explaId = notice.explaId,
        // Despite their names, bannerText and targetText hold ids.
        homeBannerId = notice.bannerText, targetId = notice.targetText, dialogIndex = (short)notice.GetDialogIndex(),
        type = (short)notice.GetDataType(), category = (short)notice.GetCategory(), priority = (short)notice.GetPriority(),
        // The client gets how often the player has seen the notice, and how often he can see it at most.
        count = (short)timesSeen, limitcount = (short)notice.GetCount(),
    };

    /// <summary>Notes that the player has seen a notice today.</summary>
    public int IncrementNoticeEvent(in Message message)
    {
        if (Tables.Row<Notice>((uint)message.Argument0) is not { } notice) return InvalidIndex;
        string code = CodeOf(notice);
        Player.Days.Notices[code] = Player.Days.Notices.GetValueOrDefault(code) + 1;
        Player.Days.LastNotices[code] = Today;
        return 0;
    }
}
