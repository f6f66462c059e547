using System.Reflection;

namespace Quorlane.Engine;

/// <summary>The words that content files may use: element names with the components they stand for, and types by name.</summary>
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

    /// <summary>What content may name by its class.</summary>
    static readonly Type[] kinds = [typeof(Component), typeof(ClipAsset), typeof(TimelineTrack)];
    static readonly Dictionary<string, Type> types = [];

    static LayoutVocabulary() => AddComponents(typeof(Component).Assembly);

    /// <summary>Lets a game put controls of its own behind an element, or add elements.</summary>
    public static void Define(string element, params Type[] types) => elements[element] = types;

    /// <summary>Makes an assembly's components, and its clips and tracks for timelines, known by their class names or their <see cref="WordAttribute"/>.</summary>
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

/// <summary>What content calls a class whose own name would be too long to write.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class WordAttribute(string text) : Attribute
{
    public string Text => text;
}
