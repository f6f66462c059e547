using System.Globalization;
using Quorlane.Records;
using dg = Quorlane.Records.dg;

namespace Quorlane.Rules;

/// <summary>The numbers that balance the game, such as prices and limits. They are in the table "tuning".</summary>
public static class Tuning
{
    sealed record Entry(Number[] Numbers);

    /// <summary>A number in the table: a whole number, a decimal number, or a date in its packed form.</summary>
    readonly record struct Number(double Value, bool IsWhole)
    {
        public static Number Read(string text)
        {
            bool isDate = DateTime.TryParseExact(text, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date);
            // The client packs a date into a whole number.
            if (isDate) return new(ABS_UTIL.GetQelDateTime(date), IsWhole: true);
            return new(double.Parse(text, CultureInfo.InvariantCulture), IsWhole: !text.Contains('.'));
        }
    }

    static readonly Dictionary<uint, Number[]> entries =
        TableReader.ReadByCode<Entry>("tuning").ToDictionary(entry => Crc32.Of(entry.Key) & 0xFFFFFF, entry => entry.Value.Numbers);

    /// <summary>Returns a number of an entry as an integer. Decimal places are cut off.</summary>
    /// <param name="at">The index of the number. An index after the end gives the last one.</param>
    public static int IntOf(dg.probability.Index entry, int at = 0)
    {
        var numbers = entries[(uint)entry];
        return (int)numbers[Math.Min(at, numbers.Length - 1)].Value;
    }

    /// <summary>Returns an entry that is a factor, such as 1.5.</summary>
    public static double FactorOf(dg.probability.Index entry) => entries[(uint)entry][0].Value;

    /// <summary>Returns an entry in the form that the client reads, which is empty if the entry does not exist.</summary>
    public static KorvoProbabilityValue Read(uint key)
    {
        var value = new KorvoProbabilityValue();
        if (!entries.TryGetValue(key, out var numbers)) return value;
        value.count = numbers.Length;
        const byte DecimalMode = 0, WholeMode = 1;
        value.mode = Array.TrueForAll(numbers, number => number.IsWhole) ? WholeMode : DecimalMode;
        for (int i = 0; i < numbers.Length; i++)
        {
            value.floatValue[i] = (float)numbers[i].Value;
            value.intValue[i] = (int)numbers[i].Value;
        }
        return value;
    }
}
