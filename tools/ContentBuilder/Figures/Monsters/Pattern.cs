using System.Numerics;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Monsters;

/// <summary>Draws the pattern on the skin of a monster, such as "stripes #5A4A6A". Patterns distinguish monsters of the same family.</summary>
static class Pattern
{
    /// <summary>The size of the grid on which patterns are drawn, and the pixels for each step of the grid.</summary>
    const int Size = 128, Density = 4;
    /// <summary>The width that the pattern covers, in metres. The monster stands in its middle.</summary>
    const float Width = 1.6f;

    public static Vector2 PointInTexture(Vector3 at) => new(Math.Clamp(0.5f + at.X / Width, 0.01f, 0.99f), Math.Clamp(1 - (at.Y + 0.05f) / Width, 0.01f, 0.99f));

    public static SKBitmap Draw(string pattern, (Vector3 At, float Width, float Height) face)
    {
        string[] words = pattern.Split(' ');
        var bitmap = new SKBitmap(Size * Density, Size * Density, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(Density);
        using var paint = new SKPaint { Color = SKColor.Parse(words[1]).WithAlpha(190), IsAntialias = true, StrokeWidth = 4, StrokeCap = SKStrokeCap.Round };
        var random = new Random(words[0].Length);
        switch (words[0])
        {
            case "stripes":
                for (int y = 6; y < Size; y += 14)
                    foreach (int side in new[] { -1, 1 }) canvas.DrawLine(Size / 2f + side * 6, y + 5, Size / 2f + side * 60, y - 5, paint);
                break;
            case "spots":
                for (int y = 6; y < Size; y += 12)
                    for (int x = 4 + y / 12 % 2 * 7; x < Size; x += 14) canvas.DrawCircle(x, y, 2.5f + random.NextSingle() * 2, paint);
                break;
            case "frost":
                for (int i = 0; i < 90; i++)
                {
                    float x = random.Next(Size), y = random.Next(Size);
                    paint.StrokeWidth = 1.2f;
                    for (int arm = 0; arm < 3; arm++)
                    {
                        var (sin, cos) = MathF.SinCos(arm * MathF.PI / 3);
                        canvas.DrawLine(x - cos * 4, y - sin * 4, x + cos * 4, y + sin * 4, paint);
                    }
                }
                break;
            default: throw new FormatException($"There is no pattern \"{words[0]}\".");
        }
        using var clear = new SKPaint { BlendMode = SKBlendMode.Clear, IsAntialias = true };
        var middle = PointInTexture(face.At) * Size;
        canvas.DrawOval(middle.X, middle.Y, face.Width / Width * Size, face.Height / Width * Size, clear);
        // Clear the corner of the texture, because all surfaces without a pattern use it.
        canvas.DrawRect(0, 0, 4, 4, clear);
        return bitmap;
    }
}
