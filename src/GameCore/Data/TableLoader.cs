namespace Quorlane.GameCore.Data;

/// <summary>Creates master tables from files. All tables get their rows before the first row is filled, because rows refer to each other.</summary>
sealed class TableLoader(MasterTables tables)
{
    readonly RowWriter writer = new(tables);
    readonly Dictionary<string, Sheet> sheets = [];
    readonly HashSet<(Sheet Sheet, string Column)> usedColumns = [];

    /// <summary>The columns that fill no field, each with its file.</summary>
    public IEnumerable<(string File, string Column)> Unused =>
        from sheet in sheets.Values from column in sheet.Columns.Skip(1) where column != "key" && !usedColumns.Contains((sheet, column)) select (sheet.Name, column);

    /// <summary>Creates a table with all its rows, which are still empty.</summary>
    public MasterTable CreateTable(TableSource source)
    {
        var table = new MasterTable(source);
        var sheetsOfTable = SheetsOf(source);
        var keysInFiles = sheetsOfTable.SelectMany(sheet => sheet.CellsOf("key")).ToLookup(entry => entry.Line.Code, entry => entry.Cell);
        // These rows come from no file.
        foreach (string code in source.Codes) table.Add(code, "");
        foreach (var sheet in sheetsOfTable)
            foreach (var line in sheet.Lines) NoteMistakes(line.Place, () => AddRow(line.Code, line.Cells.Length, sheet.Columns.Length));
        return table;

        void AddRow(string code, int cellCount, int columnCount)
        {
            bool isNew = table.KeyOf(code) == null;
            if (isNew) table.Add(code, KeyFor(code));
            if (cellCount > columnCount) throw new FormatException("there are more cells than columns");
        }

        string KeyFor(string code)
        {
            if (source.KeysOf is not { } otherTable) return keysInFiles[code].LastOrDefault("");
            uint key = tables.Key(otherTable, code) ?? throw new FormatException($"there is no \"{code}\"");
            return $"{key}";
        }
    }

    /// <summary>Fills the rows of a table: first with the values that all rows have, then from the files, then with what follows from other values.</summary>
    public void Fill(MasterTable table)
    {
        var slots = Slot.Of(table.Row);
        foreach (var (i, key) in table.Order.Index())
        {
            var entry = new Entry(tables, table.Source, table.CodeOf(key)!, Place: (ushort)(i + 1));
            table.Source.SetFirstValues(table.Find(key)!, entry);
        }
        foreach (var sheet in SheetsOf(table.Source))
            foreach (string column in sheet.Columns.Skip(1)) FillColumn(table, sheet, column, Slot.FindForColumn(slots, column));
        foreach (uint key in table.Order) table.Source.SetDerivedValues(table.Find(key)!);
        if (Slot.FindForColumn(slots, "SortIdForName") is [var slotForNumber]) NumberByName(table, slotForNumber);
    }

    void FillColumn(MasterTable table, Sheet sheet, string column, Slot[] slots)
    {
        // If the rows have no field for the column "info", its texts go into the separate table of explanations.
        bool isExplanation = slots.Length == 0 && column == "info" && table.Source.Explanations != 0;
        if (!isExplanation && !CanFill(table, slots)) return;
        usedColumns.Add((sheet, column));
        foreach (var (line, cell) in sheet.CellsOf(column))
        {
            if (table.KeyOf(line.Code) is not { } key) continue;
            if (isExplanation)
            {
                uint textId = table.Source.ExplainsByKey ? key : SymbolHash.Of(line.Code);
                tables.AddText(table.Source.Explanations, textId, cell);
                continue;
            }
            NoteMistakes($"{line.Place}, {column}", () => writer.WriteCell(table, line.Code, table.Find(key)!, slots, column, cell));
        }
    }

    /// <summary>Returns whether a column has a field to fill. A column with texts also needs a table of texts.</summary>
    static bool CanFill(MasterTable table, Slot[] slots)
    {
        if (slots.Length == 0) return false;
        return !slots[0].IsText || table.Source.Names != 0;
    }

    /// <summary>
    /// Numbers the rows in alphabetical order, so that screens can sort lists by name. If a file gives the reading of a name in the column "kana id", the
    /// reading decides. Hiragana and katakana count as the same letters.
    /// </summary>
    void NumberByName(MasterTable table, Slot slotForNumber)
    {
        // Katakana letters have the same order as hiragana letters, so this difference turns one into the other.
        const int KatakanaMinusHiragana = 'ァ' - 'ぁ';
        var readings = SheetsOf(table.Source).SelectMany(sheet => sheet.CellsOf("kana id")).ToDictionary(entry => entry.Line.Code, entry => entry.Cell);
        var sortedKeys = table.Order.OrderBy(ReadingInHiragana, StringComparer.Ordinal);
        foreach (var (i, key) in sortedKeys.Index()) slotForNumber.Write(table.Find(key)!, index: 0, (ushort)(i + 1));

        string ReadingInHiragana(uint key)
        {
            string code = table.CodeOf(key)!;
            string name = readings.GetValueOrDefault(code) ?? tables.Texts.GetValueOrDefault((table.Source.Names, SymbolHash.Of(code)), "");
            return string.Concat(name.Select(letter => letter is >= 'ァ' and <= 'ヶ' ? (char)(letter - KatakanaMinusHiragana) : letter));
        }
    }

    Sheet[] SheetsOf(TableSource source) => [.. source.Files.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(SheetOf)];

    /// <summary>Returns the content of a file. Each file is only read once.</summary>
    Sheet SheetOf(string file)
    {
        if (!sheets.TryGetValue(file, out var sheet))
        {
            sheet = new(file);
            sheets.Add(file, sheet);
        }
        return sheet;
    }

    /// <summary>Carries out one step of the loading. If a mistake in the file makes it fail, adds the mistake to the list of problems and continues.</summary>
    /// <param name="place">The file and the line that the step reads.</param>
    void NoteMistakes(string place, Action step)
    {
        try { step(); }
        catch (FormatException mistake) { tables.Problems.Add($"{place}: {mistake.Message}."); }
    }
}
