using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>The pictures of a character: standing, and the face alone.</summary>
static class Portrait
{
    public const int Width = 560, Height = 900;
    const float Scale = 1.07f, Ground = 876;

    public static SKBitmap Standing(Look look, Mood mood)
    {
        var bitmap = new SKBitmap((int)(Width * SvgPicture.Density), (int)(Height * SvgPicture.Density), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(SvgPicture.Density);
        float scale = Scale * look.Measures.Size;
        canvas.Translate(Width / 2f, Ground - Measures.SoleY * scale);
        canvas.Scale(scale);
        Draw(canvas, look, mood);
        return bitmap;
    }

    public static SKBitmap Icon(Look look) => Tile.Paint(look.Main, canvas =>
    {
        canvas.Translate(Tile.Size / 2f, 51);
        canvas.Scale(0.345f);
        canvas.Translate(0, -196);
        Draw(canvas, look, Moods.Normal);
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
}
