using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// What else belongs to an account and is fetched with it.
public sealed partial class UiaData
{
    async Routine _LoadVirtualCurrenty() => Player.SetVirtualCurrency(await sk.GetVirtualCurrency());
    [Pending] Promise _CheckSNSLinkage() => Promise.Resolved();
}
