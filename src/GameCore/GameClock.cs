namespace Quorlane.GameCore;

/// <summary>The time in the game's own country. The client knows it from the server, and tells it whenever the player comes home.</summary>
sealed class GameClock
{
    static readonly TimeSpan zone = TimeSpan.FromHours(9);

    /// <summary>How far it is ahead of the machine's clock, which goes on while the machine sleeps.</summary>
    TimeSpan ahead;

    public DateTimeOffset Now => new DateTimeOffset(Fate.UtcNow + ahead).ToOffset(zone);
    /// <summary>As tables and messages have it.</summary>
    public int Date => ABS_UTIL.GetQelDateTime(Now.DateTime);

    /// <summary>The client's dates know half hours only, so that one of the same half hour changes nothing.</summary>
    public void Set(int date)
    {
        ABS_UTIL.PutQelDateTime(date, out int year, out _, out _, out _, out _, out _);
        if (year == 0 || date == Date) return;
        ahead = new DateTimeOffset(ABS_UTIL.QelDateTimeToSystem((uint)date), zone) - Fate.UtcNow;
    }
}
