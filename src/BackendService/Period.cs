using System.Globalization;

namespace Quorlane.BackendService;

/// <summary>From the first second of a day to the last one of another, by the calendar in Japan.</summary>
readonly record struct Period(DateTime Opens, DateTime Closes)
{
    /// <summary>Dates without a year come again each year: it is the period of today, or else the one of this year.</summary>
    public static Period Of(string opens, string closes, DateTime today)
    {
        var (first, last) = (DateOf(opens, today.Year), DateOf(closes, today.Year));
        // Over the turn of the year, one of them is in another one.
        if (last < first && today <= last) first = DateOf(opens, today.Year - 1);
        else if (last < first) last = DateOf(closes, today.Year + 1);
        return new(first, last.AddDays(1).AddSeconds(-1));
    }

    public bool Has(DateTime day) => Opens <= day && day <= Closes;

    static DateTime DateOf(string date, int year) => date.Split('-') is [var month, var day]
        ? ABS_UTIL.QelDateTimeToSystem((uint)ABS_UTIL.GetQelDateTime(year, int.Parse(month), int.Parse(day)))
        : DateTime.ParseExact(date, "yyyy-MM-dd", CultureInfo.InvariantCulture);
}
