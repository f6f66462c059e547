using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// Whoever does not want to wait can pay for it.
public sealed partial class UiaData
{
    /// <summary>Brings a party home at once with what it has found, for premium currency. Fails when the player does not want to pay.</summary>
    [Pending]
    public Promise PaymentPurchaseQuestReturn(int unitIndex) => Promise.Rejected<int>(new InvalidOperationException("There is no shop yet."));
}
