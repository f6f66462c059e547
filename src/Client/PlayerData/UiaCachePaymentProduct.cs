namespace Quorlane.Client.PlayerData;

/// <summary>What the shop sells for real money.</summary>
[Pending]
public sealed class UiaCachePaymentProduct
{
    /// <summary>When the newest product came.</summary>
    public DateTime GetLatestProductDate() => DateTime.UnixEpoch;
}
