namespace Quorlane.GameCore.Data;

/// <summary>Creates master tables from files. All tables get their rows before the first row is filled, because rows refer to each other.</summary>
sealed class TableLoader(MasterTables tables)
{
    readonly RowWriter writer = new(tables);
    readonly Dictionary<string, Sheet> sheets = [];
    readonly HashSet<(Sheet Sheet, string Column)> used = [];

    /// <summary>The columns that fill no field, each with its file.</summary>
    public IEnumerable<(string File, string Column)> Unused =>
        from sheet in sheets.Values from column in sheet.Columns.Skip(1) where column != "key" && !used.Contains((sheet, column)) select (sheet.Name, column);

    public MasterTable Open(TableSource source)
    {
        var table = new MasterTable(source);
        var all = Sheets(source);
        var keys = all.SelectMany(sheet => sheet.CellsOf("key")).ToLookup(told => told.Line.Code, told => told.Cell);
        foreach (string code in source.Codes) table.Add(code, "");
        foreach (var sheet in all)
            foreach (var line in sheet.Lines)
                Try(line.Place, () =>
                {
                    if (table.KeyOf(line.Code) == null) table.Add(line.Code, KeyOf(line.Code));
                    if (line.Cells.Length > sheet.Columns.Length) throw new FormatException("there are more cells than columns");
                });
        return table;

        string KeyOf(string code) => source.KeysOf is not { } other ? keys[code].LastOrDefault("")
            : $"{tables.Key(other, code) ?? throw new FormatException($"there is no \"{code}\"")}";
    }

    public void Fill(MasterTable table)
    {
        var slots = Slot.Of(table.Row);
        foreach (var (at, key) in table.Order.Index())
            table.Source.Begin(table.Find(key)!, new(tables, table.Source, table.CodeOf(key)!, (ushort)(at + 1)));
        foreach (var sheet in Sheets(table.Source))
            foreach (string column in sheet.Columns.Skip(1)) Fill(table, sheet, column, Slot.Filled(slots, column));
        foreach (uint key in table.Order) table.Source.Finish(table.Find(key)!);
        if (Slot.Filled(slots, "SortIdForName") is [var byName]) SortByName(table, byName);
    }

    void Fill(MasterTable table, Sheet sheet, string column, Slot[] slots)
    {
        // If the rows have no field for their explanation, the explanation is kept as a text beside the table.
        bool isExplanation = slots.Length == 0 && column == "info" && table.Source.Explanations != 0;
        if (!isExplanation && (slots.Length == 0 || slots[0].IsText && table.Source.Names == 0)) return;
        used.Add((sheet, column));
        foreach (var (line, cell) in sheet.CellsOf(column))
        {
            if (table.KeyOf(line.Code) is not { } key) continue;
            if (isExplanation) tables.AddText(table.Source.Explanations, table.Source.ExplainsByKey ? key : SymbolHash.Of(line.Code), cell);
            else Try($"{line.Place}, {column}", () => writer.Write(table, line.Code, table.Find(key)!, slots, column, cell));
        }
    }

    /// <summary>
    /// Numbers the rows in the order of their names, for sorted lists. If a file tells how a name is read, its reading counts. Hiragana and katakana count as
    /// the same letters.
    /// </summary>
    void SortByName(MasterTable table, Slot place)
    {
        const int FromKatakana = 'ァ' - 'ぁ';
        var readings = Sheets(table.Source).SelectMany(sheet => sheet.CellsOf("kana id")).ToDictionary(told => told.Line.Code, told => told.Cell);
        foreach (var (at, key) in table.Order.OrderBy(Reading, StringComparer.Ordinal).Index()) place.Write(table.Find(key)!, 0, (ushort)(at + 1));

        string Reading(uint key)
        {
            string code = table.CodeOf(key)!, name = readings.GetValueOrDefault(code) ?? tables.Texts.GetValueOrDefault((table.Source.Names, SymbolHash.Of(code)), "");
            return string.Concat(name.Select(letter => letter is >= 'ァ' and <= 'ヶ' ? (char)(letter - FromKatakana) : letter));
        }
    }

    Sheet[] Sheets(TableSource source) =>
        [.. source.Files.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => sheets.TryGetValue(name, out var sheet) ? sheet : sheets[name] = new(name))];

    void Try(string place, Action step)
    {
        try { step(); }
        catch (FormatException mistake) { tables.Problems.Add($"{place}: {mistake.Message}."); }
    }
}
