using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Quorlane.BackendService;

/// <summary>Corrects dates that are now in the future, because they were saved while the computer's clock was ahead.</summary>
/// <param name="lastPlayed">The time when a player last played, by the clock that was ahead.</param>
sealed partial class Backdating(Database data, DateTime now, DateTime lastPlayed)
{
    const string TextFormat = "yyyy-MM-dd HH:mm:ss";

    /// <summary>The columns of all tables that contain the time of an event.</summary>
    static readonly string[] timeColumns = ["created", "updated", "since", "sent", "time", "received"];

    /// <summary>How many days future dates are moved back. This is a whole number, so that the time of day stays the same.</summary>
    readonly int daysBack = (int)Math.Ceiling((lastPlayed - now).TotalDays);
    readonly DateTime nowInJapan = now.AddHours(9);
    readonly long nowInSeconds = new DateTimeOffset(now).ToUnixTimeSeconds();

    /// <summary>Moves all dates that are in the future to earlier days.</summary>
    public void MoveDatesBack()
    {
        MoveDatesInColumnsBack();
        MoveDatesInPlayerDataBack();
    }

    void MoveDatesInColumnsBack()
    {
        foreach (string table in data.Read("SELECT name FROM sqlite_schema WHERE type = 'table'", row => row.GetString(0)))
            foreach (string column in data.ColumnsOf(table).Intersect(timeColumns))
                // Move back all times in the future. They belong to past events, so they were saved while the clock was ahead.
                data.Run($"UPDATE {table} SET {column} = {column} - ?1 WHERE {column} > ?2", daysBack * TimeSpan.SecondsPerDay, nowInSeconds);
    }

    void MoveDatesInPlayerDataBack()
    {
        // The saved data of each player consists of several sections. Each of them is a JSON text.
        var sections = data.Read("SELECT player, name, json FROM sections", row => (Player: row.GetInt32(0), Name: row.GetString(1), Json: row.GetString(2)));
        foreach (var (player, name, json) in sections)
        {
            var section = Area.ParseJson(json);
            if (section == null || !BackdateAllIn(section)) continue;
            data.Run("UPDATE sections SET json = ?3 WHERE player = ?1 AND name = ?2", player, name, section.ToJsonString());
        }
    }

    /// <summary>Moves future dates in a part of a player's saved data to earlier days, except expiry dates.</summary>
    /// <returns>Whether any date was changed.</returns>
    bool BackdateAllIn(JsonNode? node)
    {
        bool hasChanged = false;
        if (node is JsonArray list)
        {
            foreach (var entry in list) hasChanged |= BackdateAllIn(entry);
        }
        else if (node is JsonObject members)
        {
            foreach (var (name, value) in members.ToArray()) hasChanged |= BackdateMember(members, name, value);
        }
        return hasChanged;
    }

    /// <summary>Replaces future dates in the value of a JSON member by earlier dates. The value can be a date, or contain several.</summary>
    /// <returns>Whether any date was changed.</returns>
    bool BackdateMember(JsonObject members, string name, JsonNode? value)
    {
        if (value is not JsonValue) return BackdateAllIn(value);
        // Leave expiry dates as they are, because they may lie in the future. Any other future date was saved while the clock was ahead.
        bool isExpiryDate = name.StartsWith("expired", StringComparison.Ordinal);
        if (isExpiryDate || !DateName().IsMatch(name)) return false;
        string? newDate = Backdate($"{value}");
        bool isInFuture = newDate != null;
        if (!isInFuture) return false;
        bool isText = value.GetValueKind() == JsonValueKind.String;
        members[name] = isText ? newDate : JsonNode.Parse(newDate!);
        return true;
    }

    /// <summary>Moves a future date back by <see cref="daysBack"/>, and keeps its format. Returns null if the text is no future date.</summary>
    string? Backdate(string date)
    {
        bool isNumber = long.TryParse(date, CultureInfo.InvariantCulture, out long number);
        if (!isNumber) return BackdateText(date);
        // The size of a number tells its format: days since 1970 are the smallest, then dates packed into bits, then Unix seconds.
        int farFutureDay = 2 * Today;
        int latestPackedDate = ABS_UTIL.GetQelDateTime(2099, 12, 31);
        if (number < farFutureDay) return BackdateDayNumber(number);
        if (number < latestPackedDate) return BackdatePackedDate(number);
        return BackdateUnixSeconds(number);
    }

    /// <summary>The number of days from 1970 until today.</summary>
    int Today => (nowInJapan - DateTime.UnixEpoch).Days;

    // These methods return null if the date is not in the future.
    string? BackdateDayNumber(long day) => day > Today ? $"{day - daysBack}" : null;
    string? BackdateUnixSeconds(long time) => time > nowInSeconds ? $"{time - daysBack * TimeSpan.SecondsPerDay}" : null;

    string? BackdatePackedDate(long date)
    {
        bool isInFuture = date > ABS_UTIL.GetQelDateTime(nowInJapan);
        return isInFuture ? $"{ABS_UTIL.GetQelDateTime(ABS_UTIL.QelDateTimeToSystem((uint)date).AddDays(-daysBack))}" : null;
    }

    string? BackdateText(string text)
    {
        bool isDate = DateTime.TryParseExact(text, TextFormat, CultureInfo.InvariantCulture, default, out var date);
        bool isInFuture = isDate && date > nowInJapan;
        return isInFuture ? date.AddDays(-daysBack).ToString(TextFormat, CultureInfo.InvariantCulture) : null;
    }

    [GeneratedRegex("(^|_)(at|date|day|since|updated)(_|$)|(At|Date|Time|Until)$")]
    private static partial Regex DateName();
}
