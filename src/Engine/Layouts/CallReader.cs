using System.Reflection;

namespace Quorlane.Engine;

/// <summary>
/// Reads the calls that content files contain, such as "Method", "Method(argument)" or "Component.Method(argument)". The call goes to the nearest
/// component that has this method, on the given object or on one above it.
/// </summary>
static class CallReader
{
    /// <param name="find">
    /// Called if the argument of the call is the path of an object, such as "../Button". Returns this object, or its component if the method expects one.
    /// </param>
    /// <exception cref="FormatException">There is no such method, or the argument does not fit. The message tells what is wrong.</exception>
    public static BoundCall Read(string text, SceneObject from, Func<SceneObject, Type, string, object> find)
    {
        // The text can be "Method", "Method(argument)" or "Component.Method(argument)".
        string call = text.TrimEnd(')');
        string argument = "";
        int bracket = call.IndexOf('(');
        if (bracket >= 0)
        {
            argument = call[(bracket + 1)..];
            call = call[..bracket];
        }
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

    static MethodInfo? FindMethod(Type type, string name) =>
        type.GetMethods(BindingFlags.Instance | BindingFlags.Public).FirstOrDefault(m => m.Name == name && m.GetParameters().Length <= 1);
}
