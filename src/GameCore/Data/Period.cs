namespace Quorlane.GameCore.Data;

/// <summary>A period between two dates in the client's packed format. If the dates have no year, the period takes place every year.</summary>
readonly record struct Period(int Start, int End)
{
    /// <summary>One year in the packed format, which has the year in the bits from 24 on. Dates without a year are smaller than this.</summary>
    const int OneYear = 1 << 24;

    /// <summary>Creates a period from the dates of a row.</summary>
    public Period(uint start, uint end) : this((int)start, (int)end) { }

    /// <summary>Returns the first and the last date; for a yearly period, those of the current or next occurrence.</summary>
    public (uint Start, uint End) At(int date)
    {
        var (start, end) = End == 0 ? this : CurrentOrNext(date) ?? this;
        return ((uint)start, (uint)end);
    }

    public bool Includes(int date) => CurrentOrNext(date) is { } next && next.Start <= date;

    /// <summary>Returns the occurrence that contains the date, or else the next one; null if the period is over for good.</summary>
    public Period? CurrentOrNext(int date)
    {
        // A packed date has its year in the upper bits. So dates without a year are smaller than OneYear.
        bool hasYear = Start >= OneYear;
        if (hasYear) return date <= End ? this : null;
        // A yearly period can include New Year. It then ends in the year after its start.
        var yearly = new Period(Start, End < Start ? End + OneYear : End);
        int thisYear = YearOf(date);
        Period[] candidates = [yearly.InYear(thisYear - OneYear), yearly.InYear(thisYear), yearly.InYear(thisYear + OneYear)];
        return candidates.First(period => date <= period.End);
    }

    /// <summary>Returns the year of a packed date in the same format, without the month, the day and the time.</summary>
    static int YearOf(int date) => date / OneYear * OneYear;

    Period InYear(int year) => new(Start + year, End + year);
}
