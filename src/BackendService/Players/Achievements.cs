using Quorlane.Records;

namespace Quorlane.BackendService.Players;

/// <summary>Prizes in premium currency for what the player has achieved. The game core makes the keys, and each of them counts once.</summary>
sealed class Achievements : Area
{
    /// <summary>The amount is the end of the key.</summary>
    const int Amounts = 1000;

    static readonly Lazy<string> message = new(() => new Sheet("server/config").Lines.Find(line => line.Code == "ACHIEVEMENT_PRIZE_MESSAGE")!.Cells[1]);

    public object ClaimAchievementPrizes(string[] keys)
    {
        int player = Player;
        return new { achievement_prizes = keys.Select(key => new { key, inventory_ids = new[] { Claim(player, key) } }).ToArray() };
    }

    long Claim(int player, string key)
    {
        if (!uint.TryParse(key, out uint number) || number % Amounts == 0) throw new RefusedException("KEYS_NOT_FOUND");
        if (Data.Run("INSERT OR IGNORE INTO achievements VALUES (?1, ?2)", player, key) == 0) throw new RefusedException("ACHIEVEMENT_PRIZE_ALREADY_RECEIVED");
        return GivePresent(player, ReadGift($"jewels STONE {number % Amounts}"), message.Value, SkConst.INV_ID_ACHIEVEMENT, isForever: true);
    }
}
