namespace Quorlane.GameCore.Data;

/// <summary>Where the rows of a master table stand. What their columns are called is told at the fields of the row.</summary>
/// <param name="Files">Each may tell more about the rows of those before it.</param>
abstract record TableSource(Type Row, string Files)
{
    /// <summary>The tables of texts for the column "name" and, unless the row has a place of its own for it, the column "info".</summary>
    public int Names { get; init; }
    public int Explanations { get; init; }
    /// <summary>The client asks for explanations by the keys of rows, not by their codes.</summary>
    public bool ExplainsByKey { get; init; }
    /// <summary>The table of plain words.</summary>
    public int Words { get; init; } = KorvoConst.AsciiChannel.Common;

    /// <summary>Rows that follow from something else than files, by their codes.</summary>
    public IReadOnlyList<string> Codes { get; init; } = [];

    public Keys Keys { get; init; }
    /// <summary>The rows have the keys of another table.</summary>
    public Type? KeysOf { get; init; }

    public virtual void Begin(IKorvo row, Entry entry) { }
    public virtual void Finish(IKorvo row) { }

    /// <summary>The row as it is at a date.</summary>
    public virtual IKorvo At(IKorvo row, int date) => row;
}

sealed record TableSource<T>(string Files) : TableSource(typeof(T), Files) where T : IKorvo, new()
{
    /// <summary>What all rows have unless a cell says otherwise.</summary>
    public Action<T, Entry>? First { get; init; }
    /// <summary>Works out what follows from the rest of the row.</summary>
    public Action<T>? Rest { get; init; }
    /// <summary>Gives what comes again each year the dates of this time or the next.</summary>
    public Action<T, int>? Dates { get; init; }

    public override void Begin(IKorvo row, Entry entry) => First?.Invoke((T)row, entry);
    public override void Finish(IKorvo row) => Rest?.Invoke((T)row);

    public override IKorvo At(IKorvo row, int date)
    {
        if (Dates == null) return row;
        var copy = KorvoV8.Copy((T)row, new T());
        Dates(copy, date);
        return copy;
    }
}

/// <summary>A row as its table knows it.</summary>
/// <param name="Place">From 1 on.</param>
readonly record struct Entry(MasterTables Tables, TableSource Source, string Code, ushort Place)
{
    /// <summary>Its look is called like itself.</summary>
    public uint Look => Crc32.Of(Code);
    /// <summary>So are its pictures.</summary>
    public uint Picture => Word(Code.ToUpperInvariant());

    public uint Word(string word) => Tables.AddWord(Source.Words, word);
}
