namespace Quorlane.GameCore.Data;

/// <summary>The files from which a master table gets its rows. The fields of the rows tell by attributes which columns fill them.</summary>
/// <param name="Files">The names of the files. Each file can add rows, and columns for the rows of the files before it.</param>
abstract record TableSource(Type Row, string Files)
{
    /// <summary>The id of the table for the names and other texts of the rows; 0 if they have none.</summary>
    public int Names { get; init; }
    /// <summary>The id of the table for the texts in the column "info"; 0 if there is no such column, or if the rows have a field for it.</summary>
    public int Explanations { get; init; }
    /// <summary>Whether the client asks for explanations by the keys of the rows, and not by their codes.</summary>
    public bool ExplainsByKey { get; init; }
    /// <summary>The id of the table for words that only the game reads, such as the names of pictures.</summary>
    public int Words { get; init; } = KorvoConst.AsciiChannel.Common;

    /// <summary>The codes of rows that come from no file.</summary>
    public IReadOnlyList<string> Codes { get; init; } = [];

    public Keys Keys { get; init; }
    /// <summary>
    /// The enumeration with the keys of another table, if each row has the same key as the row with the same code there. Null if the rows have keys of their
    /// own.
    /// </summary>
    public Type? KeysOf { get; init; }

    /// <summary>Called for each row before its cells are read.</summary>
    public virtual void SetFirstValues(IKorvo row, Entry entry) { }
    /// <summary>Called for each row after all its cells were read.</summary>
    public virtual void SetDerivedValues(IKorvo row) { }

    /// <summary>Returns the row as it is valid on this date. If an event returns every year, its row gets dates with a year.</summary>
    public virtual IKorvo At(IKorvo row, int date) => row;
}

sealed record TableSource<T>(string Files) : TableSource(typeof(T), Files) where T : IKorvo, new()
{
    /// <summary>Sets the first values of each row. The cells of the files can replace them.</summary>
    public Action<T, Entry>? Defaults { get; init; }
    /// <summary>Sets the values that follow from the other values of the row.</summary>
    public Action<T>? Derived { get; init; }
    /// <summary>Replaces dates without a year by those of the current or the next event. Null for tables without such dates.</summary>
    public Action<T, int>? Dates { get; init; }

    public override void SetFirstValues(IKorvo row, Entry entry) => Defaults?.Invoke((T)row, entry);
    public override void SetDerivedValues(IKorvo row) => Derived?.Invoke((T)row);

    public override IKorvo At(IKorvo row, int date)
    {
        if (Dates == null) return row;
        var copy = KorvoV8.Copy((T)row, new T());
        Dates(copy, date);
        return copy;
    }
}

/// <summary>A new row before its first values are set, with its code and the tables that these values can refer to.</summary>
/// <param name="Place">The position in the table, starting at 1.</param>
readonly record struct Entry(MasterTables Tables, TableSource Source, string Code, ushort Place)
{
    /// <summary>The CRC-32 of the look's name. The look has the same name as the row.</summary>
    public uint Look => Crc32.Of(Code);
    /// <summary>The id of the picture's name, which is the row's code in capitals.</summary>
    public uint Picture => Word(Code.ToUpperInvariant());

    public uint Word(string word) => Tables.AddWord(Source.Words, word);
}
