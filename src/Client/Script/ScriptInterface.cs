using System.Numerics;
using System.Reflection;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script;

/// <summary>
/// What scripts can speak of. A new class "ScriptBind_..." is there for them at once, and so is a new type among the values. A singleton "ScriptFunc_..."
/// that works for them begins and ends with the scripts.
/// </summary>
static class ScriptInterface
{
    static readonly Type[] all = typeof(ScriptInterface).Assembly.GetTypes();

    public static IEnumerable<Type> Types { get; } =
    [
        typeof(Vector2), typeof(Color),
        .. all.Where(type => type is { IsPublic: true, IsAbstract: false } && (type.Name.StartsWith("ScriptBind_") || type.Namespace == typeof(TimeSec).Namespace)),
    ];

    static readonly Type[] workers =
        [.. all.Where(type => type.Name.StartsWith("ScriptFunc_") && type.BaseType is { IsGenericType: true } made && made.GetGenericTypeDefinition() == typeof(Singleton<>))];

    public static void CreateWorkers() => CallEach(nameof(ScenarioActorDatabase.CreateInstance));
    public static void DeleteWorkers() => CallEach(nameof(ScenarioActorDatabase.DeleteInstance));

    static void CallEach(string method)
    {
        foreach (var worker in workers) worker.BaseType!.GetMethod(method, BindingFlags.Public | BindingFlags.Static)!.Invoke(null, null);
    }
}
