using Quorlane.Client.Native;

namespace Quorlane.Client.Script;

/// <summary>Reads scripts, and tables about scripts, from the game core.</summary>
static class ScriptFile
{
    static ReadOnlySpan<byte> ByteOrderMark => [0xEF, 0xBB, 0xBF];

    /// <summary>Returns the source code of a script; null if the file is empty.</summary>
    public static byte[]? ReadSource(ulong file)
    {
        Bind.PremiumRF_Load(out var source, file);
        return source.AsSpan().StartsWith(ByteOrderMark) ? source![ByteOrderMark.Length..] : source;
    }

    /// <summary>Returns the rows of a table. The file begins with the number of rows. Returns no rows if the file is empty.</summary>
    public static List<T> ReadRows<T>(ulong file, Func<DataExchangeByteMemoryStream, T> read)
    {
        Bind.PremiumRF_Load(out var table, file);
        if (table == null) return [];
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(table);
        return [.. Enumerable.Range(0, stream.ReadS32()).Select(_ => read(stream))];
    }
}
