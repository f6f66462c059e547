using System.Text.Json.Nodes;
using Quorlane.Client.Characters;

namespace Quorlane.Client.PlayerData;

/// <summary>What another player shows of themselves.</summary>
/// <param name="sjn">The row that the server sends for a player.</param>
[Pending]
public sealed class UiaOtherPlayer(JsonObject? sjn = null)
{
    /// <summary>The character that represents the player.</summary>
    public PartyStatus PartyStatus { get; } = new();

    public int PlayerId { get; } = (int?)sjn?["player_id"] ?? 0;
    public DateTime UpdatedAt { get; set; }

    /// <summary>The game itself lends the character.</summary>
    public bool IsNPC { get; set; }
    public bool IsAdministerNPC { get; set; }
    public int AdministerNPCPriority { get; set; }
    /// <summary>How often it helps on one day.</summary>
    public int AdministerNPCCountDayLimit { get; set; }

    public bool CanUseAdministerNPC() => IsAdministerNPC;
}
