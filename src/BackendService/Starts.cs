namespace Quorlane.BackendService;

/// <summary>
/// When the game was begun last, by the clock of each start. A clock before the time at which somebody has played is wrong, or was wrong then. One start can have had
/// a wrong clock, but hardly two: when both of the last ones were later, it is wrong now.
/// </summary>
sealed class Starts(Database data)
{
    const int FirstYear = 2025;

    /// <summary>A clock that is wrong by less hurts nobody.</summary>
    static readonly TimeSpan tolerance = TimeSpan.FromMinutes(10);

    /// <returns>The time from which the game goes on, whatever the clock shows.</returns>
    public DateTime Begin(DateTime now)
    {
        var lastPlayed = DateTimeOffset.FromUnixTimeSeconds(data.Find<long>("SELECT max(updated) FROM players")).UtcDateTime;
        if (lastPlayed.Year < FirstYear) lastPlayed = new(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        // With a clock that has lost its time the game goes on from then, or events would end that are on, and begin again.
        if (now.Year < FirstYear) return lastPlayed;
        bool isBack = lastPlayed > now + tolerance, isBehind = isBack && First(data) > SecondsOf(now);
        try
        {
            if (!isBack || isBehind) Note(now, isBehind);
            else
                data.InTransaction(() =>
                {
                    new Backdating(data, now, lastPlayed).Move();
                    return Note(now, isDoubtful: false);
                });
        }
        // There is no room to write it, for example. Then nothing has moved.
        catch (Exception) { return isBack ? lastPlayed : now; }
        return isBehind ? GoOn(now, lastPlayed) : now;
    }

    /// <param name="isDoubtful">The others still count, until the next start agrees with this one.</param>
    int Note(DateTime now, bool isDoubtful)
    {
        if (!isDoubtful) data.Run("DELETE FROM starts WHERE at > ?1 OR at < (SELECT max(at) FROM starts WHERE at <= ?1)", SecondsOf(now));
        return data.Run("INSERT INTO starts VALUES (?1)", SecondsOf(now));
    }

    /// <summary>The first of those that count, in seconds. Here a damaged number does no harm.</summary>
    public static long First(Database data) => data.Find<long>("SELECT CAST(min(at) AS INTEGER) FROM starts");

    /// <summary>A clock that is wrong by days can still know the time of day. So whoever comes the day after finds a new day.</summary>
    static DateTime GoOn(DateTime now, DateTime lastPlayed) =>
        (lastPlayed - now).TotalDays is >= 1 and var days ? now.AddDays(Math.Ceiling(days)) : lastPlayed;

    static long SecondsOf(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();
}
