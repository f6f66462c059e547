namespace Quorlane.BackendService;

/// <summary>
/// Detects a wrong clock by comparing it with the saved times at which the game was started. If the clock is before the last time of play, there are two cases.
/// If it is also before all saved starts, it is wrong now, because it was hardly wrong at several starts. Otherwise, it was ahead when the game was last
/// played.
/// </summary>
sealed class Starts(Database data)
{
    const int FirstYear = 2025;

    /// <summary>The clock may be behind the last time of play by this much without counting as wrong.</summary>
    static readonly TimeSpan tolerance = TimeSpan.FromMinutes(10);

    /// <summary>Saves the time of this start, and corrects the player's data if the clock was wrong the last time.</summary>
    /// <returns>The time from which the game continues. It differs from the clock if the clock is wrong now.</returns>
    public DateTime Begin(DateTime now)
    {
        var lastPlayed = DateTimeOffset.FromUnixTimeSeconds(data.Find<long>("SELECT max(updated) FROM players")).UtcDateTime;
        if (lastPlayed.Year < FirstYear) lastPlayed = new(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        // The clock shows a year before the game existed, so it has lost its date. Continue from the time when the game was last played. Otherwise events
        // would end and begin again.
        if (now.Year < FirstYear) return lastPlayed;
        var clock = CheckClock(now, lastPlayed);
        try
        {
            if (clock == ClockState.WasAheadBefore) CorrectDates(now, lastPlayed);
            else SaveStart(now, isDoubtful: clock == ClockState.IsBehindNow);
        }
        // The data could not be changed, for example because the disk is full. So let the game's time at least not go back.
        catch (Exception) { return clock == ClockState.Right ? now : lastPlayed; }
        return clock == ClockState.IsBehindNow ? ContinueFrom(lastPlayed, now) : now;
    }

    enum ClockState { Right, IsBehindNow, WasAheadBefore }

    /// <summary>Returns whether the clock is right, or whether it is wrong now or was wrong when the game was last played.</summary>
    ClockState CheckClock(DateTime now, DateTime lastPlayed)
    {
        bool isBeforeLastPlayed = lastPlayed > now + tolerance;
        if (!isBeforeLastPlayed) return ClockState.Right;
        // Several starts hardly all had a wrong clock. So if the clock is before all of them, it is wrong now.
        bool isBeforeAllStarts = EarliestStart(data) > SecondsOf(now);
        return isBeforeAllStarts ? ClockState.IsBehindNow : ClockState.WasAheadBefore;
    }

    void CorrectDates(DateTime now, DateTime lastPlayed) => data.InTransaction(() =>
    {
        new Backdating(data, now, lastPlayed).Move();
        return SaveStart(now, isDoubtful: false);
    });

    /// <summary>Saves the time of a start.</summary>
    /// <param name="isDoubtful">
    /// Whether the clock may be wrong. If so, the older starts are kept, so that the next start can be compared with all of them.
    /// </param>
    int SaveStart(DateTime now, bool isDoubtful)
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
    /// Returns the time that the game uses if the clock is before the last time of play. If it is behind by a day or more, adds whole days to it, because its
    /// time of day may still be right. Otherwise, returns the last time of play.
    /// </summary>
    static DateTime ContinueFrom(DateTime lastPlayed, DateTime now)
    {
        double daysBehind = (lastPlayed - now).TotalDays;
        return daysBehind >= 1 ? now.AddDays(Math.Ceiling(daysBehind)) : lastPlayed;
    }

    static long SecondsOf(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();
}
