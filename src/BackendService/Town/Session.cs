using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Town;

/// <summary>The game of a resident, as far as the service can tell.</summary>
/// <param name="time">When it is played.</param>
sealed class Session(Service service, Resident resident, DateTime time)
{
    /// <summary>Throws a <see cref="RefusedException"/> when the service cannot or will not.</summary>
    public JsonNode Ask(string request, object? arguments = null) => TryAsk(request, arguments) ?? throw new RefusedException(request);

    /// <summary>The same game at another time, or that of somebody else.</summary>
    public Session At(DateTime other) => new(service, resident, other);
    public Session Of(Resident other) => new(service, other, time);

    /// <summary>What a guild had come to before anybody watched it.</summary>
    public void RememberGuild(int guild, int points) => service.Data.Run("UPDATE guilds SET point = ?2 WHERE id = ?1", guild, points);

    /// <returns>Nothing when it is refused.</returns>
    public JsonNode? TryAsk(string request, object? arguments = null) =>
        service.Answer(request, JsonSerializer.Serialize(arguments ?? new { }), resident.Device, time) is { IsGood: true } reply ? JsonNode.Parse(reply.Body) : null;
}
