using SkiaSharp;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>Draws signs in a single colour. Their files are black on a grid of 64 units, and white parts become transparent.</summary>
static class Glyph
{
    /// <summary>The outline of a sign is made by drawing the sign this many times, shifted in different directions.</summary>
    const int OutlineSteps = 24;

    /// <summary>Draws a sign around a point. It has an outline if the width of the outline is positive. All lengths are in virtual units.</summary>
    public static void Draw(SKCanvas canvas, string file, (float X, float Y, float Size) place, SKColor color, SKColor outline, float outlineWidth)
    {
        var (x, y, size) = place;
        using var sign = Rasterise(file, size);
        var corner = new SKPoint(x - size / 2, y - size / 2);
        for (int i = 0; i < OutlineSteps && outlineWidth > 0; i++)
        {
            var (up, along) = MathF.SinCos(i * MathF.Tau / OutlineSteps);
            DrawSign(canvas, sign, corner + new SKPoint(along * outlineWidth, up * outlineWidth), size, outline);
        }
        DrawSign(canvas, sign, corner, size, color);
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

    /// <summary>Draws a sign in a colour. Black parts become opaque, and white parts transparent.</summary>
    static void DrawSign(SKCanvas canvas, SKBitmap sign, SKPoint corner, float size, SKColor color)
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
