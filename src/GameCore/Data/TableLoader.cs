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
        foreach (string code in source.Codes) table.Add(code, "");
        foreach (var sheet in all)
            foreach (var line in sheet.Lines)
                Try(line.Place, () =>
                {
                    if (table.KeyOf(line.Code) == null) table.Add(line.Code, KeyOf(line.Code));
                    if (line.Cells.Length > sheet.Columns.Length) throw new FormatException("there are more cells than columns");
                });
        return table;

        string KeyOf(string code) => source.KeysOf is not { } other ? keys.GetValueOrDefault(code, "")
            : $"{tables.Key(other, code) ?? throw new FormatException($"there is no \"{code}\"")}";
    }

    public void Fill(MasterTable table)
    {
        foreach (var (name, cell) in Pairs(table.Source.Always))
        {
            Slot[] place = [Slot.Find(table.Row, name)!];
            foreach (uint key in table.Order) writer.Write(table, key, place, "", cell);
        }
        foreach (var sheet in Sheets(table.Source)) Fill(table, sheet);
        foreach (uint key in table.Order) table.Source.Finish(table.Find(key)!);
        if (Slot.Find(table.Row, "SortIdForName") is { } byName) SortByName(table, byName);
    }

    void SortByName(MasterTable table, Slot place)
    {
        string Name(uint key) => tables.Texts.GetValueOrDefault((table.Source.Names, SymbolHash.Of(table.CodeOf(key)!)), "");
        foreach (var (at, key) in table.Order.OrderBy(Name, StringComparer.Ordinal).Index()) place.Write(table.Find(key)!, 0, (ushort)(at + 1));
    }

    void Fill(MasterTable table, Sheet sheet)
    {
        var renamed = Pairs(table.Source.Renamed);
        for (int i = 1; i < sheet.Columns.Length; i++)
        {
            string column = sheet.Columns[i];
            var places = Places(table, renamed.GetValueOrDefault(column, column));
            bool isExplanation = column == "info" && places.Length == 0 && table.Source.Explanations != 0;
            if (places.Length == 0 && !isExplanation) continue;
            used.Add((sheet, column));
            foreach (var line in sheet.Lines)
            {
                if (line.Cells.ElementAtOrDefault(i) is not { Length: > 0 } cell || table.KeyOf(line.Code) is not { } key) continue;
                if (isExplanation) tables.AddText(table.Source.Explanations, SymbolHash.Of(line.Code), cell);
                else Try($"{line.Place}, {column}", () => writer.Write(table, key, places, column, cell));
            }
        }
    }

    Sheet[] Sheets(TableSource source) =>
        [.. source.Files.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => sheets.TryGetValue(name, out var sheet) ? sheet : sheets[name] = new(name))];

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
