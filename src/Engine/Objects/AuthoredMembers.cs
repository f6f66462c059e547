using System.Reflection;

namespace Quorlane.Engine;

/// <summary>A private member that layouts may fill and copies carry.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>A public member that belongs to the running component alone.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;

/// <summary>The members that make up what somebody authored of a component: layouts fill them, copies carry them, everything else starts anew.</summary>
public sealed class AuthoredMember(string name, Type type, bool isNeeded, Func<object, object?> read, Action<object, object?> write)
{
    static readonly Dictionary<Type, AuthoredMember[]> known = [];

    public string Name { get; } = name;
    public Type Type { get; } = type;

    /// <summary>An object or a component that is declared to be there: whoever authors the component must name it.</summary>
    public bool IsNeeded { get; } = isNeeded;

    public object? Read(object component) => read(component);
    public void Write(object component, object? value) => write(component, value);

    public static IReadOnlyList<AuthoredMember> Of(Type type)
    {
        if (!known.TryGetValue(type, out var members)) known[type] = members = [.. List(type)];
        return members;
    }

    public static AuthoredMember? Find(Type type, string name) =>
        Of(type).FirstOrDefault(m => m.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    static IEnumerable<AuthoredMember> List(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var chain = new Stack<Type>();
        for (var at = type; at != null && at != typeof(object); at = at.BaseType) chain.Push(at);
        var nullability = new NullabilityInfoContext();
        foreach (var at in chain)
        {
            foreach (var field in at.GetFields(own))
                if (!field.IsInitOnly && Counts(field, field.IsPublic))
                    yield return new(field.Name, field.FieldType, IsNeeded(field.FieldType, () => nullability.Create(field)), field.GetValue, field.SetValue);
            foreach (var property in at.GetProperties(own))
                if (property is { SetMethod: { } set, GetMethod: not null } && property.GetIndexParameters().Length == 0
                    && set.GetBaseDefinition() == set && Counts(property, set.IsPublic))
                    yield return new(property.Name, property.PropertyType,
                        IsNeeded(property.PropertyType, () => nullability.Create(property)), property.GetValue, property.SetValue);
        }

        static bool IsNeeded(Type type, Func<NullabilityInfo> declared) => LayoutReader.IsSceneThing(type) && declared().WriteState == NullabilityState.NotNull;
    }

    static bool Counts(MemberInfo member, bool isPublic) =>
        isPublic ? !member.IsDefined(typeof(NotAuthoredAttribute)) : member.IsDefined(typeof(AuthoredAttribute));
}
