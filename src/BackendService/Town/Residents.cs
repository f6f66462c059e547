using System.Text.Json.Nodes;
using Quorlane.Records;

namespace Quorlane.BackendService.Town;

/// <summary>Everybody who plays beside the player of this device. What they would have done while nobody was there, they do when somebody comes again.</summary>
sealed class Residents
{
    static readonly Lazy<Resident[]> all = new(() => TableReader.Read<Resident>("server/residents"));

    readonly Service service;
    readonly PriorityQueue<Resident, DateTime> waiting = new();

    public Residents(Service service)
    {
        this.service = service;
        foreach (var resident in all.Value) waiting.Enqueue(resident, DateTime.MinValue);
    }

    public bool IsOneDue => waiting.TryPeek(out _, out var time) && time <= service.Now;

    /// <summary>Whoever is due plays for a while, unless that was not long ago.</summary>
    public void LetOnePlay()
    {
        var resident = waiting.Dequeue();
        var (now, last) = (service.Now, FindLastVisit(resident));
        var next = last + resident.PauseAfter(last ?? now);
        // Somebody may have set the clock back.
        if (next > now && last <= now)
        {
            waiting.Enqueue(resident, next.Value);
            return;
        }
        // Nobody sees them all at once: the last time was some time ago.
        var at = now - resident.PauseAfter(now) * resident.ChanceAt(now).NextDouble();
        if (next > at && next <= now) at = next.Value;
        // The service remembers no parts of seconds.
        at = at.AddTicks(-(at.Ticks % TimeSpan.TicksPerSecond));
        new Visit(service, resident, at).Play();
        waiting.Enqueue(resident, at + resident.PauseAfter(at));
    }

    DateTime? FindLastVisit(Resident resident)
    {
        if ((int)Ask("GetPlayerStatus", "{}")["player_id"]! is not (not 0 and var id)) return null;
        long time = (long)Ask("GetPlayerData", $$"""{"ids":[{{id}}],"names":[]}""")["players"]![0]!["updated_at"]!;
        return DateTimeOffset.FromUnixTimeSeconds(time).UtcDateTime;

        JsonNode Ask(string request, string arguments) => JsonNode.Parse(service.Answer(request, arguments, resident.Device).Body)!;
    }
}
