using System.Reflection;
using System.Text.Json;

namespace Quorlane.Client.Backend;

/// <summary>Names the column for a property. By default, the column of SortId is "sort_id".</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class KeyAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>A row of a table from the server. Missing columns keep their default values, but dates must not be missing.</summary>
public abstract class MasterRow
{
    public static T Read<T>(SkJsonNode row) where T : MasterRow, new()
    {
        var result = new T();
        foreach (var (column, property) in ColumnsOf(typeof(T)))
        {
            // Only dates are required, so reading a missing date throws an exception.
            bool isRequired = property.PropertyType == typeof(DateTime);
            bool hasValue = row.Contains(column) && row[column].AsObject != null;
            if (isRequired || hasValue) property.SetValue(result, ReadValue(row[column], property.PropertyType));
        }
        return result;
    }

    /// <summary>Returns the values of all columns for logs, with the column names as keys. Dates are in Japanese time.</summary>
    public virtual OrderedDictionary<string, object?> ToDictionary()
    {
        var values = new OrderedDictionary<string, object?>();
        foreach (var (column, property) in ColumnsOf(GetType()))
        {
            object? value = property.GetValue(this);
            values[column] = value is DateTime date ? SkUtil.ToYYYYMMDDHHMMSS(date) : value;
        }
        return values;
    }

    static object? ReadValue(SkJsonNode cell, Type type)
    {
        if (type == typeof(int)) return cell.AsInt;
        if (type == typeof(uint)) return cell.AsUint;
        if (type == typeof(bool)) return cell.AsBool;
        if (type == typeof(DateTime)) return cell.AsDateTimeFromString;
        if (type == typeof(List<int>)) return ReadNumbers(cell.AsString!);
        return cell.AsString;
    }

    /// <summary>Reads a comma-separated list of whole numbers. Ignores entries that are not whole numbers.</summary>
    static List<int> ReadNumbers(string text) => [.. text.Split(',').Where(part => int.TryParse(part, out _)).Select(int.Parse)];

    static IEnumerable<(string Column, PropertyInfo Property)> ColumnsOf(Type type) =>
        type.GetProperties().Where(property => property.SetMethod != null).Select(property => (ColumnOf(property), property));

    static string ColumnOf(PropertyInfo property) => property.GetCustomAttribute<KeyAttribute>()?.Name ?? JsonNamingPolicy.SnakeCaseLower.ConvertName(property.Name);
}
