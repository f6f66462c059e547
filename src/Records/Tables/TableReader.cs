using System.Reflection;

namespace Quorlane.Records;

/// <summary>
/// Reads tables. Each column fills the property that has its name. The type of the property determines how cells are written, see <see cref="Notation"/>.
/// Rows can refer to rows of all open tables, including rows that come later.
/// </summary>
/// <param name="read">Returns the text of a table by its name.</param>
public sealed class TableReader(Func<string, string> read)
{
    readonly List<(object Row, Sheet Sheet, Sheet.Line Line)> toFill = [];
    readonly Dictionary<Type, Func<string, object?>> finders = [];

    /// <summary>The errors in the tables. Each is one line of text. The rows with errors exist, but lack the values that could not be read.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>Reads a small table whose rows do not refer to other tables. Returns an object for each row.</summary>
    public static T[] Read<T>(string name) where T : notnull => [.. RowsOf<T>(name).Select(row => row.Row)];

    /// <summary>Reads a small table. Returns an object for each row, by the code of the row.</summary>
    public static Dictionary<string, T> ReadByCode<T>(string name) where T : notnull =>
        RowsOf<T>(name).ToDictionary(row => row.Code, row => row.Row, StringComparer.OrdinalIgnoreCase);

    static IEnumerable<(string Code, T Row)> RowsOf<T>(string name) where T : notnull
    {
        var sheet = new Sheet(name);
        var notation = new Notation(new Dictionary<Type, Func<string, object?>>());
        var made = typeof(T).GetConstructors()[0];
        var parts = made.GetParameters();
        int[] columns = Array.ConvertAll(parts, part => Array.FindIndex(sheet.Columns, column => IsName(column, part.Name!)));
        for (int i = 0; i < parts.Length; i++)
            if (columns[i] < 0 && !parts[i].HasDefaultValue) throw new FormatException($"{name}.tsv lacks the column \"{parts[i].Name}\".");
        return from line in sheet.Lines select (line.Code, (T)made.Invoke([.. parts.Zip(columns, (part, column) => Value(line, part, column))]));

        object? Value(Sheet.Line line, ParameterInfo part, int column)
        {
            if (column < 0 || column >= line.Cells.Length || line.Cells[column] == "") return Notation.Empty(part);
            try { return notation.Read(part.ParameterType, line.Cells[column]); }
            catch (FormatException mistake) { throw new FormatException($"{line.Place}, {sheet.Columns[column]}: {mistake.Message}."); }
        }
    }

    /// <summary>Opens a table that consists of one or more files.</summary>
    /// <param name="add">Creates the row with a code. Returns null if the row exists already.</param>
    public void Open<T>(string[] files, Func<string, T?> add, Func<string, T?> find) where T : class
    {
        finders[typeof(T)] = find;
        foreach (string file in files)
        {
            var sheet = new Sheet(file, read(file));
            foreach (var line in sheet.Lines)
                if (add(line.Code) is { } row) toFill.Add((row, sheet, line));
                else Problems.Add($"{line.Place}: there is another row with the code \"{line.Code}\".");
        }
    }

    /// <summary>Fills the rows of all open tables.</summary>
    public void Fill()
    {
        var notation = new Notation(finders);
        foreach (var (row, sheet, (place, cells)) in toFill)
        {
            string[] columns = sheet.Columns;
            if (cells.Length > columns.Length) Problems.Add($"{place}: there are more cells than columns.");
            for (int i = 1; i < Math.Min(columns.Length, cells.Length); i++)
            {
                if (cells[i] == "") continue;
                try
                {
                    var property = row.GetType().GetProperty(columns[i].Replace(" ", ""),
                        BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Instance)
                        ?? throw new FormatException($"a {row.GetType().Name} has no such property");
                    property.SetValue(row, notation.Read(property.PropertyType, cells[i]));
                }
                catch (FormatException mistake)
                {
                    Problems.Add($"{place}, {columns[i]}: {mistake.Message}.");
                }
            }
        }
    }

    static bool IsName(string column, string name) => column.Replace(" ", "").Replace("_", "").Equals(name, StringComparison.OrdinalIgnoreCase);
}
