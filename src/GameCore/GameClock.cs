namespace Quorlane.GameCore;

/// <summary>The time in the game's home country, which the client gets from the server.</summary>
sealed class GameClock
{
    static readonly TimeSpan zone = TimeSpan.FromHours(9);

    /// <summary>The game's time minus the time of this machine's clock.</summary>
    TimeSpan difference;

    public DateTimeOffset Now => new DateTimeOffset(Fate.UtcNow + difference).ToOffset(zone);
    /// <summary>The current date and time as one number, in the format of tables and messages.</summary>
    public int Date => ABS_UTIL.GetQelDateTime(Now.DateTime);

    /// <summary>Sets the time to a date from the client. Does nothing if it is the same half hour, because dates are not more exact.</summary>
    public void Set(int date)
    {
        ABS_UTIL.PutQelDateTime(date, out int year, out _, out _, out _, out _, out _);
        bool isEmpty = year == 0;
        if (isEmpty || date == Date) return;
        difference = new DateTimeOffset(ABS_UTIL.QelDateTimeToSystem((uint)date), zone) - Fate.UtcNow;
    }
}
