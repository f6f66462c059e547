using System.Globalization;
using Quorlane.ContentBuilder.Core;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>
/// Packs pictures into a few large textures, and writes a list of their positions. The pictures are in rows, the highest first. One bitmap can have several
/// names.
/// </summary>
static class Atlas
{
    /// <summary>
    /// The largest width and height of a texture, in pixels. Every graphics card supports it. It should not be smaller, because pictures that are drawn
    /// together should be in the same texture.
    /// </summary>
    const int MaxSize = 4096;

    /// <summary>Pictures with this many pixels or more get a texture of their own, so that the game can load them without others.</summary>
    const int Large = 1 << 17;

    /// <summary>Transparent pixels around each picture. Without them, the edges of neighbouring pictures would show when the game draws smoothly.</summary>
    const int Gap = 2;

    public static void Write(IEnumerable<Picture> pictures, PartOutput output, string name = "atlas")
    {
        var list = new StringWriter(CultureInfo.InvariantCulture);
        int page = 0;
        Picture[] all = [.. pictures.OrderByDescending(p => p.Bitmap.Height).ThenBy(p => p.Name, StringComparer.Ordinal)];
        if (all.GroupBy(p => p.Name, StringComparer.OrdinalIgnoreCase).FirstOrDefault(g => g.Count() > 1) is { } sameName)
            throw new InvalidDataException($"Two pictures are called {sameName.Key}.");
        var picturesByBitmap = all.ToLookup(p => p.Bitmap);
        var bitmapsByIsLarge = all.DistinctBy(p => p.Bitmap).ToLookup(p => p.Bitmap.Width * p.Bitmap.Height >= Large);
        var largePages = bitmapsByIsLarge[true].SelectMany(picture => Arrange([picture]));
        var sharedPages = Arrange([.. bitmapsByIsLarge[false]]);
        foreach (var placed in largePages.Concat(sharedPages))
        {
            string file = $"{name}-{page++}";
            int width = RoundUp(placed.Max(p => p.X + p.Picture.Bitmap.Width + Gap)), height = RoundUp(placed.Max(p => p.Y + p.Picture.Bitmap.Height + Gap));
            using var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(bitmap);
            canvas.Clear(SKColors.Transparent);
            foreach (var (picture, x, y) in placed)
            {
                canvas.DrawBitmap(picture.Bitmap, x, y, SKSamplingOptions.Default);
                string edges = string.Join('\t', (picture.Border ?? new float[4]).Concat(picture.Overhang ?? new float[4]));
                foreach (var named in picturesByBitmap[picture.Bitmap])
                {
                    var part = named.Part ?? picture.Bitmap.Info.Rect;
                    list.Write($"{named.Name}\t{file}\t{x + part.Left}\t{y + part.Top}\t{part.Width}\t{part.Height}\t{named.Density}\t{edges}\n");
                }
            }
            output.Write(file + ".png", EncodePremultiplied(bitmap));
        }
        output.Write(name + ".atlas", list.ToString());
    }

    /// <summary>
    /// Returns the bitmap as a PNG file. The game needs colours that are premultiplied by their opacity. The encoder is told that they are not, so that it
    /// does not change them. It uses no filters, because the plain areas of drawings compress best without them.
    /// </summary>
    public static byte[] EncodePremultiplied(SKBitmap bitmap)
    {
        var info = new SKImageInfo(bitmap.Width, bitmap.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var pixmap = new SKPixmap(info, bitmap.GetPixels());
        using var data = pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.None, 6));
        return data?.ToArray() ?? throw new InvalidOperationException("The atlas cannot be written as PNG.");
    }

    static IEnumerable<List<(Picture Picture, int X, int Y)>> Arrange(Picture[] pictures)
    {
        var page = new List<(Picture, int, int)>();
        if (pictures.Length == 0) yield break;
        int x = Gap, y = Gap, rowHeight = 0, pageWidth = PageWidth(pictures);
        foreach (var picture in pictures)
        {
            int width = picture.Bitmap.Width + Gap, height = picture.Bitmap.Height + Gap;
            if (x + width > pageWidth)
            {
                x = Gap;
                y += rowHeight;
                rowHeight = 0;
            }
            if (y + height > MaxSize && page.Count > 0)
            {
                yield return page;
                page = [];
                x = Gap;
                y = Gap;
                rowHeight = 0;
            }
            page.Add((picture, x, y));
            x += width;
            rowHeight = Math.Max(rowHeight, height);
        }
        if (page.Count > 0) yield return page;
    }

    /// <summary>Returns a width for which the texture is about square.</summary>
    static int PageWidth(Picture[] pictures)
    {
        double area = pictures.Sum(p => (p.Bitmap.Width + Gap) * (double)(p.Bitmap.Height + Gap));
        int widest = pictures.Max(p => p.Bitmap.Width) + 2 * Gap;
        return Math.Max(widest, Math.Min(MaxSize, (int)Math.Sqrt(area * 1.05)));
    }

    static int RoundUp(int size) => (size + 3) / 4 * 4;
}
