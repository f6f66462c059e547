using System.Globalization;
using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Data;

/// <summary>Writes the cells of table files into the rows of master tables. "@" marks a text that players never see.</summary>
sealed partial class RowWriter(MasterTables tables)
{
    /// <summary>The year that is used to read dates without a year. It is a leap year, so that February 29 is valid.</summary>
    const int LeapYear = 2020;
    /// <summary>The bits of a date in the client's format that do not contain the year.</summary>
    const int YearlyDateBits = 0xFFFFFF;

    [GeneratedRegex(@"^\d+-\d+$")]
    private static partial Regex Range();

    /// <summary>Writes a cell into a row.</summary>
    /// <param name="slots">The fields of the row that the column fills. A slot is a field, or a part of one.</param>
    public void WriteCell(MasterTable table, string code, IKorvo row, Slot[] slots, string column, string cell)
    {
        // If a column fills several fields, its cells contain groups with one word for each field, as in "slime 10; rat 5".
        bool hasGroups = slots.Length > 1;
        var slot = slots[0];
        if (slot.StoresTextId) WriteTexts(table, code, row, slot, cell);
        else if (hasGroups) WriteGroups(table, row, slots, cell);
        else if (slot.StoresCharacters) slot.Write(row, cell);
        else if (slot.IsFlags) WriteFlags(table, row, slot, column, cell);
        else WriteValues(table, row, slot, cell);
    }

    void WriteValues(MasterTable table, IKorvo row, Slot slot, string cell)
    {
        foreach (var (i, word) in Entries(slot, cell).Index()) WriteValue(table, row, slot, i, word);
    }

    /// <summary>Writes a cell such as "slime 10; rat 5". Semicolons separate its groups, and each group has one word for each slot.</summary>
    void WriteGroups(MasterTable table, IKorvo row, Slot[] slots, string cell)
    {
        foreach (var (i, group) in cell.Split(';').Index())
            foreach (var (slot, word) in slots.Zip(Words(group))) WriteValue(table, row, slot, i, word);
    }

    /// <summary>Sets all flags that a cell names. "yes" stands for the flag with the name of the column.</summary>
    void WriteFlags(MasterTable table, IKorvo row, Slot slot, string column, string cell)
    {
        foreach (string word in Words(cell))
        {
            string flag = word == "yes" ? column : word;
            WriteValue(table, row, slot, index: 0, flag, flagsAlreadySet: slot.Read(row));
        }
    }

    /// <summary>Returns the entries of a cell. Only a cell for an array can have more than one.</summary>
    static string[] Entries(Slot slot, string cell) => slot.IsArray ? Words(cell) : [cell];

    /// <summary>Splits a cell into words. A range such as "2-4" becomes two words.</summary>
    static string[] Words(string text) =>
        Range().IsMatch(text) ? text.Split('-') : text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Adds the texts of a cell to the tables of texts, and writes their ids into the row.</summary>
    void WriteTexts(MasterTable table, string code, IKorvo row, Slot slot, string cell)
    {
        // The field "messageId" contains the id of the row's name. Other fields are for further texts, such as a description.
        bool isNameOfRow = slot.Name.Equals("messageId", StringComparison.OrdinalIgnoreCase);
        foreach (var (i, text) in Entries(slot, cell).Index())
        {
            string symbol = isNameOfRow ? code : $"{code}_{slot.Name}{i}";
            uint id = SymbolHash.Of(symbol);
            tables.AddText(table.Source.TextTable, id, text);
            slot.Write(row, i, id);
        }
    }

    /// <summary>Converts one word of a cell into a value, and writes this value into a field of the row.</summary>
    /// <param name="index">The index in the field if it is an array; otherwise ignored.</param>
    /// <param name="flagsAlreadySet">Flags that are already set in the field, and that stay set. 0 for fields without flags.</param>
    void WriteValue(MasterTable table, IKorvo row, Slot slot, int index, string word, uint flagsAlreadySet = 0)
    {
        object value = ParseValue(table, slot, word);
        if (flagsAlreadySet != 0) value = Convert.ToUInt32(value) | flagsAlreadySet;
        try
        {
            slot.Write(row, index, ConvertTo(slot.Type, value));
        }
        // The value can be too large for its type, or for a setter of the row. Reflection wraps the exception of a setter.
        catch (Exception mistake) when (mistake is OverflowException || mistake.InnerException is ArgumentOutOfRangeException)
        {
            throw new FormatException($"{word} is too large or too small for {slot.Name}");
        }
    }

    /// <summary>Converts a number to the type of a field.</summary>
    static object ConvertTo(Type type, object number)
    {
        if (type.IsEnum) return Enum.ToObject(type, number);
        return type == typeof(bool) ? Convert.ToInt64(number) != 0 : Convert.ChangeType(number, type);
    }

    /// <summary>Converts a word from a cell into a number, for example "yes" into 1, and the name of a row into its key.</summary>
    object ParseValue(MasterTable table, Slot slot, string word)
    {
        if (slot.Type == typeof(float)) return float.Parse(word, CultureInfo.InvariantCulture);
        if (long.TryParse(word.TrimEnd('%'), out long number)) return number;
        if (word == "yes") return 1;
        bool isInternalName = word[0] == '@';
        if (isInternalName) return NumberForInternalName(table, slot, word[1..]);
        // The word can be the name of a row in one of the tables to which this column refers.
        foreach (var keyEnum in slot.ReferencedTypes)
            if (tables.Key(keyEnum, word) is { } key) return key;
        return ParseDate(slot, word) ?? throw UnknownName(slot, word);
    }

    /// <summary>Returns the number that the row stores for a name that players never see, such as that of a model or picture.</summary>
    uint NumberForInternalName(MasterTable table, Slot slot, string name)
    {
        // Store the name of a model or icon as its CRC-32. Add any other name to the table of internal texts, and store its id there.
        return slot.IsLookName ? Crc32.Of(name) : tables.AddWord(table.Source.WordTable, name);
    }

    /// <summary>Returns a date in the client's format; null if the word is no date. The date can lack the year, such as "04-01".</summary>
    static int? ParseDate(Slot slot, string word)
    {
        if (ReadDay(word) is { } day) return DateFor(slot, day);
        return ReadDay($"{LeapYear}-{word}") is { } yearlyDay ? DateFor(slot, yearlyDay) & YearlyDateBits : null;
    }

    static FormatException UnknownName(Slot slot, string word)
    {
        if (slot.ReferencedTypes is not [var firstType, ..]) return new($"{slot.Name} cannot be \"{word}\"");
        string tableName = firstType.FullName!["Quorlane.Records.".Length..];
        return new($"no {tableName} is called \"{word}\"");
    }

    static DateOnly? ReadDay(string word) =>
        DateOnly.TryParseExact(word, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? day : null;

    /// <summary>Converts a day into the client's date format. The last day of a period gets the time 23:59:59.</summary>
    static int DateFor(Slot slot, DateOnly day) => ABS_UTIL.GetQelDateTime(day.ToDateTime(slot.IsLastDay ? new(23, 59, 59) : default));
}
