using System.Collections;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Quorlane.GameCore;

/// <summary>
/// Checks all lists and arrays that are read from JSON. It refuses null in lists whose elements must not be null, and makes short arrays as long as new ones.
/// </summary>
static class ListForm
{
    public static void Watch(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        var lists = type.Properties.Where(property => property.Get != null
            && property.PropertyType != typeof(string) && property.PropertyType.IsAssignableTo(typeof(IEnumerable))).ToArray();
        if (lists.Length == 0) return;
        var whole = Array.FindAll(lists, HasNoHoles);
        type.OnDeserialized = value =>
        {
            foreach (var list in whole)
                if (Elements(list.Get!(value)).Contains(null)) throw new JsonException($"{list.Name} contains null");
            if (type.CreateObject?.Invoke() is not { } fresh) return;
            foreach (var list in lists)
                if (list.Get!(value) is Array own && list.Get(fresh) is Array usual && own.Length < usual.Length) list.Set!(value, Fill(usual, own));
        };
    }

    /// <summary>Returns an array of the usual length that begins with the values of a shorter one. Data of older games can have fewer values.</summary>
    static Array Fill(Array usual, Array own)
    {
        own.CopyTo(usual, 0);
        return usual;
    }

    static IEnumerable<object?> Elements(object? list) => ((list as IDictionary)?.Values ?? list as IEnumerable ?? Array.Empty<object>()).Cast<object?>();

    static bool HasNoHoles(JsonPropertyInfo list)
    {
        var form = new NullabilityInfoContext().Create((PropertyInfo)list.AttributeProvider!);
        return (form.ElementType ?? form.GenericTypeArguments.LastOrDefault())?.ReadState == NullabilityState.NotNull;
    }
}
