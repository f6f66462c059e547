using Quorlane.GameCore.Data;
using static Quorlane.Records.xd.Boost.DayTableIndex;

namespace Quorlane.GameCore.Journeys;

/// <summary>Decides when areas are open.</summary>
static class Openings
{
    /// <summary>Returns whether an area is open on a date. Areas for a weekday also open at weekends and during daily events.</summary>
    public static bool IsOpen(uint area, int date)
    {
        if (MasterTables.Shared.Row<world.area.DataInfo>(area) is not { } row) return false;
        if (((world.area.Flags)row.Flags).HasFlag(world.area.Flags.FLAGS_DUMMY)) return false;
        if (!new Period(row.StartDate, row.EndDate).Includes(date)) return false;
        return IsDay((xd.Boost.DayTableIndex)row.Cycle, date) || IsDay(SATSUN, date) || EventsOn(date).Any();
    }

    /// <summary>Returns the daily events that are active on a date. Yearly events get the dates of their current occurrence.</summary>
    public static IEnumerable<KorvoOpenDailyEventResult> EventsOn(int date) =>
        from daily in MasterTables.Shared.Rows<KorvoOpenDailyEventResult>()
        let time = new Period(daily.startDate, daily.endDate).CurrentOrNext(date)
        where time?.Start <= date
        select new KorvoOpenDailyEventResult
        {
            index = daily.index, bannerAsciiText = daily.bannerAsciiText, startDate = time.Value.Start, endDate = time.Value.End,
        };

    /// <summary>Returns whether a date lies on one of the given days of the week.</summary>
    public static bool IsDay(xd.Boost.DayTableIndex days, int date) => days switch
    {
        ALWAYS => true,
        SATSUN => DayOf(date) is DayOfWeek.Saturday or DayOfWeek.Sunday,
        _ => DayOf(date) == (DayOfWeek)((int)days % 7),
    };

    static DayOfWeek DayOf(int date) => ABS_UTIL.QelDateTimeToSystem((uint)date).DayOfWeek;
}
