using System.Globalization;

namespace Quorlane.GameCore.Data;

/// <summary>The numbers that balance the game, by the names that client and core have for them.</summary>
static class Tuning
{
    static readonly Dictionary<uint, string[]> entries =
        new Sheet("tuning").Lines.ToDictionary(line => Crc32.Of(line.Code) & 0xFFFFFF, line => line.Cells[1].Split(' '));

    /// <param name="at">The place in an entry of several numbers. Behind its end, the last one counts.</param>
    public static int Find(dg.probability.Index entry, int at = 0) => int.Parse(entries[(uint)entry][Math.Min(at, entries[(uint)entry].Length - 1)]);

    /// <summary>An entry that is a part or a multiple of something.</summary>
    public static double Share(dg.probability.Index entry) => Parse(entries[(uint)entry][0]);

    /// <summary>An entry as the client reads it, or an empty one.</summary>
    public static KorvoProbabilityValue Read(uint key)
    {
        var value = new KorvoProbabilityValue();
        if (!entries.TryGetValue(key, out string[]? numbers)) return value;
        (value.count, value.mode) = (numbers.Length, (byte)(Array.Exists(numbers, number => number.Contains('.')) ? 0 : 1));
        for (int i = 0; i < numbers.Length; i++)
        {
            double number = Parse(numbers[i]);
            (value.floatValue[i], value.intValue[i]) = ((float)number, (int)number);
        }
        return value;
    }

    /// <summary>A date counts as its packed number.</summary>
    static double Parse(string number) =>
        DateTime.TryParseExact(number, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            ? ABS_UTIL.GetQelDateTime(date) : double.Parse(number, CultureInfo.InvariantCulture);
}
