using System.Collections;

namespace Quorlane.Engine;

/// <summary>
/// Copies an object with all objects below it. If a component refers to another object or component of the tree, its copy refers to the copy of that
/// one. References to anything else stay the same.
/// </summary>
sealed class TreeCopy
{
    readonly Dictionary<object, object> twins = new(ReferenceEqualityComparer.Instance);

    public static SceneObject Of(SceneObject source, params Type[] kinds)
    {
        var copy = new TreeCopy();
        var root = copy.Shape(source, source.Scene != null, kinds);
        copy.Fill();
        return root;
    }

    /// <summary>Creates the copies of an object, its components and its children. Their members are filled later, when all copies exist.</summary>
    /// <param name="isLive">Whether the source is in a scene, and not a template.</param>
    /// <param name="kinds">Component types that replace their base classes in the copied object.</param>
    SceneObject Shape(SceneObject source, bool isLive, Type[] kinds)
    {
        var twin = SceneObject.Template(source.Name);
        twins[source] = twin;
        twin.Origin = isLive ? source.Origin : source;
        twin.TakePlaceOf(source);
        foreach (var component in source.Components)
        {
            var other = (Component)Activator.CreateInstance(KindOf(component.GetType(), kinds))!;
            twins[component] = other;
            twin.Add(other);
        }
        foreach (var child in source.Children)
            if (child.IsAlive) Shape(child, isLive, []).SetParent(twin, keepWorld: false);
        twin.Active = source.Active;
        return twin;
    }

    /// <summary>Returns the type that replaces a component's type in the copy. This is the same type, if none of the given ones derives from it.</summary>
    static Type KindOf(Type type, Type[] kinds)
    {
        foreach (var kind in kinds)
            if (kind.IsSubclassOf(type)) return kind;
        return type;
    }

    void Fill()
    {
        foreach (var (source, twin) in twins)
            if (source is Component)
                foreach (var member in AuthoredMember.Of(source.GetType()))
                    member.Write(twin, Carry(member.Read(source)));
    }

    object? Carry(object? value) => value switch
    {
        null or string => value,
        SceneObject or Component => twins.GetValueOrDefault(value, value),
        ICarried carried => carried.Copy(Carry),
        Array array => CarryArray(array),
        IList { IsFixedSize: false } list => CarryList(list),
        _ => value,
    };

    Array CarryArray(Array source)
    {
        var copy = (Array)source.Clone();
        if (!source.GetType().GetElementType()!.IsPrimitive)
            for (int i = 0; i < copy.Length; i++) copy.SetValue(Carry(source.GetValue(i)), i);
        return copy;
    }

    IList CarryList(IList source)
    {
        var copy = (IList)Activator.CreateInstance(source.GetType())!;
        foreach (var item in source) copy.Add(Carry(item));
        return copy;
    }
}

/// <summary>A value that contains references to objects or components, and has to replace them when it is copied.</summary>
public interface ICarried
{
    /// <summary>Returns a copy of this value.</summary>
    /// <param name="carry">Returns what a reference becomes in the copy. The value must call this function for each reference that it holds.</param>
    object Copy(Func<object?, object?> carry);
}
