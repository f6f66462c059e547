using Quorlane.Records;
using System.Collections;
using System.Reflection;

namespace Quorlane.Rules;

/// <summary>
/// Reads the tables of the rules. Each column fills the property of its name. What a cell may say follows from the property's type: see
/// <see cref="Notation"/>. Rows may name rows of any table, also ones that are told later.
/// </summary>
sealed class TableReader(Func<string, string> read)
{
    readonly List<(Row Row, Sheet Sheet, Sheet.Line Line)> toFill = [];
    readonly Dictionary<Type, Func<string, Row?>> finders = [];

    /// <summary>One clear line for each mistake. The thing with the mistake stays, without what could not be read.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>Opens a table that is written in one or more files.</summary>
    public Table<T> Open<T>(params string[] files) where T : Row, new()
    {
        var table = new Table<T>();
        finders[typeof(T)] = table.Find;
        foreach (string file in files)
        {
            var sheet = new Sheet(file, read(file));
            foreach (var line in sheet.Lines)
            {
                var row = new T { Code = line.Code };
                if (table.Add(row)) toFill.Add((row, sheet, line));
                else Problems.Add($"{line.Place}: \"{row.Code}\" is there already.");
            }
        }
        return table;
    }

    /// <summary>Fills the rows of all open tables.</summary>
    public void Fill()
    {
        var notation = new Notation(finders);
        foreach (var (row, sheet, (place, cells)) in toFill)
        {
            string[] columns = sheet.Columns;
            if (cells.Length > columns.Length) Problems.Add($"{place}: there are more cells than columns.");
            for (int i = 1; i < Math.Min(columns.Length, cells.Length); i++)
            {
                if (cells[i] == "") continue;
                try
                {
                    var property = row.GetType().GetProperty(columns[i].Replace(" ", ""),
                        BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Instance)
                        ?? throw new FormatException($"a {row.GetType().Name} has no such property");
                    property.SetValue(row, notation.Read(property.PropertyType, cells[i]));
                }
                catch (FormatException mistake)
                {
                    Problems.Add($"{place}, {columns[i]}: {mistake.Message}.");
                }
            }
        }
    }
}

/// <summary>
/// How things are written in cells. Numbers may carry a sign or "%"; a row is named by its code; a list of words is parted by blanks and a list of
/// anything bigger by ";". A bigger thing is written by the parts of its constructor in their order, of which the last ones may be missing:
/// "slime 10" is a species with its weight. Where several sorts are possible, the first word names it: "damage 120 fire".
/// </summary>
sealed class Notation(IReadOnlyDictionary<Type, Func<string, Row?>> finders)
{
    public object? Read(Type type, string text)
    {
        if (!type.IsArray) return IsWord(type) ? ReadWord(type, text) : ReadThing(type, text.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        var element = type.GetElementType()!;
        string[] parts = text.Split(IsWord(element) ? ' ' : ';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var list = Array.CreateInstance(element, parts.Length);
        for (int i = 0; i < parts.Length; i++) ((IList)list)[i] = Read(element, parts[i]);
        return list;
    }

    static bool IsWord(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string) || type.IsSubclassOf(typeof(Row))
        || Reader(type) != null;

    /// <summary>Types that are written in a way of their own read themselves.</summary>
    static MethodInfo? Reader(Type type) => type.GetMethod("Read", BindingFlags.Public | BindingFlags.Static, [typeof(string)]);

    object? ReadWord(Type type, string text)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return text == "yes" ? true : throw new FormatException($"\"{text}\" should be \"yes\" or nothing");
        if (type == typeof(int)) return int.TryParse(text.TrimEnd('%'), out int number) ? number
            : throw new FormatException($"\"{text}\" is no number");
        if (type.IsEnum)
            return Enum.TryParse(type, text.Replace(' ', ','), ignoreCase: true, out object? value) && !char.IsDigit(text[0]) ? value
                : throw new FormatException($"\"{text}\" is none of {string.Join(", ", Enum.GetNames(type))}");
        if (finders.TryGetValue(type, out var find)) return find(text) ?? throw new FormatException($"no {type.Name} is called \"{text}\"");
        try
        {
            return Reader(type)!.Invoke(null, [text]);
        }
        catch (TargetInvocationException failure) when (failure.InnerException is FormatException)
        {
            throw new FormatException($"\"{text}\" is no {type.Name}");
        }
    }

    object ReadThing(Type type, ReadOnlySpan<string> words)
    {
        if (type.IsAbstract)
        {
            string sort = words[0];
            type = type.Assembly.GetTypes().FirstOrDefault(t => t.IsSubclassOf(type) && t.Name.Equals(sort, StringComparison.OrdinalIgnoreCase))
                ?? throw new FormatException($"no {type.Name} is called \"{sort}\"");
            words = words[1..];
        }
        var parameters = type.GetConstructors()[0].GetParameters();
        var values = new object?[parameters.Length];
        int at = 0;
        for (int i = 0; i < values.Length; i++)
        {
            if (at == words.Length) values[i] = parameters[i].HasDefaultValue ? parameters[i].DefaultValue
                : throw new FormatException($"{type.Name} lacks its {parameters[i].Name}");
            else if (IsWord(parameters[i].ParameterType)) values[i] = ReadWord(parameters[i].ParameterType, words[at++]);
            else
            {
                values[i] = ReadThing(parameters[i].ParameterType, words[at..]);
                at = words.Length;
            }
        }
        if (at < words.Length) throw new FormatException($"\"{words[at]}\" is too much for {type.Name}");
        return type.GetConstructors()[0].Invoke(values);
    }
}
