using System.Numerics;

namespace Quorlane.Engine;

public enum FillWay { None, FromLeft, FromRight, FromBottom, FromTop, Round }

/// <summary>A picture: stretched, with fixed edges where the sprite has a border, and if wished filled only in part.</summary>
public class Image : Graphic
{
    Sprite? sprite, stateSprite;
    Promise<Sprite?>? coming;
    float fill = 1;
    FillWay fillWay;
    bool keepAspect;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value && coming == null) return;
            sprite = value;
            coming = null;
            MarkDirty();
        }
    }

    /// <summary>Stands in for the sprite while the control that owns the picture is pressed or disabled.</summary>
    [NotAuthored]
    public Sprite? StateSprite
    {
        get => stateSprite;
        set { if (stateSprite != value) { stateSprite = value; MarkDirty(); } }
    }

    public FillWay FillWay
    {
        get => fillWay;
        set { fillWay = value; MarkDirty(); }
    }

    /// <summary>How much of the picture shows, from 0 to 1. One with fixed edges keeps them and becomes shorter, others are cut.</summary>
    public float Fill
    {
        get => fill;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (fill != value) { fill = value; MarkDirty(); }
        }
    }

    /// <summary>Fits the picture into the rectangle without distorting it.</summary>
    public bool KeepAspect
    {
        get => keepAspect;
        set { keepAspect = value; MarkDirty(); }
    }

    Sprite? ShownSprite => stateSprite ?? sprite;

    public override Texture Texture => ShownSprite?.Texture ?? Texture.White;
    public override Vector2 Measure(float width) => sprite?.Size ?? Vector2.Zero;

    /// <summary>Shows a picture as soon as it has loaded. Until then, and when there is none, nothing is drawn, where an image without a picture is a plain sheet.</summary>
    /// <returns>The same promise. Whoever goes on with it finds the picture shown.</returns>
    public Promise<Sprite?> Show(Promise<Sprite?> picture)
    {
        sprite = null;
        coming = picture;
        MarkDirty();
        picture.Done(loaded =>
        {
            // Another one may be wanted by now.
            if (IsAlive && coming == picture && loaded != null) Sprite = loaded;
        });
        return picture;
    }

    /// <summary>Gives the rectangle the picture's own size.</summary>
    public void SetNativeSize()
    {
        if (sprite != null) Rect.Size = sprite.Size;
    }

    protected override void Populate(UiMesh mesh)
    {
        var shown = ShownSprite;
        if (shown == null && coming != null) return;
        var (min, max) = (Rect.Min, Rect.Min + Rect.Size);
        if (keepAspect && shown != null) (min, max) = Fit(min, max, shown.Size);
        if (shown is { Overhang.IsEmpty: false }) (min, max) = AddOverhang(min, max, shown);
        var (from, to) = shown?.Uv ?? (Vector2.Zero, Vector2.One);
        uint color = ShownColor.Packed;
        if (fillWay == FillWay.Round) RoundFill.Add(mesh, min, max, from, to, fill, color);
        else if (fill > 0 || fillWay == FillWay.None) AddFilledPart(mesh, shown, min, max, from, to, color);
    }

    void AddFilledPart(UiMesh mesh, Sprite? shown, Vector2 min, Vector2 max, Vector2 from, Vector2 to, uint color)
    {
        var (low, high) = fillWay switch
        {
            FillWay.FromLeft => (Vector2.Zero, new Vector2(fill, 1)),
            FillWay.FromRight => (new Vector2(1 - fill, 0), Vector2.One),
            FillWay.FromBottom => (Vector2.Zero, new Vector2(1, fill)),
            FillWay.FromTop => (new Vector2(0, 1 - fill), Vector2.One),
            _ => (Vector2.Zero, Vector2.One),
        };
        (min, max) = (min + (max - min) * low, min + (max - min) * high);
        if (shown is { Border.IsEmpty: false }) { AddNineParts(mesh, shown, min, max, from, to, color); return; }
        var part = to - from;
        mesh.AddQuad(min, max, new(from.X + part.X * low.X, to.Y - part.Y * high.Y), new(from.X + part.X * high.X, to.Y - part.Y * low.Y), color);
    }

    static void AddNineParts(UiMesh mesh, Sprite shown, Vector2 min, Vector2 max, Vector2 from, Vector2 to, uint color)
    {
        // Where the rectangle is smaller than both borders together, they shrink to share it.
        var border = shown.Border;
        var size = Vector2.Max(max - min, Vector2.Zero);
        float shrink = MathF.Min(1, MathF.Min(size.X / MathF.Max(border.Width, 0.01f), size.Y / MathF.Max(border.Height, 0.01f)));
        var drawn = border * shrink;
        var cut = border * shown.Density;
        var texture = shown.Texture.Size;
        // Squeezed together, what lies between the borders would be drawn from a coarser picture and blur their outline. So only its midst is taken.
        var room = (size - new Vector2(drawn.Width, drawn.Height)) / shrink * shown.Density / texture;
        var spare = Vector2.Max(to - from - new Vector2(cut.Width, cut.Height) / texture - room, Vector2.Zero) / 2;
        var (begin, end) = (from + new Vector2(cut.Left, cut.Top) / texture, to - new Vector2(cut.Right, cut.Bottom) / texture);
        Span<float> x = [min.X, min.X + drawn.Left, max.X - drawn.Right, max.X];
        Span<float> y = [max.Y, max.Y - drawn.Top, min.Y + drawn.Bottom, min.Y];
        Span<float> u = [from.X, begin.X, begin.X + spare.X, end.X - spare.X, end.X, to.X];
        Span<float> v = [from.Y, begin.Y, begin.Y + spare.Y, end.Y - spare.Y, end.Y, to.Y];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                if (x[column + 1] > x[column] && y[row] > y[row + 1])
                    mesh.AddQuad(new(x[column], y[row + 1]), new(x[column + 1], y[row]), new(u[2 * column], v[2 * row]), new(u[2 * column + 1], v[2 * row + 1]), color);
    }

    /// <summary>What hangs over grows with a stretched picture, but not with one that keeps its edges.</summary>
    static (Vector2, Vector2) AddOverhang(Vector2 min, Vector2 max, Sprite shown)
    {
        var over = shown.Overhang;
        var scale = shown.Border.IsEmpty ? (max - min) / shown.Size : Vector2.One;
        return (min - new Vector2(over.Left, over.Bottom) * scale, max + new Vector2(over.Right, over.Top) * scale);
    }

    static (Vector2, Vector2) Fit(Vector2 min, Vector2 max, Vector2 natural)
    {
        var room = max - min;
        float scale = MathF.Min(room.X / natural.X, room.Y / natural.Y);
        var middle = (min + max) / 2;
        return (middle - natural * scale / 2, middle + natural * scale / 2);
    }
}

/// <summary>A picture uncovered like the hand of a clock sweeps, from the top to the right.</summary>
static class RoundFill
{
    public static void Add(UiMesh mesh, Vector2 min, Vector2 max, Vector2 from, Vector2 to, float fill, uint color)
    {
        const int Steps = 8;
        var middle = Corner(0, 0);
        // One slice for each eighth of the circle, each bounded by the rectangle's edge.
        for (int i = 0; i < Steps && i < fill * Steps; i++)
        {
            float end = MathF.Min((i + 1f) / Steps, fill);
            mesh.AddQuad(middle, Edge((float)i / Steps), Edge(end), Edge(end));
        }

        QuadVertex Edge(float turn)
        {
            var (x, y) = MathF.SinCos(turn * MathF.Tau);
            float reach = MathF.Max(MathF.Abs(x), MathF.Abs(y));
            return Corner(x / reach, y / reach);
        }

        QuadVertex Corner(float x, float y)
        {
            var part = new Vector2((x + 1) / 2, (y + 1) / 2);
            var at = min + (max - min) * part;
            return new(at.X, at.Y, new(from.X + (to.X - from.X) * part.X, to.Y - (to.Y - from.Y) * part.Y), color);
        }
    }
}
