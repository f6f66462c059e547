using System.Globalization;
using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Converts the text of an attribute into a value for a member of a component.</summary>
static class ValueReader
{
    /// <exception cref="FormatException">The text does not fit the type. The message tells what would be correct.</exception>
    public static object? Read(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return text.Replace("\\n", "\n");
        if (type == typeof(bool)) return ReadBool(text);
        if (type.IsEnum) return ReadEnum(type, text);
        if (type == typeof(Color)) return ReadColor(text);
        if (type == typeof(Font)) return Font.Find(text) ?? throw new FormatException($"The theme has no font \"{text}\".");
        if (type == typeof(Sprite)) return Asset(type, text.Contains('/') ? text : "ui/" + text);
        if (type == typeof(Vector2)) { var v = Numbers(text, 2); return new Vector2(v[0], v[1]); }
        if (type == typeof(Vector3)) { var v = Numbers(text, 3); return new Vector3(v[0], v[1], v[2]); }
        if (type == typeof(Vector4)) { var v = Numbers(text, 4); return new Vector4(v[0], v[1], v[2], v[3]); }
        if (type == typeof(Edges)) return ReadEdges(text);
        if (type == typeof(Curve) && text.Contains(':')) return Curve.Read(text);
        if (type.IsPrimitive) return ReadNumber(type, text);
        return Asset(type, text);
    }

    static bool ReadBool(string text) => text switch
    {
        "yes" or "true" => true,
        "no" or "false" => false,
        _ => throw new FormatException($"\"{text}\" is neither yes nor no."),
    };

    /// <summary>Returns the numbers in a text, which are separated by spaces or commas.</summary>
    public static float[] Numbers(string text) => [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(Number)];

    /// <summary>Returns the numbers in a text. If two are needed, a single one is enough and is used for both.</summary>
    public static float[] Numbers(string text, int count)
    {
        var numbers = Numbers(text);
        if (numbers.Length == 1 && count == 2) return [numbers[0], numbers[0]];
        return numbers.Length == count ? numbers : throw new FormatException($"\"{text}\" should be {count} numbers.");
    }

    public static Edges ReadEdges(string text)
    {
        var numbers = Numbers(text);
        return numbers.Length switch
        {
            1 => new(numbers[0], numbers[0], numbers[0], numbers[0]),
            2 => new(numbers[0], numbers[1], numbers[0], numbers[1]),
            4 => new(numbers[0], numbers[1], numbers[2], numbers[3]),
            _ => throw new FormatException($"\"{text}\" should be 1 number for all edges, 2 (sides, top and bottom) or 4 (left, top, right, bottom)."),
        };
    }

    static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : throw new FormatException($"\"{text}\" is not a number.");

    static object ReadNumber(Type type, string text)
    {
        try { return Convert.ChangeType(text, type, CultureInfo.InvariantCulture); }
        catch (Exception error) when (error is FormatException or OverflowException or InvalidCastException)
        {
            throw new FormatException($"\"{text}\" is not a number of the right kind.");
        }
    }

    static object ReadEnum(Type type, string text) => Enum.TryParse(type, text, true, out object? value) && Enum.IsDefined(type, value)
        ? value : throw new FormatException($"\"{text}\" is none of {string.Join(", ", Enum.GetNames(type))}.");

    /// <summary>Returns a colour of the theme by its name. An opacity can follow the name: "ink 0.5".</summary>
    static Color ReadColor(string text)
    {
        string[] parts = text.Split(' ');
        if (text.StartsWith('#')) throw new FormatException("Colours come from the theme, by name.");
        var color = Theme.Current.FindColor(parts[0]) ?? throw new FormatException($"The theme has no colour \"{parts[0]}\".");
        return parts.Length > 1 ? color.WithAlpha(Number(parts[1])) : color;
    }

    /// <summary>Returns the object at a path in the bundles, such as a picture.</summary>
    static object Asset(Type type, string path) =>
        Bundles.Find(path, type) ?? throw new FormatException($"There is no {type.Name} \"{path}\".");
}
