using System.Globalization;
using System.Reflection;

namespace Quorlane.ContentBuilder.Music;

/// <summary>A mistake in the text of a score or an instrument.</summary>
sealed class WritingError(string message) : Exception(message);

/// <summary>
/// Reads settings such as "name value name value value" into the properties with these names. A property with several values is a record. Values that are
/// left out keep their defaults.
/// </summary>
static class Settings
{
    public static void Read(object target, ReadOnlySpan<string> words)
    {
        while (words.Length > 0)
        {
            var property = target.GetType().GetProperty(words[0], BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Instance);
            if (property is not { CanWrite: true }) throw new WritingError($"There is no setting \"{words[0]}\" here; there are {Names(target)}.");
            property.SetValue(target, ReadValue(property, words[1..], out int used));
            words = words[(1 + used)..];
        }
    }

    public static float Number(string word) =>
        float.TryParse(word, CultureInfo.InvariantCulture, out float number) ? number : throw new WritingError($"\"{word}\" should be a number.");

    /// <param name="used">How many of the words belong to the value.</param>
    static object ReadValue(PropertyInfo property, ReadOnlySpan<string> words, out int used)
    {
        string name = property.Name.ToLowerInvariant();
        var type = Nullable.GetUnderlyingType(property.PropertyType) ?? property.PropertyType;
        if (type == typeof(string) && words.Length > 0)
        {
            used = 1;
            return words[0];
        }
        used = 0;
        while (used < words.Length && float.TryParse(words[used], CultureInfo.InvariantCulture, out _)) used++;
        if (used == 0) throw new WritingError($"\"{name}\" needs a number behind it.");
        var numbers = words[..used].ToArray().Select(Number).ToArray();

        bool isSingleNumber = type == typeof(float) || type == typeof(int);
        var fields = isSingleNumber ? [] : type.GetConstructors()[0].GetParameters();
        if (used > Math.Max(1, fields.Length)) throw new WritingError($"\"{name}\" has too many numbers behind it.");
        if (fields.Length == 0) return Convert.ChangeType(numbers[0], type, CultureInfo.InvariantCulture);
        return Activator.CreateInstance(type, fields.Select(ValueOf).ToArray())!;

        object ValueOf(ParameterInfo field, int index)
        {
            if (index < numbers.Length) return numbers[index];
            return field.DefaultValue is float usual ? usual : throw new WritingError($"\"{name}\" needs a number for its {field.Name}.");
        }
    }

    static string Names(object target) =>
        string.Join(", ", target.GetType().GetProperties().Where(p => p.CanWrite).Select(p => p.Name.ToLowerInvariant()).Order());
}
