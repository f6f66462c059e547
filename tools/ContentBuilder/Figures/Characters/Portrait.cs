using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Draws the pictures of a character: the standing figure, its upper half, the face, and a strip with the eyes.</summary>
static class Portrait
{
    public const int Width = 560, Height = 900, GlanceWidth = 720, GlanceHeight = 220;
    const float Scale = 1.07f, Ground = 876, HeadY = 196;

    /// <summary>How many pixels large screens use for each virtual unit of a standing picture. With this value, the figure is higher than the screen.</summary>
    public const float LargeDensity = 1.25f;

    public static SKBitmap Standing(Look look, Mood mood)
    {
        float scale = Scale * look.Measures.Size;
        return Draw(look, mood, Width, Height, scale, Ground - Measures.SoleY * scale);
    }

    /// <summary>Returns the part of the standing picture that shows head and shoulders, in pixels.</summary>
    public static SKRectI UpperHalf(Look look)
    {
        const float Side = Width * SvgPicture.Density;
        float neck = Ground - (Measures.SoleY - Measures.NeckY) * Scale * look.Measures.Size;
        return SKRectI.Round(SKRect.Create(0, neck * SvgPicture.Density - Side / 2, Side, Side));
    }

    public static SKBitmap Icon(Look look) => Tile.Paint(look.Main, canvas =>
    {
        const float FaceScale = 0.345f;
        using var face = Draw(look, Moods.Normal, Tile.Size, Tile.Size, FaceScale, 51 - HeadY * FaceScale);
        canvas.DrawBitmap(face, SKRect.Create(Tile.Size, Tile.Size), SKSamplingOptions.Default);
    });

    public static SKBitmap Bust(Look look)
    {
        const int Size = 320, Middle = 150;
        const float BustScale = 0.88f;
        return Draw(look, Moods.Normal, Size, Size, BustScale, Middle - HeadY * BustScale);
    }

    /// <summary>Draws a strip that shows only the eyes. The game shows it in close-ups.</summary>
    public static SKBitmap Glance(Look look)
    {
        const int EyesBelowHead = 32, Line = 5;
        const float GlanceScale = 2.3f;
        using var face = Draw(look, Moods.Determined, GlanceWidth, GlanceHeight, GlanceScale, GlanceHeight / 2 - (HeadY + EyesBelowHead) * GlanceScale);
        var strip = new SKBitmap(face.Width, face.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(strip);
        canvas.Clear(Tone.Mix(look.Main.Base, SKColors.White, 0.35f));
        canvas.DrawBitmap(face, 0, 0, SKSamplingOptions.Default);
        using var ink = new SKPaint { Color = new SKColor(0xFF1B2140) };
        foreach (int edge in new[] { 0, strip.Height - Line }) canvas.DrawRect(0, edge, strip.Width, Line, ink);
        return strip;
    }

    /// <summary>
    /// Draws the figure in the middle of a picture. "top" is the distance between the upper edge of the picture and the zero point of the figure.
    /// </summary>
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
        doll.AddHeadDrawing(Depth.Behind, head.DrawBack);
        doll.AddHeadDrawing(Depth.Head, () => head.DrawFront(mood));
        look.ForEachGarment((garment, worn) => garment.Draw(doll, worn));
        if (look.Held != null) HeldDrawing.Draw(doll, look.Held);
        doll.DrawAll();
    }
}
