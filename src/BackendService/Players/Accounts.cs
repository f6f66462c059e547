using Quorlane.BackendService.Lotteries;

namespace Quorlane.BackendService.Players;

/// <summary>Requests about the player's account on this device.</summary>
sealed class Accounts : Area
{
    const int New = 0, Known = 1, Moved = 2;

    /// <summary>Returns whether this device is new, has a player, or has lost its player to another device.</summary>
    public object GetPlayerStatus()
    {
        if (Device.StartsWith(Service.Here, StringComparison.Ordinal)) Files.ForgetLists();
        var players = Data.Read("SELECT player, has_moved FROM devices WHERE name = ?1",
            row => new { is_created = row.GetBoolean(1) ? Moved : Known, player_id = row.GetInt32(0) }, Device);
        return players.FirstOrDefault() ?? new { is_created = New, player_id = 0 };
    }

    /// <summary>Creates a player for this device. If the device already has one, returns that player.</summary>
    public object CreatePlayer()
    {
        if (FindPlayer() is { } known) return new { player_id = known };
        // Choose a random number, so that it does not reveal how many players there are.
        int id;
        do id = Fate.Dice().Next(100_000_000, 1_000_000_000);
        while (Data.Find<int>("SELECT count(*) FROM players WHERE id = ?1", id) > 0);
        Data.Run("INSERT INTO players (id, created, updated) VALUES (?1, ?2, ?2)", id, Time);
        return LinkToThisDevice(id);
    }

    public void ClearDeviceLoginData() => Data.Run("DELETE FROM devices WHERE name = ?1", Device);

    /// <summary>Returns the player's balances, such as jewels and lottery draws.</summary>
    public object GetRemainingForCurrencyIds(int[] ids)
    {
        int player = Player;
        DeletePointsOfEarlierEvents(player);
        // The game always requests all currencies, so the IDs are not needed.
        return new { balances = Balances(player) };
    }

    /// <summary>Deletes points that are left from an earlier event, because the game only requests new ones if the player has none.</summary>
    void DeletePointsOfEarlierEvents(int player)
    {
        var eventLotteries = Lottery.All.Where(lottery => lottery.VcType is SkConst.VIRTUAL_CURRENCY_EVENT_POINT_01 or SkConst.VIRTUAL_CURRENCY_EVENT_POINT_02);
        // Only the lottery's achievement gives these points. Delete them if the player does not have it, because they are from an earlier event.
        foreach (var lottery in eventLotteries)
            Data.Run("DELETE FROM balances WHERE player = ?1 AND currency = ?2 AND NOT EXISTS (SELECT * FROM achievements WHERE player = ?1 AND key = ?3)",
                player, lottery.VcType, lottery.VcAchievementKey);
    }
}
