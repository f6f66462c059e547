using System.Text.Json.Nodes;
using Quorlane.BackendService.Lotteries;
using Quorlane.Rules;

namespace Quorlane.BackendService.Players;

/// <summary>
/// Requests that give the player jewels or draws for achievements. The game core creates a key for each achievement, and each key counts only once.
/// </summary>
sealed class Achievements : Area
{
    /// <summary>The last three digits of a key are the number of jewels.</summary>
    const int Amounts = 1000;

    static readonly Lazy<string> message = new(() => TableReader.ReadByCode<Setting>("server/config")["ACHIEVEMENT_PRIZE_MESSAGE"].Value);

    /// <summary>
    /// The lotteries that give free draws, by the key of the achievement. The draws are paid in a currency of the event, and the player gets this currency
    /// for taking part.
    /// </summary>
    static readonly Lazy<Dictionary<string, Lottery>> draws = new(() =>
        Lottery.All.Where(lottery => lottery.VcAchievementKey != "").ToDictionary(lottery => lottery.VcAchievementKey));

    sealed record Setting(string Value);

    public object ClaimAchievementPrizes(string[] keys)
    {
        int player = Player;
        return new { achievement_prizes = keys.Select(key => new { key, inventory_ids = new[] { Claim(player, key) } }).ToArray() };
    }

    /// <summary>Gives the prizes for achievements, and saves the player's data in the same transaction.</summary>
    /// <param name="asReceived">Whether jewels are added to the balance at once, instead of going into the present box.</param>
    public object ClaimAchievementPrizesAndSave(string[] keys, bool asReceived, JsonObject data)
    {
        int player = Player;
        foreach (string key in keys)
            if (draws.Value.TryGetValue(key, out var won)) GiveDraws(player, key, won.VcType, won.VcDefaultAmount);
            else if (Claim(player, key) is var present && asReceived) ReceivePresents(player, [present]);
        SaveSections(player, data);
        return new { balances = Balances(player) };
    }

    /// <summary>Gives the player the draws of an event. Draws that are left from an earlier event are deleted.</summary>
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
