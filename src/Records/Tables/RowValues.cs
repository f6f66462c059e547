namespace Quorlane.Records;

/// <summary>Values that rows keep in a form of their own.</summary>
public static class RowValues
{
    internal static uint Bits(this uint word, int first, int last) => word >> first & Mask(first, last);

    internal static uint WithBits(this uint word, int first, int last, uint value) => value <= Mask(first, last)
        ? word & ~(Mask(first, last) << first) | value << first
        : throw new ArgumentOutOfRangeException(nameof(value), value, $"Bits {first} to {last} cannot hold it.");

    /// <summary>Four counts share two words.</summary>
    internal static int Count(uint first, uint second, int at) => (int)(at < 2 ? first : second).Bits(at % 2 * 16, at % 2 * 16 + 15);

    internal static void SetCount(ref uint first, ref uint second, int at, uint count)
    {
        ref uint word = ref at < 2 ? ref first : ref second;
        word = word.WithBits(at % 2 * 16, at % 2 * 16 + 15, count);
    }

    static uint Mask(int first, int last) => uint.MaxValue >> 31 - last + first;

    extension(sbyte[] letters)
    {
        /// <summary>A plain word in an array, one letter an element. It ends at the first 0 or with its room, where longer ones are cut.</summary>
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
