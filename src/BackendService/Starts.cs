namespace Quorlane.BackendService;

/// <summary>
/// Detects a wrong clock with the help of the saved times at which the game was started. If the clock is before the last time of play, one of the two is wrong.
/// If the clock is also before all saved starts, the clock is behind now. Otherwise, it was ahead when the game was last played.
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
        bool isSaved = SaveStart(now, lastPlayed, clock);
        return clock switch
        {
            ClockState.Right => now,
            // The data could not be changed, for example because the disk is full. So let the game's time at least not go back.
            _ when !isSaved => lastPlayed,
            ClockState.IsBehindNow => ContinueFrom(lastPlayed, now),
            // The clock is right now, and the dates that were saved while it was ahead have been corrected.
            _ => now,
        };
    }

    enum ClockState { Right, IsBehindNow, WasAheadBefore }

    /// <summary>Returns one of three states: the clock is right, it is behind now, or it was ahead when the game was last played.</summary>
    ClockState CheckClock(DateTime now, DateTime lastPlayed)
    {
        bool isBeforeLastPlayed = lastPlayed > now + tolerance;
        if (!isBeforeLastPlayed) return ClockState.Right;
        // The clock was hardly ahead at every saved start. So if it now shows a time before all of them, it is behind now.
        bool isBeforeAllStarts = EarliestStart(data) > SecondsOf(now);
        return isBeforeAllStarts ? ClockState.IsBehindNow : ClockState.WasAheadBefore;
    }

    /// <summary>Saves the time of this start. Returns false if the data could not be changed.</summary>
    bool SaveStart(DateTime now, DateTime lastPlayed, ClockState clock)
    {
        try
        {
            if (clock == ClockState.WasAheadBefore) CorrectDates(now, lastPlayed);
            else AddStart(now, isDoubtful: clock == ClockState.IsBehindNow);
            return true;
        }
        catch (Exception) { return false; }
    }

    void CorrectDates(DateTime now, DateTime lastPlayed) => data.InTransaction(() =>
    {
        new Backdating(data, now, lastPlayed).Move();
        return AddStart(now, isDoubtful: false);
    });

    /// <summary>Adds the time of this start of the game to the saved starts.</summary>
    /// <param name="isDoubtful">
    /// Whether the clock may be wrong. If so, the older starts are kept, so that the next start can be compared with all of them.
    /// </param>
    int AddStart(DateTime now, bool isDoubtful)
    {
        // Of all earlier starts of the game, keep only the last one. Also delete starts in the future, which were saved while the clock was ahead.
        if (!isDoubtful) data.Run("DELETE FROM starts WHERE at > ?1 OR at < (SELECT max(at) FROM starts WHERE at <= ?1)", SecondsOf(now));
        return data.Run("INSERT INTO starts VALUES (?1)", SecondsOf(now));
    }

    /// <summary>
    /// Returns the time of the earliest saved start of the game, in Unix seconds. CAST turns a damaged value into a number, which prevents an exception.
    /// </summary>
    public static long EarliestStart(Database data) => data.Find<long>("SELECT CAST(min(at) AS INTEGER) FROM starts");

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
