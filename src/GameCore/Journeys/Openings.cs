using Quorlane.GameCore.Data;
using static Quorlane.Records.xd.Boost.DayTableIndex;

namespace Quorlane.GameCore.Journeys;

/// <summary>When areas are open.</summary>
static class Openings
{
    /// <summary>Whether an area can be entered. At weekends, and as long as a daily event is on, those of all days can.</summary>
    public static bool IsOpen(uint area, int date) => MasterTables.Shared.Row<world.area.DataInfo>(area) is { } row
        && !((world.area.Flags)row.Flags).HasFlag(world.area.Flags.FLAGS_DUMMY) && new Period(row.StartDate, row.EndDate).IsOn(date)
        && (IsDay((xd.Boost.DayTableIndex)row.Cycle, date) || IsDay(SATSUN, date) || EventsOn(date).Any());

    /// <summary>The daily events of a date, with their dates of this year.</summary>
    public static IEnumerable<KorvoOpenDailyEventResult> EventsOn(int date) =>
        from daily in MasterTables.Shared.Rows<KorvoOpenDailyEventResult>()
        let time = new Period(daily.startDate, daily.endDate).Next(date)
        where time?.Start <= date
        select new KorvoOpenDailyEventResult
        {
            index = daily.index, bannerAsciiText = daily.bannerAsciiText, startDate = time.Value.Start, endDate = time.Value.End,
        };

    public static bool IsDay(xd.Boost.DayTableIndex days, int date) => days switch
    {
        ALWAYS => true,
        SATSUN => DayOf(date) is DayOfWeek.Saturday or DayOfWeek.Sunday,
        _ => DayOf(date) == (DayOfWeek)((int)days % 7),
    };

    static DayOfWeek DayOf(int date) => ABS_UTIL.QelDateTimeToSystem((uint)date).DayOfWeek;
}
