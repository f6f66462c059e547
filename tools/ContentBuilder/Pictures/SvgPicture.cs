using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>A picture and its name. "Border" and "Overhang" are widths in virtual units, for the left, top, right and bottom edge.</summary>
sealed record Picture(string Name, SKBitmap Bitmap, float[]? Border = null, float[]? Overhang = null)
{
    /// <summary>The part of the bitmap that the picture shows, in pixels; null for the whole bitmap.</summary>
    public SKRectI? Part { get; init; }

    /// <summary>Pixels of the bitmap for each virtual unit. With a smaller number, the game shows the picture larger.</summary>
    public float Density { get; init; } = SvgPicture.Density;
}

/// <summary>
/// A picture from an SVG file. Its root element can have further attributes. "color" is the colour for "currentColor", which lists of pictures can replace.
/// "data-border" has the widths of the edges (left, top, right, bottom) that stay the same when the picture is stretched. "data-overhang" is how far the
/// picture reaches beyond its rectangle, for example with a shadow. "data-glyph" is the place for a glyph: x and y of its middle, and its size.
/// </summary>
sealed class SvgPicture(string text)
{
    /// <summary>Pixels for each virtual unit. With 2, pictures are also sharp on large monitors.</summary>
    public const float Density = 2;

    readonly XElement root = XDocument.Parse(text).Root!;

    public static SvgPicture Read(string file)
    {
        try { return new(File.ReadAllText(file)); }
        catch (XmlException error) { throw new InvalidDataException($"{Path.GetFileName(file)}: {error.Message}"); }
    }

    /// <summary>Returns the place for a glyph when the picture is drawn with this width, or with its own width if "width" is 0.</summary>
    public (float X, float Y, float Size) GlyphPlace(float width) => Numbers("data-glyph", 3, ScaleFor(width)) is [var x, var y, var size] ? (x, y, size) : default;

    /// <summary>Draws the picture in its own size, or scaled to a width.</summary>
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
