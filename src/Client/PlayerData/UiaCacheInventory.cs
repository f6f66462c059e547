using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

/// <summary>What the server keeps for the player until it is taken.</summary>
[Pending]
public sealed class UiaCacheInventory
{
    /// <summary>How many presents wait, as a badge shows it; empty for none.</summary>
    public string GetPresentBatchCount() => "";

    public List<CInventory> Records { get; } = [];

    /// <summary>One thing, as the server tells it, and as the game core hands it over.</summary>
    public sealed class CInventory
    {
        public long Id { get; private set; }
        public int ItemCount { get; private set; }
        public DateTime CreatedAt { get; private set; }
        [NotAuthored] public KorvoShopGoodsParameter KorvoShopGoodsParam { get; set; } = new();
        /// <summary>What came of it; none until it was handed over.</summary>
        [NotAuthored] public KorvoGiftRewardResult? Result { get; set; }
    }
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
