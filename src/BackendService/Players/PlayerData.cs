using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Players;

/// <summary>Requests that load and save the player's data. It consists of JSON sections with names.</summary>
sealed class PlayerData : Area
{
    public object LoadPlayerData(string[] names) => new { player = ReadSections(Player, names) };

    /// <summary>Saves sections of the player's data, and marks presents as received in the same transaction.</summary>
    /// <param name="inventoryIds">The IDs of the presents.</param>
    public object SavePlayerData(JsonObject data, long[] inventoryIds)
    {
        int player = Player;
        SaveSections(player, data);
        ReceivePresents(player, inventoryIds);
        return new { balances = Balances(player) };
    }

    public void DeletePlayerData(string[] names)
    {
        int player = Player;
        foreach (string name in names) Data.Run("DELETE FROM sections WHERE player = ?1 AND name = ?2", player, name);
    }
}
