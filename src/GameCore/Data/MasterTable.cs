using System.Reflection;

namespace Quorlane.GameCore.Data;

/// <summary>How the rows of a table are numbered.</summary>
enum Keys
{
    /// <summary>By the checksum of their name.</summary>
    Name,
    /// <summary>By their place in the table, from 1 on.</summary>
    Place,
    /// <summary>By their place too, but from the last number down that a byte can hold, because records have no more room for them.</summary>
    Byte,
}

/// <summary>All rows of one master table, each known by its key and by the code that designers gave it.</summary>
sealed class MasterTable(TableSource source)
{
    const uint KeyBits = 0xFFFFFF;

    readonly FieldInfo index = source.Row.GetField("Index", BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase)!;
    readonly Dictionary<string, uint> keysByCode = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<uint, (string Code, IKorvo Row)> rows = [];

    public TableSource Source => source;
    public Type Row => source.Row;
    /// <summary>Names the rows that the game itself speaks of, if it does.</summary>
    public Type Index { get; } = source.Row.Assembly.GetType(source.Row.Namespace + ".Index") ?? source.Row;

    /// <summary>All keys in the order of the table.</summary>
    public List<uint> Order { get; } = [];

    public IKorvo? Find(uint key) => rows.TryGetValue(key, out var found) ? found.Row : null;
    public string? CodeOf(uint key) => rows.TryGetValue(key, out var found) ? found.Code : null;
    public uint? KeyOf(string code) => keysByCode.TryGetValue(code, out uint key) ? key : null;

    /// <param name="key">A number or a name of <see cref="Index"/>, where the key does not follow from the code.</param>
    public void Add(string code, string key)
    {
        uint number = uint.TryParse(key, out uint told) ? told : Named(Index, key == "" ? code : key)
            ?? source.Keys switch { Keys.Place => (uint)Order.Count + 1, Keys.Byte => (uint)(byte.MaxValue - Order.Count), _ => Crc32.Of(code) & KeyBits };
        var row = (IKorvo)Activator.CreateInstance(Row)!;
        if (!rows.TryAdd(number, (code, row))) throw new FormatException($"\"{code}\" has the same key as \"{rows[number].Code}\"");
        index.SetValue(row, Convert.ChangeType(number, index.FieldType));
        keysByCode.Add(code, number);
        Order.Add(number);
    }

    public static uint? Named(Type index, string name) =>
        index.IsEnum && Members.Find(index, name) is { } member ? Convert.ToUInt32(member) : null;
}
