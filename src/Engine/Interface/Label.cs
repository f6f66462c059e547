using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A text on the interface. Unless <see cref="Graphic.HitTarget"/> is set, touches go through it to what is below.</summary>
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

    /// <summary>Whether colour tags in the text are applied. Switch this off for text that players have written.</summary>
    public bool Rich { get => rich; set => Change(ref rich, value); }

    /// <summary>The smallest font size that the text may get if it does not fit; 0 if it always keeps its size.</summary>
    public float MinSize { get => minSize; set => Change(ref minSize, value); }

    public override Texture Texture => GlyphAtlas.Texture;

    public override Vector2 Measure(float width)
    {
        layout.Set(ShownText, Settings(size), width);
        return layout.Extent;
    }

    /// <summary>The text that is displayed. A derived class can override this, for example to remove its own markup from the text.</summary>
    protected virtual string ShownText => text;

    /// <summary>The placeholder for icons; null if there is none. It keeps a square free, where a derived class draws the icon.</summary>
    protected virtual char? IconPlace => null;

    /// <summary>The font size in use. It is smaller than <see cref="Size"/> if the text had to shrink.</summary>
    public float ShownSize { get; private set; }

    private protected override bool IsStale => builtVersion != GlyphAtlas.Version || builtDensity != Screen.Density;

    /// <summary>Splits a text into parts that each fit into one line of the label.</summary>
    public IEnumerable<string> Break(string text)
    {
        layout.Set(text, Settings(size) with { Wrap = true }, Rect.Size.X);
        return [.. layout.Lines.Select(line => text[line.Start..line.End].Trim())];
    }

    /// <summary>Returns where the text cursor stands before the character with the given index, in the coordinates of the rectangle.</summary>
    public Vector2 CaretAt(int index)
    {
        layout.Set(ShownText, Settings(size), Rect.Size.X);
        return layout.CaretAt(index, Rect.Min, Rect.Size);
    }

    protected override void Populate(UiMesh mesh)
    {
        var vertices = Generate();
        // Leave out the last four vertices, which only mark the end of the text.
        int count = vertices.Count - 4;
        for (int i = 0; i + 3 < count; i += 4)
            if (vertices[i].Color != 0) mesh.AddQuad(vertices[i], vertices[i + 1], vertices[i + 2], vertices[i + 3]);
    }

    /// <summary>Returns the vertices of the text: four for each UTF-16 unit of the displayed text, and four more at its end.</summary>
    protected IReadOnlyList<QuadVertex> Generate()
    {
        ShownSize = FittingSize();
        layout.Set(ShownText, Settings(ShownSize), Rect.Size.X);
        // A full glyph atlas is cleared and gets a new version. The quads are then wrong, so make them again.
        int atlasVersion;
        do
        {
            atlasVersion = GlyphAtlas.Version;
            quads.Clear();
            layout.AddQuads(quads, Rect.Min, Rect.Size, Screen.Density);
        }
        while (atlasVersion != GlyphAtlas.Version);
        builtVersion = GlyphAtlas.Version;
        builtDensity = Screen.Density;
        return quads;
    }

    /// <summary>Returns the largest font size at which the text fits into the rectangle, but at least <see cref="MinSize"/>.</summary>
    float FittingSize()
    {
        if (minSize <= 0) return size;
        for (float fontSize = size; fontSize > minSize; fontSize--)
        {
            layout.Set(ShownText, Settings(fontSize), Rect.Size.X);
            if (layout.Extent.X <= Rect.Size.X && layout.Extent.Y <= Rect.Size.Y) return fontSize;
        }
        return minSize;
    }

    TextSettings Settings(float fontSize) => new(Font, fontSize, ShownColor)
    {
        LineSpacing = lineSpacing, Align = align, Place = place, Wrap = wrap, Rich = rich, IconPlace = IconPlace,
    };

    /// <summary>Sets a field. If its value changes, the text is drawn again.</summary>
    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkDirty();
    }
}
