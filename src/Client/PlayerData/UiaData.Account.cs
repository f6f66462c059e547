namespace Quorlane.Client.PlayerData;

// What else belongs to an account and is fetched with it.
public sealed partial class UiaData
{
    async Routine _LoadVirtualCurrenty() => Player.SetVirtualCurrency(await sk.GetVirtualCurrency());

    /// <summary>Finds out with which other services the account is linked.</summary>
    public Promise CheckSNSLinkage() => _WithRetry(_CheckSNSLinkage);

    /// <summary>There is none yet.</summary>
    [Pending] async Routine _CheckSNSLinkage() => await Wait.NextFrame;
}
