using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Town;

/// <summary>The game of a resident, as far as the service can tell.</summary>
/// <param name="time">When it is played.</param>
sealed class Session(Service service, Resident resident, DateTime time)
{
    /// <summary>Throws a <see cref="RefusedException"/> when the service cannot or will not.</summary>
    public JsonNode Ask(string request, object? arguments = null) => TryAsk(request, arguments) ?? throw new RefusedException(request);

    /// <returns>Nothing when it is refused.</returns>
    public JsonNode? TryAsk(string request, object? arguments = null) =>
        service.Answer(request, JsonSerializer.Serialize(arguments ?? new { }), resident.Device, time) is { IsGood: true } reply ? JsonNode.Parse(reply.Body) : null;
}
