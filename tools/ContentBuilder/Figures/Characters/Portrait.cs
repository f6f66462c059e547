using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>The pictures of a character: standing, and the face alone.</summary>
static class Portrait
{
    public const int Width = 560, Height = 900;
    const float Scale = 1.07f, Ground = 876, HeadY = 196;

    public static SKBitmap Standing(Look look, Mood mood)
    {
        float scale = Scale * look.Measures.Size;
        return Draw(look, mood, Width, Height, scale, Ground - Measures.SoleY * scale);
    }

    public static SKBitmap Icon(Look look) => Tile.Paint(look.Main, canvas =>
    {
        const float FaceScale = 0.345f;
        using var face = Draw(look, Moods.Normal, Tile.Size, Tile.Size, FaceScale, 51 - HeadY * FaceScale);
        canvas.DrawBitmap(face, SKRect.Create(Tile.Size, Tile.Size), SKSamplingOptions.Default);
    });

    /// <summary>Draws the figure around the picture's middle line, its own zero at a height.</summary>
    static SKBitmap Draw(Look look, Mood mood, int width, int height, float scale, float top)
    {
        var figure = new SKBitmap((int)(width * SvgPicture.Density), (int)(height * SvgPicture.Density), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(figure);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(SvgPicture.Density);
        canvas.Translate(width / 2f, top);
        canvas.Scale(scale);
        Draw(new Sketch(canvas), look, mood);
        canvas.Flush();
        Contour.Add(figure, 1.3f * SvgPicture.Density * scale);
        return figure;
    }

    static void Draw(Sketch sketch, Look look, Mood mood)
    {
        var doll = new Doll(sketch, look.Measures, look.Stance);
        var head = new HeadDrawing(sketch, look);
        BodyDrawing.Draw(doll, look.Skin);
        doll.AtHead(Depth.Behind, head.DrawBack);
        doll.AtHead(Depth.Head, () => head.DrawFront(mood));
        look.Wear((garment, worn) => garment.Draw(doll, worn));
        if (look.Held != null) HeldDrawing.Draw(doll, look.Held);
        doll.Finish();
    }
}
