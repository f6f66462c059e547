namespace Quorlane.GameCore.Data;

/// <summary>The files from which a master table gets its rows, and other settings of the table.</summary>
/// <param name="RowType">The class of the rows. Attributes on its fields tell which columns of the files fill them.</param>
/// <param name="Files">The names of the files, separated by spaces. A later file can add new rows, and also further values for rows of earlier files.</param>
abstract record TableSource(Type RowType, string Files)
{
    /// <summary>The id of the text table for the names and other texts of the rows; 0 if they have none.</summary>
    public int TextTable { get; init; }
    /// <summary>The id of the text table for the explanations in the column "info"; 0 if the rows need none.</summary>
    public int ExplanationTable { get; init; }
    /// <summary>Whether the id of a row's explanation is the numeric key of the row. Otherwise, it is a hash of the row's code.</summary>
    public bool ExplanationsUseKeys { get; init; }
    /// <summary>The id of the text table for internal texts that players never see, such as the names of pictures.</summary>
    public int WordTable { get; init; } = KorvoConst.AsciiChannel.Common;

    /// <summary>The codes of rows that the program itself creates, and that are in no table file.</summary>
    public IReadOnlyList<string> CodesWithoutFile { get; init; } = [];

    public Keys Keys { get; init; }
    /// <summary>The key type of the table whose keys this table reuses: rows with the same code get the same key. Null if it has keys of its own.</summary>
    public Type? SharesKeysWith { get; init; }

    /// <summary>Sets the default values of a new row. Called before the cells of the row are read.</summary>
    public virtual void SetDefaults(IKorvo row, Entry entry) { }
    /// <summary>Sets the values that follow from other values of the row. Called after all cells of the row were read.</summary>
    public virtual void SetDerivedValues(IKorvo row) { }

    /// <summary>Returns the row for the given date. A yearly event gets the dates of its current or next occurrence.</summary>
    public virtual IKorvo At(IKorvo row, int date) => row;
}

sealed record TableSource<T>(string Files) : TableSource(typeof(T), Files) where T : IKorvo, new()
{
    /// <summary>Sets the default values of a new row. The cells of the files can replace them.</summary>
    public Action<T, Entry>? Defaults { get; init; }
    /// <summary>Sets the values that follow from the other values of the row.</summary>
    public Action<T>? Derived { get; init; }
    /// <summary>Sets the dates of a yearly event, which lack a year, to its current or next occurrence. The second parameter is today's date.</summary>
    public Action<T, int>? Dates { get; init; }

    public override void SetDefaults(IKorvo row, Entry entry) => Defaults?.Invoke((T)row, entry);
    public override void SetDerivedValues(IKorvo row) => Derived?.Invoke((T)row);

    public override IKorvo At(IKorvo row, int date)
    {
        if (Dates == null) return row;
        var copy = KorvoV8.Copy((T)row, new T());
        Dates(copy, date);
        return copy;
    }
}

/// <summary>Information about a new row, from which its default values are calculated.</summary>
/// <param name="Place">The position in the table, starting at 1.</param>
readonly record struct Entry(MasterTables Tables, TableSource Source, string Code, ushort Place)
{
    /// <summary>The CRC-32 of the look's name. The look has the same name as the row.</summary>
    public uint Look => Crc32.Of(Code);
    /// <summary>The id of the text that names the row's picture. This text is the row's code in capitals.</summary>
    public uint Picture => Word(Code.ToUpperInvariant());

    public uint Word(string word) => Tables.AddWord(Source.WordTable, word);
}
