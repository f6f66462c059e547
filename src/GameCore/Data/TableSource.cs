namespace Quorlane.GameCore.Data;

/// <summary>Where the rows of a master table stand. What their columns are called is told at the fields of the row.</summary>
/// <param name="Files">Each may tell more about the rows of those before it.</param>
abstract record TableSource(Type Row, string Files)
{
    /// <summary>The tables of texts for the column "name" and, unless the row has a place of its own for it, the column "info".</summary>
    public int Names { get; init; }
    public int Explanations { get; init; }

    /// <summary>Rows that follow from something else than files, by their codes.</summary>
    public IReadOnlyList<string> Codes { get; init; } = [];

    public Keys Keys { get; init; }
    /// <summary>The rows have the keys of another table.</summary>
    public Type? KeysOf { get; init; }

    public virtual void Begin(IKorvo row, Entry entry) { }
    public virtual void Finish(IKorvo row) { }
}

sealed record TableSource<T>(string Files) : TableSource(typeof(T), Files) where T : IKorvo
{
    /// <summary>What all rows have unless a cell says otherwise.</summary>
    public Action<T, Entry>? First { get; init; }
    /// <summary>Works out what follows from the rest of the row.</summary>
    public Action<T>? Rest { get; init; }

    public override void Begin(IKorvo row, Entry entry) => First?.Invoke((T)row, entry);
    public override void Finish(IKorvo row) => Rest?.Invoke((T)row);
}

/// <summary>A row as its table knows it.</summary>
/// <param name="Place">From 1 on.</param>
readonly record struct Entry(MasterTables Tables, string Code, ushort Place)
{
    /// <summary>Its look is called like itself.</summary>
    public uint Look => Crc32.Of(Code);
    /// <summary>So are its pictures.</summary>
    public uint Picture => Word(Code.ToUpperInvariant());

    public uint Word(string word) => Tables.AddWord(word);
}
