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
    const int HalfHours = 0xFF;

    int Today => core.Clock.Date & ~HalfHours;

    /// <summary>Counts a login of the player. Only the first login of a day counts.</summary>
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

    /// <summary>Gives the player the bonus for the login, once a day. If there is no room for it, he can get it later on the same day.</summary>
    public int GiftLoginBonusGoods(in Message message)
    {
        var answer = new KorvoLoginBonusResult();
        if (Player.Days.LastBonus == Today) return message.Answer(answer);
        // Choose the bonus by the date, so that the player cannot try again for a better one.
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

    /// <summary>
    /// Lists the notices to show now. A notice is left out if the player has seen it today, or often enough. Notices that return each year are then shown
    /// anew.
    /// </summary>
    public int UpdateNoticeEvent(in Message message)
    {
        core.Clock.Set(message.P0);
        var due = new List<KorvoNoticeEventResult>();
        foreach (var notice in Tables.Rows<Notice>())
        {
            var time = new Period(notice.startDate, notice.endDate).Next(core.Clock.Date);
            if (!(time?.Start <= core.Clock.Date)) continue;
            int last = Player.Days.LastNotices.GetValueOrDefault(CodeOf(notice));
            // Count anew when the period of the notice has begun again. A date in the future is wrong too: it comes from a clock that was ahead.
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

    /// <summary>Notes that the player has seen a notice today.</summary>
    public int IncrementNoticeEvent(in Message message)
    {
        if (Tables.Row<Notice>((uint)message.P0) is not { } notice) return InvalidIndex;
        Player.Days.Notices[CodeOf(notice)] = Player.Days.Notices.GetValueOrDefault(CodeOf(notice)) + 1;
        Player.Days.LastNotices[CodeOf(notice)] = Today;
        return 0;
    }
}
