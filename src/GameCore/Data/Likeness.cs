using System.Collections.Concurrent;
using System.Reflection;

namespace Quorlane.GameCore.Data;

/// <summary>Many records tell parts of the same thing. What they call alike goes from one to the other.</summary>
static class Likeness
{
    static readonly ConcurrentDictionary<(Type, Type), (FieldInfo From, FieldInfo To)[]> pairs = [];

    public static T Copy<T>(object from, T to) where T : class
    {
        foreach (var (source, target) in pairs.GetOrAdd((from.GetType(), typeof(T)), Match))
        {
            object value = source.GetValue(from)!;
            if (value is Array array) Array.Copy(array, (Array)target.GetValue(to)!, Math.Min(array.Length, ((Array)target.GetValue(to)!).Length));
            else target.SetValue(to, target.FieldType == source.FieldType ? value : Convert.ChangeType(value, target.FieldType));
        }
        return to;
    }

    static (FieldInfo, FieldInfo)[] Match((Type From, Type To) types)
    {
        const BindingFlags Fields = BindingFlags.Public | BindingFlags.Instance;
        return [.. from target in types.To.GetFields(Fields)
                   let source = types.From.GetField(target.Name, Fields | BindingFlags.IgnoreCase)
                   where source != null
                   select (source, target)];
    }
}
