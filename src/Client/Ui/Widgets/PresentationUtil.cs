using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Reads colours, and writes how far away a time is.</summary>
public static class PresentationUtil
{
    const int MaxDays = 90, DaysOfMonth = 30;

    /// <summary>Whether a text tells the time until a moment (<c>None</c>), or the time since a moment (<c>Before</c>).</summary>
    public enum SpanStringType { None, Before }

    /// <param name="colStr">The colour in hexadecimal digits: two each for red, green and blue, and two more for the opacity if the colour is
    /// transparent.</param>
    public static Color ColorFromString(string colStr) =>
        colStr.Length is 6 or 8 ? Color.Parse("#" + colStr) : throw new ArgumentException("colStr'length must be 6 or 8");

    /// <summary>Returns a text for the time until a moment, or for the time since then, such as a number of days.</summary>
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
