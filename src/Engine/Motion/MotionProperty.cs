using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A word that motion files use for something that changes, with how its values are written and shown.</summary>
sealed class MotionProperty(Func<string, Vector4> read, Func<SceneObject, MotionChannel?> open)
{
    static readonly Dictionary<string, MotionProperty> all = new()
    {
        // These count from where the layout has put the part, so that one motion serves many layouts.
        ["x"] = Displaced(Aspect.Shift.Part(0), Number),
        ["y"] = Displaced(Aspect.Shift.Part(1), Number),
        ["z"] = Displaced(Aspect.Shift.Part(2), Number),
        ["turn"] = Displaced(Aspect.Turn, ReadTurn),
        ["scale"] = Displaced(Aspect.Scale, text => ReadScale(text) - Vector4.One),

        ["alpha"] = new(Number, part =>
        {
            part.GetOrAdd<AlphaGroup>();
            return Plain(part, Aspect.Alpha);
        }),
        ["color"] = new(text => ((Color)ValueReader.Read(typeof(Color), text)!).Vector, part => Plain(part, Aspect.Color)),
        ["fill"] = new(Number, part => Plain(part, Aspect.Fill)),
        ["size"] = new(text => new(new Vector2(ValueReader.Numbers(text, 2)), 0, 0), part => Plain(part, Aspect.Size)),
    };

    /// <summary>None when there is no such word. Words whose values are no numbers come anew for each track, since they keep their values.</summary>
    public static MotionProperty? Find(string name) => name switch
    {
        "active" => Stepped<bool>((part, value) => part.Active = value),
        "sprite" => Stepped<Sprite>((part, value) => { if (part.Get<Image>() is { } image) image.Sprite = value; }),
        _ => all.GetValueOrDefault(name) ?? (name.Split('.') is [var component, var member] ? MemberOf(component, member) : null),
    };

    public Vector4 Read(string text) => read(text);

    /// <summary>None when the part lacks what should change.</summary>
    public MotionChannel? Open(SceneObject part) => open(part);

    /// <summary>Anything of a component that is made of numbers: "Camera.FieldOfView".</summary>
    static MotionProperty? MemberOf(string component, string name)
    {
        if (LayoutVocabulary.FindComponent(component) is not { } type || AuthoredMember.Find(type, name) is not { } member
            || !numeric.TryGetValue(member.Type, out var numbers)) return null;
        return new(text => numbers.Of(ValueReader.Read(member.Type, text)!), part => part.Components.FirstOrDefault(type.IsInstanceOfType) is { } owner
            ? new(part, () => numbers.Of(member.Read(owner)!), value => member.Write(owner, numbers.To(value))) : null);
    }

    static readonly Dictionary<Type, (Func<object, Vector4> Of, Func<Vector4, object> To)> numeric = new()
    {
        [typeof(float)] = (value => new((float)value), numbers => numbers.X),
        [typeof(Vector2)] = (value => new((Vector2)value, 0, 0), numbers => numbers.AsVector2()),
        [typeof(Vector3)] = (value => new((Vector3)value, 0), numbers => numbers.AsVector3()),
        [typeof(Color)] = (value => ((Color)value).Vector, numbers => Color.FromVector(numbers)),
    };

    static MotionProperty Displaced(Aspect aspect, Func<string, Vector4> read) => new(read, part =>
    {
        var displacement = new Displacement(part, aspect, isShare: aspect == Aspect.Scale);
        return new(part, () => displacement.By, displacement.Set);
    });

    static MotionChannel Plain(SceneObject part, Aspect aspect) => new(part, () => aspect.Read(part), value => aspect.Write(part, value));

    /// <summary>The keys hold the numbers of the values, which grow from key to key: each value stays until the next number is reached.</summary>
    static MotionProperty Stepped<T>(Action<SceneObject, T> write)
    {
        var values = new List<T>();
        return new(text =>
        {
            values.Add((T)ValueReader.Read(typeof(T), text)!);
            return new(values.Count - 1);
        }, part => new(part, () => new(-1), value =>
        {
            if (value.X >= 0) write(part, values[(int)value.X]);
        }));
    }

    static Vector4 Number(string text) => new(ValueReader.Numbers(text, 1)[0]);

    static Vector4 ReadTurn(string text) => ValueReader.Numbers(text) is [var degrees] ? new(0, 0, degrees, 0) : Vector(ValueReader.Numbers(text, 3));

    static Vector4 ReadScale(string text) => ValueReader.Numbers(text) switch
    {
        [var all] => new(all),
        [var x, var y] => new(x, y, 1, 1),
        _ => Vector(ValueReader.Numbers(text, 3)),
    };

    static Vector4 Vector(float[] numbers) => new(numbers[0], numbers[1], numbers[2], 1);
}

/// <summary>One property of a living part while it is in motion.</summary>
sealed record MotionChannel(SceneObject Part, Func<Vector4> Read, Action<Vector4> Write);
