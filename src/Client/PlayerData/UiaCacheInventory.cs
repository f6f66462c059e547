using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

/// <summary>What the server keeps for the player until it is taken.</summary>
[Pending]
public sealed class UiaCacheInventory
{
    /// <summary>How many presents wait, as a badge shows it; empty for none.</summary>
    public string GetPresentBatchCount() => "";
}

// What the home screen shows of things that come from the server.
public sealed partial class UiaData
{
    [Pending, NotAuthored] public UiaCacheInventory CacheInventory { get; private set; } = new();

    /// <summary>What the player gets for having come today; none once it was shown.</summary>
    [Pending, NotAuthored] public object? CacheLoginBonusNormal { get; private set; }
    [Pending] public List<object> CacheLoginBonusSpecial { get; } = [];

    /// <summary>Requests of guild members and friends, of anybody, and those in events.</summary>
    [Pending] public List<UiaCacheRescueCall.CRescueCall> CacheRescueCallGuildOrFriend { get; } = [];
    [Pending] public List<UiaCacheRescueCall.CRescueCall> CacheRescueCallGeneral { get; } = [];
    [Pending] public List<UiaCacheRescueCall.CRescueCall> CacheRescueCallEvent { get; } = [];
}
