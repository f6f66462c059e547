using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>A drawn picture. Border and overhang are widths in virtual units: left, top, right, bottom.</summary>
sealed record Picture(string Name, SKBitmap Bitmap, float[]? Border = null, float[]? Overhang = null);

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

    public static SvgPicture Read(string file) => new(File.ReadAllText(file));

    public (float X, float Y, float Size) GlyphPlace => Numbers("data-glyph", 3) is [var x, var y, var size] ? (x, y, size) : default;

    /// <summary>Draws it at its own size, or stretched to a width.</summary>
    public Picture Draw(string name, string? color = null, float width = 0)
    {
        if (color != null) root.SetAttributeValue("color", color);
        using var svg = new SKSvg();
        var drawing = svg.FromSvg(root.ToString()) ?? throw new InvalidDataException("The picture cannot be drawn.");
        var size = drawing.CullRect.Size;
        float scale = (width > 0 ? width / size.Width : 1) * Density;
        var bitmap = new SKBitmap((int)MathF.Ceiling(size.Width * scale), (int)MathF.Ceiling(size.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(scale);
        canvas.DrawPicture(drawing);
        return new(name, bitmap, Numbers("data-border", 4), Numbers("data-overhang", 4));
    }

    float[] Numbers(string attribute, int count)
    {
        if (root.Attribute(attribute)?.Value is not { } words) return new float[count];
        var numbers = words.Split(' ').Select(part => float.Parse(part, CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length == count ? numbers : throw new InvalidDataException($"{attribute} should be {count} numbers.");
    }
}
