using System.Globalization;
using System.Text.Json.Nodes;

namespace Quorlane.BackendService;

/// <summary>Returns the tables of content/tables/server to the game. The columns have the names that the game expects.</summary>
sealed class Masters : Area
{
    const string Opens = "opened_at", Closes = "closed_at";

    /// <summary>The columns that contain codes of other tables.</summary>
    static readonly HashSet<string> references =
    [
        "label", "area_symbol", "event_area", "dungeon_clear_restriction", "pickup_creatures",
        "chara_banner_1", "chara_banner_2", "chara_banner_3", "chara_banner_4", "chara_banner_5",
    ];

    /// <summary>Returns the revision of the tables. It is new each day, because the tables contain the next dates of yearly events.</summary>
    public static int RevisionAt(DateTime now) => (int)(now + Japan - DateTime.UnixEpoch).TotalDays;

    public object GetMasters(string[] names) => new { master = new JsonObject(names.Select(name => KeyValuePair.Create(name, Read(name)))) };

    JsonNode? Read(string name)
    {
        if (!SkConst.MASTER_DATA_NAMES.Contains(name)) throw new RefusedException("ILLEGAL_ARGUMENT", new JsonObject { ["name"] = name });
        var sheet = new Sheet($"server/{name}");
        return new JsonObject { ["data"] = new JsonArray([.. sheet.Lines.Select(line => Row(sheet.Columns, line.Cells))]) };
    }

    /// <summary>Returns a row as a JSON object. All values are strings, and the game converts them to numbers. Empty cells are left out.</summary>
    JsonObject Row(string[] columns, string[] cells)
    {
        var row = new JsonObject();
        foreach (var (column, cell) in columns.Zip(cells))
            if (cell != "") row[column] = ValueOf(column, cell);
        if (row.ContainsKey(Opens)) AddYear(row);
        return row;
    }

    static string ValueOf(string column, string cell)
    {
        if (references.Contains(column)) return string.Join(',', cell.Split(' ').Select(KeyOf));
        return cell == "yes" ? "true" : cell;
    }

    /// <summary>Adds the year to the start and the end of the period in a row, if the table leaves it out.</summary>
    void AddYear(JsonObject row)
    {
        var period = Period.Of((string)row[Opens]!, (string)row[Closes]!, Today);
        row[Opens] = Text(period.Opens);
        row[Closes] = Text(period.Closes);
    }

    static string Text(DateTime date) => date.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
}
