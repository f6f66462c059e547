using System.Collections;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Quorlane.GameCore;

/// <summary>Checks lists in saved games: refuses null in lists that must not contain it, and lengthens arrays from older versions of the game.</summary>
static class ListForm
{
    /// <summary>Makes the JSON serialiser check the lists in objects of this type for null, and lengthen arrays that are too short.</summary>
    public static void Watch(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        var lists = type.Properties.Where(IsList).ToArray();
        if (lists.Length == 0) return;
        var listsWithoutNull = Array.FindAll(lists, MustNotContainNull);
        type.OnDeserialized = value =>
        {
            foreach (var list in listsWithoutNull)
                if (Elements(list.Get!(value)).Contains(null)) throw new JsonException($"{list.Name} contains null");
            // Arrays that an older version of the game has saved can be too short. A new object shows how long they must be.
            var newValue = type.CreateObject?.Invoke();
            if (newValue == null) return;
            foreach (var list in lists) LengthenArray(list, value, newValue);
        };
    }

    static bool IsList(JsonPropertyInfo property) =>
        property.Get != null && property.PropertyType != typeof(string) && property.PropertyType.IsAssignableTo(typeof(IEnumerable));

    /// <summary>If the array in a property is shorter than in a newly created object, extends it to the same length.</summary>
    static void LengthenArray(JsonPropertyInfo property, object value, object newValue)
    {
        if (property.Get!(value) is not Array savedArray || property.Get(newValue) is not Array newArray) return;
        if (savedArray.Length < newArray.Length) property.Set!(value, Fill(newArray, savedArray));
    }

    /// <summary>Replaces the first values of a new array with the saved ones, and returns the new array.</summary>
    static Array Fill(Array newArray, Array savedArray)
    {
        savedArray.CopyTo(newArray, 0);
        return newArray;
    }

    /// <summary>Returns the elements of a list, or the values of a dictionary.</summary>
    static IEnumerable<object?> Elements(object? list) => ((list as IDictionary)?.Values ?? list as IEnumerable ?? Array.Empty<object>()).Cast<object?>();

    static bool MustNotContainNull(JsonPropertyInfo list)
    {
        var nullability = new NullabilityInfoContext().Create((PropertyInfo)list.AttributeProvider!);
        var elementNullability = nullability.ElementType ?? nullability.GenericTypeArguments.LastOrDefault();
        return elementNullability?.ReadState == NullabilityState.NotNull;
    }
}
