using System.Runtime.CompilerServices;

namespace Quorlane.Records;

/// <summary>Reads and writes the format that all records share.</summary>
public static partial class KorvoV8
{
    /// <summary>The factor by which decimal numbers are multiplied for sending. Negative numbers are not possible, and become 0.</summary>
    public const float FLOAT_BASE = 32768;

    public static int SignExtend16(uint a) => (a & 0x8000) != 0 ? (int)(a | 0xFFFF0000) : (int)a;
    public static int SignExtend8(uint a) => (a & 0x80) != 0 ? (int)(a | 0xFFFFFF00) : (int)a;

    [ThreadStatic] static uint[]? copied;

    /// <summary>Copies all values of a record to another one. Returns the other one.</summary>
    public static T Copy<T>(T from, T to) where T : IKorvo
    {
        from.ExportToKorvoV8Stream(copied ??= new uint[0x4000], 0);
        to.ImportFromKorvoV8Stream(copied, 0);
        return to;
    }

    /// <summary>Writes how many records are not null, and then these records.</summary>
    public static int ExportToKorvoV8StreamLoop<T>(uint[] stream, T?[] records, int start) where T : class, IKorvo
    {
        // The number of records comes first. It is written last, because it is only known then.
        int position = start + 1;
        uint count = 0;
        foreach (var record in records)
        {
            if (record == null) continue;
            position = record.ExportToKorvoV8Stream(stream, position);
            count++;
        }
        stream[start] = count;
        return position;
    }

    /// <summary>Reads a list into an array, and uses the records that are already there. Returns the number of records.</summary>
    public static int ImportFromKorvoV8StreamLoop<T>(uint[] stream, T?[] records) where T : class, IKorvo, new()
    {
        int count = (int)stream[0];
        int position = 1;
        for (int i = 0; i < count; i++)
        {
            var record = records[i] ??= new T();
            position = record.ImportFromKorvoV8Stream(stream, position);
        }
        return count;
    }

    /// <summary>Returns the part of the buffer with the record that begins at <paramref name="pt"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static Span<uint> Find(uint[] buffer, int pt, int count, uint magic, string record)
    {
        if ((uint)pt < (uint)buffer.Length && buffer[pt] != magic) throw new StreamException(record, magic, buffer[pt], pt);
        return Take(buffer, pt, count, record);
    }

    /// <summary>Returns the part of the buffer into which a record will be written.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static Span<uint> Take(uint[] buffer, int pt, int count, string record)
    {
        if (pt < 0 || pt > buffer.Length - count) throw NoRoom(buffer, pt, count, record);
        return buffer.AsSpan(pt, count);
    }

    static IndexOutOfRangeException NoRoom(uint[] buffer, int pt, int count, string record) =>
        new($"{record} takes {count} words from word {pt} on, but the buffer has only {buffer.Length}.");

    /// <summary>Thrown when a record should be read and the stream contains another one.</summary>
    public sealed class StreamException(string record, uint magic, uint found, int pt)
        : Exception($"{record} begins with 0x{magic:X8}, but word {pt} is 0x{found:X8}.");
}
