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
        // If no player has played yet, use the start of FirstYear as the last time of play. For a correct clock, it is always in the past.
        if (lastPlayed.Year < FirstYear) lastPlayed = new(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        bool hasClockLostDate = now.Year < FirstYear;
        if (hasClockLostDate) return lastPlayed;
        var stateOfClock = CheckClock(now, lastPlayed);
        bool isSaved = SaveStartAndCorrectDates(now, lastPlayed, stateOfClock);
        if (stateOfClock == ClockState.Correct) return now;
        // If saving has failed, continue from the last time of play, because the database still contains dates after the clock's time.
        if (!isSaved) return lastPlayed;
        bool isClockRightAgain = stateOfClock == ClockState.WasAheadBefore;
        return isClockRightAgain ? now : EstimateTime(lastPlayed, wrongTime: now);
    }

    enum ClockState { Correct, Behind, WasAheadBefore }

    /// <summary>Returns one of three states: the clock is correct, it is behind, or it was ahead when the game was last played.</summary>
    ClockState CheckClock(DateTime now, DateTime lastPlayed)
    {
        bool isBeforeLastPlayed = lastPlayed > now + tolerance;
        if (!isBeforeLastPlayed) return ClockState.Correct;
        // Check whether the clock is earlier than every saved start of the game. If so, the clock is wrong now, and not the saved times.
        bool isBeforeAllStarts = EarliestSavedStart(data) > SecondsOf(now);
        return isBeforeAllStarts ? ClockState.Behind : ClockState.WasAheadBefore;
    }

    /// <summary>Saves the time of this start, and corrects dates if the clock was ahead before. Returns false if saving fails.</summary>
    bool SaveStartAndCorrectDates(DateTime now, DateTime lastPlayed, ClockState clock)
    {
        try
        {
            // If the clock was ahead when the game was last played, the dates that were saved then are too late. Move them back.
            if (clock == ClockState.WasAheadBefore) data.InTransaction(MoveDatesBackAndAddStart);
            else AddStart(now, mayClockBeWrong: clock == ClockState.Behind);
            return true;
        }
        catch (Exception) { return false; }

        int MoveDatesBackAndAddStart()
        {
            new Backdating(data, now, lastPlayed).MoveDatesBack();
            return AddStart(now, mayClockBeWrong: false);
        }
    }

    /// <summary>Saves the time at which the game was started.</summary>
    /// <param name="mayClockBeWrong">Whether the clock may be wrong now. If so, older starts stay saved, to compare the clock with them next time.</param>
    /// <returns>The number of added rows, which is 1.</returns>
    int AddStart(DateTime now, bool mayClockBeWrong)
    {
        // If the clock is right, delete all saved starts of the game except the latest one that is not in the future.
        if (!mayClockBeWrong) data.Run("DELETE FROM starts WHERE at > ?1 OR at < (SELECT max(at) FROM starts WHERE at <= ?1)", SecondsOf(now));
        return data.Run("INSERT INTO starts VALUES (?1)", SecondsOf(now));
    }

    /// <summary>Returns the time of the earliest saved start of the game, in Unix seconds.</summary>
    // CAST turns a damaged value into a number, which prevents an exception.
    public static long EarliestSavedStart(Database data) => data.Find<long>("SELECT CAST(min(at) AS INTEGER) FROM starts");

    /// <summary>Returns the time that the game uses while the clock is behind.</summary>
    static DateTime EstimateTime(DateTime lastPlayed, DateTime wrongTime)
    {
        double daysBehind = (lastPlayed - wrongTime).TotalDays;
        // If the clock is behind by a day or more, correct only its date, because its time of day may still be right.
        return daysBehind >= 1 ? wrongTime.AddDays(Math.Ceiling(daysBehind)) : lastPlayed;
    }

    static long SecondsOf(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();
}
