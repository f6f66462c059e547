using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Missions;

/// <summary>
/// Rewards of missions that only the server can hand out, such as jewels. The game core keeps a list of them until the server has handed them out.
/// </summary>
public sealed class MissionPrizes(UiaData server)
{
    /// <summary>
    /// Receives all rewards that the server has not handed out yet, and saves. Call this after the game core has handed out its own rewards for missions.
    /// </summary>
    public Promise Settle() => server._waitUntilUnlock(_SettleAndSave);

    public async Routine _SettleAndSave()
    {
        await _Settle();
        await UiaData._Retry(() => server._SavePlayerData());
    }

    public async Routine _Settle()
    {
        await server.GuildNews._Recall();
        await server._ClaimAndDonateGuildPoint();
        await server._SendGuildEventPoint();
        await _ClaimJewels();
    }

    /// <summary>
    /// Gets the jewels that wait for the player. Some of them are rewards for his whole guild, which he gets even if he has done nothing for them.
    /// </summary>
    public async Routine _ClaimJewels()
    {
        // In spite of its name, this method clears nothing. ClearBrennikGiftItem removes a prize after the server has handed it out.
        var prizes = GameData.Instance.ReadAndClearBrennikGiftItemForMagics();
        // Save first, so that the server knows which jewels it owes. If the game ends now, they are neither lost nor given twice.
        if (prizes.Count > 0) await UiaData._Retry(() => server._SavePlayerData());
        while (prizes.Count > 0)
        {
            foreach (var prize in prizes)
            {
                // If the server refuses, stop without an error, because the caller may be saving the results of a run. The next call asks again.
                try { await _Claim($"{prize.value}"); }
                catch (SkError) { return; }
                GameData.Instance.ClearBrennikGiftItem(prize);
            }
            prizes = GameData.Instance.ReadAndClearBrennikGiftItemForMagics();
        }
    }

    /// <summary>
    /// Gets the jewels of a prize. The server accepts the key of each prize only once. If its reply gets lost, the jewels wait in the present box.
    /// </summary>
    async Routine _Claim(string key)
    {
        List<long> ids = [];
        await UiaData._Retry(async () =>
        {
            var reply = await server.sk.ClaimAchievementPrizesIgnoreKeyErrors([key]);
            // An error means that the server has already accepted this key. The player then has the jewels, or finds them in the present box.
            if (SkUtil.HasErrorDetail(reply)) return;
            ids = [.. reply["achievement_prizes"].SelectMany(prize => prize["inventory_ids"]).Select(id => id.AsLong)];
        });
        if (ids.Count == 0) return;
        int jewelsBefore = server.Player.GetVestrel()?.Total ?? 0;
        await UiaData._Retry(async () => server.Player.SetVirtualCurrency(await server.sk.ReceiveVirtualCurrencyFromInventory(ids)));
        server.SendLogGetPresentForMissionClear(ids[0], (server.Player.GetVestrel()?.Total ?? 0) - jewelsBefore);
    }
}
