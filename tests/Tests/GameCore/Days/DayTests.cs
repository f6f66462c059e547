/*
 * Checks logins, login bonuses, hints and notices as the days go by. BeginDay moves the game to a
 * date, and Restart follows the changes so that the counters and marks must outlive it. Calls go
 * through Data or directly through Bind, as the client makes them. The results of several days are
 * joined into one string, which shows the whole course in a single comparison.
 */
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.GameCore.Data;
using static Quorlane.Records.KorvoConst;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>Tests what changes for the player with a new day.</summary>
public sealed class DayTests : DaysTest
{
    /// <summary>
    /// Each day is played twice with a restart between. Day 1 gives "1+" and then "1 ": the counter
    /// stays at 1, and the second request brings no bonus item.
    /// </summary>
    [Fact]
    public void Days_with_a_login_are_counted_and_bring_one_bonus_each()
    {
        string days = "";
        for (int day = 1; day <= 3; day++)
        {
            BeginDay(day);
            for (int again = 0; again < 2; again++)
            {
                Data.MissionProgressLogin(false);
                days += $"{Data.ReadLoginCounter()}{(Data.ReceiveLoginBonus().itemIndex != 0 ? '+' : ' ')}";
                Restart();
            }
        }
        Assert.Equal("1+1 2+2 3+3 ", days);
    }

    [Fact]
    public void A_new_day_has_begun_when_the_login_is_told_first()
    {
        Data.MissionProgressLogin(false);
        // Only the clock moves on, by 86400 seconds. BeginDay is not called, so the second login
        // report must itself notice the new day, or the counter would stay at 1.
        UiaData.Instance.BrennikTimeOffset += 24 * 60 * 60;
        Data.MissionProgressLogin(false);
        Assert.Equal(2, Data.ReadLoginCounter());
    }

    [Fact]
    public void What_the_player_was_taught_is_remembered()
    {
        Send(MsgV8.WriteHintValue, 3, 7);
        Send(MsgV8.WriteExOptionData, 1, 9);
        Restart();
        var story = new KorvoScenarioParameter();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadScenarioValiableAll, here, story);
        // Hint 4 was never written and must be 0, which shows that hint 3 did not spill over. The
        // 9 comes back by two ways: as the tutorial counter and as flag 1 of the scenario values.
        Assert.Equal((7, 0, 9, 9u), (Send(MsgV8.ReadHintValue, 3), Send(MsgV8.ReadHintValue, 4), Send(MsgV8.ReadTutorialCounter), story.flags[1]));

        static int Send(MsgV8 message, int p0 = 0, int p1 = 0) => Bind.KorvoCall_EdiAPI_V8(message, here, p0, p1);
    }

    /// <summary>
    /// Asking again on the same day gives nothing. The new_year notice comes on days 1, 2 and 3, is
    /// used up on day 4, and starts afresh in 2028, while the other three come once.
    /// </summary>
    [Fact]
    public void Notices_come_at_their_time_on_as_many_days_as_the_table_says()
    {
        Assert.Equal("welcome bingo wanted new_year", Notices());
        Assert.Equal("", Notices());
        BeginDay(2);
        Assert.Equal("new_year", Notices());
        BeginDay(3);
        Assert.Equal("new_year", Notices());
        BeginDay(4);
        Assert.Equal("", Notices());
        BeginDay(2, year: 2028);
        Assert.Equal("new_year", Notices());

        // Reads the new notices and marks them as seen. Returns their codes.
        static string Notices()
        {
            var notices = new KorvoNoticeEventResult[Const.ArrayLimit.NoticeEventIndex];
            int count = Bind.KorvoCall_EdiAPI_V8(MsgV8.UpdateNoticeEvent, here, notices, GameData.GetNowQelTime());
            // Reading alone does not count as seen. Without this step the second call on the same
            // day would return the same notices again.
            foreach (var notice in notices[..count])
                Bind.KorvoCall_EdiAPI_V8(MsgV8.IncrementNoticeEvent, here, notice.index, GameData.GetNowQelTime());
            Restart();
            return string.Join(' ', notices[..count].Select(notice => MasterTables.Shared.Of<xd.NoticeEvent.DataInfo>().CodeOf((uint)notice.index)));
        }
    }
}
