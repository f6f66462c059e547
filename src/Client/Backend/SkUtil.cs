using System.Globalization;

namespace Quorlane.Client.Backend;

/// <summary>Converts values between the formats of the game, the server and the game core.</summary>
public static partial class SkUtil
{
    static readonly TimeSpan japan = TimeSpan.FromHours(9);

    // Some dates come from damaged or foreign data. A date that is out of range becomes the first or the last possible date.

    /// <summary>Converts a time from UTC to Japanese time, in which the game stores times. Returns other times unchanged.</summary>
    public static DateTime ConvertToJst(DateTime utcDateTime) => utcDateTime.Kind == DateTimeKind.Utc ? Shift(utcDateTime, japan, DateTimeKind.Local) : utcDateTime;
    public static DateTime ConvertToUtc(DateTime jstDateTime) => jstDateTime.Kind == DateTimeKind.Utc ? jstDateTime : Shift(jstDateTime, -japan, DateTimeKind.Utc);

    /// <summary>Returns the Japanese time for a number of seconds since 1970.</summary>
    public static DateTime GetDateTime(long unixTime) =>
        ConvertToJst(DateTime.UnixEpoch.AddSeconds(Math.Clamp(unixTime, DateTimeOffset.MinValue.ToUnixTimeSeconds(), DateTimeOffset.MaxValue.ToUnixTimeSeconds())));
    public static long ToUnixTime(DateTime time) => (long)(ConvertToUtc(time) - DateTime.UnixEpoch).TotalSeconds;

    static DateTime Shift(DateTime time, TimeSpan by, DateTimeKind kind) => new(Math.Clamp(time.Ticks + by.Ticks, DateTime.MinValue.Ticks, DateTime.MaxValue.Ticks), kind);

    /// <summary>Formats a date in Japanese time.</summary>
    public static string ToYYYYMMDDHHMMSS(DateTime time) => ConvertToJst(time).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>Returns whether two dates are on the same day. Both must be in the same time zone.</summary>
    public static bool IsSameDay(DateTime a, DateTime b) => a.Date == b.Date;

    public static bool IsActiveDay(DateTime openedAt, DateTime closedAt)
    {
        var now = GameData.GetNow();
        return openedAt < now && now < closedAt;
    }

    /// <summary>Returns the time until a date, such as "03:05:30". Whole days are left out. Empty if the date has passed.</summary>
    public static string GetRemainingTimeStr(DateTime expiredDate)
    {
        var remainingTime = expiredDate - GameData.GetNow();
        return remainingTime < TimeSpan.Zero ? "" : remainingTime.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
    }

    /// <summary>Formats a time as minutes and seconds, such as "05:30". Whole hours are left out.</summary>
    public static string ToMMSS(int srcSec) => $"{srcSec % 3600 / 60:00}:{srcSec % 60:00}";

    /// <summary>Returns the tags that insert a date into a text, such as "yy" for the year.</summary>
    public static KorvoXStringTag[] ToXStringTag(DateTime time) =>
        [("yy", time.Year), ("mm", time.Month), ("dd", time.Day), ("hh", time.Hour), ("mn", time.Minute), ("ss", time.Second)];

    /// <summary>Returns a link that opens a call for rescue in another player's game; empty if the server does not provide such links.</summary>
    public static string GetSnsRescueLaunchUrl(int rescueId) =>
        SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.SNS_RESCUE_LAUNCH_URL) is { Length: > 0 } address ? $"{address}{rescueId}" : "";

    /// <summary>Returns the version of the data format in which a player was saved; empty if the server has no data of this player.</summary>
    public static string GetPlayerDataVersion(SkJsonNode sjn) =>
        sjn.Contains("player_main") && sjn["player_main"].Contains("data_version") ? sjn["player_main"]["data_version"].AsString ?? "" : "";

    /// <summary>Returns whether a reply contains an error that the caller has to handle.</summary>
    public static bool HasErrorDetail(SkJsonNode reply) => reply.Contains("error_detail");

    /// <summary>Returns the date that stands for "never".</summary>
    public static DateTime GetDateTimeLongAgo() => DateTime.MinValue + japan;

    /// <summary>Returns the id of the player who has lent the helper of a run; 0 if the helper came from the game itself.</summary>
    public static int GetGuestId(KorvoDungeonResultViewParameter drvp) => drvp.sukettoId1 == 1 ? 0 : drvp.sukettoId0;

    /// <summary>Copies a text into a character array of a record, and terminates it with a 0.</summary>
    public static void SetKorvoCharArray(char[] src, char[] korvoDist)
    {
        int maxLength = korvoDist.Length - 1;
        if (src.Length > maxLength) throw new ArgumentException($"SetKorvoCharArray failed, {maxLength} < {src.Length}");
        src.CopyTo(korvoDist, 0);
        korvoDist[src.Length] = '\0';
    }
}
