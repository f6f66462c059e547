using System.Globalization;

namespace Quorlane.Client.Backend;

/// <summary>Conversions between the game's values and those of the server and the game core.</summary>
public static partial class SkUtil
{
    static readonly TimeSpan japan = TimeSpan.FromHours(9);

    /// <summary>Any time that is not marked as UTC is one of Japan, whatever the device's own zone.</summary>
    public static DateTime ConvertToJst(DateTime utcDateTime) =>
        utcDateTime.Kind == DateTimeKind.Utc ? DateTime.SpecifyKind(utcDateTime + japan, DateTimeKind.Local) : utcDateTime;

    public static DateTime ConvertToUtc(DateTime jstDateTime) =>
        jstDateTime.Kind == DateTimeKind.Utc ? jstDateTime : DateTime.SpecifyKind(jstDateTime - japan, DateTimeKind.Utc);

    /// <summary>The time of Japan so many seconds after the year 1970 began.</summary>
    public static DateTime GetDateTime(long unixTime) => ConvertToJst(DateTime.UnixEpoch.AddSeconds(unixTime));
    public static long ToUnixTime(DateTime time) => (long)(ConvertToUtc(time) - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>In the time of Japan.</summary>
    public static string ToYYYYMMDDHHMMSS(DateTime time) => ConvertToJst(time).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>Nothing when the server has no data of this player.</summary>
    public static string GetPlayerDataVersion(SkJsonNode sjn) =>
        sjn.Contains("player_main") && sjn["player_main"].Contains("data_version") ? sjn["player_main"]["data_version"].AsString ?? "" : "";

    /// <summary>A reply that tells of an error, which the caller takes as an answer.</summary>
    public static bool HasErrorDetail(SkJsonNode reply) => reply.Contains("error_detail");

    /// <summary>Stands for "never".</summary>
    public static DateTime GetDateTimeLongAgo() => DateTime.MinValue + japan;

    /// <summary>Puts a text into a record, with a 0 behind it.</summary>
    public static void SetKorvoCharArray(char[] src, char[] korvoDist)
    {
        int room = korvoDist.Length - 1;
        if (src.Length > room) throw new ArgumentException($"SetKorvoCharArray failed, {room} < {src.Length}");
        src.CopyTo(korvoDist, 0);
        korvoDist[src.Length] = '\0';
    }
}
