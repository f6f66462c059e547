namespace Quorlane.GameCore.Data;

/// <summary>A period between two dates in the client's packed format. If the dates have no year, the period returns every year.</summary>
readonly record struct Period(int Start, int End)
{
    /// <summary>One year in the packed format, which has the year in the bits from 24 on. Dates without a year are smaller than this.</summary>
    const int Year = 1 << 24;

    /// <summary>Creates a period from the dates of a row.</summary>
    public Period(uint start, uint end) : this((int)start, (int)end) { }

    /// <summary>
    /// Returns the start and the end as a table row stores them. If the period returns every year, fills in the year of the occurrence that contains the given
    /// date, or else of the next one. All other periods stay as they are.
    /// </summary>
    public (uint Start, uint End) At(int date)
    {
        var (start, end) = End == 0 ? this : CurrentOrNext(date) ?? this;
        return ((uint)start, (uint)end);
    }

    public bool Includes(int date) => CurrentOrNext(date) is { } next && next.Start <= date;

    /// <summary>Returns the period that contains a date, or else the next one; null if the period does not return every year and is over.</summary>
    public Period? CurrentOrNext(int date)
    {
        // A packed date has its year in the upper bits. Dates without a year are smaller than Year.
        bool hasYear = Start >= Year;
        if (hasYear) return date <= End ? this : null;
        // A yearly period can include New Year. It then ends in the year after its start.
        var yearly = new Period(Start, End < Start ? End + Year : End);
        int thisYear = date / Year * Year;
        Period[] candidates = [yearly.InYear(thisYear - Year), yearly.InYear(thisYear), yearly.InYear(thisYear + Year)];
        return candidates.First(period => date <= period.End);
    }

    Period InYear(int year) => new(Start + year, End + year);
}
