using System.Globalization;
using System.Text;

namespace Quorlane.Records;

/// <summary>
/// Replaces tags such as "{name}" in texts by values. A number can have a .NET format: "{price:#,0}". With "{num:color}" it has the colour for an advantage
/// or a disadvantage. "{span}" is the time until the date in the values, such as "3日". If the values contain only hours and minutes, these are the time. If
/// the date has passed, the time is 0.
/// </summary>
public sealed class TextFormatter
{
    // The conditions of numbers, which determine their colours.
    const byte Better = 0, Worse = 1;

    static readonly uint[] dateNames = Hashes("yyyy", "mm", "dd", "hh", "mi", "ss");
    static readonly uint[] exactDateNames = Hashes("year", "month", "day", "hour", "minute", "second");

    /// <summary>The date from which "{span}" counts.</summary>
    public DateTime BaseTime { get; set; }

    public string Format(string text, ReadOnlySpan<KorvoXStringTag> values)
    {
        StringBuilder? result = null;
        int at = 0;
        while (text.IndexOf('{', at) is >= 0 and var open && text.IndexOf('}', open) is >= 0 and var close)
        {
            string tag = text[(open + 1)..close];
            (result ??= new()).Append(text, at, open - at).Append(Value(tag, values) ?? $"{{{tag}}}");
            at = close + 1;
        }
        return result?.Append(text, at, text.Length - at).ToString() ?? text;
    }

    string? Value(string tag, ReadOnlySpan<KorvoXStringTag> values)
    {
        var (name, format) = tag.Split(':', 2) is [var first, var second] ? (first, second) : (tag, "");
        if (Find(values, SymbolHash.Of(name)) is not { } value) return name == "span" ? Span(values) : null;
        if (value.IsText) return KorvoV8.GetStringByKorvoCharArray(value.str);
        string number = value.digitValue.ToString(format == "color" ? "#,0" : format, CultureInfo.InvariantCulture);
        string? color = format != "color" ? null : value.condition switch { Better => "#0B6E68", Worse => "#B8302A", _ => null };
        return color == null ? number : $"<color={color}>{number}</color>";
    }

    string? Span(ReadOnlySpan<KorvoXStringTag> values) =>
        Date(values, exactDateNames) is { } exact ? Span(exact - BaseTime, units: 2)
        : Date(values, dateNames) is { } date ? Span(date - BaseTime, units: 1)
        : (Find(values, exactDateNames[3]), Find(values, exactDateNames[4])) is ({ } hours, { } minutes) ? Span(new(hours.digitValue, minutes.digitValue, 0), units: 2) : null;

    /// <summary>Returns a time in its largest units.</summary>
    static string Span(TimeSpan time, int units)
    {
        (int Count, string Unit)[] parts = [(time.Days, "日"), (time.Hours, "時間"), (time.Minutes, "分"), (time.Seconds, "秒")];
        var shown = parts.SkipWhile(part => part.Count == 0).Take(units).Where(part => part.Count > 0);
        return string.Concat(shown.DefaultIfEmpty((Count: 0, Unit: "秒")).Select(part => $"{part.Count}{part.Unit}"));
    }

    static DateTime? Date(ReadOnlySpan<KorvoXStringTag> values, uint[] names)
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
