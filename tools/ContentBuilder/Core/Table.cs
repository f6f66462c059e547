namespace Quorlane.ContentBuilder.Core;

/// <summary>One thing as a designer writes it: cells parted by tabs under the names of the table's first line.</summary>
sealed record TableRow(string File, int Line, string Text, IReadOnlyList<string> Columns)
{
    readonly string[] cells = Text.Split('\t');

    /// <summary>"content/looks/characters.tsv(12)", as editors open it.</summary>
    public string Place => $"{File}({Line})";

    /// <summary>The cell under a name, or an empty text when it or its column is missing.</summary>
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
    /// <summary>All rows of a file. Empty lines and those that begin with # are for people.</summary>
    public static IReadOnlyList<TableRow> Read(string file)
    {
        var lines = File.ReadAllLines(file).Select((text, at) => (Text: text, Line: at + 1)).Where(l => l.Text.Trim() is not ("" or ['#', ..])).ToArray();
        if (lines.Length == 0) return [];
        string[] columns = [.. lines[0].Text.Split('\t').Select(name => name.Trim())];
        return [.. lines.Skip(1).Select(l => new TableRow(file, l.Line, l.Text, columns))];
    }
}
