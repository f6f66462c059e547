using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Missions;

/// <summary>What only the server can give for missions. The game core has promised it in the server's name, and keeps it until the server has given it.</summary>
public sealed class MissionPrizes(UiaData server)
{
    /// <summary>To be called after rewards were given by the game core alone.</summary>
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

    /// <summary>The only prizes that come by themselves, such as for what a guild has earned together.</summary>
    public async Routine _ClaimJewels()
    {
        var prizes = GameData.Instance.ReadAndClearBrennikGiftItemForMagics();
        // From here on the server knows what is owed, so that a game that ends now can neither lose nor repeat it.
        if (prizes.Count > 0) await UiaData._Retry(() => server._SavePlayerData());
        for (; prizes.Count > 0; prizes = GameData.Instance.ReadAndClearBrennikGiftItemForMagics())
        {
            foreach (var prize in prizes)
            {
                // What the server refuses for now is asked for again the next time; nobody loses a run over it.
                try { await _Claim($"{prize.value}"); }
                catch (SkError) { return; }
                GameData.Instance.ClearBrennikGiftItem(prize);
            }
        }
    }

    /// <summary>The server knows each key once. A prize whose reply was lost waits in the present box.</summary>
    async Routine _Claim(string key)
    {
        List<long> ids = [];
        await UiaData._Retry(async () =>
        {
            var reply = await server.sk.ClaimAchievementPrizesIgnoreKeyErrors([key]);
            if (!SkUtil.HasErrorDetail(reply)) ids = [.. reply["achievement_prizes"].SelectMany(prize => prize["inventory_ids"]).Select(id => id.AsLong)];
        });
        if (ids.Count == 0) return;
        int before = server.Player.GetVestrel()?.Total ?? 0;
        await UiaData._Retry(async () => server.Player.SetVirtualCurrency(await server.sk.ReceiveVirtualCurrencyFromInventory(ids)));
        server.SendLogGetPresentForMissionClear(ids[0], (server.Player.GetVestrel()?.Total ?? 0) - before);
    }
}
