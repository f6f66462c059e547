using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Drawing;

/// <summary>Adds the further names by which large screens load a picture of a character or monster.</summary>
static class LargePicture
{
    /// <param name="first">The part of the picture that a large screen shows at first, in pixels; null for the whole picture.</param>
    /// <param name="density">How many pixels of the bitmap a large screen uses for each virtual unit.</param>
    public static IEnumerable<Picture> Of(string name, SKBitmap bitmap, SKRectI? first = null, float density = SvgPicture.Density) =>
    [
        new(name, bitmap),
        new(name + "_1", bitmap) { Part = first, Density = density },
        new(name + "_2", bitmap) { Density = density },
        new(name + "_3", bitmap),
    ];
}
