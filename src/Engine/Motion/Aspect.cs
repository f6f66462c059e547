using System.Numerics;

namespace Quorlane.Engine;

/// <summary>One thing about an object that can change little by little, as up to four numbers.</summary>
/// <param name="Channels">Bits for what it changes, so that two changes of one thing know each other. None for changes that stand alone.</param>
sealed record Aspect(int Channels, Func<SceneObject, Vector4> Read, Action<SceneObject, Vector4> Write)
{
    /// <summary>Half-way is no place to be left: whoever stops the change completes it.</summary>
    public bool GoesHome { get; init; }

    /// <summary>For displacements, which do not disturb a change of the same thing but only each other.</summary>
    public int SwingChannels => Channels << 16;

    public static readonly Aspect Position = new(0b111, at => new(at.Position, 0), (at, v) => at.Position = v.AsVector3());
    public static readonly Aspect WorldPosition = new(0b111, at => new(at.WorldPosition, 0), (at, v) => at.WorldPosition = v.AsVector3());

    /// <summary>The two directions of the interface; the depth stays.</summary>
    public static readonly Aspect Place = new(0b011, Position.Read, (at, v) => at.Position = new(v.X, v.Y, at.Position.Z));
    public static readonly Aspect X = Position.Part(0);
    public static readonly Aspect Y = Position.Part(1);

    /// <summary>What a layout calls "at", so that a displaced object still follows its parent's size.</summary>
    public static readonly Aspect Shift = new(0b111, at => at.Rect is { } rect ? new(rect.Anchored, at.Position.Z, 0) : Position!.Read(at), (at, v) =>
    {
        if (at.Rect is not { } rect)
        {
            at.Position = v.AsVector3();
            return;
        }
        if (at.Position.Z != v.Z) at.Position = at.Position with { Z = v.Z };
        rect.Anchored = v.AsVector2();
    });

    public static readonly Aspect Scale = new(1 << 3, at => new(at.Scale, 0), (at, v) => at.Scale = v.AsVector3());
    public static readonly Aspect Turn = new(1 << 4, at => new(at.Angles, 0), (at, v) => at.Angles = v.AsVector3());
    public static readonly Aspect Size = new(1 << 5, at => new(at.NeedRect().Size, 0, 0), (at, v) => at.NeedRect().Size = v.AsVector2());
    public static readonly Aspect Alpha = new(1 << 6, at => new(ReadAlpha(at)), (at, v) => WriteAlpha(at, v.X));

    public static readonly Aspect Color = new(1 << 7, at => (at.Get<Graphic>()?.Color ?? Engine.Color.White).Vector, (at, v) =>
    {
        if (at.Get<Graphic>() is { } graphic) graphic.Color = Engine.Color.FromVector(v);
    });

    public static readonly Aspect Fill = new(1 << 8, at => new(at.Get<Image>()?.Fill ?? 1), (at, v) =>
    {
        if (at.Get<Image>() is { } image) image.Fill = v.X;
    });

    /// <summary>One of the directions of a position.</summary>
    public Aspect Part(int axis) => new(1 << axis, at => new(Read(at)[axis]), (at, v) =>
    {
        var all = Read(at);
        all[axis] = v.X;
        Write(at, all);
    });

    static float ReadAlpha(SceneObject at) => at.Get<AlphaGroup>()?.Alpha ?? at.Get<Graphic>()?.Color.A ?? 1;

    /// <summary>A group fades all below it. Where there is none, the object's own graphic fades alone.</summary>
    static void WriteAlpha(SceneObject at, float alpha)
    {
        if (at.Get<AlphaGroup>() is null && at.Get<Graphic>() is { } graphic) graphic.Color = graphic.Color.WithAlpha(alpha);
        else at.GetOrAdd<AlphaGroup>().Alpha = alpha;
    }
}
