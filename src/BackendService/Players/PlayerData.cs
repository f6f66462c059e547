using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Players;

/// <summary>What players keep: sections of JSON by their names.</summary>
sealed class PlayerData : Area
{
    public object LoadPlayerData(string[] names) => new { player = ReadSections(Player, names) };

    /// <param name="data">The sections by their names.</param>
    /// <param name="inventoryIds">Presents that are received with it.</param>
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
