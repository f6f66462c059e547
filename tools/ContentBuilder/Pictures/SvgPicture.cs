using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>A drawn picture. Border widths are in virtual units.</summary>
sealed record Picture(string Name, SKBitmap Bitmap, float[] Border);

static class SvgPicture
{
    /// <summary>Texture pixels for one virtual unit, so that pictures stay sharp on tall monitors.</summary>
    public const float Density = 2;

    /// <summary>Draws a file at its own size. "data-border" on its root element gives the edges (left top right bottom) that keep their width when it is stretched.</summary>
    public static Picture Draw(string file)
    {
        string text = File.ReadAllText(file);
        string border = XDocument.Parse(text).Root!.Attribute("data-border")?.Value ?? "0 0 0 0";
        return Draw(Path.GetFileNameWithoutExtension(file), text, [.. border.Split(' ').Select(part => float.Parse(part, CultureInfo.InvariantCulture))]);
    }

    public static Picture Draw(string name, string text, float[]? border = null)
    {
        using var svg = new SKSvg();
        var drawing = svg.FromSvg(text) ?? throw new InvalidDataException("The picture cannot be drawn.");
        var size = drawing.CullRect.Size;
        var bitmap = new SKBitmap((int)MathF.Ceiling(size.Width * Density), (int)MathF.Ceiling(size.Height * Density), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(Density);
        canvas.DrawPicture(drawing);
        return new(name, bitmap, border ?? [0, 0, 0, 0]);
    }
}
