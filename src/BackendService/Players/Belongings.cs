using System.Text.Json;

namespace Quorlane.BackendService.Players;

/// <summary>
/// What belongs to one player alone. It can go back to how a good copy has it, while everybody else goes on. The copy lies beside the database as "good".
/// </summary>
static class Belongings
{
    public static IReadOnlyList<string> Tables { get; } =
        ["sections", "balances", "inventories", "login_bonuses", "school_gifts", "purchases", "achievements", "lot_boxes", "lots_drawn", "draws_seen"];

    public static bool AreKept(Database data, int player) => data.Find<bool>("SELECT EXISTS (SELECT * FROM good.sections WHERE player = ?1)", player);

    /// <summary>The copy has something of them, and not the same.</summary>
    public static bool Differ(Database data, int player) =>
        data.Find<bool>("""
            WITH now AS (SELECT name, json FROM main.sections WHERE player = ?1), before AS (SELECT name, json FROM good.sections WHERE player = ?1)
            SELECT EXISTS (SELECT * FROM before) AND (EXISTS (SELECT * FROM now EXCEPT SELECT * FROM before) OR EXISTS (SELECT * FROM before EXCEPT SELECT * FROM now))
            """, player);

    /// <summary>Whoever the copy does not know keeps what they have.</summary>
    public static bool GoBack(Database data, IEnumerable<int> players)
    {
        const string Known = "IN (SELECT value FROM json_each(?1) WHERE value IN (SELECT player FROM good.sections))";
        string wanted = JsonSerializer.Serialize(players);
        foreach (string table in Tables)
        {
            // An older game may have made the copy.
            string columns = string.Join(", ", data.ColumnsOf(table, "good"));
            // A damaged row can stand in a wrong place, where it is found only once the others are gone.
            for (int pass = 0; pass < 2; pass++) data.Run($"DELETE FROM main.{table} WHERE player {Known}", wanted);
            if (columns != "") data.Run($"INSERT INTO main.{table} ({columns}) SELECT {columns} FROM good.{table} WHERE player {Known}", wanted);
        }
        return true;
    }
}
