using System.Globalization;
using System.Text;

namespace Quorlane.GameCore.Data;

/// <summary>Records about looks that the client reads as bytes, one for each row of a table.</summary>
/// <param name="fields">
/// The record's fields in their order, by the names of columns: "code:t, light:fff". Each letter is a value: a text, the checksum of a name ("h"),
/// a whole number ("i"), yes or no ("b") or any number ("f"); "l" is a list of texts with a whole number each. What a row leaves open is 0 or empty.
/// </param>
sealed class RecordTable(string sheet, string fields)
{
    readonly string[] columns = new Sheet(sheet).Columns;
    readonly (string Name, string Kinds)[] fields = [.. fields.Split(", ").Select(field => field.Split(':')).Select(field => (field[0], field[1]))];
    readonly Dictionary<uint, Sheet.Line> rows = new Sheet(sheet).Lines.ToDictionary(line => Crc32.Of(line.Code));

    public IEnumerable<uint> Looks => rows.Keys;

    public void Write(uint look, DataExchangeByteMemoryStream stream)
    {
        if (!rows.TryGetValue(look, out var row)) return;
        foreach (var (name, kinds) in fields)
        {
            string cell = row.Cells.ElementAtOrDefault(Array.IndexOf(columns, name)) ?? "";
            string[] values = cell.Split(kinds == "l" ? ';' : ' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (kinds == "l") WriteList(values, stream);
            else foreach (var (at, kind) in kinds.Index()) Write(kind, values.ElementAtOrDefault(at) ?? "", stream);
        }
    }

    static void Write(char kind, string value, DataExchangeByteMemoryStream stream)
    {
        if (kind == 't') stream.WriteString(value, Encoding.ASCII);
        else if (kind == 'h') stream.WriteU32(value == "" ? 0 : Crc32.Of(value));
        else if (kind == 'i') stream.WriteS32(value == "" ? 0 : int.Parse(value));
        else if (kind == 'b') stream.WriteBool(value == "yes");
        else stream.WriteFixedF32(value == "" ? 0 : float.Parse(value, CultureInfo.InvariantCulture));
    }

    static void WriteList(string[] entries, DataExchangeByteMemoryStream stream)
    {
        stream.WriteS32(entries.Length);
        foreach (string[] entry in entries.Select(entry => entry.Split(' ')))
        {
            stream.WriteString(entry[0], Encoding.ASCII);
            stream.WriteS32(int.Parse(entry[1]));
        }
    }
}
