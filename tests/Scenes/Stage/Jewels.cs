using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Premium currency for somebody who has not earned it.</summary>
public static class Jewels
{
    /// <summary>Sets how much there is, at the server and in the game.</summary>
    public static async Routine Have(int count)
    {
        SkData.Finish();
        Requests.Running!.Data.Run(
            "INSERT INTO balances (player, currency, free) SELECT player, 101, ?1 FROM devices WHERE name = 'here' ON CONFLICT DO UPDATE SET free = ?1", count);
        UiaData.Instance.Player.SetVirtualCurrency(await UiaData.Instance.sk.GetVirtualCurrency());
    }
}
