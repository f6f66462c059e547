using System.Globalization;
using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Data;

/// <summary>
/// Writes the cells of table files into the rows of master tables. A cell can be a number, "yes", a date such as 2026-04-01, a yearly date such as 04-01, or
/// the name of another row. "@" marks a word that only the game reads, such as the name of a picture.
/// </summary>
sealed partial class RowWriter(MasterTables tables)
{
    /// <summary>Dates without a year are read as dates of this year. It is a leap year, so that February 29 is valid.</summary>
    const int LeapYear = 2020;
    /// <summary>The bits of a date in the client's format that do not contain the year.</summary>
    const int WithoutYear = 0xFFFFFF;

    [GeneratedRegex(@"^\d+-\d+$")]
    private static partial Regex Range();

    /// <param name="slots">
    /// The slots that the column fills. If there are several, semicolons separate groups in the cell, and each group has one word for each slot.
    /// </param>
    public void WriteCell(MasterTable table, string code, IKorvo row, Slot[] slots, string column, string cell)
    {
        var slot = slots[0];
        if (slot.IsText) WriteTexts(table, code, row, slot, cell);
        else if (slots.Length > 1) WriteGroups(table, row, slots, cell);
        else if (slot.IsWord) slot.Write(row, cell);
        else if (slot.IsFlags) WriteFlags(table, row, slot, column, cell);
        else
            foreach (var (i, word) in Entries(slot, cell).Index()) WriteWord(table, row, slot, i, word);
    }

    /// <summary>Writes a cell such as "slime 10; rat 5". Semicolons separate its groups, and each group has one word for each slot.</summary>
    void WriteGroups(MasterTable table, IKorvo row, Slot[] slots, string cell)
    {
        foreach (var (i, group) in cell.Split(';').Index())
            foreach (var (slot, word) in slots.Zip(Words(group))) WriteWord(table, row, slot, i, word);
    }

    /// <summary>Sets all flags that a cell names. "yes" stands for the flag with the name of the column.</summary>
    void WriteFlags(MasterTable table, IKorvo row, Slot slot, string column, string cell)
    {
        foreach (string word in Words(cell))
        {
            string flag = word == "yes" ? column : word;
            WriteWord(table, row, slot, index: 0, flag, flagsBefore: slot.Read(row));
        }
    }

    /// <summary>Returns the entries of a cell. Only a cell for an array can have more than one.</summary>
    static string[] Entries(Slot slot, string cell) => slot.IsArray ? Words(cell) : [cell];

    /// <summary>Splits a cell into words. A range such as "2-4" becomes two words.</summary>
    static string[] Words(string text) =>
        Range().IsMatch(text) ? text.Split('-') : text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Adds the texts of a cell to the tables of texts, and writes their ids into the row. The id of a name is the hash of the row's code.</summary>
    void WriteTexts(MasterTable table, string code, IKorvo row, Slot slot, string cell)
    {
        bool isName = slot.Name.Equals("messageId", StringComparison.OrdinalIgnoreCase);
        foreach (var (i, text) in Entries(slot, cell).Index())
        {
            string textName = isName ? code : $"{code}_{slot.Name}{i}";
            uint id = SymbolHash.Of(textName);
            tables.AddText(table.Source.Names, id, text);
            slot.Write(row, i, id);
        }
    }

    /// <param name="flagsBefore">Flags that are already set in the field, and that stay set.</param>
    void WriteWord(MasterTable table, IKorvo row, Slot slot, int index, string word, uint flagsBefore = 0)
    {
        object value = ValueOf(table, slot, word);
        if (flagsBefore != 0) value = Convert.ToUInt32(value) | flagsBefore;
        if (slot.Type.IsEnum) value = Enum.ToObject(slot.Type, value);
        else if (slot.Type == typeof(bool)) value = Convert.ToInt64(value) != 0;
        try
        {
            slot.Write(row, index, slot.Type.IsEnum ? value : Convert.ChangeType(value, slot.Type));
        }
        catch (Exception mistake) when (mistake is OverflowException || mistake.InnerException is ArgumentOutOfRangeException)
        {
            throw new FormatException($"{word} is too large or too small for {slot.Name}");
        }
    }

    /// <summary>
    /// Converts a word from a cell into a number: 1 for "yes", the id of a word after "@", the key of a row, or a date in the client's format.
    /// </summary>
    object ValueOf(MasterTable table, Slot slot, string word)
    {
        if (slot.Type == typeof(float)) return float.Parse(word, CultureInfo.InvariantCulture);
        if (long.TryParse(word.TrimEnd('%'), out long number)) return number;
        if (word == "yes") return 1;
        // "@" marks a word that only the game reads, such as the name of a picture.
        if (word[0] == '@') return slot.IsLook ? Crc32.Of(word[1..]) : tables.AddWord(table.Source.Words, word[1..]);
        foreach (var subject in slot.Subjects)
            if (tables.Key(subject, word) is { } key) return key;
        // The word is the name of no row, so it must be a date, with or without a year.
        if (ReadDay(word) is { } day) return DateFor(slot, day);
        if (ReadDay($"{LeapYear}-{word}") is { } yearlyDay) return DateFor(slot, yearlyDay) & WithoutYear;
        if (slot.Subjects is not [var firstSubject, ..]) throw new FormatException($"{slot.Name} cannot be \"{word}\"");
        string subjectName = firstSubject.FullName!["Quorlane.Records.".Length..];
        throw new FormatException($"no {subjectName} is called \"{word}\"");
    }

    static DateOnly? ReadDay(string word) =>
        DateOnly.TryParseExact(word, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? day : null;

    /// <summary>Converts a day into the client's date format. The last day of a period gets the time 23:59:59.</summary>
    static int DateFor(Slot slot, DateOnly day) => ABS_UTIL.GetQelDateTime(day.ToDateTime(slot.IsLastDay ? new(23, 59, 59) : default));
}
