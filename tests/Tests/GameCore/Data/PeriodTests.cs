/*
 * Checks Period with packed dates as numbers, where a date without a year stands for a day of each
 * year. Date turns the readable texts into such numbers, and it clears the bits from 24 up for
 * yearly days.
 */
using Quorlane.GameCore.Data;

namespace Quorlane.Tests;

/// <summary>Tests when periods are active, and when yearly periods return.</summary>
public class PeriodTests
{
    /// <summary>Returns the date for a text such as "2026-12-31", or "12-31" for a day of each year.</summary>
    static int Date(string text) => text.Length > 5 ? ABS_UTIL.GetQelDateTime(DateTime.Parse(text)) : Date($"2020-{text}") & 0xFFFFFF;

    /// <summary>
    /// A dated period has no next time once it is over, so null is expected. A yearly one may cross
    /// the new year: on 2027-01-01 the period 12-10 to 02-20 is the one begun on 2026-12-10.
    /// </summary>
    [Theory]
    [InlineData("2026-04-01", "2026-04-30", "2026-03-31", "2026-04-01", false)]
    [InlineData("2026-04-01", "2026-04-30", "2026-04-30", "2026-04-01", true)]
    [InlineData("2026-04-01", "2026-04-30", "2026-05-01", null, false)]
    [InlineData("04-01", "04-30", "2026-03-31", "2026-04-01", false)]
    [InlineData("04-01", "04-30", "2026-04-01", "2026-04-01", true)]
    [InlineData("04-01", "04-30", "2026-05-01", "2027-04-01", false)]
    [InlineData("12-10", "02-20", "2026-12-31", "2026-12-10", true)]
    [InlineData("12-10", "02-20", "2027-01-01", "2026-12-10", true)]
    [InlineData("12-10", "02-20", "2027-02-21", "2027-12-10", false)]
    public void Periods_are_on_or_come(string start, string end, string now, string? next, bool isOn)
    {
        var period = new Period(Date(start), Date(end));
        Assert.Equal(next == null ? null : Date(next), period.CurrentOrNext(Date(now))?.Start);
        Assert.Equal(isOn, period.Includes(Date(now)));
    }
}
