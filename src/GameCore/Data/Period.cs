namespace Quorlane.GameCore.Data;

/// <summary>From one packed date to another. Without a year, a period comes again each year.</summary>
readonly record struct Period(int Start, int End)
{
    const int Year = 1 << 24;

    /// <summary>As rows keep them.</summary>
    public Period(uint start, uint end) : this((int)start, (int)end) { }

    /// <summary>As rows keep them, with the year of this time or the next. A period that is over for good, or none at all, stays as it is.</summary>
    public (uint Start, uint End) At(int date)
    {
        var (start, end) = End == 0 ? this : Next(date) ?? this;
        return ((uint)start, (uint)end);
    }

    public bool IsOn(int date) => Next(date) is { } next && next.Start <= date;

    /// <summary>The period that is on at a date or comes next; none when it is over for good.</summary>
    public Period? Next(int date)
    {
        if (Start >= Year) return date <= End ? this : null;
        // Over the turn of the year, the end is in the year after the start.
        var (start, end) = (Start, End < Start ? End + Year : End);
        int year = date / Year * Year;
        return new[] { year - Year, year, year + Year }.Select(from => new Period(start + from, end + from)).First(period => date <= period.End);
    }
}
