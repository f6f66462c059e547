using System.Text.Json.Nodes;
using Quorlane.Records;

namespace Quorlane.BackendService;

/// <summary>Tables that the game fetches.</summary>
[Pending]
sealed class Masters : Area
{
    public object GetMasters(string[] names) => new { master = new JsonObject() };
}
