using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Quorlane.Records;

/// <summary>
/// Reads the values in the cells of tables. An object is written as the arguments of its constructor: "slime 10" is a species and its weight. In a list,
/// objects are separated by ";", and all other values by spaces.
/// </summary>
/// <param name="finders">For each type of row, a function that finds a row by its code.</param>
public sealed class Notation(IReadOnlyDictionary<Type, Func<string, object?>> finders)
{
    /// <summary>Returns the value of an empty cell.</summary>
    public static object? Empty(ParameterInfo parameter)
    {
        if (parameter.HasDefaultValue) return parameter.DefaultValue;
        if (parameter.ParameterType == typeof(string)) return "";
        return parameter.ParameterType.IsArray ? Array.CreateInstance(parameter.ParameterType.GetElementType()!, 0) : null;
    }

    /// <summary>Returns the value of a cell that is not empty.</summary>
    /// <exception cref="FormatException">The cell does not contain a value of the type.</exception>
    public object? Read(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsArray) return ReadList(type.GetElementType()!, text);
        if (IsWord(type)) return ReadWord(type, text);
        return ReadObject(type, text.Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    Array ReadList(Type elementType, string text)
    {
        char separator = IsWord(elementType) ? ' ' : ';';
        string[] parts = text.Split(separator, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var list = Array.CreateInstance(elementType, parts.Length);
        for (int i = 0; i < parts.Length; i++) ((IList)list)[i] = Read(elementType, parts[i]);
        return list;
    }

    /// <summary>Returns whether a value of this type is written as a single word.</summary>
    bool IsWord(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string) || finders.ContainsKey(type) || Reader(type) != null;

    /// <summary>Returns the method that reads a type with a format of its own; null if the type has none.</summary>
    static MethodInfo? Reader(Type type) => type.GetMethod("Read", BindingFlags.Public | BindingFlags.Static, [typeof(string)]);

    object? ReadWord(Type type, string text)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return text == "yes" ? true : throw new FormatException($"\"{text}\" should be \"yes\" or nothing");
        if (type == typeof(int)) return int.TryParse(text.TrimEnd('%'), out int number) ? number : throw NoNumber(text);
        if (type == typeof(float)) return float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : throw NoNumber(text);
        if (type.IsEnum) return ReadMembers(type, text);
        if (finders.TryGetValue(type, out var findRow)) return findRow(text) ?? throw new FormatException($"no {type.Name} is called \"{text}\"");
        try { return Reader(type)!.Invoke(null, [text]); }
        catch (TargetInvocationException failure) when (failure.InnerException is FormatException)
        {
            throw new FormatException($"\"{text}\" is not a valid {type.Name}");
        }
    }

    static FormatException NoNumber(string text) => new($"\"{text}\" is not a number");

    /// <summary>Reads one or more members of an enumeration. Several members are combined as flags.</summary>
    static object ReadMembers(Type enumeration, string text)
    {
        long flags = 0;
        foreach (string word in text.Split(' '))
        {
            object member = Members.Find(enumeration, word)
                ?? throw new FormatException($"\"{word}\" is not one of {string.Join(", ", Enum.GetNames(enumeration))}");
            flags |= Convert.ToInt64(member);
        }
        return Enum.ToObject(enumeration, flags);
    }

    /// <summary>Creates an object from the arguments of its constructor. If the type is abstract, the first word names the class.</summary>
    object ReadObject(Type type, ReadOnlySpan<string> words)
    {
        if (type.IsAbstract)
        {
            type = FindClass(type, words[0]);
            words = words[1..];
        }
        // Some types, such as vectors, have several constructors. Use the one with the most parameters.
        var constructor = type.GetConstructors().MaxBy(candidate => candidate.GetParameters().Length)!;
        var parameters = constructor.GetParameters();
        object?[] arguments = new object?[parameters.Length];
        for (int i = 0; i < arguments.Length; i++) arguments[i] = ReadArgument(type, parameters[i], ref words);
        if (words.Length > 0) throw new FormatException($"\"{words[0]}\" is one value too many for {type.Name}");
        return constructor.Invoke(arguments);
    }

    /// <summary>Returns the subclass of an abstract class that has the given name.</summary>
    static Type FindClass(Type baseClass, string name)
    {
        var found = baseClass.Assembly.GetTypes().FirstOrDefault(type => type.IsSubclassOf(baseClass) && type.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        return found ?? throw new FormatException($"no {baseClass.Name} is called \"{name}\"");
    }

    /// <summary>Returns the value for a parameter, and removes its words from the list.</summary>
    object? ReadArgument(Type type, ParameterInfo parameter, ref ReadOnlySpan<string> words)
    {
        if (words.Length == 0)
            return parameter.HasDefaultValue ? parameter.DefaultValue : throw new FormatException($"{type.Name} needs a value for {parameter.Name}");
        var argumentWords = words;
        if (IsWord(parameter.ParameterType))
        {
            words = words[1..];
            return ReadWord(parameter.ParameterType, argumentWords[0]);
        }
        // The parameter is an object, whose own arguments take all remaining words of the cell.
        words = [];
        return ReadObject(parameter.ParameterType, argumentWords);
    }
}
