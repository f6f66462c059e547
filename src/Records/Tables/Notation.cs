using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Quorlane.Records;

/// <summary>
/// Reads the values in the cells of tables. Numbers can have a sign or "%". Table rows are given by their codes. In lists, single words are separated by
/// spaces, and larger values by ";". A larger value consists of the arguments of its constructor: "slime 10" is a species and its weight. Optional arguments
/// at the end can be left out. If several types are possible, the first word is the name of the type: "damage 120 fire".
/// </summary>
/// <param name="finders">For each type of row, a function that finds a row by its code.</param>
public sealed class Notation(IReadOnlyDictionary<Type, Func<string, object?>> finders)
{
    /// <summary>Returns the value of an empty cell.</summary>
    public static object? Empty(ParameterInfo part) => part.HasDefaultValue ? part.DefaultValue : part.ParameterType == typeof(string) ? ""
        : part.ParameterType.IsArray ? Array.CreateInstance(part.ParameterType.GetElementType()!, 0) : null;

    public object? Read(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (!type.IsArray) return IsWord(type) ? ReadWord(type, text) : ReadThing(type, text.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        var element = type.GetElementType()!;
        string[] parts = text.Split(IsWord(element) ? ' ' : ';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var list = Array.CreateInstance(element, parts.Length);
        for (int i = 0; i < parts.Length; i++) ((IList)list)[i] = Read(element, parts[i]);
        return list;
    }

    bool IsWord(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string) || finders.ContainsKey(type) || Reader(type) != null;

    /// <summary>Returns the method that reads a type with a format of its own; null if the type has none.</summary>
    static MethodInfo? Reader(Type type) => type.GetMethod("Read", BindingFlags.Public | BindingFlags.Static, [typeof(string)]);

    object? ReadWord(Type type, string text)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return text == "yes" ? true : throw new FormatException($"\"{text}\" should be \"yes\" or nothing");
        if (type == typeof(int)) return int.TryParse(text.TrimEnd('%'), out int number) ? number : throw new FormatException($"\"{text}\" is not a number");
        if (type == typeof(float))
            return float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : throw new FormatException($"\"{text}\" is not a number");
        if (type.IsEnum)
            return Enum.ToObject(type, text.Split(' ').Aggregate(0L, (all, word) => all | Convert.ToInt64(Members.Find(type, word)
                ?? throw new FormatException($"\"{word}\" is not one of {string.Join(", ", Enum.GetNames(type))}"))));
        if (finders.TryGetValue(type, out var find)) return find(text) ?? throw new FormatException($"no {type.Name} is called \"{text}\"");
        try
        {
            return Reader(type)!.Invoke(null, [text]);
        }
        catch (TargetInvocationException failure) when (failure.InnerException is FormatException)
        {
            throw new FormatException($"\"{text}\" is not a valid {type.Name}");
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
        // Some types, such as vectors, have several constructors. Use the one with the most parameters.
        var made = type.GetConstructors().MaxBy(constructor => constructor.GetParameters().Length)!;
        var parts = made.GetParameters();
        var values = new object?[parts.Length];
        int at = 0;
        for (int i = 0; i < values.Length; i++)
        {
            if (at == words.Length) values[i] = parts[i].HasDefaultValue ? parts[i].DefaultValue
                : throw new FormatException($"{type.Name} needs a value for {parts[i].Name}");
            else if (IsWord(parts[i].ParameterType)) values[i] = ReadWord(parts[i].ParameterType, words[at++]);
            else
            {
                values[i] = ReadThing(parts[i].ParameterType, words[at..]);
                at = words.Length;
            }
        }
        if (at < words.Length) throw new FormatException($"\"{words[at]}\" is one value too many for {type.Name}");
        return made.Invoke(values);
    }
}
