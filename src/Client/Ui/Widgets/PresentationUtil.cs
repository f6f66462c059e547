using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Converts texts into colours, and times into texts such as "3 days ago".</summary>
public static class PresentationUtil
{
    const int MaxDays = 90, DaysOfMonth = 30;

    /// <summary>Whether a text says how long it is until a time in the future (<c>None</c>), or how long ago a time was (<c>Before</c>).</summary>
    public enum SpanStringType { None, Before }

    /// <param name="colStr">The colour as "RRGGBB" or, with its opacity, as "RRGGBBAA".</param>
    public static Color ColorFromString(string colStr) =>
        colStr.Length is 6 or 8 ? Color.Parse("#" + colStr) : throw new ArgumentException("colStr'length must be 6 or 8");

    /// <summary>Returns a text that says how long it is until this time, or how long ago it was, for example in days.</summary>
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

        // The texts whose names end with NONE are for a time that is still to come.
        string Say(MESSAGE_MD_COMMON past, MESSAGE_MD_COMMON coming, double num) => Words.Of(isPast ? past : coming, ("num", (int)num));
    }
}
