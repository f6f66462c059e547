namespace Quorlane.GameCore.Data;

/// <summary>Where the rows of a master table stand, and what differs there from the names of its fields.</summary>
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

    /// <summary>Columns with other names than their fields: "class:Xclass". "+" parts fields that each take one word.</summary>
    public string Renamed { get; init; } = "";
    /// <summary>Cells that all rows have: "Speed:normal".</summary>
    public string Always { get; init; } = "";

    public virtual void Finish(IKorvo row) { }
}

sealed record TableSource<T>(string Files) : TableSource(typeof(T), Files) where T : IKorvo
{
    /// <summary>Works out what follows from the rest of the row.</summary>
    public Action<T>? Rest { get; init; }

    public override void Finish(IKorvo row) => Rest?.Invoke((T)row);
}
