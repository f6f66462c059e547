using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>
/// Draws the square tile behind a face in lists: a background in the colour of the character or monster, a bright circle, and an ink line around both.
/// </summary>
static class Tile
{
    public const int Size = 96;

    public static SKBitmap Paint(Tone tone, Action<SKCanvas> draw)
    {
        int pixels = (int)(Size * SvgPicture.Density);
        var bitmap = new SKBitmap(pixels, pixels, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(SvgPicture.Density);
        var edge = new SKRoundRect(new(2, 2, Size - 2, Size - 2), 14);
        using var paint = new SKPaint { IsAntialias = true, Color = Tone.Mix(tone.Base, SKColors.White, 0.5f) };
        canvas.DrawRoundRect(edge, paint);
        canvas.Save();
        canvas.ClipRoundRect(edge, antialias: true);
        paint.Color = Tone.Mix(tone.Base, SKColors.White, 0.72f);
        canvas.DrawCircle(Size / 2f, 44, 40, paint);
        canvas.SaveLayer();
        draw(canvas);
        canvas.Restore();
        canvas.Restore();
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 3;
        paint.Color = new SKColor(0xFF1B2140);
        canvas.DrawRoundRect(edge, paint);
        return bitmap;
    }
}
