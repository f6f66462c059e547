using System.Reflection;

namespace Quorlane.GameCore.Data;

/// <summary>How the rows of a table get their keys.</summary>
enum Keys
{
    /// <summary>The key is a checksum of the row's name, which is in the column "code".</summary>
    Name,
    /// <summary>The key is the row's position in the table, starting at 1.</summary>
    Place,
    /// <summary>The key counts down from the first row, which has 255. For keys that the client's records store in one byte.</summary>
    Byte,
}

/// <summary>All rows of one master table. Each row has a key, and a code that the designers have chosen.</summary>
sealed class MasterTable(TableSource source)
{
    /// <summary>Keys that are checksums use only the lower 24 bits of the CRC-32.</summary>
    const uint KeyBits = 0xFFFFFF;

    readonly FieldInfo index = source.RowType.GetField("Index", BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase)!;
    readonly Dictionary<string, uint> keysByCode = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<uint, (string Code, IKorvo Row)> rows = [];

    public TableSource Source => source;
    public Type RowType => source.RowType;
    /// <summary>The type by which this table can be found: the enumeration of its keys if there is one, or else the row type.</summary>
    public Type KeyEnum { get; } = source.RowType.Assembly.GetType(source.RowType.Namespace + ".Index") ?? source.RowType;

    /// <summary>All keys in the order of the table.</summary>
    public List<uint> KeysInOrder { get; } = [];

    public IKorvo? Find(uint key) => rows.TryGetValue(key, out var found) ? found.Row : null;
    public string? CodeOf(uint key) => rows.TryGetValue(key, out var found) ? found.Code : null;
    public uint? KeyOf(string code) => keysByCode.TryGetValue(code, out uint key) ? key : null;

    /// <param name="keyText">
    /// The key as a number, or as the name of a member of <see cref="KeyEnum"/>; empty to calculate it from the row's code or position.
    /// </param>
    public void Add(string code, string keyText)
    {
        uint key = KeyFor(code, keyText);
        var row = (IKorvo)Activator.CreateInstance(RowType)!;
        if (!rows.TryAdd(key, (code, row))) throw new FormatException($"\"{code}\" has the same key as \"{rows[key].Code}\"");
        // Each row also stores its key in the field "Index".
        FieldInfo keyField = index;
        keyField.SetValue(row, Convert.ChangeType(key, keyField.FieldType));
        keysByCode.Add(code, key);
        KeysInOrder.Add(key);
    }

    uint KeyFor(string rowCode, string keyText)
    {
        if (uint.TryParse(keyText, out uint numericKey)) return numericKey;
        // Look for the enum member with the name keyText or, if keyText is empty, with the code of the row. Its value is the key.
        string enumName = keyText == "" ? rowCode : keyText;
        if (FindEnumValue(KeyEnum, enumName) is { } keyInEnum) return keyInEnum;
        return CalculateKey(rowCode);
    }

    uint CalculateKey(string rowCode)
    {
        int rowsBefore = KeysInOrder.Count;
        return source.Keys switch
        {
            Keys.Place => (uint)rowsBefore + 1,
            // A key of one byte. The first row gets 255, the next one 254, and so on.
            Keys.Byte => (uint)(byte.MaxValue - rowsBefore),
            _ => Crc32.Of(rowCode) & KeyBits,
        };
    }

    /// <summary>Returns the value of a member of an enumeration; null if there is no such member, or the type is no enumeration.</summary>
    public static uint? FindEnumValue(Type index, string name) =>
        index.IsEnum && Members.Find(index, name) is { } member ? Convert.ToUInt32(member) : null;
}
