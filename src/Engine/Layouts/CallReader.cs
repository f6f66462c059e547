using System.Reflection;

namespace Quorlane.Engine;

/// <summary>Reads what content files call: "Method", "Method(argument)" or "Component.Method(argument)" of the nearest object at or above that has it.</summary>
static class CallReader
{
    /// <param name="find">Finds what an argument names by its path: an object, or its component of a type.</param>
    /// <exception cref="FormatException">Says what is missing.</exception>
    public static BoundCall Read(string text, SceneObject from, Func<SceneObject, Type, string, object> find)
    {
        string call = text.TrimEnd(')'), argument = "";
        if (call.IndexOf('(') is >= 0 and var open)
        {
            argument = call[(open + 1)..];
            call = call[..open];
        }
        string method = call[(call.IndexOf('.') + 1)..], type = call.Contains('.') ? call[..call.IndexOf('.')] : "";
        for (var at = from; at != null; at = at.Parent)
            foreach (var component in at.Components)
            {
                if (type != "" && component.GetType().Name != type) continue;
                if (FindMethod(component.GetType(), method) is not { } found) continue;
                return new(component, found, argument == "" ? null : ReadArgument(found, argument));
            }
        throw new FormatException($"Nothing at or above \"{from.Name}\" has a method {call} with at most one argument.");

        object? ReadArgument(MethodInfo method, string text)
        {
            if (method.GetParameters() is not [{ ParameterType: var type }]) throw new FormatException($"{method.Name} takes no argument.");
            return LayoutReader.IsSceneThing(type) ? find(from, type, text) : ValueReader.Read(type, text);
        }
    }

    static MethodInfo? FindMethod(Type type, string name) =>
        type.GetMethods(BindingFlags.Instance | BindingFlags.Public).FirstOrDefault(m => m.Name == name && m.GetParameters().Length <= 1);
}
