namespace Quorlane.Rules;

/// <summary>One thing that a designer described, known by its code everywhere: in other rows, in snapshots and in events.</summary>
public abstract class Row
{
    public string Code { get; internal set; } = "";
    public string Name { get; init; } = "";

    public override string ToString() => Code;
}

/// <summary>All things of one sort, in the order of their files.</summary>
public sealed class Table<T> : IReadOnlyList<T> where T : Row
{
    readonly List<T> rows = [];
    readonly Dictionary<string, T> byCode = [];

    public int Count => rows.Count;
    public T this[int at] => rows[at];

    /// <summary>The row of a code that has to exist.</summary>
    public T this[string code] => Find(code) ?? throw new KeyNotFoundException($"No {typeof(T).Name} is called \"{code}\".");

    public T? Find(string code) => byCode.GetValueOrDefault(code);

    public IEnumerator<T> GetEnumerator() => rows.GetEnumerator();
    System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => rows.GetEnumerator();

    /// <returns>None when the code is taken.</returns>
    internal T? Add(string code, T row)
    {
        row.Code = code;
        if (!byCode.TryAdd(code, row)) return null;
        rows.Add(row);
        return row;
    }
}
