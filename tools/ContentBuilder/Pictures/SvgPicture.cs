using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>A drawn picture. Border and overhang are widths in virtual units: left, top, right, bottom.</summary>
sealed record Picture(string Name, SKBitmap Bitmap, float[]? Border = null, float[]? Overhang = null)
{
    /// <summary>What it shows of the bitmap, in pixels; all of it if not given.</summary>
    public SKRectI? Part { get; init; }

    /// <summary>Bitmap pixels for one virtual unit. Fewer make it larger.</summary>
    public float Density { get; init; } = SvgPicture.Density;
}

/// <summary>
/// A picture as an author draws it. Its root element may tell more than SVG does:
/// "color" is what "currentColor" stands for, and recipes change it;
/// "data-border" the edges (left top right bottom) that keep their width when it is stretched;
/// "data-overhang" how far it reaches beyond the rectangle it is put into, as a shadow does;
/// "data-glyph" where a recipe puts a glyph: middle x, middle y, size.
/// </summary>
sealed class SvgPicture(string text)
{
    /// <summary>Texture pixels for one virtual unit, so that pictures stay sharp on tall monitors.</summary>
    public const float Density = 2;

    readonly XElement root = XDocument.Parse(text).Root!;

    public static SvgPicture Read(string file)
    {
        try { return new(File.ReadAllText(file)); }
        catch (XmlException error) { throw new InvalidDataException($"{Path.GetFileName(file)}: {error.Message}"); }
    }

    /// <summary>Where a glyph goes when the picture is drawn at a width (0 for its own).</summary>
    public (float X, float Y, float Size) GlyphPlace(float width) => Numbers("data-glyph", 3, ScaleFor(width)) is [var x, var y, var size] ? (x, y, size) : default;

    /// <summary>Draws it at its own size, or scaled to a width.</summary>
    public Picture Draw(string name, string? color = null, float width = 0)
    {
        if (color != null) root.SetAttributeValue("color", color);
        using var svg = new SKSvg();
        var drawing = svg.FromSvg(root.ToString()) ?? throw new InvalidDataException("The picture cannot be drawn.");
        float scale = ScaleFor(width);
        int Pixels(float length) => (int)MathF.Ceiling(length * scale * Density);
        var bitmap = new SKBitmap(Pixels(drawing.CullRect.Width), Pixels(drawing.CullRect.Height), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(scale * Density);
        canvas.DrawPicture(drawing);
        return new(name, bitmap, Numbers("data-border", 4, scale), Numbers("data-overhang", 4, scale));
    }

    float ScaleFor(float width) => width > 0 ? width / Numbers("width", 1)[0] : 1;

    float[] Numbers(string attribute, int count, float scale = 1)
    {
        if (root.Attribute(attribute)?.Value is not { } words) return new float[count];
        var numbers = words.Split(' ').Select(part => float.Parse(part, CultureInfo.InvariantCulture) * scale).ToArray();
        return numbers.Length == count ? numbers : throw new InvalidDataException($"{attribute} should be {count} numbers.");
    }
}
