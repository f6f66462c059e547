using System.Globalization;
using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Data;

/// <summary>
/// Writes the cells of table files into the rows of master tables. A cell can be a number, "yes", a date such as 2026-04-01, a yearly date such as 04-01, or
/// the name of another row. A word that begins with "@" is a plain word that only the game reads.
/// </summary>
sealed partial class RowWriter(MasterTables tables)
{
    /// <summary>Dates without a year are read with this year. It is a leap year, so that it has every day. The mask then removes the year.</summary>
    const int AnyYear = 2020, WithoutYear = 0xFFFFFF;

    [GeneratedRegex(@"^\d+-\d+$")]
    private static partial Regex Spread();

    /// <param name="places">The fields that the column fills. If there are several, each of them gets one word from every part between two semicolons.</param>
    public void Write(MasterTable table, string code, IKorvo row, Slot[] places, string column, string cell)
    {
        var place = places[0];
        if (place.IsText) WriteTexts(table, code, row, place, cell);
        else if (places.Length > 1)
        {
            foreach (var (at, entry) in cell.Split(';').Index())
                foreach (var (part, word) in places.Zip(Words(entry))) Write(table, row, part, at, word);
        }
        else if (place.IsWord) place.Write(row, cell);
        else if (place.IsFlags)
            foreach (string word in Words(cell)) Write(table, row, place, 0, word == "yes" ? column : word, place.Read(row));
        else
            foreach (var (at, word) in (place.IsArray ? Words(cell) : [cell]).Index()) Write(table, row, place, at, word);
    }

    /// <summary>Splits a cell into words. A range such as "2-4" becomes two words.</summary>
    static string[] Words(string text) =>
        Spread().IsMatch(text) ? text.Split('-') : text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Adds the texts of a cell to the tables of texts, and writes their numbers into the row. The number of a name follows from the row's code alone.</summary>
    void WriteTexts(MasterTable table, string code, IKorvo row, Slot place, string cell)
    {
        foreach (var (at, text) in (place.IsArray ? Words(cell) : [cell]).Index())
        {
            uint id = SymbolHash.Of(place.Name.Equals("messageId", StringComparison.OrdinalIgnoreCase) ? code : $"{code}_{place.Name}{at}");
            tables.AddText(table.Source.Names, id, text);
            place.Write(row, at, id);
        }
    }

    /// <param name="more">Flags that the field already has, and that it keeps.</param>
    void Write(MasterTable table, IKorvo row, Slot place, int at, string word, uint more = 0)
    {
        object value = Value(table, place, word);
        if (more != 0) value = Convert.ToUInt32(value) | more;
        if (place.Type.IsEnum) value = Enum.ToObject(place.Type, value);
        else if (place.Type == typeof(bool)) value = Convert.ToInt64(value) != 0;
        try
        {
            place.Write(row, at, place.Type.IsEnum ? value : Convert.ChangeType(value, place.Type));
        }
        catch (Exception mistake) when (mistake is OverflowException || mistake.InnerException is ArgumentOutOfRangeException)
        {
            throw new FormatException($"{word} is too large or too small for {place.Name}");
        }
    }

    object Value(MasterTable table, Slot place, string word)
    {
        if (place.Type == typeof(float)) return float.Parse(word, CultureInfo.InvariantCulture);
        if (long.TryParse(word.TrimEnd('%'), out long number)) return number;
        if (word == "yes") return 1;
        if (word[0] == '@') return place.IsLook ? Crc32.Of(word[1..]) : tables.AddWord(table.Source.Words, word[1..]);
        foreach (var subject in place.Subjects)
            if (tables.Key(subject, word) is { } key) return key;
        if (DateOnly.TryParseExact(word, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day)) return Date(place, day);
        if (DateOnly.TryParseExact($"{AnyYear}-{word}", "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out day))
            return Date(place, day) & WithoutYear;
        throw new FormatException(place.Subjects is [var about, ..] ? $"no {about.FullName!["Quorlane.Records.".Length..]} is called \"{word}\""
            : $"{place.Name} cannot be \"{word}\"");
    }

    static int Date(Slot place, DateOnly day) => ABS_UTIL.GetQelDateTime(day.ToDateTime(place.IsLastDay ? new(23, 59, 59) : default));
}
