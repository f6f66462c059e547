using System.Reflection;

namespace Quorlane.Engine;

/// <summary>Marks a private or protected member that layouts can set, and that is copied with its component.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Marks a public member that layouts cannot set, and that is not copied with its component.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;

/// <summary>A field or property that layouts can set, such as the text of a label. Copies of a component take over its value.</summary>
public sealed class AuthoredMember(string name, Type type, bool isNeeded, Func<object, object?> read, Action<object, object?> write)
{
    static readonly Dictionary<Type, AuthoredMember[]> membersByType = [];

    public string Name { get; } = name;
    public Type Type { get; } = type;

    /// <summary>Whether a layout must set this member. This is the case for objects and components that are not declared as nullable.</summary>
    public bool IsNeeded { get; } = isNeeded;

    public object? Read(object component) => read(component);
    public void Write(object component, object? value) => write(component, value);

    /// <summary>Returns all members of a type that content files can set. Members of base classes come first.</summary>
    public static IReadOnlyList<AuthoredMember> Of(Type type)
    {
        if (membersByType.TryGetValue(type, out var members)) return members;
        members = [.. List(type)];
        membersByType[type] = members;
        return members;
    }

    /// <summary>Returns the member of that name; null if there is none. Upper and lower case do not matter.</summary>
    public static AuthoredMember? Find(Type type, string name) =>
        Of(type).FirstOrDefault(m => m.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    static IEnumerable<AuthoredMember> List(Type type)
    {
        // The stack returns the base classes first.
        var typeAndBases = new Stack<Type>();
        for (var next = type; next != null && next != typeof(object); next = next.BaseType) typeAndBases.Push(next);
        var nullability = new NullabilityInfoContext();
        return typeAndBases.SelectMany(current => FieldsOf(current, nullability).Concat(PropertiesOf(current, nullability)));
    }

    static IEnumerable<AuthoredMember> FieldsOf(Type type, NullabilityInfoContext nullability)
    {
        foreach (var field in type.GetFields(DeclaredHere))
        {
            // Layouts can set public fields unless an attribute forbids it, and other fields if an attribute allows it.
            if (field.IsInitOnly || !CanLayoutsSet(field, field.IsPublic)) continue;
            bool isNeeded = MustBeSet(field.FieldType, () => nullability.Create(field));
            yield return new(field.Name, field.FieldType, isNeeded, field.GetValue, field.SetValue);
        }
    }

    static IEnumerable<AuthoredMember> PropertiesOf(Type type, NullabilityInfoContext nullability)
    {
        foreach (var property in type.GetProperties(DeclaredHere))
        {
            bool isIndexer = property.GetIndexParameters().Length > 0;
            if (property.SetMethod is not { } setter || property.GetMethod == null || isIndexer) continue;
            // Overridden properties are already in the list, with their base class.
            bool isOverride = setter.GetBaseDefinition() != setter;
            // Layouts can set properties with a public setter unless an attribute forbids it, and others if an attribute allows it.
            if (isOverride || !CanLayoutsSet(property, setter.IsPublic)) continue;
            bool isNeeded = MustBeSet(property.PropertyType, () => nullability.Create(property));
            yield return new(property.Name, property.PropertyType, isNeeded, property.GetValue, property.SetValue);
        }
    }

    const BindingFlags DeclaredHere = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Returns whether a member holds an object or a component and is not declared as nullable.</summary>
    static bool MustBeSet(Type type, Func<NullabilityInfo> declared) => LayoutReader.IsSceneThing(type) && declared().WriteState == NullabilityState.NotNull;

    static bool CanLayoutsSet(MemberInfo member, bool isPublic) =>
        isPublic ? !member.IsDefined(typeof(NotAuthoredAttribute)) : member.IsDefined(typeof(AuthoredAttribute));
}
