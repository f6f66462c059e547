using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Town;

/// <summary>Sends requests to the service for a simulated player, as the game of a real player does.</summary>
/// <param name="time">The time of the requests. It can be earlier than now, to simulate what happened while the game was closed.</param>
sealed class Session(Service service, Resident resident, DateTime time)
{
    /// <summary>Sends a request and returns its reply. Throws a <see cref="RefusedException"/> if the service refuses.</summary>
    public JsonNode Ask(string request, object? arguments = null) => TryAsk(request, arguments) ?? throw new RefusedException(request);

    /// <summary>Returns a session for the same simulated player, whose requests have another time.</summary>
    public Session At(DateTime other) => new(service, resident, other);
    /// <summary>Returns a session for another simulated player, whose requests have the same time as those of this session.</summary>
    public Session Of(Resident other) => new(service, other, time);

    /// <summary>Sets the points of a guild that a simulated player has just founded.</summary>
    public void SetGuildPoints(int guild, int points) => service.Data.Run("UPDATE guilds SET point = ?2 WHERE id = ?1", guild, points);

    /// <summary>Sends a request.</summary>
    /// <returns>The reply; null if the service refuses.</returns>
    public JsonNode? TryAsk(string request, object? arguments = null) =>
        service.Answer(request, JsonSerializer.Serialize(arguments ?? new { }), resident.Device, time) is { IsGood: true } reply ? JsonNode.Parse(reply.Body) : null;
}
