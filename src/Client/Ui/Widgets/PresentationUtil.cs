using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Colours and spans of time as screens write them.</summary>
public static class PresentationUtil
{
    const int MaxDays = 90, DaysOfMonth = 30;

    /// <summary>Whether a span leads to a time that is still to come, or from one that has passed.</summary>
    public enum SpanStringType { None, Before }

    /// <param name="colStr">Red, green and blue in two hexadecimal digits each, and opacity if it is not full.</param>
    public static Color ColorFromString(string colStr) =>
        colStr.Length is 6 or 8 ? Color.Parse("#" + colStr) : throw new ArgumentException("colStr'length must be 6 or 8");

    /// <summary>How long it is to a time or since then, by the game's clock.</summary>
    public static string DateTimeToSpanString(DateTime time, SpanStringType type)
    {
        bool isPast = type == SpanStringType.Before;
        var span = isPast ? GameData.GetNow() - time : time - GameData.GetNow();
        return span.TotalDays switch
        {
            > MaxDays => Words.Of(isPast ? TIME_TOO_FAR : TIME_TOO_FAR_NONE),
            >= DaysOfMonth => Say(TIME_MONTH_BEFORE, TIME_MONTH_NONE, span.TotalDays / DaysOfMonth),
            >= 1 => Say(TIME_DAY_BEFORE, TIME_DAY_NONE, span.TotalDays),
            _ when span.TotalHours >= 1 => Say(TIME_HOUR_BEFORE, TIME_HOUR_NONE, span.TotalHours),
            _ => Say(TIME_MINUTE_BEFORE, TIME_MINUTE_NONE, Math.Max(1, span.TotalMinutes)),
        };

        string Say(MESSAGE_MD_COMMON past, MESSAGE_MD_COMMON coming, double num) => Words.Of(isPast ? past : coming, ("num", (int)num));
    }
}
