using System.Globalization;
using Quorlane.Records;
using dg = Quorlane.Records.dg;

namespace Quorlane.Rules;

/// <summary>The numbers that balance the game, by the names that all parts of it have for them.</summary>
public static class Tuning
{
    sealed record Entry(Number[] Numbers);

    /// <summary>A whole number, one with a fraction, or a date, which counts as its packed number.</summary>
    readonly record struct Number(double Value, bool IsWhole)
    {
        public static Number Read(string text) =>
            DateTime.TryParseExact(text, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
                ? new(ABS_UTIL.GetQelDateTime(date), true) : new(double.Parse(text, CultureInfo.InvariantCulture), !text.Contains('.'));
    }

    static readonly Dictionary<uint, Number[]> entries =
        TableReader.ReadByCode<Entry>("tuning").ToDictionary(entry => Crc32.Of(entry.Key) & 0xFFFFFF, entry => entry.Value.Numbers);

    /// <param name="at">The place in an entry of several numbers. Behind its end, the last one counts.</param>
    public static int Find(dg.probability.Index entry, int at = 0) => (int)entries[(uint)entry][Math.Min(at, entries[(uint)entry].Length - 1)].Value;

    /// <summary>An entry that is a part or a multiple of something.</summary>
    public static double Share(dg.probability.Index entry) => entries[(uint)entry][0].Value;

    /// <summary>An entry as the client reads it, or an empty one.</summary>
    public static KorvoProbabilityValue Read(uint key)
    {
        var value = new KorvoProbabilityValue();
        if (!entries.TryGetValue(key, out var numbers)) return value;
        value.count = numbers.Length;
        value.mode = (byte)(Array.TrueForAll(numbers, number => number.IsWhole) ? 1 : 0);
        for (int i = 0; i < numbers.Length; i++)
        {
            value.floatValue[i] = (float)numbers[i].Value;
            value.intValue[i] = (int)numbers[i].Value;
        }
        return value;
    }
}
