using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quorlane.Records;

// Reads and writes arrays. They are packed into 32-bit words as they lie in memory, so whole arrays can be copied at once.
// pt is the index of the first word, and cnt the number of elements. The result is the index of the word after the array.
public static partial class KorvoV8
{
    public static int ByteWriterA(uint[] buffer, int pt, byte[] mem, int cnt) => Write<byte>(buffer, pt, mem.AsSpan(0, cnt));
    public static int ByteReaderA(uint[] buffer, int pt, byte[] mem, int cnt) => Read(buffer, pt, mem.AsSpan(0, cnt));
    public static int ByteWriterAA(uint[] buffer, int pt, byte[,] mem, int cntx, int cnty) => Write(buffer, pt, mem, cntx, cnty);
    public static int ByteReaderAA(uint[] buffer, int pt, byte[,] mem, int cntx, int cnty) => Read(buffer, pt, mem, cntx, cnty);

    public static int SByteWriterA(uint[] buffer, int pt, sbyte[] mem, int cnt) => Write<sbyte>(buffer, pt, mem.AsSpan(0, cnt));
    public static int SByteReaderA(uint[] buffer, int pt, sbyte[] mem, int cnt) => Read(buffer, pt, mem.AsSpan(0, cnt));
    public static int SByteWriterAA(uint[] buffer, int pt, sbyte[,] mem, int cntx, int cnty) => Write(buffer, pt, mem, cntx, cnty);
    public static int SByteReaderAA(uint[] buffer, int pt, sbyte[,] mem, int cntx, int cnty) => Read(buffer, pt, mem, cntx, cnty);

    public static int ShortWriterA(uint[] buffer, int pt, short[] mem, int cnt) => ExtendLast(buffer, Write<short>(buffer, pt, mem.AsSpan(0, cnt)), cnt);
    public static int ShortReaderA(uint[] buffer, int pt, short[] mem, int cnt) => Read(buffer, pt, mem.AsSpan(0, cnt));
    public static int ShortWriterAA(uint[] buffer, int pt, short[,] mem, int cntx, int cnty) =>
        ExtendLast(buffer, Write(buffer, pt, mem, cntx, cnty), cntx * cnty);
    public static int ShortReaderAA(uint[] buffer, int pt, short[,] mem, int cntx, int cnty) => Read(buffer, pt, mem, cntx, cnty);

    public static int UShortWriterA(uint[] buffer, int pt, ushort[] mem, int cnt) => Write<ushort>(buffer, pt, mem.AsSpan(0, cnt));
    public static int UShortReaderA(uint[] buffer, int pt, ushort[] mem, int cnt) => Read(buffer, pt, mem.AsSpan(0, cnt));
    public static int UShortWriterAA(uint[] buffer, int pt, ushort[,] mem, int cntx, int cnty) => Write(buffer, pt, mem, cntx, cnty);
    public static int UShortReaderAA(uint[] buffer, int pt, ushort[,] mem, int cntx, int cnty) => Read(buffer, pt, mem, cntx, cnty);

    /// <summary>Writes a text and the character 0 that ends it. The rest of the space for the text in the buffer stays unchanged.</summary>
    public static int CharWriterA(uint[] buffer, int pt, char[] mem, int cnt)
    {
        const int CharactersPerWord = 2;
        // pt is the index of the first word in the buffer, and cnt the number of characters that fit into the space for the text.
        var text = mem.AsSpan(0, cnt);
        int end = text.IndexOf('\0');
        if (end >= 0)
        {
            // The buffer consists of 32-bit words. Write whole words, up to the one that contains the end of the text.
            int usedWords = end / CharactersPerWord + 1;
            text = text[..Math.Min(usedWords * CharactersPerWord, cnt)];
        }
        Write<char>(buffer, pt, text);
        // Return the index of the word after the whole space, even if the text is shorter.
        return pt + Words<char>(cnt);
    }

    /// <summary>Reads a text up to its end. The remaining elements of the array stay unchanged.</summary>
    public static int CharReaderA(uint[] buffer, int pt, char[] mem, int cnt)
    {
        var text = Elements<char>(buffer, pt, cnt);
        int end = text.IndexOf('\0');
        text[..(end < 0 ? cnt : end + 1)].CopyTo(mem);
        // Return the index of the word after the whole space for the text, even if the text is shorter.
        return pt + Words<char>(cnt);
    }

    /// <summary>Writes several texts of the same maximum length, including the unused characters after their ends.</summary>
    public static int CharWriterAA(uint[] buffer, int pt, char[,] mem, int cntx, int cnty) => Write(buffer, pt, mem, cntx, cnty);
    public static int CharReaderAA(uint[] buffer, int pt, char[,] mem, int cntx, int cnty) => Read(buffer, pt, mem, cntx, cnty);

    static int Write<T>(uint[] buffer, int pt, ReadOnlySpan<T> values) where T : unmanaged
    {
        values.CopyTo(Clear<T>(buffer, pt, values.Length));
        return pt + Words<T>(values.Length);
    }

    static int Write<T>(uint[] buffer, int pt, T[,] mem, int cntx, int cnty) where T : unmanaged
    {
        var elements = Clear<T>(buffer, pt, cntx * cnty);
        for (int x = 0; x < cntx; x++) Row(mem, x)[..cnty].CopyTo(elements[(x * cnty)..]);
        return pt + Words<T>(cntx * cnty);
    }

    static int Read<T>(uint[] buffer, int pt, Span<T> values) where T : unmanaged
    {
        Elements<T>(buffer, pt, values.Length).CopyTo(values);
        return pt + Words<T>(values.Length);
    }

    static int Read<T>(uint[] buffer, int pt, T[,] mem, int cntx, int cnty) where T : unmanaged
    {
        var elements = Elements<T>(buffer, pt, cntx * cnty);
        for (int x = 0; x < cntx; x++) elements.Slice(x * cnty, cnty).CopyTo(Row(mem, x));
        return pt + Words<T>(cntx * cnty);
    }

    /// <summary>If the count of 16-bit numbers is odd, the last one has a 32-bit word for itself. Extends its sign to 32 bits. Returns end.</summary>
    /// <param name="end">The index of the word after the numbers.</param>
    static int ExtendLast(uint[] buffer, int end, int cnt)
    {
        if (cnt % 2 == 1) buffer[end - 1] = (uint)SignExtend16(buffer[end - 1]);
        return end;
    }

    static int Words<T>(int count) => (count * Unsafe.SizeOf<T>() + sizeof(uint) - 1) / sizeof(uint);

    static Span<T> Elements<T>(uint[] buffer, int pt, int count) where T : unmanaged =>
        MemoryMarshal.Cast<uint, T>(buffer.AsSpan(pt, Words<T>(count)))[..count];

    /// <summary>Returns the part of the buffer for the elements. Sets its last 32 bits to 0 first, in case the elements do not fill them completely.</summary>
    static Span<T> Clear<T>(uint[] buffer, int pt, int count) where T : unmanaged
    {
        if (count > 0) buffer[pt + Words<T>(count) - 1] = 0;
        return Elements<T>(buffer, pt, count);
    }

    static Span<T> Row<T>(T[,] mem, int x) => MemoryMarshal.CreateSpan(ref mem[x, 0], mem.GetLength(1));
}
