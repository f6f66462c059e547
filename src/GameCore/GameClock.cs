namespace Quorlane.GameCore;

/// <summary>
/// The time in the game's home country. The client knows it from the server, and tells it to the core, such as when the player comes to the home screen.
/// </summary>
sealed class GameClock
{
    static readonly TimeSpan zone = TimeSpan.FromHours(9);

    /// <summary>How far the game's time is ahead of this machine's clock. That clock also runs while the machine sleeps, so the difference stays right.</summary>
    TimeSpan difference;

    public DateTimeOffset Now => new DateTimeOffset(Fate.UtcNow + difference).ToOffset(zone);
    /// <summary>The present date and time as one number, in the format of tables and messages.</summary>
    public int Date => ABS_UTIL.GetQelDateTime(Now.DateTime);

    /// <summary>Sets the time to a date from the client. Such dates only know half hours, so the present half hour changes nothing.</summary>
    public void Set(int date)
    {
        ABS_UTIL.PutQelDateTime(date, out int year, out _, out _, out _, out _, out _);
        bool isEmpty = year == 0;
        if (isEmpty || date == Date) return;
        difference = new DateTimeOffset(ABS_UTIL.QelDateTimeToSystem((uint)date), zone) - Fate.UtcNow;
    }
}
