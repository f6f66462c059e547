using System.Text;

namespace Quorlane.Rules;

/// <summary>Writes and reads saved runs with the same calls. While writing, a call returns its value; while reading, the saved one.</summary>
/// <remarks>
/// Players continue old runs after an update. To save an additional value, raise <see cref="Format"/> by one and use <see cref="Since"/>:
/// "Feasts = snapshot.Since(6).Number(Feasts)". Only the counters for missions need no new format, because they are saved by name.
/// </remarks>
public sealed class Snapshot
{
    /// <summary>The version of the data format. Raise it with each change of what is saved.</summary>
    public const int Format = 5;

    readonly MemoryStream bytes;
    readonly BinaryWriter? writer;
    readonly BinaryReader? reader;
    /// <summary>All different texts that were written or read so far. If a text follows again, only its number in this list is saved.</summary>
    readonly List<string> texts = [];
    /// <summary>The format of the data that is read or written.</summary>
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

    /// <summary>Returns the snapshot for a value that was added in this format. In older saved runs, the value is missing, and stays unchanged.</summary>
    public Snapshot Since(int format)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(format, Format);
        if (version >= format) return this;
        // The saved run is too old to contain the value. Return an empty snapshot, whose methods return the value that they are given.
        return new();
    }

    /// <summary>Returns everything that a function writes, with a checksum at the end.</summary>
    public static byte[] Write(Action<Snapshot> serialize)
    {
        var snapshot = new Snapshot();
        snapshot.Number(Format);
        serialize(snapshot);
        return Seal(snapshot.bytes.ToArray());
    }

    /// <summary>Adds a checksum to the end of the data.</summary>
    public static byte[] Seal(byte[] bytes) => [.. bytes, .. BitConverter.GetBytes(Checksum(bytes))];

    /// <summary>Returns the data without its checksum; null if the checksum is wrong.</summary>
    public static byte[]? Unseal(byte[] written)
    {
        int length = written.Length - sizeof(uint);
        if (length <= 0) return null;
        uint savedChecksum = BitConverter.ToUInt32(written, length);
        return savedChecksum == Checksum(written.AsSpan(0, length)) ? written[..length] : null;
    }

    /// <summary>Reads saved data with a function.</summary>
    /// <exception cref="InvalidDataException">The data is damaged.</exception>
    /// <exception cref="NotSupportedException">The data is not damaged, but this game cannot read it. For example, a newer game has written it.</exception>
    public static T Read<T>(byte[] written, Func<Snapshot, T> serialize)
    {
        var snapshot = new Snapshot(Unseal(written) ?? throw new InvalidDataException("The saved run is damaged."));
        try
        {
            // While reading, Number returns the saved number and ignores the one that it gets.
            snapshot.version = snapshot.Number(0);
            if (snapshot.version > Format) throw new FormatException($"Its format is {snapshot.version}, and this game knows formats up to {Format}.");
            var result = serialize(snapshot);
            bool isComplete = snapshot.bytes.Position == snapshot.bytes.Length;
            return isComplete ? result : throw new FormatException("It contains more data than this game reads.");
        }
        catch (Exception mistake) { throw new NotSupportedException("The saved run does not fit this game. " + mistake.Message, mistake); }
    }

    /// <summary>While writing, saves the number and returns it. While reading, returns the saved number instead.</summary>
    public int Number(int value)
    {
        if (reader != null) return reader.Read7BitEncodedInt();
        writer!.Write7BitEncodedInt(value);
        return value;
    }

    /// <summary>While writing, saves all 64 bits of the number and returns it. While reading, returns the saved number instead.</summary>
    public ulong LongNumber(ulong value)
    {
        if (reader != null) return reader.ReadUInt64();
        writer!.Write(value);
        return value;
    }

    public bool Flag(bool value) => Number(value ? 1 : 0) != 0;

    /// <summary>Writes or reads an enum value by its number. So new values must be added at the end of the enum.</summary>
    public T Choice<T>(T value) where T : struct, Enum => (T)Enum.ToObject(typeof(T), Number(Convert.ToInt32(value)));

    public Cell Cell(Cell value) => new(Number(value.X), Number(value.Y));

    /// <summary>Writes or reads a row of a table by its code, so that saved runs still work after changes of the tables.</summary>
    public T Row<T>(Table<T> table, T? row) where T : Row => table[Text(row?.Code ?? "")];

    /// <summary>Writes or reads an object that may be null.</summary>
    /// <param name="create">Creates an object for reading.</param>
    public T? Maybe<T>(T? value, Func<T, T> serialize, Func<T> create) where T : class => Flag(value != null) ? serialize(value ?? create()) : null;
    public T? MaybeChoice<T>(T? value) where T : struct, Enum => Flag(value != null) ? Choice(value ?? default) : null;
    public Cell? Maybe(Cell? value) => Flag(value != null) ? Cell(value ?? default) : null;

    /// <summary>Writes or reads a list. The function gets each element while writing, and null while reading.</summary>
    public List<T> List<T>(IReadOnlyList<T> elements, Func<T?, T> serialize)
    {
        int count = Number(elements.Count);
        var list = new List<T>();
        for (int i = 0; i < count; i++) list.Add(serialize(IsReading ? default : elements[i]));
        return list;
    }

    /// <summary>Writes or reads a text. Each text is only saved once. If the same text follows again, only its number is saved.</summary>
    public string Text(string text)
    {
        // Known texts are numbered from 1 on, and 0 stands for a new text.
        int numberToWrite = texts.IndexOf(text) + 1;
        // While reading, Number ignores its argument and returns the saved number.
        int number = Number(numberToWrite);
        bool isKnownText = number > 0;
        if (isKnownText) return texts[number - 1];
        if (reader != null) text = reader.ReadString();
        else writer!.Write(text);
        texts.Add(text);
        return text;
    }

    static uint Checksum(ReadOnlySpan<byte> bytes)
    {
        uint checksum = 2166136261;
        foreach (byte value in bytes) checksum = (checksum ^ value) * 16777619;
        return checksum;
    }
}
