using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Missions;

/// <summary>Rewards of missions that only the server can hand out, such as jewels. The game core keeps a list of them.</summary>
public sealed class MissionPrizes(UiaData server)
{
    /// <summary>Receives all rewards that the server still owes, and saves. Call this after the game core has given its own rewards.</summary>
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

    /// <summary>Gets the jewels that wait for the player. Some of them are rewards for his whole guild.</summary>
    public async Routine _ClaimJewels()
    {
        // In spite of its name, this method clears nothing. ClearBrennikGiftItem does that.
        var prizes = GameData.Instance.ReadAndClearBrennikGiftItemForMagics();
        // Save first, so that the server knows which jewels it owes. If the game ends now, they are neither lost nor given twice.
        if (prizes.Count > 0) await UiaData._Retry(() => server._SavePlayerData());
        while (prizes.Count > 0)
        {
            foreach (var prize in prizes)
            {
                // If the server refuses, stop without an error: the caller may be saving a run. The next call asks again.
                try { await _Claim($"{prize.value}"); }
                catch (SkError) { return; }
                GameData.Instance.ClearBrennikGiftItem(prize);
            }
            prizes = GameData.Instance.ReadAndClearBrennikGiftItemForMagics();
        }
    }

    /// <summary>Gets the jewels of a prize. If the server's reply gets lost, they wait in the present box.</summary>
    async Routine _Claim(string key)
    {
        List<long> ids = [];
        await UiaData._Retry(async () =>
        {
            var reply = await server.sk.ClaimAchievementPrizesIgnoreKeyErrors([key]);
            // Stop if the server refuses the prize, for example because it has already given it out. If the jewels are still in the present box, the player can take them there.
            if (SkUtil.HasErrorDetail(reply)) return;
            ids = [.. reply["achievement_prizes"].SelectMany(prize => prize["inventory_ids"]).Select(id => id.AsLong)];
        });
        if (ids.Count == 0) return;
        int jewelsBefore = server.Player.GetVestrel()?.Total ?? 0;
        await UiaData._Retry(async () => server.Player.SetVirtualCurrency(await server.sk.ReceiveVirtualCurrencyFromInventory(ids)));
        server.SendLogGetPresentForMissionClear(ids[0], (server.Player.GetVestrel()?.Total ?? 0) - jewelsBefore);
    }
}
