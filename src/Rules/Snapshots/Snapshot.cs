using System.Text;

namespace Quorlane.Rules;

/// <summary>
/// A state as bytes. Everything tells its parts in one method for both directions: while writing, what is told comes back unchanged; while reading,
/// it comes back as it was written. Rows are kept by their codes, so a state outlives changes of the tables.
/// </summary>
public sealed class Snapshot
{
    /// <summary>Grows with every change of what is told.</summary>
    const int Format = 2;

    readonly MemoryStream bytes;
    readonly BinaryWriter? writer;
    readonly BinaryReader? reader;
    /// <summary>Codes that were told before are named by their place here.</summary>
    readonly List<string> codes = [];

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

    /// <summary>Reads a state, or throws an <see cref="InvalidDataException"/> for anything that is none.</summary>
    public static T Read<T>(byte[] written, Func<Snapshot, T> tell)
    {
        var snapshot = new Snapshot(Unseal(written) ?? throw new InvalidDataException("The saved run is damaged."));
        try
        {
            return snapshot.Number(0) == Format ? tell(snapshot) : throw new InvalidDataException("The saved run has another format.");
        }
        catch (Exception mistake)
            when (mistake is KeyNotFoundException or EndOfStreamException or FormatException or ArgumentException or InvalidOperationException)
        {
            throw new InvalidDataException("The saved run does not fit this game: " + mistake.Message, mistake);
        }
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

    public T Choice<T>(T value) where T : struct, Enum => (T)Enum.ToObject(typeof(T), Number(Convert.ToInt32(value)));

    public Cell Cell(Cell value) => new(Number(value.X), Number(value.Y));

    public T Row<T>(Table<T> table, T? row) where T : Row => table[Code(row?.Code ?? "")];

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

    string Code(string code)
    {
        int known = Number(codes.IndexOf(code) + 1);
        if (known > 0) return codes[known - 1];
        if (reader != null) code = reader.ReadString();
        else writer!.Write(code);
        codes.Add(code);
        return code;
    }

    static uint Check(ReadOnlySpan<byte> bytes)
    {
        uint check = 2166136261;
        foreach (byte one in bytes) check = (check ^ one) * 16777619;
        return check;
    }
}
