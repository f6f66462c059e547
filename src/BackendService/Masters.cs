using System.Globalization;
using System.Text.Json.Nodes;

namespace Quorlane.BackendService;

/// <summary>
/// Tables that the game fetches. They lie in content/tables/server, and a column is called as the game asks for it. Cells say what they mean by names:
/// an item or a character by its code, and a period of each year by dates without a year.
/// </summary>
sealed class Masters : Area
{
    const string Opens = "opened_at", Closes = "closed_at";

    /// <summary>Columns that name rows of the game's other tables.</summary>
    static readonly HashSet<string> references =
    [
        "label", "area_symbol", "event_area", "dungeon_clear_restriction", "pickup_creatures",
        "chara_banner_1", "chara_banner_2", "chara_banner_3", "chara_banner_4", "chara_banner_5",
    ];

    /// <summary>The tables can change each day, because of periods that come again.</summary>
    public static int RevisionAt(DateTime now) => (int)(now + Japan - DateTime.UnixEpoch).TotalDays;

    public object GetMasters(string[] names) => new { master = new JsonObject(names.Select(name => KeyValuePair.Create(name, Read(name)))) };

    JsonNode? Read(string name)
    {
        if (!SkConst.MASTER_DATA_NAMES.Contains(name)) throw new RefusedException("ILLEGAL_ARGUMENT", new JsonObject { ["name"] = name });
        var sheet = new Sheet($"server/{name}");
        return new JsonObject { ["data"] = new JsonArray([.. sheet.Lines.Select(line => Row(sheet.Columns, line.Cells))]) };
    }

    /// <summary>All values are texts, from which the game reads numbers by itself. What is empty is left out.</summary>
    JsonObject Row(string[] columns, string[] cells)
    {
        var row = new JsonObject();
        foreach (var (column, cell) in columns.Zip(cells))
            if (cell != "") row[column] = references.Contains(column) ? string.Join(',', cell.Split(' ').Select(KeyOf)) : cell == "yes" ? "true" : cell;
        if (row.ContainsKey(Opens)) Date(row);
        return row;
    }

    void Date(JsonObject row)
    {
        var period = Period.Of((string)row[Opens]!, (string)row[Closes]!, Today);
        row[Opens] = Text(period.Opens);
        row[Closes] = Text(period.Closes);
    }

    static string Text(DateTime date) => date.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
}
