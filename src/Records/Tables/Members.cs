using System.Collections.Concurrent;
using System.Reflection;

namespace Quorlane.Records;

/// <summary>Finds members of enumerations by the words in tables. For example, both "half" and "speed-half" find SPEED_HALF.</summary>
public static class Members
{
    static readonly ConcurrentDictionary<Type, Dictionary<string, object>> known = [];

    public static object? Find(Type enumeration, string word) => known.GetOrAdd(enumeration, Read).GetValueOrDefault(WithoutSeparators(word));

    static Dictionary<string, object> Read(Type enumeration)
    {
        var members = new Dictionary<string, object>(StringComparer.OrdinalIgnoreCase);
        var fields = enumeration.GetFields(BindingFlags.Public | BindingFlags.Static);
        // Add all full names first, because they take precedence over the short names below.
        foreach (var field in fields) members.TryAdd(WithoutSeparators(field.Name), field.GetValue(null)!);
        // The short name leaves out the name of the enumeration: "half" for SPEED_HALF in Speed.
        string prefix = WithoutSeparators(enumeration.Name);
        foreach (var field in fields)
        {
            string fullName = WithoutSeparators(field.Name);
            object member = field.GetValue(null)!;
            bool hasShortName = fullName.Length > prefix.Length && fullName.StartsWith(prefix, StringComparison.OrdinalIgnoreCase);
            if (hasShortName) members.TryAdd(fullName[prefix.Length..], member);
            string[] otherNames = field.GetCustomAttribute<AlsoAttribute>()?.Words ?? [];
            foreach (string otherName in otherNames) members[WithoutSeparators(otherName)] = member;
        }
        return members;
    }

    static string WithoutSeparators(string word) => word.Replace("_", "").Replace("-", "");
}
