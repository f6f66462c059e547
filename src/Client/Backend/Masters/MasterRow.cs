using System.Reflection;
using System.Text.Json;

namespace Quorlane.Client.Backend;

/// <summary>Names the column for a property. Only needed if the name cannot be derived from the property, as "sort_id" is from SortId.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class KeyAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>
/// A row of a table that the server provides. If a value is missing, the property keeps its default value. Only dates must be present in every row.
/// </summary>
public abstract class MasterRow
{
    public static T Read<T>(SkJsonNode row) where T : MasterRow, new()
    {
        var read = new T();
        foreach (var (key, property) in MembersOf(typeof(T)))
            if (property.PropertyType == typeof(DateTime) || row.Contains(key) && row[key].AsObject != null) property.SetValue(read, Value(row[key], property.PropertyType));
        return read;
    }

    /// <summary>Returns the names and values of all columns, for logs. Dates are in Japanese time.</summary>
    public virtual OrderedDictionary<string, object?> ToDictionary()
    {
        var members = new OrderedDictionary<string, object?>();
        foreach (var (key, property) in MembersOf(GetType())) members[key] = property.GetValue(this) is DateTime date ? SkUtil.ToYYYYMMDDHHMMSS(date) : property.GetValue(this);
        return members;
    }

    static object? Value(SkJsonNode cell, Type type) =>
        type == typeof(int) ? cell.AsInt
        : type == typeof(uint) ? cell.AsUint
        : type == typeof(bool) ? cell.AsBool
        : type == typeof(DateTime) ? cell.AsDateTimeFromString
        : type == typeof(List<int>) ? Numbers(cell.AsString!)
        : cell.AsString;

    /// <summary>Reads numbers that are separated by commas. Everything else between the commas is ignored.</summary>
    static List<int> Numbers(string text) => [.. text.Split(',').Where(part => int.TryParse(part, out _)).Select(int.Parse)];

    static IEnumerable<(string Key, PropertyInfo Property)> MembersOf(Type type) => type.GetProperties().Where(property => property.SetMethod != null)
        .Select(property => (property.GetCustomAttribute<KeyAttribute>()?.Name ?? JsonNamingPolicy.SnakeCaseLower.ConvertName(property.Name), property));
}
