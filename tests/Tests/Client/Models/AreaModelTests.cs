/*
 * Checks three calculations about areas: the step that a percentage of restoration reaches,
 * whether an area with a time window has started, and when a weekend event ends. Where the game
 * core is asked, Tell and TellAll supply its answers first.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Area = Quorlane.Records.world.area.DataInfo;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

public sealed class AreaModelTests : ModelTest
{
    /// <summary>
    /// The steps begin at 33, 66 and 100, so 99 still belongs to step 2. A negative value counts as
    /// step 0.
    /// </summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(32, 0)]
    [InlineData(33, 1)]
    [InlineData(65, 1)]
    [InlineData(66, 2)]
    [InlineData(99, 2)]
    [InlineData(100, 3)]
    public void Restoration_goes_by_steps(int restored, int level) => Assert.Equal(level, Area.GetFukkodoLevel(restored));

    [Theory]
    [InlineData(true, -1, 1, 0, true)]
    [InlineData(true, -1, 1, 1, false)]
    [InlineData(true, 1, 2, 0, false)]
    [InlineData(true, -2, -1, 0, false)]
    [InlineData(false, -1, 1, 0, false)]
    public void Areas_open_in_their_time(bool comes, int startDay, int endDay, uint flags, bool started)
    {
        // The window is built around the present, so the cases do not age: -1 and 1 mean from
        // yesterday to tomorrow.
        var now = Client.GameData.GetNow();
        Tell(MsgV8.GetQelDateTimeFutureTable, _ => new KorvoQelDateTimeFutureTableResult
        {
            startDate = ABS_UTIL.GetQelDateTime(now.AddDays(startDay)),
            endDate = ABS_UTIL.GetQelDateTime(now.AddDays(endDay)),
            hitFlag = (byte)(comes ? 1 : 0),
        });
        var area = new Area { Flags = flags };
        Assert.Equal(started, area.IsStarted);
        // Without a hit, the dates in the answer must be ignored, although they enclose the
        // present.
        if (!comes) Assert.Equal((ABS_UTIL.EmptyQelDate, ABS_UTIL.EmptyQelDate), (area.CycledStartDate, area.CycledEndDate));
    }

    [Theory]
    [InlineData("2026-12-23", null)]
    [InlineData("2026-12-26T15:00", "2026-12-28")]
    [InlineData("2026-12-27T23:59", "2026-12-28")]
    public void Weekends_end_on_Monday(string now, string? end)
    {
        // No daily event is reported, so the result comes from the calendar alone. 2026-12-26 is a
        // Saturday and ends on Monday the 28th; the 23rd is a Wednesday and gives no area.
        TellAll<KorvoOpenDailyEventResult>(MsgV8.ReadOpenDailyEventExecute);
        Assert.Equal(end == null ? null : DateTime.Parse(end), GroundMapEventArea.GetWeekEndAreaInfo(DateTime.Parse(now))?.EndDate);
    }
}
