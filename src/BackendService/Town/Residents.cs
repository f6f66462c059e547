namespace Quorlane.BackendService.Town;

/// <summary>Everybody who plays beside the player of this device. What they would have done while nobody was there, they do when somebody comes again.</summary>
sealed class Residents
{
    static readonly TimeSpan LookPause = TimeSpan.FromMinutes(3);
    readonly Service service;
    readonly PriorityQueue<Resident, DateTime> waiting = new();

    /// <summary>When somebody looks next whether a player sits there and waits for help.</summary>
    DateTime nextLook;

    public Residents(Service service)
    {
        this.service = service;
        foreach (var resident in Resident.All) waiting.Enqueue(resident, DateTime.MinValue);
        nextLook = service.Now + LookPause;
    }

    public bool IsOneDue => IsVisitDue || nextLook <= service.Now;

    bool IsVisitDue => waiting.TryPeek(out _, out var time) && time <= service.Now;

    /// <summary>Whoever is due plays for a while, unless that was not long ago.</summary>
    public void LetOnePlay()
    {
        try
        {
            if (IsVisitDue) Visit();
            else LookAfterPlayers();
        }
        // The disk may be full. The player hears of it soon enough.
        catch (RefusedException) { }
        catch (Exception fault) { Trouble.Tell($"The simulation of another player failed: {fault}"); }
    }

    void Visit()
    {
        var resident = waiting.Dequeue();
        var next = service.Now + resident.PauseAfter(service.Now);
        try { next = Play(resident, service.Now); }
        finally { waiting.Enqueue(resident, next); }
    }

    void LookAfterPlayers()
    {
        var now = service.Now;
        nextLook = now + LookPause;
        var chance = Fate.Dice();
        var resident = Resident.All[chance.Next(Resident.All.Length)];
        try { new Rescues(new(service, resident, now), resident, now, chance).Help(isPatient: false); }
        catch (RefusedException) { }
        GuildLife.AnswerSomebody(service, now, chance);
    }

    /// <returns>When they will play again.</returns>
    DateTime Play(Resident resident, DateTime now)
    {
        var last = FindLastVisit(new(service, resident, now));
        var next = last + resident.PauseAfter(last ?? now);
        if (next > now) return next.Value;
        // Nobody sees them all at once: the last time was some time ago.
        var at = now - resident.PauseAfter(now) * resident.ChanceAt(now).NextDouble();
        if (next > at && next <= now) at = next.Value;
        // The service remembers no parts of seconds.
        at = at.AddTicks(-(at.Ticks % TimeSpan.TicksPerSecond));
        if (next < at) GoOutAt(next.Value, resident);
        new Visit(new(service, resident, at), resident, at).Play();
        return at + resident.PauseAfter(at);
    }

    /// <summary>They have played meanwhile, and so somebody who has fallen and closed the game does not wait in vain.</summary>
    void GoOutAt(DateTime time, Resident resident) =>
        new Rescues(new(service, resident, time), resident, time, resident.ChanceAt(time)).Help(isPatient: true);

    static DateTime? FindLastVisit(Session game)
    {
        int id = (int)game.Ask("GetPlayerStatus")["player_id"]!;
        if (id == 0) return null;
        long time = (long)game.Ask("GetPlayerData", new { ids = new[] { id }, names = Array.Empty<string>() })["players"]![0]!["updated_at"]!;
        return DateTimeOffset.FromUnixTimeSeconds(time).UtcDateTime;
    }
}
