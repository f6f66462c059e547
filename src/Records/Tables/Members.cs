using System.Collections.Concurrent;
using System.Reflection;

namespace Quorlane.Records;

/// <summary>
/// Finds members of enumerations by the words in tables. Upper and lower case, "-" and "_" make no difference, and the name of the enumeration can be left
/// out. So "half" is SPEED_HALF.
/// </summary>
public static class Members
{
    static readonly ConcurrentDictionary<Type, Dictionary<string, object>> known = [];

    public static object? Find(Type enumeration, string word) => known.GetOrAdd(enumeration, Read).GetValueOrDefault(Plain(word));

    static Dictionary<string, object> Read(Type enumeration)
    {
        var members = new Dictionary<string, object>(StringComparer.OrdinalIgnoreCase);
        var fields = enumeration.GetFields(BindingFlags.Public | BindingFlags.Static);
        // Add all full names first, because they take precedence over the short names below.
        foreach (var field in fields) members.TryAdd(Plain(field.Name), field.GetValue(null)!);
        // A short name lacks the name of the enumeration, which is the beginning of many full names.
        string prefix = Plain(enumeration.Name);
        foreach (var field in fields)
        {
            string name = Plain(field.Name);
            object member = field.GetValue(null)!;
            bool hasPrefix = name.Length > enumeration.Name.Length && name.StartsWith(prefix, StringComparison.OrdinalIgnoreCase);
            if (hasPrefix) members.TryAdd(name[prefix.Length..], member);
            string[] otherNames = field.GetCustomAttribute<AlsoAttribute>()?.Words ?? [];
            foreach (string otherName in otherNames) members[Plain(otherName)] = member;
        }
        return members;
    }

    static string Plain(string word) => word.Replace("_", "").Replace("-", "");
}
