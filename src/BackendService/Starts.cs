namespace Quorlane.BackendService;

/// <summary>
/// Detects a wrong clock with the help of the saved times at which the game was started. If the clock shows an earlier time than that of the last play, it is
/// behind now, or it was ahead then. It is behind now if the time is also earlier than all saved starts.
/// </summary>
sealed class Starts(Database data)
{
    const int FirstYear = 2025;

    /// <summary>The clock may be behind the last time of play by this much without counting as wrong.</summary>
    static readonly TimeSpan tolerance = TimeSpan.FromMinutes(10);

    /// <summary>Saves the time of this start. If the clock was ahead when the game was last played, corrects the dates that were saved then.</summary>
    /// <returns>The time from which the game continues. It differs from the clock if the clock is wrong now.</returns>
    public DateTime Begin(DateTime now)
    {
        var lastPlayed = DateTimeOffset.FromUnixTimeSeconds(data.Find<long>("SELECT max(updated) FROM players")).UtcDateTime;
        if (lastPlayed.Year < FirstYear) lastPlayed = new(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        // The clock shows a year before the game existed, so it has lost its date. Continue from the time when the game was last played. Otherwise events
        // would end and begin again.
        if (now.Year < FirstYear) return lastPlayed;
        var clock = CheckClock(now, lastPlayed);
        bool isSaved = SaveStartAndCorrectDates(now, lastPlayed, clock);
        if (clock == ClockState.Correct) return now;
        // The database could not be changed, for example because the disk is full. So its dates may still be ahead of the clock. Continue from the time when
        // the game was last played, so that the game's time does not go back.
        if (!isSaved) return lastPlayed;
        // If the clock was only ahead before, it is correct again. The dates that were saved at that time have been corrected above.
        return clock == ClockState.Behind ? ContinueFrom(lastPlayed, now) : now;
    }

    enum ClockState { Correct, Behind, WasAheadBefore }

    /// <summary>Returns one of three states: the clock is correct, it is behind, or it was ahead when the game was last played.</summary>
    ClockState CheckClock(DateTime now, DateTime lastPlayed)
    {
        bool isBeforeLastPlayed = lastPlayed > now + tolerance;
        if (!isBeforeLastPlayed) return ClockState.Correct;
        // It is unlikely that the clock was ahead at all saved starts. So if it now shows an earlier time than all of them, it is behind.
        bool isBeforeAllStarts = EarliestSavedStart(data) > SecondsOf(now);
        return isBeforeAllStarts ? ClockState.Behind : ClockState.WasAheadBefore;
    }

    /// <summary>
    /// Saves the time of this start. If the clock was ahead before, also corrects the dates that were saved then. Returns false if the database could not be
    /// changed.
    /// </summary>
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
    /// <param name="mayClockBeWrong">If true, the older starts are kept, so that the next start can be compared with all of them.</param>
    int AddStart(DateTime now, bool mayClockBeWrong)
    {
        // Of all earlier starts of the game, keep only the last one. Also delete starts in the future, which were saved while the clock was ahead.
        if (!mayClockBeWrong) data.Run("DELETE FROM starts WHERE at > ?1 OR at < (SELECT max(at) FROM starts WHERE at <= ?1)", SecondsOf(now));
        return data.Run("INSERT INTO starts VALUES (?1)", SecondsOf(now));
    }

    /// <summary>
    /// Returns the time of the earliest saved start of the game, in Unix seconds. CAST turns a damaged value into a number, which prevents an exception.
    /// </summary>
    public static long EarliestSavedStart(Database data) => data.Find<long>("SELECT CAST(min(at) AS INTEGER) FROM starts");

    /// <summary>
    /// Returns the time that the game uses while the clock is behind the last time of play. If the clock is behind by a day or more, only its date is
    /// corrected, because its time of day may still be right. Otherwise, the game continues from the last time of play.
    /// </summary>
    static DateTime ContinueFrom(DateTime lastPlayed, DateTime now)
    {
        double daysBehind = (lastPlayed - now).TotalDays;
        return daysBehind >= 1 ? now.AddDays(Math.Ceiling(daysBehind)) : lastPlayed;
    }

    static long SecondsOf(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();
}
