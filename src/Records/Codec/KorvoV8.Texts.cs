using System.Text;

namespace Quorlane.Records;

// Texts in records are arrays of a fixed length. A text ends at the first 0, or at the end of the array.
public static partial class KorvoV8
{
    public static string GetStringByKorvoCharArray(char[] array, int ari = 0) => Text(array.AsSpan(ari)).ToString();
    public static string GetStringByKorvoCharArray(char[,] array, int i) => Text(Row(array, i)).ToString();

    /// <summary>Returns the text in an array of bytes. Each byte is one character.</summary>
    public static string GetStringByKorvoByteArray(byte[] array, int ari = 0) =>
        string.Concat(array.Skip(ari).TakeWhile(letter => letter != 0).Select(letter => (char)letter));
    public static string GetStringByKorvoByteArray(sbyte[] array) =>
        string.Concat(array.TakeWhile(letter => letter != 0).Select(letter => (char)letter));

    public static StringBuilder GetStringBuilderByKorvoCharArray(char[] array, int ari = 0) => new(GetStringByKorvoCharArray(array, ari));
    public static StringBuilder GetStringBuilderByKorvoCharArray(char[,] array, int i) => new(GetStringByKorvoCharArray(array, i));
    public static StringBuilder GetStringBuilderByKorvoByteArray(byte[] array, int ari = 0) => new(GetStringByKorvoByteArray(array, ari));
    public static StringBuilder GetStringBuilderByKorvoByteArray(sbyte[] array) => new(GetStringByKorvoByteArray(array));

    /// <summary>Returns a name that consists of three parts. "!" stands for an empty part, and "@" for a space.</summary>
    public static string GetStringByKorvoNameArray(char[] a0, char[] a1, char[] a2) => NamePart(a0) + NamePart(a1) + NamePart(a2);
    public static string GetStringByKorvoNameArray(char[,] a0, char[,] a1, char[,] a2, int i) =>
        NamePart(Row(a0, i)) + NamePart(Row(a1, i)) + NamePart(Row(a2, i));

    /// <summary>Writes a text into an array. Cuts off what does not fit.</summary>
    public static void SetStringToKorvoCharArray(string text, char[] array) => Put(text, array);
    public static void SetStringToKorvoCharArray(string text, char[,] array, int i) => Put(text, Row(array, i));

    static void Put(string text, Span<char> array)
    {
        array.Clear();
        text.AsSpan(0, Math.Min(text.Length, array.Length)).CopyTo(array);
    }

    /// <summary>Writes the length of a text, and then its characters. Each word contains two characters.</summary>
    public static int ExportStringToKorvoV8Stream(uint[] stream, int pt, string text)
    {
        stream[pt] = (uint)text.Length;
        return Write<char>(stream, pt + 1, text);
    }

    /// <summary>Returns whether a character opens a tag, or is one of the icons that can stand in texts.</summary>
    public static bool IsTagLetter(char ch) => ch == '[' || ch >> 8 == 0xF7;

    static string NamePart(Span<char> part) => Text(part).ToString() switch { "!" => "", "@" => " ", var text => text };

    static Span<char> Text(Span<char> array) => array.IndexOf('\0') is >= 0 and int end ? array[..end] : array;
}
