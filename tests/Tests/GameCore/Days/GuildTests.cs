/*
 * Checks what a guild gives its members: skills by level, points during events, and rewards that
 * are paid when a day begins. The tests change membership and level through Data, earn points
 * through Player.Guild, and move the calendar with BeginDay. Skills and CurrentEvent read the
 * client's view through messages and turn it into short texts for comparison.
 */
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using GameData = Quorlane.Client.GameData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

public sealed class GuildTests : DaysTest
{
    /// <summary>
    /// Gives the level of each skill, followed by '+' if the player has it and '-' if not, such as
    /// "2+ 4+ 6-".
    /// </summary>
    static string Skills()
    {
        var skills = new KorvoGuildSkillResult[Const.ArrayLimit.GuildSkillIndex];
        int count = Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadGuildSkill, here, skills);
        return string.Join(' ', skills[..count].Select(skill => $"{skill.level}{(skill.getMode != 0 ? '+' : '-')}"));
    }

    /// <summary>
    /// The level alone teaches nothing: at level 4 all skills show '-' until the player joins. Then
    /// those of levels 2 and 4 turn to '+', and leaving takes them away. The last check tests the
    /// edge of a level: 49 points are still level 1, and 50 are level 2.
    /// </summary>
    [Fact]
    public void A_guild_teaches_its_members_more_with_each_level()
    {
        Assert.False(Data.HasGuild());
        Data.WriteGuildLevel(4, 0);
        Assert.Equal("2- 4- 6- 8- 10-", Skills());
        Data.JoinGuild();
        Restart();
        Assert.True(Data.HasGuild());
        Assert.Equal("2+ 4+ 6- 8- 10-", Skills());
        Assert.Equal(["部の円陣", "部の朝練"], Player.Guild.Skills.Select(skill => skill.Name));
        Data.LeaveGuild();
        Assert.Empty(Player.Guild.Skills);
        Assert.Equal([1, 1, 2, 10], new[] { 0, 49, 50, 99999 }.Select(points => Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadGuildLevelByPoint, here, points)));
    }

    /// <summary>
    /// Of the four amounts only the 20 counts. The 10 comes before the player joins, the 40 from
    /// another place than the event's, and the 80 in March, when no event runs. The second read
    /// gives 0 because the first one cleared the points.
    /// </summary>
    [Fact]
    public void Points_count_for_the_guild_where_and_while_it_has_an_event()
    {
        Player.Guild.Earn("MARKET", 10, GameData.GetNowQelTime());
        Data.JoinGuild();
        Player.Guild.Earn("MARKET", 20, GameData.GetNowQelTime());
        Player.Guild.Earn("SCHOOL", 40, GameData.GetNowQelTime());
        BeginDay(1, month: 3);
        Player.Guild.Earn("MARKET", 80, GameData.GetNowQelTime());
        Restart();
        Assert.Equal((20, 0), (Data.ReadAndClearGuildEventPoint(), Data.ReadAndClearGuildEventPoint()));
    }

    /// <summary>No screen gives out the rewards of guild events, so the player must get them automatically.</summary>
    [Fact]
    public void What_the_guild_has_earned_comes_by_itself()
    {
        Assert.Equal("2026-12-15 2027-01-10", CurrentEvent());
        int money = Player.Purse.Money[0];
        Data.WriteGuildLevel(1, 499);
        // The same day begins twice, but the 1000 may be paid only once.
        for (int i = 0; i < 2; i++) BeginDay(2);
        Assert.Equal(money + 1000, Player.Purse.Money[0]);
        BeginDay(1, month: 3);
        Assert.Equal("", CurrentEvent());
        // The next event must begin without points, even if the client first reports the points of the old event.
        UiaData.Instance._WriteGuildRankAndEventPointToNative();
        // The money must still be the same. Had the old points passed into the August event, its
        // reward would have been paid here too.
        BeginDay(1, month: 8);
        Assert.Equal(("2027-07-20 2027-08-15", money + 1000), (CurrentEvent(), Player.Purse.Money[0]));

        static string CurrentEvent()
        {
            uint[] events = new uint[Const.ArrayLimit.GuildEventIndex];
            // A result of 0 means that no event runs on this day. Then events[0] holds no index
            // and must not be read.
            if (Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadGuildEventIndexList, here, events, GameData.GetNowQelTime()) == 0) return "";
            var row = new xd.GuildEvent.DataInfo();
            Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadGuildEventDataInfo, here, row, (int)events[0]);
            return $"{ABS_UTIL.QelDateTimeToSystem(row.startDate):yyyy-MM-dd} {ABS_UTIL.QelDateTimeToSystem(row.endDate):yyyy-MM-dd}";
        }
    }
}
