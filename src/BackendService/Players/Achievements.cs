using System.Text.Json.Nodes;
using Quorlane.BackendService.Lotteries;
using Quorlane.Rules;

namespace Quorlane.BackendService.Players;

/// <summary>Requests that give the player jewels or lottery draws for achievements. The player gets the prize for each achievement only once.</summary>
sealed class Achievements : Area
{
    /// <summary>The last three digits of an achievement's key are the number of jewels.</summary>
    const int AmountDivisor = 1000;

    static readonly Lazy<string> message = new(() => TableReader.ReadByCode<Setting>("server/config")["ACHIEVEMENT_PRIZE_MESSAGE"].Value);

    /// <summary>The lotteries whose draws are the prize for an achievement, by the key of this achievement.</summary>
    static readonly Lazy<Dictionary<string, Lottery>> lotteriesByAchievement = new(() =>
        Lottery.All.Where(lottery => lottery.VcAchievementKey != "").ToDictionary(lottery => lottery.VcAchievementKey));

    sealed record Setting(string Value);

    public object ClaimAchievementPrizes(string[] keys)
    {
        int player = Player;
        return new { achievement_prizes = keys.Select(key => new { key, inventory_ids = new[] { PutJewelsInPresentBox(player, key) } }).ToArray() };
    }

    /// <summary>Gives the prizes for achievements, and saves the player's data in the same transaction.</summary>
    /// <param name="asReceived">Whether jewels are added to the balance at once, instead of going into the present box.</param>
    public object ClaimAchievementPrizesAndSave(string[] keys, bool asReceived, JsonObject data)
    {
        int player = Player;
        foreach (string key in keys) GivePrize(player, key, asReceived);
        SaveSections(player, data);
        return new { balances = Balances(player) };
    }

    /// <summary>Gives the player draws from a lottery for some achievements, and jewels for all others.</summary>
    /// <param name="receivesAtOnce">Whether jewels are added to the balance at once, instead of staying in the present box.</param>
    void GivePrize(int player, string achievement, bool receivesAtOnce)
    {
        if (lotteriesByAchievement.Value.TryGetValue(achievement, out var lottery))
        {
            // Instead of jewels, this achievement gives the currency with which the player pays for draws from a lottery (VcType).
            GiveDraws(player, achievement, currency: lottery.VcType, count: lottery.VcDefaultAmount);
            return;
        }
        long present = PutJewelsInPresentBox(player, achievement);
        if (receivesAtOnce) ReceivePresents(player, [present]);
    }

    /// <summary>Gives the player the draws of an event. Draws that are left from an earlier event are deleted.</summary>
    void GiveDraws(int player, string key, int currency, int count)
    {
        MarkClaimed(player, key);
        if (currency != SkConst.VIRTUAL_CURRENCY_MAIN) Data.Run("DELETE FROM balances WHERE player = ?1 AND currency = ?2", player, currency);
        Credit(player, currency, count);
    }

    /// <summary>Saves that the player has claimed the prize of an achievement. Refuses the request if the prize was claimed before.</summary>
    void MarkClaimed(int player, string key)
    {
        bool isNew = Data.Run("INSERT OR IGNORE INTO achievements VALUES (?1, ?2)", player, key) > 0;
        if (!isNew) throw new RefusedException("ACHIEVEMENT_PRIZE_ALREADY_RECEIVED");
    }

    /// <summary>Puts the jewels for an achievement into the present box.</summary>
    /// <returns>The ID of the present.</returns>
    long PutJewelsInPresentBox(int player, string key)
    {
        if (!uint.TryParse(key, out uint number)) throw new RefusedException("KEYS_NOT_FOUND");
        int jewels = (int)(number % AmountDivisor);
        if (jewels == 0) throw new RefusedException("KEYS_NOT_FOUND");
        MarkClaimed(player, key);
        return GivePresent(player, new(RewardSort.Jewels, "STONE", jewels), message.Value, SkConst.INV_ID_ACHIEVEMENT, isForever: true);
    }
}
