namespace Quorlane.BackendService.Town;

/// <summary>Runs the simulated players. When the game is opened, they catch up on what they would have done while it was closed.</summary>
sealed class Residents
{
    static readonly TimeSpan TimeBetweenChecks = TimeSpan.FromMinutes(3);
    readonly Service service;
    readonly PriorityQueue<Resident, DateTime> waiting = new();

    /// <summary>The time of the next check whether a real player waits for help.</summary>
    DateTime nextCheck;

    public Residents(Service service)
    {
        this.service = service;
        foreach (var resident in Resident.All) waiting.Enqueue(resident, DateTime.MinValue);
        nextCheck = service.Now + TimeBetweenChecks;
    }

    public bool IsOneDue => IsVisitDue || nextCheck <= service.Now;

    bool IsVisitDue => waiting.TryPeek(out _, out var time) && time <= service.Now;

    /// <summary>Lets the next simulated player play. If none is due, random ones help other players.</summary>
    public void LetOnePlay()
    {
        try
        {
            if (IsVisitDue) Visit();
            else HelpPlayers();
        }
        // Ignore refused requests of simulated players. If the disk is full, the real player is told at his own next request.
        catch (RefusedException) { }
        catch (Exception fault) { Trouble.Tell($"The simulation of another player failed: {fault}"); }
    }

    void Visit()
    {
        var resident = waiting.Dequeue();
        var nextVisit = service.Now + resident.PauseAfter(service.Now);
        try { nextVisit = PlayIfDue(resident, service.Now); }
        finally { waiting.Enqueue(resident, nextVisit); }
    }

    /// <summary>Lets a random simulated player try a rescue, and a random guild master answer requests.</summary>
    void HelpPlayers()
    {
        var now = service.Now;
        nextCheck = now + TimeBetweenChecks;
        var dice = Fate.Dice();
        var resident = Resident.All[dice.Next(Resident.All.Length)];
        var session = new Session(service, resident, now);
        try { new Rescues(session, resident, now, dice).RescuePlayer(onlyActivePlayers: true); }
        // The simulated player could not help. The next check chooses another one.
        catch (RefusedException) { }
        GuildLife.LetMasterAnswer(service, now, dice);
    }

    /// <summary>Lets a simulated player play, if the next visit is due.</summary>
    /// <returns>The time of the next visit.</returns>
    DateTime PlayIfDue(Resident resident, DateTime now)
    {
        var lastVisit = FindLastVisit(new Session(service, resident, now));
        // A simulated player who has never played has no planned visit. His first visit is due at once.
        DateTime? plannedVisit = lastVisit == null ? null : lastVisit.Value + resident.PauseAfter(lastVisit.Value);
        if (plannedVisit > now) return plannedVisit.Value;
        // Let the visit count as made at an earlier time, so that simulated players do not all play at the same moment.
        var visitTime = ChoosePastVisitTime(resident, plannedVisit, now);
        bool wasPlannedVisitMissed = plannedVisit < visitTime;
        // Let the simulated player still rescue a party at the planned time, because a real player may have waited for help.
        if (wasPlannedVisitMissed) RescuePartyAt(plannedVisit!.Value, resident);
        var visitSession = new Session(service, resident, visitTime);
        new Visit(visitSession, resident, visitTime).Play();
        var nextVisit = visitTime + resident.PauseAfter(visitTime);
        return nextVisit;
    }

    /// <summary>Returns a time in the past for a visit, so that simulated players do not all play at the same moment.</summary>
    /// <param name="plannedVisit">The time at which the visit was due; null at the first visit.</param>
    static DateTime ChoosePastVisitTime(Resident resident, DateTime? plannedVisit, DateTime now)
    {
        var time = now - resident.PauseAfter(now) * resident.RandomAt(now).NextDouble();
        if (plannedVisit > time && plannedVisit <= now) time = plannedVisit.Value;
        // Remove fractions of a second, because the service does not save them.
        return time.AddTicks(-(time.Ticks % TimeSpan.TicksPerSecond));
    }

    /// <summary>Lets the simulated player rescue a party at a time when the game was closed, so that players need not leave it open.</summary>
    void RescuePartyAt(DateTime time, Resident resident) =>
        new Rescues(new(service, resident, time), resident, time, resident.RandomAt(time)).RescuePlayer(onlyActivePlayers: false);

    static DateTime? FindLastVisit(Session session)
    {
        int id = (int)session.Ask("GetPlayerStatus")["player_id"]!;
        if (id == 0) return null;
        long time = (long)session.Ask("GetPlayerData", new { ids = new[] { id }, names = Array.Empty<string>() })["players"]![0]!["updated_at"]!;
        return DateTimeOffset.FromUnixTimeSeconds(time).UtcDateTime;
    }
}
