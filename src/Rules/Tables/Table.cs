namespace Quorlane.Rules;

/// <summary>A row of a table. Other rows, saved runs and events refer to it by its code.</summary>
public abstract class Row
{
    public string Code { get; internal set; } = "";
    public string Name { get; init; } = "";

    public override string ToString() => Code;
}

/// <summary>All rows of one type, in the order in which they stand in the data files.</summary>
public sealed class Table<T> : IReadOnlyList<T> where T : Row
{
    readonly List<T> rows = [];
    readonly Dictionary<string, T> byCode = [];

    public int Count => rows.Count;
    public T this[int at] => rows[at];

    /// <summary>Returns the row with a certain code.</summary>
    public T this[string code] => Find(code) ?? throw new KeyNotFoundException($"No {typeof(T).Name} is called \"{code}\".");

    public T? Find(string code) => byCode.GetValueOrDefault(code);

    public IEnumerator<T> GetEnumerator() => rows.GetEnumerator();
    System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => rows.GetEnumerator();

    /// <summary>Adds a row. Returns null if the code is already taken.</summary>
    internal T? Add(string code, T row)
    {
        row.Code = code;
        if (!byCode.TryAdd(code, row)) return null;
        rows.Add(row);
        return row;
    }
}
