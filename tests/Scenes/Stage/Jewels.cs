using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Gives the player premium currency that other players have to earn.</summary>
public static class Jewels
{
    /// <summary>Sets how many jewels the player has, both in the service and in the client.</summary>
    public static async Routine SetCount(int count)
    {
        SkData.Finish();
        Requests.Running!.Data.Run(
            "INSERT INTO balances (player, currency, free) SELECT player, 101, ?1 FROM devices WHERE name = 'here' ON CONFLICT DO UPDATE SET free = ?1", count);
        UiaData.Instance.Player.SetVirtualCurrency(await UiaData.Instance.sk.GetVirtualCurrency());
    }
}
