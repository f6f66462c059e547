using System.Reflection;

namespace Quorlane.Records;

/// <summary>Reads tables. Call <see cref="Open"/> for each one before <see cref="Fill"/>, because rows can refer to all tables.</summary>
/// <param name="read">Returns the text of a table by its name.</param>
public sealed class TableReader(Func<string, string> read)
{
    readonly List<(object Row, Sheet Sheet, Sheet.Line Line)> toFill = [];
    readonly Dictionary<Type, Func<string, object?>> finders = [];

    /// <summary>The errors in the tables. Rows with errors exist, but lack the values that could not be read.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>Reads a small table whose rows do not refer to other tables. Returns an object for each row.</summary>
    public static T[] Read<T>(string name) where T : notnull => [.. RowsOf<T>(name).Select(row => row.Row)];

    /// <summary>Reads a small table. Returns an object for each row, by the code of the row.</summary>
    public static Dictionary<string, T> ReadByCode<T>(string name) where T : notnull =>
        RowsOf<T>(name).ToDictionary(row => row.Code, row => row.Row, StringComparer.OrdinalIgnoreCase);

    static IEnumerable<(string Code, T Row)> RowsOf<T>(string name) where T : notnull
    {
        var sheet = new Sheet(name);
        // These tables do not refer to other tables, so reading them needs no functions that find rows.
        var noFinders = new Dictionary<Type, Func<string, object?>>();
        var cellReader = new Notation(noFinders);
        var constructor = typeof(T).GetConstructors()[0];
        var parameters = constructor.GetParameters();
        int[] columns = Array.ConvertAll(parameters, parameter => FindColumn(sheet, parameter));
        return sheet.Lines.Select(line => (line.Code, CreateRow(line)));

        T CreateRow(Sheet.Line line) => (T)constructor.Invoke([.. parameters.Zip(columns, (parameter, column) => ReadCell(line, parameter, column))]);

        object? ReadCell(Sheet.Line line, ParameterInfo parameter, int column)
        {
            bool isEmpty = column < 0 || column >= line.Cells.Length || line.Cells[column] == "";
            if (isEmpty) return Notation.Empty(parameter);
            try { return cellReader.Read(parameter.ParameterType, line.Cells[column]); }
            catch (FormatException mistake) { throw new FormatException($"{line.Place}, {sheet.Columns[column]}: {mistake.Message}."); }
        }
    }

    /// <summary>Returns the index of the column for a parameter; -1 if there is none, and the parameter is optional.</summary>
    static int FindColumn(Sheet sheet, ParameterInfo parameter)
    {
        int column = Array.FindIndex(sheet.Columns, name => IsName(name, parameter.Name!));
        if (column < 0 && !parameter.HasDefaultValue) throw new FormatException($"{sheet.Name}.tsv lacks the column \"{parameter.Name}\".");
        return column;
    }

    /// <summary>Creates the rows of a table from one or more files. <see cref="Fill"/> reads their values later.</summary>
    /// <param name="add">Creates the row with the given key; returns null if there already is one.</param>
    public void Open<T>(string[] files, Func<string, T?> add, Func<string, T?> find) where T : class
    {
        finders[typeof(T)] = find;
        foreach (string file in files)
        {
            var sheet = new Sheet(file, read(file));
            foreach (var line in sheet.Lines)
            {
                var row = add(line.Code);
                if (row != null) toFill.Add((row, sheet, line));
                else Problems.Add($"{line.Place}: there is another row with the code \"{line.Code}\".");
            }
        }
    }

    /// <summary>Reads the values of all rows that <see cref="Open"/> has created.</summary>
    public void Fill()
    {
        var notation = new Notation(finders);
        foreach (var (row, sheet, (place, cells)) in toFill)
        {
            string[] columns = sheet.Columns;
            if (cells.Length > columns.Length) Problems.Add($"{place}: there are more cells than columns.");
            // The first cell is the code, which the row has already.
            for (int i = 1; i < Math.Min(columns.Length, cells.Length); i++)
            {
                if (cells[i] == "") continue;
                try { SetProperty(row, columns[i], cells[i], notation); }
                catch (FormatException mistake) { Problems.Add($"{place}, {columns[i]}: {mistake.Message}."); }
            }
        }
    }

    static void SetProperty(object row, string column, string cell, Notation notation)
    {
        const BindingFlags flags = BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Instance;
        var property = row.GetType().GetProperty(column.Replace(" ", ""), flags)
            ?? throw new FormatException($"a {row.GetType().Name} has no such property");
        property.SetValue(row, notation.Read(property.PropertyType, cell));
    }

    static bool IsName(string column, string name) => column.Replace(" ", "").Replace("_", "").Equals(name, StringComparison.OrdinalIgnoreCase);
}
