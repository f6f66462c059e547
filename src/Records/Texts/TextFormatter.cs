using System.Globalization;
using System.Text;

namespace Quorlane.Records;

/// <summary>Replaces tags by values: "{name}", "{price:#,0}" (formatted), "{num:color}" (coloured) and "{span}" (time left).</summary>
public sealed class TextFormatter
{
    // Whether a number is an advantage or a disadvantage for the player. This determines its colour.
    const byte Better = 0, Worse = 1;

    static readonly uint[] dateNames = Hashes("yyyy", "mm", "dd", "hh", "mi", "ss");
    static readonly uint[] exactDateNames = Hashes("year", "month", "day", "hour", "minute", "second");
    static readonly uint hourName = SymbolHash.Of("hour"), minuteName = SymbolHash.Of("minute");

    /// <summary>The present time. The tag "{span}" shows how much time is left from now until a date.</summary>
    public DateTime BaseTime { get; set; }

    public string Format(string text, ReadOnlySpan<KorvoXStringTag> values)
    {
        // Most texts contain no tags, so create the result only when there is one.
        StringBuilder? result = null;
        int lengthRead = 0;
        while (true)
        {
            int open = text.IndexOf('{', lengthRead);
            int close = open < 0 ? -1 : text.IndexOf('}', open);
            if (close < 0) break;
            string tag = text[(open + 1)..close];
            result ??= new();
            result.Append(text, lengthRead, open - lengthRead);
            // A tag without a value stays in the text.
            result.Append(ValueOf(tag, values) ?? $"{{{tag}}}");
            lengthRead = close + 1;
        }
        return result == null ? text : result.Append(text, lengthRead, text.Length - lengthRead).ToString();
    }

    /// <summary>Returns the text that replaces a tag; null if there is no value for it.</summary>
    string? ValueOf(string tag, ReadOnlySpan<KorvoXStringTag> values)
    {
        string[] parts = tag.Split(':', 2);
        string name = parts[0];
        string format = parts.Length > 1 ? parts[1] : "";
        var value = Find(values, SymbolHash.Of(name));
        // "{span}" is the time that is left. It is calculated from several other values.
        if (value == null) return name == "span" ? FormatTimeLeft(values) : null;
        if (value.IsText) return KorvoV8.GetStringByKorvoCharArray(value.str);
        if (format == "color") return FormatWithColor(value.digitValue, betterOrWorse: value.condition);
        return value.digitValue.ToString(format, CultureInfo.InvariantCulture);
    }

    static string FormatWithColor(int value, byte betterOrWorse)
    {
        string number = value.ToString("#,0", CultureInfo.InvariantCulture);
        string? color = betterOrWorse switch { Better => "#0B6E68", Worse => "#B8302A", _ => null };
        return color == null ? number : $"<color={color}>{number}</color>";
    }

    /// <summary>Returns the time that is left, as a text; null if the values contain neither its end nor its length.</summary>
    string? FormatTimeLeft(ReadOnlySpan<KorvoXStringTag> values)
    {
        if (FindDate(values, exactDateNames) is { } exactDate) return FormatDuration(exactDate - BaseTime, maxUnits: 2);
        if (FindDate(values, dateNames) is { } date) return FormatDuration(date - BaseTime, maxUnits: 1);
        var hours = Find(values, hourName);
        var minutes = Find(values, minuteName);
        if (hours == null || minutes == null) return null;
        return FormatDuration(new(hours.digitValue, minutes.digitValue, 0), maxUnits: 2);
    }

    /// <summary>Returns a duration as a text with at most this many units, the largest first. With two units, this can be "2日3時間".</summary>
    static string FormatDuration(TimeSpan time, int maxUnits)
    {
        (int Count, string Unit)[] parts = [(time.Days, "日"), (time.Hours, "時間"), (time.Minutes, "分"), (time.Seconds, "秒")];
        var largestParts = parts.SkipWhile(part => part.Count == 0).Take(maxUnits).Where(part => part.Count > 0);
        return string.Concat(largestParts.DefaultIfEmpty((Count: 0, Unit: "秒")).Select(part => $"{part.Count}{part.Unit}"));
    }

    /// <summary>Returns the date in the values; null if one of its parts is missing.</summary>
    static DateTime? FindDate(ReadOnlySpan<KorvoXStringTag> values, uint[] names)
    {
        var parts = new int[names.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            if (Find(values, names[i]) is not { } value) return null;
            parts[i] = value.digitValue;
        }
        return new(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]);
    }

    static KorvoXStringTag? Find(ReadOnlySpan<KorvoXStringTag> values, uint name)
    {
        foreach (var value in values)
            if (value.ha == name) return value;
        return null;
    }

    static uint[] Hashes(params string[] names) => [.. names.Select(SymbolHash.Of)];
}
