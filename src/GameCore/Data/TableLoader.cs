namespace Quorlane.GameCore.Data;

/// <summary>Creates master tables from files. Rows are filled only after all exist, because they refer to each other.</summary>
sealed class TableLoader(MasterTables tables)
{
    /// <summary>If a row has this text instead of a key, the table calculates a key.</summary>
    const string CalculatedKey = "";

    readonly RowWriter writer = new(tables);
    readonly Dictionary<string, Sheet> sheets = [];
    readonly HashSet<(Sheet Sheet, string Column)> usedColumns = [];

    /// <summary>The columns that fill no field, each with its file.</summary>
    public IEnumerable<(string File, string Column)> UnusedColumns =>
        from sheet in sheets.Values
        from column in sheet.Columns.Skip(1)
        where column != "key" && !usedColumns.Contains((sheet, column))
        select (sheet.Name, column);

    /// <summary>Creates a table with all its rows, which are still empty.</summary>
    public MasterTable CreateTable(TableSource source)
    {
        var table = new MasterTable(source);
        var sheetsOfTable = SheetsOf(source);
        // Collect the keys that the files set for some rows. The table calculates the keys of all other rows.
        var keysInFiles = sheetsOfTable.SelectMany(sheet => sheet.CellsOf("key")).ToLookup(entry => entry.Line.Code, entry => entry.Cell);
        // The program itself creates some rows, which are in no file.
        foreach (string code in source.CodesWithoutFile) table.Add(code, CalculatedKey);
        foreach (var sheet in sheetsOfTable)
            foreach (var line in sheet.Lines) NoteMistakes(line.Place, () => AddRow(line.Code, line.Cells.Length, sheet.Columns.Length));
        return table;

        void AddRow(string code, int cellCount, int columnCount)
        {
            // A row can have lines in several files, but is only added once.
            bool isNew = table.KeyOf(code) == null;
            if (isNew) table.Add(code, KeyTextFor(source, code, keysInFiles));
            if (cellCount > columnCount) throw new FormatException("there are more cells than columns");
        }
    }

    string KeyTextFor(TableSource source, string code, ILookup<string, string> keysInFiles)
    {
        if (source.SharesKeysWith == null) return keysInFiles[code].LastOrDefault(CalculatedKey);
        // Take the key of the row with the same code in another table.
        uint key = tables.Key(source.SharesKeysWith, code) ?? throw new FormatException($"there is no \"{code}\"");
        return $"{key}";
    }

    /// <summary>Fills the rows of a table: with default values, then from the files, and then with derived values.</summary>
    public void Fill(MasterTable table)
    {
        SetDefaults(table);
        // A slot is a field of a row, or a part of one. Each column after the first one fills one or more slots.
        var slots = Slot.Of(table.RowType);
        foreach (var sheet in SheetsOf(table.Source))
            foreach (string column in sheet.Columns.Skip(1)) FillColumn(table, sheet, column, Slot.FindForColumn(slots, column));
        foreach (uint key in table.KeysInOrder) table.Source.SetDerivedValues(table.Find(key)!);
        // Number the rows in alphabetical order if they have a field for this number.
        if (Slot.FindForColumn(slots, "SortIdForName") is [var slotForPlace]) NumberByName(table, slotForPlace);
    }

    void SetDefaults(MasterTable table)
    {
        foreach (var (i, key) in table.KeysInOrder.Index())
        {
            var entry = new Entry(tables, table.Source, table.CodeOf(key)!, Place: (ushort)(i + 1));
            table.Source.SetDefaults(table.Find(key)!, entry);
        }
    }

    /// <summary>Writes the cells of a column into the rows of the table. Ignores columns for which the rows have no field.</summary>
    void FillColumn(MasterTable table, Sheet sheet, string column, Slot[] slots)
    {
        // If the rows have no field for the column "info", its texts go into a separate table of explanations.
        bool isExplanation = slots.Length == 0 && column == "info" && table.Source.ExplanationTable != 0;
        if (!isExplanation && !CanFill(table, slots)) return;
        usedColumns.Add((sheet, column));
        foreach (var (line, cell) in sheet.CellsOf(column))
        {
            if (table.KeyOf(line.Code) is not { } key) continue;
            if (isExplanation) AddExplanation(table.Source, key, line.Code, cell);
            else NoteMistakes($"{line.Place}, {column}", () => writer.WriteCell(table, line.Code, table.Find(key)!, slots, column, cell));
        }
    }

    void AddExplanation(TableSource source, uint key, string code, string text)
    {
        uint textId = source.ExplanationsUseKeys ? key : SymbolHash.Of(code);
        tables.AddText(source.ExplanationTable, textId, text);
    }

    /// <summary>Returns whether the rows can store the values of a column. Texts are stored in a separate text table, which must exist, too.</summary>
    /// <param name="slots">The fields of a row for the values of the column; empty if the rows have no such fields.</param>
    static bool CanFill(MasterTable table, Slot[] slots)
    {
        if (slots.Length == 0) return false;
        return !slots[0].StoresTextId || table.Source.TextTable != 0;
    }

    /// <summary>Numbers the rows in alphabetical order, so that screens can sort lists by name.</summary>
    void NumberByName(MasterTable table, Slot slotForPlace)
    {
        // Katakana letters have the same order as hiragana letters, so this difference turns one into the other.
        const int KatakanaMinusHiragana = 'ァ' - 'ぁ';
        // The column "kana id" tells how a name is pronounced. Names without such a cell are sorted as they are written.
        var cellsWithReading = SheetsOf(table.Source).SelectMany(sheet => sheet.CellsOf("kana id"));
        var readings = cellsWithReading.ToDictionary(entry => entry.Line.Code, entry => entry.Cell);
        var sortedKeys = table.KeysInOrder.OrderBy(ReadingInHiragana, StringComparer.Ordinal);
        foreach (var (i, key) in sortedKeys.Index()) slotForPlace.Write(table.Find(key)!, index: 0, (ushort)(i + 1));

        string ReadingInHiragana(uint key)
        {
            string code = table.CodeOf(key)!;
            string reading = readings.GetValueOrDefault(code) ?? NameOf(code);
            return string.Concat(reading.Select(letter => letter is >= 'ァ' and <= 'ヶ' ? (char)(letter - KatakanaMinusHiragana) : letter));
        }

        string NameOf(string code) => tables.Texts.GetValueOrDefault((table.Source.TextTable, SymbolHash.Of(code)), "");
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

    /// <summary>Carries out one step of the loading. A mistake in the file goes to the list of problems.</summary>
    /// <param name="place">The file and the line that the step reads.</param>
    void NoteMistakes(string place, Action step)
    {
        try { step(); }
        catch (FormatException mistake) { tables.Problems.Add($"{place}: {mistake.Message}."); }
    }
}
