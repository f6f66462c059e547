using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Drawing;

/// <summary>Names the parts of somebody's picture as large screens ask for them.</summary>
static class LargePicture
{
    /// <param name="first">What such a screen shows at first, in pixels; all of it if not given.</param>
    /// <param name="density">Bitmap pixels for one virtual unit of such a screen.</param>
    public static IEnumerable<Picture> Of(string name, SKBitmap bitmap, SKRectI? first = null, float density = SvgPicture.Density) =>
    [
        new(name, bitmap),
        new(name + "_1", bitmap) { Part = first, Density = density },
        new(name + "_2", bitmap) { Density = density },
        new(name + "_3", bitmap),
    ];
}
