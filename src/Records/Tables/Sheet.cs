namespace Quorlane.Records;

/// <summary>A table in a text file, with tabs between the cells. The first line contains the names of the columns.</summary>
public sealed class Sheet
{
    /// <summary>Reads a table of the installed game.</summary>
    public Sheet(string name) : this(name, Text(name)) { }

    public Sheet(string name, string text)
    {
        Name = name;
        int lineNumber = 0;
        foreach (string line in text.Split('\n'))
        {
            lineNumber++;
            bool isEmptyOrComment = line.Trim() is "" or ['#', ..];
            if (isEmptyOrComment) continue;
            string[] cells = [.. line.Split('\t').Select(cell => cell.Trim())];
            // The first line contains the names of the columns.
            if (Columns.Length == 0) Columns = cells;
            else Lines.Add(new($"{name}.tsv({lineNumber})", cells));
        }
    }

    public string Name { get; }
    public string[] Columns { get; } = [];
    public List<Line> Lines { get; } = [];

    /// <summary>Returns all cells of a column that are not empty.</summary>
    public IEnumerable<(Line Line, string Cell)> CellsOf(string column)
    {
        int index = Array.IndexOf(Columns, column);
        if (index < 0) return [];
        return from line in Lines where index < line.Cells.Length && line.Cells[index] != "" select (line, line.Cells[index]);
    }

    /// <summary>A line of the table.</summary>
    /// <param name="Place">The file and the number of the line, for error messages.</param>
    public readonly record struct Line(string Place, string[] Cells)
    {
        /// <summary>The code by which other tables refer to this row.</summary>
        public string Code => Cells[0];
    }

    /// <summary>Returns the text of a table of the installed game.</summary>
    public static string Text(string name)
    {
        using var reader = new StreamReader(typeof(Sheet).Assembly.GetManifestResourceStream("tables/" + name)!);
        return reader.ReadToEnd();
    }
}
