using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>The pictures of a character: standing, and the face alone.</summary>
static class Portrait
{
    public const int Width = 560, Height = 900, IconSize = 96;
    const float Scale = 1.07f, Ground = 876;

    public static SKBitmap Standing(Look look, Mood mood) => Paint(Width, Height, canvas =>
    {
        float scale = Scale * look.Measures.Size;
        canvas.Translate(Width / 2f, Ground - Measures.SoleY * scale);
        canvas.Scale(scale);
        Draw(canvas, look, mood);
    });

    /// <summary>A tile in the character's colour with the face before it.</summary>
    public static SKBitmap Icon(Look look) => Paint(IconSize, IconSize, canvas =>
    {
        var tile = new SKRoundRect(new(2, 2, IconSize - 2, IconSize - 2), 14);
        using var paint = new SKPaint { IsAntialias = true, Color = Tone.Mix(look.Main.Base, SKColors.White, 0.55f) };
        canvas.DrawRoundRect(tile, paint);
        canvas.Save();
        canvas.ClipRoundRect(tile, antialias: true);
        // A lamp behind the head.
        paint.Color = Tone.Mix(look.Main.Base, SKColors.White, 0.75f);
        canvas.DrawCircle(IconSize / 2f, 44, 40, paint);
        canvas.SaveLayer();
        canvas.Translate(IconSize / 2f, 51);
        canvas.Scale(0.345f);
        canvas.Translate(0, -196);
        Draw(canvas, look, Moods.Normal);
        canvas.Restore();
        canvas.Restore();
        (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 3, new SKColor(0xFF1B2140));
        canvas.DrawRoundRect(tile, paint);
    });

    static void Draw(SKCanvas canvas, Look look, Mood mood)
    {
        var sketch = new Sketch(canvas);
        var doll = new Doll(sketch, look.Measures, look.Stance);
        var head = new HeadDrawing(sketch, look);
        BodyDrawing.Draw(doll, look.Skin);
        doll.AtHead(Depth.Behind, head.DrawBack);
        doll.AtHead(Depth.Head, () => head.DrawFront(mood));
        look.Wear((garment, worn) => garment.Draw(doll, worn));
        using var contour = Contour(1.3f);
        using var paint = new SKPaint { ImageFilter = contour };
        canvas.SaveLayer(paint);
        doll.Finish();
        canvas.Restore();
    }

    /// <summary>One dark line around the whole figure holds it together on any ground.</summary>
    static SKImageFilter Contour(float width)
    {
        using var ink = SKColorFilter.CreateBlendMode(new SKColor(0xFF1B1A38), SKBlendMode.SrcIn);
        using var wide = SKImageFilter.CreateDilate(width, width);
        using var inked = SKImageFilter.CreateColorFilter(ink, wide);
        return SKImageFilter.CreateMerge(inked, null);
    }

    static SKBitmap Paint(int width, int height, Action<SKCanvas> draw)
    {
        var bitmap = new SKBitmap((int)(width * SvgPicture.Density), (int)(height * SvgPicture.Density), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(SvgPicture.Density);
        draw(canvas);
        return bitmap;
    }
}
