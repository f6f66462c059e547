using System.Collections;

namespace Quorlane.Engine;

/// <summary>Copies a tree of objects. References inside the tree point into the copy; those to anything else stay.</summary>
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

/// <summary>A value in a component's member that holds references of its own.</summary>
public interface ICarried
{
    object Copy(Func<object?, object?> carry);
}
