using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Quorlane.BackendService;

/// <summary>
/// Somebody has played while the clock was ahead, and now it is right. What came about meanwhile moves back by as many days: else friends would stay in
/// hospital until then, and nobody would answer a request or come to the rescue. Whole days keep the times of day. What is open for a time may end later than
/// it should: it may have been found while the clock was right.
/// </summary>
/// <param name="lastPlayed">By the clock that was ahead.</param>
sealed partial class Backdating(Database data, DateTime now, DateTime lastPlayed)
{
    const string Text = "yyyy-MM-dd HH:mm:ss";

    /// <summary>The columns that tell when something was.</summary>
    static readonly string[] moments = ["created", "updated", "since", "sent", "time", "received"];

    readonly int days = (int)Math.Ceiling((lastPlayed - now).TotalDays);
    readonly DateTime inJapan = now.AddHours(9);
    readonly long seconds = new DateTimeOffset(now).ToUnixTimeSeconds();

    public void Move()
    {
        foreach (string table in data.Read("SELECT name FROM sqlite_schema WHERE type = 'table'", row => row.GetString(0)))
            foreach (string column in data.ColumnsOf(table).Intersect(moments))
                data.Run($"UPDATE {table} SET {column} = {column} - ?1 WHERE {column} > ?2", days * TimeSpan.SecondsPerDay, seconds);
        foreach (var (player, name, json) in data.Read("SELECT player, name, json FROM sections", row => (row.GetInt32(0), row.GetString(1), row.GetString(2))))
            if (Area.Parse(json) is { } section && Move(section))
                data.Run("UPDATE sections SET json = ?3 WHERE player = ?1 AND name = ?2", player, name, section.ToJsonString());
    }

    /// <summary>Whatever has dates gives them names that say so.</summary>
    /// <returns>Whether there were any to move.</returns>
    bool Move(JsonNode? node)
    {
        bool hasMoved = false;
        if (node is JsonArray list)
            foreach (var entry in list) hasMoved |= Move(entry);
        if (node is not JsonObject members) return hasMoved;
        foreach (var (name, value) in members.ToArray())
            if (value is not JsonValue) hasMoved |= Move(value);
            else if (DateName().IsMatch(name) && !name.StartsWith("expired", StringComparison.Ordinal) && MoveDate($"{value}") is { } date)
            {
                members[name] = value.GetValueKind() == JsonValueKind.String ? date : JsonNode.Parse(date);
                hasMoved = true;
            }
        return hasMoved;
    }

    /// <summary>The same date in its own form, of which none can be taken for another; nothing when it has come already.</summary>
    string? MoveDate(string date)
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
