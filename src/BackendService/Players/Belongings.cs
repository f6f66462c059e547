using System.Text.Json;

namespace Quorlane.BackendService.Players;

/// <summary>Restores the data of single players from a backup. The database of the backup must be attached to the open one as "good".</summary>
static class Belongings
{
    public static IReadOnlyList<string> Tables { get; } =
        ["sections", "balances", "inventories", "login_bonuses", "school_gifts", "purchases", "achievements", "lot_boxes", "lots_drawn", "draws_seen"];

    /// <summary>Returns whether the backup copy has data of the player.</summary>
    public static bool IsInBackup(Database data, int player) => data.Find<bool>("SELECT EXISTS (SELECT * FROM good.sections WHERE player = ?1)", player);

    /// <summary>Returns whether the backup copy has data of the player that differs from his current data.</summary>
    public static bool DiffersFromBackup(Database data, int player) =>
        data.Find<bool>("""
            WITH now AS (SELECT name, json FROM main.sections WHERE player = ?1), before AS (SELECT name, json FROM good.sections WHERE player = ?1)
            SELECT EXISTS (SELECT * FROM before) AND (EXISTS (SELECT * FROM now EXCEPT SELECT * FROM before) OR EXISTS (SELECT * FROM before EXCEPT SELECT * FROM now))
            """, player);

    /// <summary>Replaces the data of players with that in the backup copy. Players who are not in the copy keep their data.</summary>
    public static bool RestoreFromBackup(Database data, IEnumerable<int> players)
    {
        string playerIdsAsJson = JsonSerializer.Serialize(players);
        foreach (string table in Tables) RestoreTable(data, table, playerIdsAsJson);
        // If something had failed, SQLite would have thrown an exception.
        return true;
    }

    static void RestoreTable(Database data, string table, string playerIdsAsJson)
    {
        // Only restore players that are in the backup copy, "good". json_each turns the JSON array of ids (?1) into rows.
        const string WantedPlayersInCopy = "SELECT value FROM json_each(?1) WHERE value IN (SELECT player FROM good.sections)";
        // A copy from an older version of the game can lack some columns.
        string columnsInCopy = string.Join(", ", data.ColumnsOf(table, "good"));
        // Delete twice. A damaged row can lie in the wrong place, where SQLite finds it only after the other rows are deleted.
        for (int pass = 0; pass < 2; pass++) data.Run($"DELETE FROM main.{table} WHERE player IN ({WantedPlayersInCopy})", playerIdsAsJson);
        bool isTableInCopy = columnsInCopy != "";
        if (!isTableInCopy) return;
        string wantedRows = $"SELECT {columnsInCopy} FROM good.{table} WHERE player IN ({WantedPlayersInCopy})";
        data.Run($"INSERT INTO main.{table} ({columnsInCopy}) {wantedRows}", playerIdsAsJson);
    }
}
