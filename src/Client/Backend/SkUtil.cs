using System.Globalization;

namespace Quorlane.Client.Backend;

/// <summary>Conversions between the game's values and those of the server and the game core.</summary>
public static partial class SkUtil
{
    static readonly TimeSpan japan = TimeSpan.FromHours(9);

    // Dates come from anywhere. Those that no calendar has become its first or its last one.

    /// <summary>Any time that is not marked as UTC is one of Japan, whatever the device's own zone.</summary>
    public static DateTime ConvertToJst(DateTime utcDateTime) => utcDateTime.Kind == DateTimeKind.Utc ? Shift(utcDateTime, japan, DateTimeKind.Local) : utcDateTime;
    public static DateTime ConvertToUtc(DateTime jstDateTime) => jstDateTime.Kind == DateTimeKind.Utc ? jstDateTime : Shift(jstDateTime, -japan, DateTimeKind.Utc);

    /// <summary>The time of Japan so many seconds after the year 1970 began.</summary>
    public static DateTime GetDateTime(long unixTime) =>
        ConvertToJst(DateTime.UnixEpoch.AddSeconds(Math.Clamp(unixTime, DateTimeOffset.MinValue.ToUnixTimeSeconds(), DateTimeOffset.MaxValue.ToUnixTimeSeconds())));
    public static long ToUnixTime(DateTime time) => (long)(ConvertToUtc(time) - DateTime.UnixEpoch).TotalSeconds;

    static DateTime Shift(DateTime time, TimeSpan by, DateTimeKind kind) => new(Math.Clamp(time.Ticks + by.Ticks, DateTime.MinValue.Ticks, DateTime.MaxValue.Ticks), kind);

    /// <summary>In the time of Japan.</summary>
    public static string ToYYYYMMDDHHMMSS(DateTime time) => ConvertToJst(time).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>By the calendars on their walls.</summary>
    public static bool IsSameDay(DateTime a, DateTime b) => a.Date == b.Date;

    public static bool IsActiveDay(DateTime openedAt, DateTime closedAt) => GameData.GetNow() is var now && openedAt < now && now < closedAt;

    /// <summary>Hours, minutes and seconds until then, without whole days; empty once it is over.</summary>
    public static string GetRemainingTimeStr(DateTime expiredDate) =>
        expiredDate - GameData.GetNow() is var left && left < TimeSpan.Zero ? "" : left.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);

    /// <summary>Minutes and seconds, without whole hours.</summary>
    public static string ToMMSS(int srcSec) => $"{srcSec % 3600 / 60:00}:{srcSec % 60:00}";

    /// <summary>For texts that name a date.</summary>
    public static KorvoXStringTag[] ToXStringTag(DateTime time) =>
        [("yy", time.Year), ("mm", time.Month), ("dd", time.Day), ("hh", time.Hour), ("mn", time.Minute), ("ss", time.Second)];

    /// <summary>Leads another player into the game, to the request; empty when the server knows no such way.</summary>
    public static string GetSnsRescueLaunchUrl(int rescueId) =>
        SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.SNS_RESCUE_LAUNCH_URL) is { Length: > 0 } address ? $"{address}{rescueId}" : "";

    /// <summary>Nothing when the server has no data of this player.</summary>
    public static string GetPlayerDataVersion(SkJsonNode sjn) =>
        sjn.Contains("player_main") && sjn["player_main"].Contains("data_version") ? sjn["player_main"]["data_version"].AsString ?? "" : "";

    /// <summary>A reply that tells of an error, which the caller takes as an answer.</summary>
    public static bool HasErrorDetail(SkJsonNode reply) => reply.Contains("error_detail");

    /// <summary>Stands for "never".</summary>
    public static DateTime GetDateTimeLongAgo() => DateTime.MinValue + japan;

    /// <summary>Whose character helped in a run; 0 when nobody's did.</summary>
    public static int GetGuestId(KorvoDungeonResultViewParameter drvp) => drvp.sukettoId1 == 1 ? 0 : drvp.sukettoId0;

    /// <summary>Puts a text into a record, with a 0 behind it.</summary>
    public static void SetKorvoCharArray(char[] src, char[] korvoDist)
    {
        int room = korvoDist.Length - 1;
        if (src.Length > room) throw new ArgumentException($"SetKorvoCharArray failed, {room} < {src.Length}");
        src.CopyTo(korvoDist, 0);
        korvoDist[src.Length] = '\0';
    }
}
