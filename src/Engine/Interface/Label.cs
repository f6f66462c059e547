using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A text on the interface. Touches go to what lies below it.</summary>
public class Label : Graphic
{
    readonly TextLayout layout = new();
    readonly List<QuadVertex> quads = [];
    string text = "";
    Font? font;
    float size = 28, lineSpacing = 1, minSize;
    TextAlign align;
    TextPlace place = TextPlace.Middle;
    bool wrap = true, rich = true;
    int builtVersion;
    float builtDensity;

    public Label() => HitTarget = false;

    public virtual string Text
    {
        get => text;
        set => Change(ref text, value ?? "");
    }

    public Font Font { get => font ?? Font.Default; set => Change(ref font, value); }
    public float Size { get => size; set => Change(ref size, value); }
    public float LineSpacing { get => lineSpacing; set => Change(ref lineSpacing, value); }
    public TextAlign Align { get => align; set => Change(ref align, value); }
    public TextPlace Place { get => place; set => Change(ref place, value); }
    public bool Wrap { get => wrap; set => Change(ref wrap, value); }

    /// <summary>Colour mark-up is obeyed. Switch it off for what players write.</summary>
    public bool Rich { get => rich; set => Change(ref rich, value); }

    /// <summary>When set, a text that does not fit is drawn smaller, down to this size.</summary>
    public float MinSize { get => minSize; set => Change(ref minSize, value); }

    public override Texture Texture => GlyphAtlas.Texture;

    public override Vector2 Measure(float width)
    {
        layout.Set(ShownText, Settings(size), width);
        return layout.Extent;
    }

    /// <summary>What is really set; controls that read marks of their own replace it.</summary>
    protected virtual string ShownText => text;

    /// <summary>The character of the shown text over which a control draws icons; it takes a square of the font's size.</summary>
    protected virtual char? IconPlace => null;

    /// <summary>The font size in use: smaller than <see cref="Size"/> when the text had to shrink.</summary>
    public float ShownSize { get; private set; }

    private protected override bool IsStale => builtVersion != GlyphAtlas.Version || builtDensity != Screen.Density;

    /// <summary>The pieces of a text that have room in a line each.</summary>
    public IEnumerable<string> Break(string text)
    {
        layout.Set(text, Settings(size) with { Wrap = true }, Rect.Size.X);
        return [.. layout.Lines.Select(line => text[line.Start..line.End].Trim())];
    }

    public Vector2 CaretAt(int index)
    {
        layout.Set(ShownText, Settings(size), Rect.Size.X);
        return layout.CaretAt(index, Rect.Min, Rect.Size);
    }

    protected override void Populate(UiMesh mesh)
    {
        var made = Generate();
        for (int i = 0; i + 7 < made.Count; i += 4)
            if (made[i].Color != 0) mesh.AddQuad(made[i], made[i + 1], made[i + 2], made[i + 3]);
    }

    /// <summary>The characters' quads, four vertices for each UTF-16 unit of the shown text and four spare ones at the end.</summary>
    protected IReadOnlyList<QuadVertex> Generate()
    {
        ShownSize = FittingSize();
        layout.Set(ShownText, Settings(ShownSize), Rect.Size.X);
        // Drawing characters can restart the atlas half-way; a second pass then finds all of them in the new one.
        for (int version = -1; version != GlyphAtlas.Version;)
        {
            version = GlyphAtlas.Version;
            quads.Clear();
            layout.AddQuads(quads, Rect.Min, Rect.Size, Screen.Density);
        }
        builtVersion = GlyphAtlas.Version;
        builtDensity = Screen.Density;
        return quads;
    }

    float FittingSize()
    {
        if (minSize <= 0) return size;
        for (float at = size; at > minSize; at--)
        {
            layout.Set(ShownText, Settings(at), Rect.Size.X);
            if (layout.Extent.X <= Rect.Size.X && layout.Extent.Y <= Rect.Size.Y) return at;
        }
        return minSize;
    }

    TextSettings Settings(float at) => new(Font, at, ShownColor)
    {
        LineSpacing = lineSpacing, Align = align, Place = place, Wrap = wrap, Rich = rich, IconPlace = IconPlace,
    };

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkDirty();
    }
}
