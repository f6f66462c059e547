using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A property that motion files can change, such as "x" or "alpha".</summary>
/// <param name="parse">Converts a value from the text of the motion file.</param>
/// <param name="open">Gives access to the property on an object; returns null if the object does not have it.</param>
sealed class MotionProperty(Func<string, Vector4> parse, Func<SceneObject, MotionChannel?> open)
{
    static readonly Dictionary<string, MotionProperty> all = new()
    {
        // The values from "x" to "scale" are relative to the values in the layout. So one motion can be used with many layouts.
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

    /// <summary>Returns the property with this name; null if there is none.</summary>
    public static MotionProperty? Find(string name) => name switch
    {
        // Create a new MotionProperty on each call for "active" and "sprite". It contains a list with the values of one track.
        "active" => Stepped<bool>((part, value) => part.Active = value),
        "sprite" => Stepped<Sprite>((part, value) => { if (part.Get<Image>() is { } image) image.Sprite = value; }),
        _ => all.GetValueOrDefault(name) ?? (name.Split('.') is [var component, var member] ? MemberOf(component, member) : null),
    };

    public Vector4 Read(string text) => parse(text);

    /// <summary>Returns access to the property on a part of an object; null if the part does not have it.</summary>
    public MotionChannel? Open(SceneObject part) => open(part);

    /// <summary>Returns the property for a component's member, such as "Camera.FieldOfView". Null if no such member exists, or if it has no numbers.</summary>
    static MotionProperty? MemberOf(string component, string name)
    {
        var type = LayoutVocabulary.FindComponent(component);
        if (type == null) return null;
        var member = AuthoredMember.Find(type, name);
        if (member == null) return null;
        // Motions can only change values that consist of one to four numbers. Return null for members of other types, such as texts.
        if (!converters.TryGetValue(member.Type, out var converter)) return null;
        return new MotionProperty(parse: ParseValue, open: OpenMember);

        Vector4 ParseValue(string text) => converter.ToNumbers(ValueReader.Read(member.Type, text)!);

        // Gives access to the member on one object. Returns null if the object lacks the component, such as the Camera.
        MotionChannel? OpenMember(SceneObject part)
        {
            var owner = part.Components.FirstOrDefault(type.IsInstanceOfType);
            if (owner == null) return null;
            return new(part, Read: () => converter.ToNumbers(member.Read(owner)!), Write: numbers => member.Write(owner, converter.FromNumbers(numbers)));
        }
    }

    /// <summary>Functions that convert the value of a member into four numbers and back, by the type of the member.</summary>
    static readonly Dictionary<Type, (Func<object, Vector4> ToNumbers, Func<Vector4, object> FromNumbers)> converters = new()
    {
        [typeof(float)] = (value => new((float)value), numbers => numbers.X),
        [typeof(Vector2)] = (value => new((Vector2)value, 0, 0), numbers => numbers.AsVector2()),
        [typeof(Vector3)] = (value => new((Vector3)value, 0), numbers => numbers.AsVector3()),
        [typeof(Color)] = (value => ((Color)value).Vector, numbers => Color.FromVector(numbers)),
    };

    /// <summary>Returns a property whose values in a motion are relative to the value in the layout.</summary>
    static MotionProperty Displaced(Aspect aspect, Func<string, Vector4> parse) => new(parse, part =>
    {
        var displacement = new Displacement(part, aspect, isShare: aspect == Aspect.Scale);
        return new(part, () => displacement.By, displacement.Set);
    });

    /// <summary>Gives access to a property that gets the values of the motion as they are, not relative to the layout.</summary>
    static MotionChannel Plain(SceneObject part, Aspect aspect) => new(part, () => aspect.Read(part), value => aspect.Write(part, value));

    /// <summary>Returns a property whose values are not numbers, such as pictures. Each stays until the next one is reached.</summary>
    static MotionProperty Stepped<T>(Action<SceneObject, T> write)
    {
        // Curves only contain numbers, so this list stores the values, and the curve contains their indexes.
        var values = new List<T>();
        // Stands for "no value" while the curve has not reached its first key. The property is not changed then.
        const int NoValue = -1;
        return new MotionProperty(parse: ParseAndStore, open: CreateChannel);

        // Adds a value from the motion file to the list. Returns the index of the value in the form of a vector, because curves only contain vectors.
        Vector4 ParseAndStore(string text)
        {
            values.Add((T)ValueReader.Read(typeof(T), text)!);
            int index = values.Count - 1;
            return new Vector4(index);
        }

        // Gives access to the property on one object. Read returns the value from before the first key, which is always NoValue here.
        MotionChannel CreateChannel(SceneObject part) =>
            new MotionChannel(part, Read: () => new Vector4(NoValue), Write: vector => WriteValue(part, index: vector.X));

        void WriteValue(SceneObject part, float index)
        {
            if (index >= 0) write(part, values[(int)index]);
        }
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

/// <summary>Access to one property of a part that is in motion.</summary>
sealed record MotionChannel(SceneObject Part, Func<Vector4> Read, Action<Vector4> Write);
