using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Quorlane.BackendService;

/// <summary>
/// Corrects dates after the clock was ahead for a while and is right again. All dates that are still in the future move back by the same number of days.
/// Otherwise friends would stay in hospital until then, and other players would answer no requests. Moving by whole days keeps the time of day. Dates until
/// which something is open stay, because they may have been set while the clock was right.
/// </summary>
/// <param name="lastPlayed">The time when a player last played, by the clock that was ahead.</param>
sealed partial class Backdating(Database data, DateTime now, DateTime lastPlayed)
{
    const string Text = "yyyy-MM-dd HH:mm:ss";

    /// <summary>The columns of all tables that contain the time of an event.</summary>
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

    /// <summary>Moves back all dates in a part of a section. Dates are recognised by the names of their members.</summary>
    /// <returns>Whether any date was moved.</returns>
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

    /// <summary>
    /// Returns a date after it was moved back, in the form that it had before. Numbers of seconds, days and packed dates cannot be confused, because their
    /// ranges are far apart. Returns null if the text is no date or the date is not in the future.
    /// </summary>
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
