using System.Globalization;

namespace Quorlane.BackendService;

/// <summary>A period of whole days by the calendar in Japan.</summary>
readonly record struct Period(DateTime Opens, DateTime Closes)
{
    /// <summary>
    /// Returns the period between two dates. For dates without a year, it is the one that contains today, or else the one that begins this year.
    /// </summary>
    public static Period Of(string opens, string closes, DateTime today)
    {
        var first = DateOf(opens, today.Year);
        var last = DateOf(closes, today.Year);
        bool includesNewYear = last < first;
        if (includesNewYear)
        {
            bool beganLastYear = today <= last;
            if (beganLastYear) first = DateOf(opens, today.Year - 1);
            else last = DateOf(closes, today.Year + 1);
        }
        // The period lasts until the last second of its last day.
        return new(first, last.AddDays(1).AddSeconds(-1));
    }

    public bool Has(DateTime day) => Opens <= day && day <= Closes;

    static DateTime DateOf(string date, int year) => date.Split('-') is [var month, var day]
        ? ABS_UTIL.QelDateTimeToSystem((uint)ABS_UTIL.GetQelDateTime(year, int.Parse(month), int.Parse(day)))
        : DateTime.ParseExact(date, "yyyy-MM-dd", CultureInfo.InvariantCulture);
}
