using System.Numerics;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Characters;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Monsters;

/// <summary>Draws pictures of monsters from their 3D models.</summary>
static class MonsterPicture
{
    /// <summary>Draws a large picture with an ink line around the monster, like the pictures of characters.</summary>
    public static SKBitmap Large(TableRow row, string folder)
    {
        const int Size = 1000;
        const float Line = 4;
        var figure = Paint(row, folder, Size);
        Contour.Add(figure, Line);
        return figure;
    }

    /// <summary>
    /// Draws the picture for stories. The monster is as high up in it as the characters are in theirs, so that the text below does not cover its face.
    /// </summary>
    public static SKBitmap Standing(TableRow row, string folder)
    {
        const int Top = 110;
        var picture = new SKBitmap((int)(Portrait.Width * SvgPicture.Density), (int)(Portrait.Height * SvgPicture.Density), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(picture);
        using var figure = Paint(row, folder, picture.Width);
        canvas.Clear(SKColors.Transparent);
        canvas.DrawBitmap(figure, 0, Top * SvgPicture.Density, SKSamplingOptions.Default);
        canvas.Flush();
        Contour.Add(picture, 1.3f * SvgPicture.Density);
        return picture;
    }

    /// <summary>Draws a wide strip with the monster's face, for close-ups.</summary>
    public static SKBitmap Glance(TableRow row, string folder)
    {
        var strip = new SKBitmap((int)(Portrait.GlanceWidth * SvgPicture.Density), (int)(Portrait.GlanceHeight * SvgPicture.Density), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(strip);
        using var figure = Paint(row, folder, strip.Width);
        canvas.Clear(((Tone)row["main"]).Light);
        canvas.DrawBitmap(figure, 0, (strip.Height - figure.Height) / 2f, SKSamplingOptions.Default);
        return strip;
    }

    public static SKBitmap Icon(TableRow row, string folder) => Tile.Paint(row["main"], canvas =>
    {
        using var figure = Paint(row, folder, (int)(Tile.Size * SvgPicture.Density));
        canvas.DrawBitmap(figure, SKRect.Create(0, 0, Tile.Size, Tile.Size), new SKSamplingOptions(SKFilterMode.Linear));
    });

    public static SKBitmap Card(TableRow row, string folder) => Paint(row, folder, (int)(320 * SvgPicture.Density), 1.4f);

    /// <param name="room">The height of the picture, as a multiple of the monster's height.</param>
    static SKBitmap Paint(TableRow row, string folder, int pixels, float room = 1.1f)
    {
        var model = MonsterMaker.Build(row, folder);
        var view = View.Around(model, new(10, 22));
        return ModelPainter.Paint(pixels, pixels, view with { Height = view.Height * room }, 3, new Posed(model, Matrix4x4.Identity));
    }
}
