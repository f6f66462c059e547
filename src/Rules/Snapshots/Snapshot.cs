using System.Text;

namespace Quorlane.Rules;

/// <summary>
/// A state as bytes. Everything tells its parts in one method for both directions: while writing, what is told comes back unchanged; while reading,
/// it comes back as it was written. Rows are kept by their codes, so a state outlives changes of the tables.
/// <para>Players' runs rest for long, and go on after an update. So whoever tells something new raises the format by one, and tells it by
/// <see cref="Since"/>: "Feasts = snapshot.Since(6).Number(Feasts)". Only a new deed that missions count needs no new format: each is told by its name, which stays.</para>
/// </summary>
public sealed class Snapshot
{
    /// <summary>Grows with every change of what is told.</summary>
    public const int Format = 5;

    readonly MemoryStream bytes;
    readonly BinaryWriter? writer;
    readonly BinaryReader? reader;
    /// <summary>What was told before is named by its place here.</summary>
    readonly List<string> texts = [];
    /// <summary>The format of what is told.</summary>
    int version = Format;

    Snapshot()
    {
        bytes = new();
        writer = new(bytes);
    }

    Snapshot(byte[] written)
    {
        bytes = new(written);
        reader = new(bytes);
    }

    public bool IsReading => reader != null;

    /// <summary>For what is told from a format on. Told to a state of before, it goes nowhere and comes back unchanged.</summary>
    public Snapshot Since(int format)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(format, Format);
        return version >= format ? this : new();
    }

    /// <summary>Writes what is told, with a checksum at the end.</summary>
    public static byte[] Write(Action<Snapshot> tell)
    {
        var snapshot = new Snapshot();
        snapshot.Number(Format);
        tell(snapshot);
        return Seal(snapshot.bytes.ToArray());
    }

    /// <summary>Puts a checksum behind it.</summary>
    public static byte[] Seal(byte[] bytes) => [.. bytes, .. BitConverter.GetBytes(Check(bytes))];

    /// <returns>What stands before the checksum; nothing when that is another one.</returns>
    public static byte[]? Unseal(byte[] written) =>
        written.Length > sizeof(uint) && BitConverter.ToUInt32(written, written.Length - sizeof(uint)) == Check(written.AsSpan(..^sizeof(uint)))
            ? written[..^sizeof(uint)] : null;

    /// <exception cref="InvalidDataException">It is damaged.</exception>
    /// <exception cref="NotSupportedException">It is whole, but another game than this one wrote it, such as a newer one.</exception>
    public static T Read<T>(byte[] written, Func<Snapshot, T> tell)
    {
        var snapshot = new Snapshot(Unseal(written) ?? throw new InvalidDataException("The saved run is damaged."));
        try
        {
            snapshot.version = snapshot.Number(0);
            if (snapshot.version > Format) throw new FormatException($"Its format is {snapshot.version}, and this game knows formats up to {Format}.");
            var told = tell(snapshot);
            return snapshot.bytes.Position == snapshot.bytes.Length ? told : throw new FormatException("It contains more data than this game reads.");
        }
        catch (Exception mistake) { throw new NotSupportedException("The saved run does not fit this game. " + mistake.Message, mistake); }
    }

    public int Number(int value)
    {
        if (reader != null) return reader.Read7BitEncodedInt();
        writer!.Write7BitEncodedInt(value);
        return value;
    }

    public ulong Whole(ulong value)
    {
        if (reader != null) return reader.ReadUInt64();
        writer!.Write(value);
        return value;
    }

    public bool Flag(bool value) => Number(value ? 1 : 0) != 0;

    /// <summary>One of an enumeration, by its number: those that are told this way grow at their end.</summary>
    public T Choice<T>(T value) where T : struct, Enum => (T)Enum.ToObject(typeof(T), Number(Convert.ToInt32(value)));

    public Cell Cell(Cell value) => new(Number(value.X), Number(value.Y));

    public T Row<T>(Table<T> table, T? row) where T : Row => table[Text(row?.Code ?? "")];

    /// <summary>Something that may be missing.</summary>
    public T? Maybe<T>(T? value, Func<T, T> tell, Func<T> create) where T : class => Flag(value != null) ? tell(value ?? create()) : null;
    public Cell? Maybe(Cell? value) => Flag(value != null) ? Cell(value ?? default) : null;

    /// <summary>A list. The function gets null in the place of things that it has to make.</summary>
    public List<T> List<T>(IReadOnlyList<T> things, Func<T?, T> tell)
    {
        int count = Number(things.Count);
        var list = new List<T>();
        for (int i = 0; i < count; i++) list.Add(tell(IsReading ? default : things[i]));
        return list;
    }

    public string Text(string text)
    {
        int known = Number(texts.IndexOf(text) + 1);
        if (known > 0) return texts[known - 1];
        if (reader != null) text = reader.ReadString();
        else writer!.Write(text);
        texts.Add(text);
        return text;
    }

    static uint Check(ReadOnlySpan<byte> bytes)
    {
        uint check = 2166136261;
        foreach (byte one in bytes) check = (check ^ one) * 16777619;
        return check;
    }
}
