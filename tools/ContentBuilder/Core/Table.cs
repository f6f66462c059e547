namespace Quorlane.ContentBuilder.Core;

/// <summary>A row of a table that designers edit. Tabs separate its cells, and the first line of the table has the names of the columns.</summary>
sealed record TableRow(string File, int Line, string Text, IReadOnlyList<string> Columns)
{
    readonly string[] cells = Text.Split('\t');

    /// <summary>The file and the line of the row for error messages, in the form "characters.tsv(12)".</summary>
    public string Place => $"{File}({Line})";

    /// <summary>Returns the text of the cell in a column; empty if the cell or the column does not exist.</summary>
    public string this[string column]
    {
        get
        {
            for (int i = 0; i < Columns.Count && i < cells.Length; i++)
                if (Columns[i] == column) return cells[i].Trim();
            return "";
        }
    }

    public override string ToString() => string.Join('\t', Columns) + '\n' + Text + '\n';
}

static class Table
{
    /// <summary>Returns all rows of a table file. Skips empty lines and comments, which begin with #.</summary>
    public static IReadOnlyList<TableRow> Read(string file)
    {
        var lines = File.ReadAllLines(file).Select((text, at) => (Text: text, Line: at + 1)).Where(l => l.Text.Trim() is not ("" or ['#', ..])).ToArray();
        if (lines.Length == 0) return [];
        string[] columns = [.. lines[0].Text.Split('\t').Select(name => name.Trim())];
        return [.. lines.Skip(1).Select(l => new TableRow(file, l.Line, l.Text, columns))];
    }
}
