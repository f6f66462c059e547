using System.Collections;

namespace Quorlane.Engine;

/// <summary>Copies an object with all objects below it. References within the tree lead to the copies.</summary>
sealed class TreeCopy
{
    readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);

    public static SceneObject Of(SceneObject source, params Type[] replacementTypes)
    {
        var copy = new TreeCopy();
        var root = copy.CreateCopy(source, isSourceInScene: source.Scene != null, replacementTypes);
        copy.FillMembers();
        return root;
    }

    /// <summary>Creates the copies of an object, its components and its children. Their members are filled later.</summary>
    /// <param name="isSourceInScene">Whether the source is in a scene. Otherwise, it is a template.</param>
    /// <param name="replacementTypes">Component types that replace their base classes in the copied object.</param>
    SceneObject CreateCopy(SceneObject source, bool isSourceInScene, Type[] replacementTypes)
    {
        var copy = SceneObject.Template(source.Name);
        copies[source] = copy;
        // Set the origin, which is always an object of a template. A source in a scene is itself a copy, so take over its origin.
        copy.Origin = isSourceInScene ? source.Origin : source;
        copy.CopyTransformOf(source);
        foreach (var component in source.Components)
        {
            var componentCopy = (Component)Activator.CreateInstance(TypeInCopy(component.GetType(), replacementTypes))!;
            copies[component] = componentCopy;
            copy.Add(componentCopy);
        }
        foreach (var child in source.Children)
            if (child.IsAlive) CreateCopy(child, isSourceInScene, replacementTypes: []).SetParent(copy, keepWorld: false);
        copy.Active = source.Active;
        return copy;
    }

    /// <summary>Returns the type that a component gets in the copy: the replacement that derives from its type, or else the same type.</summary>
    static Type TypeInCopy(Type type, Type[] replacementTypes)
    {
        foreach (var replacement in replacementTypes)
            if (replacement.IsSubclassOf(type)) return replacement;
        return type;
    }

    void FillMembers()
    {
        foreach (var (source, copy) in copies)
            if (source is Component)
                foreach (var member in AuthoredMember.Of(source.GetType()))
                    member.Write(copy, CopyValue(member.Read(source)));
    }

    object? CopyValue(object? value) => value switch
    {
        null or string => value,
        SceneObject or Component => copies.GetValueOrDefault(value, value),
        ICopiedValue copied => copied.Copy(CopyValue),
        Array array => CopyArray(array),
        IList { IsFixedSize: false } list => CopyList(list),
        _ => value,
    };

    Array CopyArray(Array source)
    {
        var copy = (Array)source.Clone();
        if (!source.GetType().GetElementType()!.IsPrimitive)
            for (int i = 0; i < copy.Length; i++) copy.SetValue(CopyValue(source.GetValue(i)), i);
        return copy;
    }

    IList CopyList(IList source)
    {
        var copy = (IList)Activator.CreateInstance(source.GetType())!;
        foreach (var item in source) copy.Add(CopyValue(item));
        return copy;
    }
}

/// <summary>A value that contains references to objects or components, and has to replace them when it is copied.</summary>
public interface ICopiedValue
{
    /// <summary>Returns a copy of this value.</summary>
    /// <param name="copyReference">Takes an object or component to which this value refers, and returns its copy for the new value.</param>
    object Copy(Func<object?, object?> copyReference);
}
