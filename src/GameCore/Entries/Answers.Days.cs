using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using Bonus = Quorlane.Records.xd.LoginBonus.DataInfo;
using Deed = Quorlane.Records.xd.MissionItem.Type;
using Notice = Quorlane.Records.xd.NoticeEvent.DataInfo;

namespace Quorlane.GameCore;

// What comes with a new day: the login, its bonus, and news.
sealed partial class Answers
{
    const int HalfHours = 0xFF;

    int Today => core.Clock.Date & ~HalfHours;

    /// <summary>Only the first login of a day counts.</summary>
    public int MissionProgress_Login(in Message message)
    {
        RenewMissions(message.P0);
        if (Player.Days.LastLogin == Today) return 0;
        Player.Days.LastLogin = Today;
        Player.Days.Logins++;
        if (message.P1 != 0) Player.Purse.FriendDungeonPoints += Tuning.Find(dg.probability.Index.FD_POINT_LOGIN);
        return Note(Deed.Login);
    }

    public int ReadLoginCounter(in Message message) => Player.Days.Logins;

    /// <summary>Gives something once a day. What there is no room for waits.</summary>
    public int GiftLoginBonusGoods(in Message message)
    {
        var answer = new KorvoLoginBonusResult();
        if (Player.Days.LastBonus == Today) return message.Answer(answer);
        // The day decides, so that nobody can try again.
        var bonus = Dice.For((ulong)Today, 0).Pick([.. Tables.Rows<Bonus>()], bonus => (int)bonus.weight);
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

    /// <summary>The news that the player has not seen today, nor on enough days before. What comes again with its season is news again.</summary>
    public int UpdateNoticeEvent(in Message message)
    {
        core.Clock.Set(message.P0);
        var due = new List<KorvoNoticeEventResult>();
        foreach (var notice in Tables.Rows<Notice>())
        {
            var time = new Period(notice.startDate, notice.endDate).Next(core.Clock.Date);
            if (!(time?.Start <= core.Clock.Date)) continue;
            int last = Player.Days.LastNotices.GetValueOrDefault(CodeOf(notice));
            // By a clock that was ahead, it may have been next year's.
            if (last < time.Value.Start || last > Today) Player.Days.Notices.Remove(CodeOf(notice));
            int count = Player.Days.Notices.GetValueOrDefault(CodeOf(notice));
            if (count < notice.GetCount() && last != Today)
                due.Add(new()
                {
                    index = (int)notice.index, date = (uint)time.Value.Start, messageId = notice.messageId, explaId = notice.explaId,
                    homeBannerId = notice.bannerText, targetId = notice.targetText, dialogIndex = (short)notice.GetDialogIndex(),
                    type = (short)notice.GetDataType(), category = (short)notice.GetCategory(), priority = (short)notice.GetPriority(),
                    count = (short)count, limitcount = (short)notice.GetCount(),
                });
        }
        return message.AnswerList(due.Take(Const.ArrayLimit.NoticeEventIndex).ToArray());
    }

    /// <summary>The player has seen a notice.</summary>
    public int IncrementNoticeEvent(in Message message)
    {
        if (Tables.Row<Notice>((uint)message.P0) is not { } notice) return InvalidIndex;
        Player.Days.Notices[CodeOf(notice)] = Player.Days.Notices.GetValueOrDefault(CodeOf(notice)) + 1;
        Player.Days.LastNotices[CodeOf(notice)] = Today;
        return 0;
    }
}
