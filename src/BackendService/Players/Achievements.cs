using System.Text.Json.Nodes;
using Quorlane.BackendService.Lotteries;
using Quorlane.Rules;

namespace Quorlane.BackendService.Players;

/// <summary>Prizes in premium currency for what the player has achieved. The game core makes the keys, and each of them counts once.</summary>
sealed class Achievements : Area
{
    /// <summary>The amount is the end of the key.</summary>
    const int Amounts = 1000;

    static readonly Lazy<string> message = new(() => TableReader.ReadByCode<Setting>("server/config")["ACHIEVEMENT_PRIZE_MESSAGE"].Value);

    /// <summary>Lotteries of events count their draws by a currency, which taking part brings. The first lottery of all is a gift in jewels.</summary>
    static readonly Lazy<Dictionary<string, Lottery>> draws = new(() =>
        Lottery.All.Where(lottery => lottery.VcAchievementKey != "").ToDictionary(lottery => lottery.VcAchievementKey));

    sealed record Setting(string Value);

    public object ClaimAchievementPrizes(string[] keys)
    {
        int player = Player;
        return new { achievement_prizes = keys.Select(key => new { key, inventory_ids = new[] { Claim(player, key) } }).ToArray() };
    }

    /// <param name="asReceived">What is won goes into the purse, instead of the present box.</param>
    public object ClaimAchievementPrizesAndSave(string[] keys, bool asReceived, JsonObject data)
    {
        int player = Player;
        foreach (string key in keys)
            if (draws.Value.TryGetValue(key, out var won)) GiveDraws(player, key, won.VcType, won.VcDefaultAmount);
            else if (Claim(player, key) is var present && asReceived) ReceivePresents(player, [present]);
        SaveSections(player, data);
        return new { balances = Balances(player) };
    }

    /// <summary>Each event begins anew, whatever is left of the one before.</summary>
    void GiveDraws(int player, string key, int currency, int count)
    {
        Mark(player, key);
        if (currency != SkConst.VIRTUAL_CURRENCY_MAIN) Data.Run("DELETE FROM balances WHERE player = ?1 AND currency = ?2", player, currency);
        Credit(player, currency, count);
    }

    void Mark(int player, string key)
    {
        if (Data.Run("INSERT OR IGNORE INTO achievements VALUES (?1, ?2)", player, key) == 0) throw new RefusedException("ACHIEVEMENT_PRIZE_ALREADY_RECEIVED");
    }

    long Claim(int player, string key)
    {
        if (!uint.TryParse(key, out uint number) || number % Amounts == 0) throw new RefusedException("KEYS_NOT_FOUND");
        Mark(player, key);
        return GivePresent(player, new(RewardSort.Jewels, "STONE", (int)(number % Amounts)), message.Value, SkConst.INV_ID_ACHIEVEMENT, isForever: true);
    }
}
