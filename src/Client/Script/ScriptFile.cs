using Quorlane.Client.Native;

namespace Quorlane.Client.Script;

/// <summary>Reads what the game core has for scripts.</summary>
static class ScriptFile
{
    static ReadOnlySpan<byte> ByteOrderMark => [0xEF, 0xBB, 0xBF];

    /// <summary>The source of a script; none when there is no such file.</summary>
    public static byte[]? ReadSource(ulong file)
    {
        Bind.PremiumRF_Load(out var source, file);
        return source.AsSpan().StartsWith(ByteOrderMark) ? source![ByteOrderMark.Length..] : source;
    }

    /// <summary>The rows of a table that stand behind their number.</summary>
    public static List<T> ReadRows<T>(ulong file, Func<DataExchangeByteMemoryStream, T> read)
    {
        Bind.PremiumRF_Load(out var table, file);
        if (table == null) return [];
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(table);
        return [.. Enumerable.Range(0, stream.ReadS32()).Select(_ => read(stream))];
    }
}
