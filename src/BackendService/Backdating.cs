using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Quorlane.BackendService;

/// <summary>
/// Corrects dates after the clock was ahead for a while and is right again. All dates that are now in the future move back by the same number of days.
/// Otherwise characters would stay in hospital for too long, and other players would answer no requests. Moving by whole days keeps the time of day. Dates
/// until which something is open stay, because they may have been set while the clock was right.
/// </summary>
/// <param name="lastPlayed">The time when a player last played, by the clock that was ahead.</param>
sealed partial class Backdating(Database data, DateTime now, DateTime lastPlayed)
{
    const string TextFormat = "yyyy-MM-dd HH:mm:ss";

    /// <summary>The columns of all tables that contain the time of an event.</summary>
    static readonly string[] timeColumns = ["created", "updated", "since", "sent", "time", "received"];

    /// <summary>The number of days by which dates move back.</summary>
    readonly int days = (int)Math.Ceiling((lastPlayed - now).TotalDays);
    readonly DateTime nowInJapan = now.AddHours(9);
    readonly long nowInSeconds = new DateTimeOffset(now).ToUnixTimeSeconds();

    /// <summary>Corrects the dates in all tables and in all sections of players.</summary>
    public void Move()
    {
        foreach (string table in data.Read("SELECT name FROM sqlite_schema WHERE type = 'table'", row => row.GetString(0)))
            foreach (string column in data.ColumnsOf(table).Intersect(timeColumns))
                // Events in the future were saved while the clock was ahead.
                data.Run($"UPDATE {table} SET {column} = {column} - ?1 WHERE {column} > ?2", days * TimeSpan.SecondsPerDay, nowInSeconds);
        var sections = data.Read("SELECT player, name, json FROM sections", row => (Player: row.GetInt32(0), Name: row.GetString(1), Json: row.GetString(2)));
        foreach (var (player, name, json) in sections)
        {
            var section = Area.Parse(json);
            if (section == null || !MoveDatesIn(section)) continue;
            data.Run("UPDATE sections SET json = ?3 WHERE player = ?1 AND name = ?2", player, name, section.ToJsonString());
        }
    }

    /// <summary>Moves back all dates in a part of a section. A date is recognised by the name of its JSON member.</summary>
    /// <returns>Whether any date was moved.</returns>
    bool MoveDatesIn(JsonNode? node)
    {
        bool hasMoved = false;
        if (node is JsonArray list)
        {
            foreach (var entry in list) hasMoved |= MoveDatesIn(entry);
        }
        else if (node is JsonObject members)
        {
            foreach (var (name, value) in members.ToArray()) hasMoved |= MoveMember(members, name, value);
        }
        return hasMoved;
    }

    /// <summary>
    /// Moves back a member of a JSON object, if its name and value are those of a date in the future. If it is a list or an object, moves back all dates in it.
    /// </summary>
    /// <returns>Whether any date was moved.</returns>
    bool MoveMember(JsonObject members, string name, JsonNode? value)
    {
        if (value is not JsonValue) return MoveDatesIn(value);
        // The end of a period may have been set while the clock was right, so it stays.
        bool isEndOfPeriod = name.StartsWith("expired", StringComparison.Ordinal);
        if (isEndOfPeriod || !DateName().IsMatch(name)) return false;
        string? newDate = MoveDate($"{value}");
        if (newDate == null) return false;
        bool isText = value.GetValueKind() == JsonValueKind.String;
        members[name] = isText ? newDate : JsonNode.Parse(newDate);
        return true;
    }

    /// <summary>
    /// Returns a date after it was moved back, in the format that it had before: text, Unix seconds, days since 1970, or a packed date. The numbers of these
    /// formats lie far apart. Returns null if the text is no date, or if the date is not in the future.
    /// </summary>
    string? MoveDate(string date)
    {
        if (!long.TryParse(date, CultureInfo.InvariantCulture, out long number)) return MoveTextDate(date);
        bool isFutureSeconds = number > nowInSeconds;
        if (isFutureSeconds) return $"{number - days * TimeSpan.SecondsPerDay}";
        bool isFuturePackedDate = number > ABS_UTIL.GetQelDateTime(nowInJapan) && number < ABS_UTIL.GetQelDateTime(2099, 12, 31);
        if (isFuturePackedDate) return $"{ABS_UTIL.GetQelDateTime(ABS_UTIL.QelDateTimeToSystem((uint)number).AddDays(-days))}";
        int today = (nowInJapan - DateTime.UnixEpoch).Days;
        // Much larger numbers are no days, but Unix seconds or packed dates of the past.
        bool isFutureDay = number > today && number < 2 * today;
        return isFutureDay ? $"{number - days}" : null;
    }

    string? MoveTextDate(string text)
    {
        if (!DateTime.TryParseExact(text, TextFormat, CultureInfo.InvariantCulture, default, out var date) || date <= nowInJapan) return null;
        return date.AddDays(-days).ToString(TextFormat, CultureInfo.InvariantCulture);
    }

    [GeneratedRegex("(^|_)(at|date|day|since|updated)(_|$)|(At|Date|Time|Until)$")]
    private static partial Regex DateName();
}
