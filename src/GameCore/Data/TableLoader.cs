namespace Quorlane.GameCore.Data;

/// <summary>Makes master tables from files. All rows are there before the first is filled, because they speak of each other.</summary>
sealed class TableLoader(MasterTables tables)
{
    readonly RowWriter writer = new(tables);
    readonly Dictionary<string, Sheet> sheets = [];
    readonly HashSet<(Sheet Sheet, string Column)> used = [];

    /// <summary>Columns that fill nothing, by their file.</summary>
    public IEnumerable<(string File, string Column)> Unused =>
        from sheet in sheets.Values from column in sheet.Columns.Skip(1) where column != "key" && !used.Contains((sheet, column)) select (sheet.Name, column);

    public MasterTable Open(TableSource source)
    {
        var table = new MasterTable(source);
        var all = Sheets(source);
        var keys = new Dictionary<string, string>();
        foreach (var sheet in all)
            if (Array.IndexOf(sheet.Columns, "key") is > 0 and var at)
                foreach (var line in sheet.Lines)
                    if (line.Cells.ElementAtOrDefault(at) is { Length: > 0 } key) keys[line.Code] = key;
        foreach (var sheet in all)
            foreach (var line in sheet.Lines)
                Try(line.Place, () =>
                {
                    if (table.KeyOf(line.Code) != null) return;
                    string key = source.KeysOf is not { } other ? keys.GetValueOrDefault(line.Code, "")
                        : $"{tables.Key(other, line.Code) ?? throw new FormatException($"there is no \"{line.Code}\"")}";
                    table.Add(line.Code, key);
                });
        return table;
    }

    public void Fill(MasterTable table)
    {
        var source = table.Source;
        var renamed = Pairs(source.Renamed);
        foreach (var (name, cell) in Pairs(source.Always))
        {
            Slot[] place = [Slot.Find(table.Row, name)!];
            foreach (uint key in table.Order) writer.Write(table, key, place, "", cell);
        }
        foreach (var sheet in Sheets(source))
        {
            var places = Array.ConvertAll(sheet.Columns, column => Places(table, renamed.GetValueOrDefault(column, column)));
            for (int i = 1; i < places.Length; i++)
                if (places[i].Length > 0 || sheet.Columns[i] == "info" && source.Explanations != 0) used.Add((sheet, sheet.Columns[i]));
            foreach (var line in sheet.Lines)
                if (table.KeyOf(line.Code) is { } key)
                    for (int i = 1; i < line.Cells.Length; i++)
                    {
                        string cell = line.Cells[i];
                        if (cell == "") continue;
                        if (i >= sheet.Columns.Length) tables.Problems.Add($"{line.Place}: there are more cells than columns.");
                        else if (places[i].Length > 0)
                            Try($"{line.Place}, {sheet.Columns[i]}", () => writer.Write(table, key, places[i], sheet.Columns[i], cell));
                        else if (sheet.Columns[i] == "info" && source.Explanations != 0)
                            tables.AddText(source.Explanations, SymbolHash.Of(line.Code), cell);
                    }
        }
        foreach (uint key in table.Order) source.Finish(table.Find(key)!);
    }

    Sheet[] Sheets(TableSource source) =>
        [.. source.Files.Split(' ').Select(name => sheets.TryGetValue(name, out var sheet) ? sheet : sheets[name] = new(name))];

    static Dictionary<string, string> Pairs(string text) =>
        text.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(pair => pair.Split(':')).ToDictionary(pair => pair[0], pair => pair[1]);

    /// <summary>The places that a column fills. Some rows have a place for their explanation, others share one number for name and explanation.</summary>
    static Slot[] Places(MasterTable table, string column) => column switch
    {
        "name" when table.Source.Names != 0 => Named(table, "messageId"),
        "info" => Named(table, "explaId") is { Length: > 0 } own ? own : Named(table, "explanationId"),
        _ => [.. column.Split('+').SelectMany(name => Named(table, name))],
    };

    static Slot[] Named(MasterTable table, string name) => Slot.Find(table.Row, name.Replace(" ", "")) is { } place ? [place] : [];

    void Try(string place, Action step)
    {
        try { step(); }
        catch (FormatException mistake) { tables.Problems.Add($"{place}: {mistake.Message}."); }
    }
}
