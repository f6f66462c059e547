using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// What else belongs to an account and is fetched with it.
public sealed partial class UiaData
{
    async Routine _LoadVirtualCurrenty() => Player.SetVirtualCurrency(await sk.GetVirtualCurrency());
    [Pending] Promise _CheckFriendLimit() => Promise.Resolved();
    [Pending] Promise _AdjustFriendLimit() => Promise.Resolved();
    [Pending] Promise<List<UiaOtherPlayer>> _CheckFriendConnection(List<UiaOtherPlayer> players) => Promise.Resolved(players);
    [Pending] Promise _CheckSNSLinkage() => Promise.Resolved();
}
