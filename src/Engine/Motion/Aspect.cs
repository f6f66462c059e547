using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A property of an object that can change gradually, such as its position. Its value has up to four numbers.</summary>
/// <param name="Channels">Bit flags for what the property changes, such as x and y. A new tween stops earlier tweens that share a flag with it.</param>
sealed record Aspect(int Channels, Func<SceneObject, Vector4> Read, Action<SceneObject, Vector4> Write)
{
    /// <summary>Whether the property must not stay half-way. If its tween is stopped, it gets its final value.</summary>
    public bool MustFinish { get; init; }

    /// <summary>The channels for temporary displacements, such as a shake. They are separate, so that a shake does not stop other tweens.</summary>
    public int SwingChannels => Channels << 16;

    public static readonly Aspect Position = new(0b111, at => new(at.Position, 0), (at, v) => at.Position = v.AsVector3());
    public static readonly Aspect WorldPosition = new(0b111, at => new(at.WorldPosition, 0), (at, v) => at.WorldPosition = v.AsVector3());

    /// <summary>The position on the interface. The depth (z) does not change.</summary>
    public static readonly Aspect Place = new(0b011, Position.Read, (at, v) => at.Position = new(v.X, v.Y, at.Position.Z));
    public static readonly Aspect X = Position.Part(0);
    public static readonly Aspect Y = Position.Part(1);

    /// <summary>The position relative to the anchors, which layouts call "at". It stays the same when the parent changes its size.</summary>
    public static readonly Aspect Shift = new(0b111, at => at.Rect is { } rect ? new(rect.AnchoredPosition, at.Position.Z, 0) : Position!.Read(at), (at, v) =>
    {
        if (at.Rect is not { } rect)
        {
            at.Position = v.AsVector3();
            return;
        }
        if (at.Position.Z != v.Z) at.Position = at.Position with { Z = v.Z };
        rect.AnchoredPosition = v.AsVector2();
    });

    public static readonly Aspect Scale = new(1 << 3, at => new(at.Scale, 0), (at, v) => at.Scale = v.AsVector3());
    public static readonly Aspect Turn = new(1 << 4, at => new(at.Angles, 0), (at, v) => at.Angles = v.AsVector3());
    public static readonly Aspect Size = new(1 << 5, at => new(at.GetOrAddRect().Size, 0, 0), (at, v) => at.GetOrAddRect().Size = v.AsVector2());
    public static readonly Aspect Alpha = new(1 << 6, at => new(ReadAlpha(at)), (at, v) => WriteAlpha(at, v.X));

    public static readonly Aspect Color = new(1 << 7, at => (at.Get<Graphic>()?.Color ?? Engine.Color.White).Vector, (at, v) =>
    {
        if (at.Get<Graphic>() is { } graphic) graphic.Color = Engine.Color.FromVector(v);
    });

    public static readonly Aspect Fill = new(1 << 8, at => new(at.Get<Image>()?.Fill ?? 1), (at, v) =>
    {
        if (at.Get<Image>() is { } image) image.Fill = v.X;
    });

    /// <summary>Returns a property that contains only one axis of this position: 0 for x, 1 for y, 2 for z.</summary>
    public Aspect Part(int axis) => new(1 << axis, at => new(Read(at)[axis]), (at, v) =>
    {
        var position = Read(at);
        position[axis] = v.X;
        Write(at, position);
    });

    static float ReadAlpha(SceneObject target) => target.Get<AlphaGroup>()?.Alpha ?? target.Get<Graphic>()?.Color.A ?? 1;

    /// <summary>Sets the opacity of the object and its children. For a graphic without an AlphaGroup, only the graphic fades.</summary>
    static void WriteAlpha(SceneObject target, float alpha)
    {
        if (target.Get<AlphaGroup>() is null && target.Get<Graphic>() is { } graphic) graphic.Color = graphic.Color.WithAlpha(alpha);
        else target.GetOrAdd<AlphaGroup>().Alpha = alpha;
    }
}
