namespace Quorlane.BackendService;

/// <summary>Detects a wrong clock by the saved times at which the game was started and last played.</summary>
sealed class Starts(Database data)
{
    const int FirstYear = 2025;

    /// <summary>The clock may be behind the last time of play by this much without counting as wrong.</summary>
    static readonly TimeSpan tolerance = TimeSpan.FromMinutes(10);

    /// <summary>Saves the time of this start, and corrects dates that were saved while the clock was ahead.</summary>
    /// <returns>The time from which the game continues. It differs from the clock if the clock is wrong.</returns>
    public DateTime Begin(DateTime now)
    {
        var lastPlayed = DateTimeOffset.FromUnixTimeSeconds(data.Find<long>("SELECT max(updated) FROM players")).UtcDateTime;
        if (lastPlayed.Year < FirstYear) lastPlayed = new(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        // The clock has lost its date. Continue from the last time of play, or events would end and begin again.
        if (now.Year < FirstYear) return lastPlayed;
        var clock = CheckClock(now, lastPlayed);
        bool isSaved = SaveStartAndCorrectDates(now, lastPlayed, clock);
        if (clock == ClockState.Correct) return now;
        // Dates in the database may still be ahead of the clock, and the game's time must not go back.
        if (!isSaved) return lastPlayed;
        return clock == ClockState.Behind ? ContinueFrom(lastPlayed, now) : now;
    }

    enum ClockState { Correct, Behind, WasAheadBefore }

    /// <summary>Returns one of three states: the clock is correct, it is behind, or it was ahead when the game was last played.</summary>
    ClockState CheckClock(DateTime now, DateTime lastPlayed)
    {
        bool isBeforeLastPlayed = lastPlayed > now + tolerance;
        if (!isBeforeLastPlayed) return ClockState.Correct;
        // If the clock is earlier than at all saved starts, it is behind, because it can hardly have been ahead each time.
        bool isBeforeAllStarts = EarliestSavedStart(data) > SecondsOf(now);
        return isBeforeAllStarts ? ClockState.Behind : ClockState.WasAheadBefore;
    }

    /// <summary>Saves the time of this start, and corrects dates if the clock was ahead before. Returns false if saving fails.</summary>
    bool SaveStartAndCorrectDates(DateTime now, DateTime lastPlayed, ClockState clock)
    {
        try
        {
            // Either change both the dates and the list of starts, or nothing.
            if (clock == ClockState.WasAheadBefore) data.InTransaction(CorrectDatesAndAddStart);
            else AddStart(now, mayClockBeWrong: clock == ClockState.Behind);
            return true;
        }
        catch (Exception) { return false; }

        int CorrectDatesAndAddStart()
        {
            new Backdating(data, now, lastPlayed).MoveDatesBack();
            return AddStart(now, mayClockBeWrong: false);
        }
    }

    /// <summary>Adds the time of this start of the game to the saved starts.</summary>
    /// <param name="mayClockBeWrong">Whether to keep all older starts, so that the next start can be compared with them.</param>
    int AddStart(DateTime now, bool mayClockBeWrong)
    {
        // Keep only the last earlier start. Starts in the future were saved while the clock was ahead.
        if (!mayClockBeWrong) data.Run("DELETE FROM starts WHERE at > ?1 OR at < (SELECT max(at) FROM starts WHERE at <= ?1)", SecondsOf(now));
        return data.Run("INSERT INTO starts VALUES (?1)", SecondsOf(now));
    }

    /// <summary>Returns the time of the earliest saved start of the game, in Unix seconds.</summary>
    // CAST turns a damaged value into a number, which prevents an exception.
    public static long EarliestSavedStart(Database data) => data.Find<long>("SELECT CAST(min(at) AS INTEGER) FROM starts");

    /// <summary>Returns the time that the game uses while the clock is behind.</summary>
    static DateTime ContinueFrom(DateTime lastPlayed, DateTime now)
    {
        double daysBehind = (lastPlayed - now).TotalDays;
        // After a day or more, only correct the date, because the time of day may still be right.
        return daysBehind >= 1 ? now.AddDays(Math.Ceiling(daysBehind)) : lastPlayed;
    }

    static long SecondsOf(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();
}
