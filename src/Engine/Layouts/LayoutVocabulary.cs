using System.Reflection;

namespace Quorlane.Engine;

/// <summary>The words that content files can use: the elements of layouts with their components, and the names of types.</summary>
public static class LayoutVocabulary
{
    static readonly Dictionary<string, Type[]> elements = new()
    {
        ["layout"] = [],
        ["node"] = [],
        ["image"] = [typeof(Image)],
        ["text"] = [typeof(Label)],
        ["button"] = [typeof(Image), typeof(Button)],
        ["toggle"] = [typeof(Image), typeof(Toggle)],
        ["slider"] = [typeof(Image), typeof(Slider)],
        ["input"] = [typeof(Image), typeof(TextInput)],
        ["scroll"] = [typeof(Image), typeof(ClipMask), typeof(ScrollView)],
        ["row"] = [typeof(Stack)],
        ["column"] = [typeof(Stack)],
        ["grid"] = [typeof(Grid)],
        ["canvas"] = [typeof(Canvas)],
    };

    /// <summary>The base classes of all types that content files can use by name.</summary>
    static readonly Type[] kinds = [typeof(Component), typeof(ClipAsset), typeof(TimelineTrack)];
    static readonly Dictionary<string, Type> types = [];

    static LayoutVocabulary() => AddComponents(typeof(Component).Assembly);

    /// <summary>Sets the components that an element such as "button" stands for. This can replace those of existing elements.</summary>
    public static void Define(string element, params Type[] types) => elements[element] = types;

    /// <summary>Makes the components, clips and timeline tracks of an assembly usable in content files.</summary>
    public static void AddComponents(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
            if (type is { IsAbstract: false, IsGenericTypeDefinition: false } && kinds.Any(type.IsAssignableTo))
                types[type.GetCustomAttribute<WordAttribute>(inherit: false)?.Text ?? type.Name] = type;
    }

    public static IReadOnlyList<Type>? FindElement(string name) => elements.GetValueOrDefault(name);
    public static Type? FindComponent(string name) => FindType(name, typeof(Component));
    internal static Type? FindType(string name, Type kind) => types.TryGetValue(name, out var type) && type.IsAssignableTo(kind) ? type : null;
}

/// <summary>Gives a class a shorter name in content files.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class WordAttribute(string text) : Attribute
{
    public string Text => text;
}
