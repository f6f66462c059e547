namespace Quorlane.Records;

/// <summary>Reads and writes packed values of rows: several small numbers in one field, and texts in arrays of letters.</summary>
public static class RowValues
{
    internal static uint Bits(this uint word, int first, int last) => word >> first & Mask(first, last);

    internal static uint WithBits(this uint word, int first, int last, uint value) => value <= Mask(first, last)
        ? word & ~(Mask(first, last) << first) | value << first
        : throw new ArgumentOutOfRangeException(nameof(value), value, $"Bits {first} to {last} cannot hold it.");

    /// <summary>Returns one of four numbers that are stored in two fields.</summary>
    internal static int Count(uint first, uint second, int at) => (int)(at < 2 ? first : second).Bits(at % 2 * 16, at % 2 * 16 + 15);

    internal static void SetCount(ref uint first, ref uint second, int at, uint count)
    {
        ref uint word = ref at < 2 ? ref first : ref second;
        word = word.WithBits(at % 2 * 16, at % 2 * 16 + 15, count);
    }

    static uint Mask(int first, int last) => uint.MaxValue >> 31 - last + first;

    extension(sbyte[] letters)
    {
        /// <summary>The text in an array that has one letter in each element. Longer texts are cut off.</summary>
        public string Text
        {
            get => KorvoV8.GetStringByKorvoByteArray(letters);
            set
            {
                for (int i = 0; i < letters.Length; i++) letters[i] = i < value.Length ? (sbyte)value[i] : (sbyte)0;
            }
        }
    }
}
