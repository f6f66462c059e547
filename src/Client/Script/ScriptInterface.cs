/*
 * Picks types of this assembly by name, namespace and base class, so a new matching type needs no
 * registration; ScenarioScriptManager offers them to Lua, and creates and deletes the workers.
 */
using System.Numerics;
using System.Reflection;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script;

/// <summary>Finds the types that scripts can use, and creates the singletons ("ScriptFunc_") that do the work for them.</summary>
static class ScriptInterface
{
    /// <summary>
    /// Must stay above the two initializers that read it, because static initializers run in
    /// textual order.
    /// </summary>
    static readonly Type[] clientTypes = typeof(ScriptInterface).Assembly.GetTypes();
    static readonly Type[] workers = [.. clientTypes.Where(type => type.Name.StartsWith("ScriptFunc_") && IsSingleton(type))];

    public static IEnumerable<Type> Types { get; } = [typeof(Vector2), typeof(Color), .. clientTypes.Where(IsForScripts)];

    static bool IsForScripts(Type type)
    {
        // Also drops static classes, which count as abstract, and nested types, for which IsPublic
        // is false.
        if (!type.IsPublic || type.IsAbstract) return false;
        return type.Name.StartsWith("ScriptBind_") || type.Namespace == typeof(TimeSec).Namespace;
    }

    static bool IsSingleton(Type type) => type.BaseType is { IsGenericType: true } baseType && baseType.GetGenericTypeDefinition() == typeof(Singleton<>);

    public static void CreateWorkers() => CallEach(nameof(ScenarioActorDatabase.CreateInstance));
    public static void DeleteWorkers() => CallEach(nameof(ScenarioActorDatabase.DeleteInstance));

    static void CallEach(string method)
    {
        // Looks in the base type, because GetMethod without FlattenHierarchy does not find
        // inherited static methods.
        foreach (var worker in workers) worker.BaseType!.GetMethod(method, BindingFlags.Public | BindingFlags.Static)!.Invoke(null, null);
    }
}
