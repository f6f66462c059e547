using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Quorlane.BackendService;

/// <summary>
/// Somebody has played while the clock was ahead, and now it is right. What came about meanwhile moves back by as many days: else friends would stay in
/// hospital until then, and nobody would answer a request or come to the rescue. Whole days keep the times of day.
/// </summary>
/// <param name="lastPlayed">By the clock that was ahead.</param>
sealed partial class Backdating(Database data, DateTime now, DateTime lastPlayed)
{
    const string Created = "created", Expires = "expires", Text = "yyyy-MM-dd HH:mm:ss";

    /// <summary>Columns that tell when something was. Presents may stay for longer.</summary>
    static readonly string[] moments = [Created, "updated", "since", "sent", "time", "received"];

    readonly int days = (int)Math.Ceiling((lastPlayed - now).TotalDays);
    readonly DateTime inJapan = now.AddHours(9);
    readonly long seconds = new DateTimeOffset(now).ToUnixTimeSeconds();

    /// <returns>False when there is no room to write it, for example. Then nothing has moved.</returns>
    public bool Try()
    {
        try { return data.InTransaction(MoveAll); }
        catch (Exception) { return false; }
    }

    bool MoveAll()
    {
        foreach (string table in data.Read("SELECT name FROM sqlite_schema WHERE type = 'table'", row => row.GetString(0)))
        {
            var columns = data.ColumnsOf(table);
            // What is older ends when it was to.
            if (columns.Contains(Expires)) Move(table, Expires, columns.Contains(Created) ? Created : Expires);
            foreach (string column in columns.Intersect(moments)) Move(table, column, column);
        }
        foreach (var (player, name, json) in data.Read("SELECT player, name, json FROM sections", row => (row.GetInt32(0), row.GetString(1), row.GetString(2))))
            if (Area.Parse(json) is { } section && Move(section)) data.Run("UPDATE sections SET json = ?3 WHERE player = ?1 AND name = ?2", player, name, section.ToJsonString());
        return true;
    }

    void Move(string table, string column, string ahead) =>
        data.Run($"UPDATE {table} SET {column} = {column} - ?1 WHERE {ahead} > ?2", days * TimeSpan.SecondsPerDay, seconds);

    /// <summary>A section's members have names by which one can tell dates.</summary>
    /// <returns>Whether there were any to move.</returns>
    bool Move(JsonNode? node)
    {
        bool hasMoved = false;
        if (node is JsonArray list)
            foreach (var entry in list) hasMoved |= Move(entry);
        if (node is not JsonObject members) return hasMoved;
        bool isOlder = members["created_at"] is { } created && Find($"{created}") == null;
        foreach (var (name, value) in members.ToArray())
            if (value is not JsonValue) hasMoved |= Move(value);
            else if (DateName().IsMatch(name) && !(isOlder && name.Contains("expired")) && Find($"{value}") is { } date)
            {
                members[name] = value.GetValueKind() == JsonValueKind.String ? date : JsonNode.Parse(date);
                hasMoved = true;
            }
        return hasMoved;
    }

    /// <summary>Where a date belongs that lies ahead; nothing for all others. None of its forms can be taken for another.</summary>
    string? Find(string date)
    {
        if (!long.TryParse(date, CultureInfo.InvariantCulture, out long number))
            return DateTime.TryParseExact(date, Text, CultureInfo.InvariantCulture, default, out var told) && told > inJapan
                ? told.AddDays(-days).ToString(Text, CultureInfo.InvariantCulture) : null;
        if (number > seconds) return $"{number - days * TimeSpan.SecondsPerDay}";
        if (number > ABS_UTIL.GetQelDateTime(inJapan) && number < ABS_UTIL.GetQelDateTime(2099, 12, 31))
            return $"{ABS_UTIL.GetQelDateTime(ABS_UTIL.QelDateTimeToSystem((uint)number).AddDays(-days))}";
        int today = (inJapan - DateTime.UnixEpoch).Days;
        return number > today && number < 2 * today ? $"{number - days}" : null;
    }

    [GeneratedRegex("(^|_)(at|date|day|since|updated)(_|$)|(At|Date|Time|Until)$")]
    private static partial Regex DateName();
}
