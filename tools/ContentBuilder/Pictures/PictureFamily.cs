using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>
/// Draws a list of pictures that are made in the same way: a shape in a colour, with a glyph on it. Each picture is an element of the XML file, and takes the
/// attributes that it lacks from the elements around it. "shape" and "glyph" are names of files. "color" and "ink" are colours of the theme for the shape and
/// for the glyph. "width" is the width, if it is not that of the shape. "outline" is the width of the dark line around the glyph. With several colours, or
/// with the glyph "*" for all glyphs, an element makes one picture for each. A "*" in its name is then replaced by the colour or the glyph.
/// </summary>
sealed class PictureFamily(PictureParts parts)
{
    sealed record Row(string Name, string? Shape, string? Color, string? Glyph, string Ink, float Width, float Outline);

    public IEnumerable<Picture> Draw(string file) => Draw(file, row => [row]);

    /// <summary>Draws only the pictures that have a certain shape, in another width.</summary>
    public IEnumerable<Picture> Draw(string file, string shape, float width) =>
        Draw(file, row => row.Shape != shape ? [] : [row with { Width = width, Outline = row.Outline * width / row.Width }]);

    IEnumerable<Picture> Draw(string file, Func<Row, Row[]> choose)
    {
        foreach (var row in XDocument.Load(file, LoadOptions.SetLineInfo).Descendants("picture"))
        {
            Picture[] made;
            try { made = [.. choose(Read(row)).SelectMany(PicturesOf).Select(Draw)]; }
            catch (Exception error) when (error is InvalidDataException or FormatException)
            {
                throw new InvalidDataException($"{Path.GetFileName(file)}({((IXmlLineInfo)row).LineNumber}): {error.Message}");
            }
            foreach (var picture in made) yield return picture;
        }
    }

    static Row Read(XElement at)
    {
        string? Say(string name) => at.AncestorsAndSelf().Select(e => e.Attribute(name)?.Value).FirstOrDefault(v => v != null);
        float Number(string name) => float.Parse(Say(name) ?? "0", CultureInfo.InvariantCulture);
        string picture = Say("name") ?? throw new InvalidDataException("The picture has no name.");
        return new(picture, Say("shape"), Say("color"), Say("glyph"), Say("ink") ?? "paper", Number("width"), Number("outline"));
    }

    IEnumerable<Row> PicturesOf(Row row)
    {
        if (row.Glyph == "*") return parts.GlyphNames.Select(glyph => row with { Name = row.Name.Replace("*", glyph), Glyph = glyph });
        return row.Color?.Contains(' ') == true ? row.Color.Split(' ').Select(color => row with { Name = row.Name.Replace("*", color), Color = color }) : [row];
    }

    Picture Draw(Row row)
    {
        if (row.Shape == null) return DrawGlyphAlone(row);
        var shape = parts.Shape(row.Shape);
        var picture = shape.Draw(row.Name, row.Color == null ? null : parts.Color(row.Color), row.Width);
        if (row.Glyph != null) AddGlyph(picture, row, shape.GlyphPlace(row.Width));
        return picture;
    }

    Picture DrawGlyphAlone(Row row)
    {
        int pixels = (int)MathF.Ceiling(row.Width * SvgPicture.Density);
        var picture = new Picture(row.Name, new SKBitmap(pixels, pixels, SKColorType.Rgba8888, SKAlphaType.Premul));
        AddGlyph(picture, row, (row.Width / 2, row.Width / 2, row.Width - 2 * row.Outline));
        return picture;
    }

    void AddGlyph(Picture picture, Row row, (float X, float Y, float Size) place)
    {
        if (place.Size <= 0) throw new InvalidDataException("The shape has no place for a glyph (data-glyph).");
        using var canvas = new SKCanvas(picture.Bitmap);
        canvas.Scale(SvgPicture.Density);
        Glyph.Draw(canvas, parts.Glyph(row.Glyph!), place, SKColor.Parse(parts.Color(row.Ink)), SKColor.Parse(parts.Color("ink")), row.Outline);
    }
}
