namespace Quorlane.Records;

/// <summary>A table as designers write it: cells parted by tabs, below a line that names the columns. Lines that begin with "#" are remarks.</summary>
public sealed class Sheet
{
    /// <summary>Reads a table that came with the game.</summary>
    public Sheet(string name) : this(name, Text(name)) { }

    public Sheet(string name, string text)
    {
        Name = name;
        int number = 0;
        foreach (string line in text.Split('\n'))
        {
            number++;
            if (line.Trim() is "" or ['#', ..]) continue;
            string[] cells = [.. line.Split('\t').Select(cell => cell.Trim())];
            if (Columns.Length == 0) Columns = cells;
            else Lines.Add(new($"{name}.tsv({number})", cells));
        }
    }

    public string Name { get; }
    public string[] Columns { get; } = [];
    public List<Line> Lines { get; } = [];

    /// <summary>The cells of a column that say something.</summary>
    public IEnumerable<(Line Line, string Cell)> CellsOf(string column)
    {
        int at = Array.IndexOf(Columns, column);
        return from line in Lines where at >= 0 && at < line.Cells.Length && line.Cells[at] != "" select (line, line.Cells[at]);
    }

    /// <param name="Place">The file and the number of the line, for whoever has to mend it.</param>
    public readonly record struct Line(string Place, string[] Cells)
    {
        /// <summary>By this name other tables speak of the row.</summary>
        public string Code => Cells[0];
    }

    /// <summary>The whole text of a table, as it came with the game.</summary>
    public static string Text(string name)
    {
        using var reader = new StreamReader(typeof(Sheet).Assembly.GetManifestResourceStream("tables/" + name)!);
        return reader.ReadToEnd();
    }
}
