using SkiaSharp;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>A single-colour sign, drawn in black on a grid of 64 units; what its file draws in white is cut out.</summary>
static class Glyph
{
    /// <summary>Directions in which the outline is spread.</summary>
    const int OutlineSteps = 24;

    /// <summary>Draws a glyph around a point, with an outline if that has a width. All lengths are in virtual units.</summary>
    public static void Draw(SKCanvas canvas, string file, (float X, float Y, float Size) place, SKColor color, SKColor outline, float outlineWidth)
    {
        var (x, y, size) = place;
        using var sign = Rasterise(file, size);
        var corner = new SKPoint(x - size / 2, y - size / 2);
        for (int i = 0; i < OutlineSteps && outlineWidth > 0; i++)
        {
            var (up, along) = MathF.SinCos(i * MathF.Tau / OutlineSteps);
            Stamp(canvas, sign, corner + new SKPoint(along * outlineWidth, up * outlineWidth), size, outline);
        }
        Stamp(canvas, sign, corner, size, color);
    }

    static SKBitmap Rasterise(string file, float size)
    {
        var drawn = SvgPicture.Read(file).Draw("glyph", width: size).Bitmap;
        var onWhite = new SKBitmap(drawn.Width, drawn.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(onWhite);
        canvas.Clear(SKColors.White);
        canvas.DrawBitmap(drawn, 0, 0, SKSamplingOptions.Default);
        drawn.Dispose();
        return onWhite;
    }

    /// <summary>Darkness becomes opacity.</summary>
    static void Stamp(SKCanvas canvas, SKBitmap sign, SKPoint corner, float size, SKColor color)
    {
        float opacity = color.Alpha / 255f;
        using var filter = SKColorFilter.CreateColorMatrix(
        [
            0, 0, 0, 0, color.Red / 255f,
            0, 0, 0, 0, color.Green / 255f,
            0, 0, 0, 0, color.Blue / 255f,
            -opacity, 0, 0, 0, opacity,
        ]);
        using var paint = new SKPaint { ColorFilter = filter, IsAntialias = true };
        canvas.DrawBitmap(sign, SKRect.Create(corner.X, corner.Y, size, size), new SKSamplingOptions(SKFilterMode.Linear), paint);
    }
}
