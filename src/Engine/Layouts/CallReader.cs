using System.Reflection;

namespace Quorlane.Engine;

/// <summary>Reads method calls in content files, such as "OnTab(2)". Finds the nearest component with this method, on the object or above.</summary>
static class CallReader
{
    /// <param name="find">Finds the object at a path such as "../Button", or its component if the method expects one.</param>
    /// <exception cref="FormatException">There is no such method, or the argument does not fit.</exception>
    public static BoundCall Read(string text, SceneObject from, Func<SceneObject, Type, string, object> find)
    {
        // The text can be "Method", "Method(argument)" or "Component.Method(argument)".
        var (call, argument) = SplitArgument(text);
        int dot = call.IndexOf('.');
        string method = call[(dot + 1)..];
        string type = dot < 0 ? "" : call[..dot];
        for (var current = from; current != null; current = current.Parent)
            foreach (var component in current.Components)
            {
                if (type != "" && component.GetType().Name != type) continue;
                if (FindMethod(component.GetType(), method) is not { } found) continue;
                return new(component, found, argument == "" ? null : ReadArgument(found, argument));
            }
        throw new FormatException($"Nothing at or above \"{from.Name}\" has a method {call} with at most one argument.");

        object? ReadArgument(MethodInfo method, string text)
        {
            var parameters = method.GetParameters();
            if (parameters.Length != 1) throw new FormatException($"{method.Name} takes no argument.");
            var parameterType = parameters[0].ParameterType;
            return LayoutReader.IsSceneThing(parameterType) ? find(from, parameterType, text) : ValueReader.Read(parameterType, text);
        }
    }

    static (string Call, string Argument) SplitArgument(string text)
    {
        string call = text.TrimEnd(')');
        int bracket = call.IndexOf('(');
        return bracket < 0 ? (call, "") : (call[..bracket], call[(bracket + 1)..]);
    }

    static MethodInfo? FindMethod(Type type, string name) =>
        type.GetMethods(BindingFlags.Instance | BindingFlags.Public).FirstOrDefault(m => m.Name == name && m.GetParameters().Length <= 1);
}
