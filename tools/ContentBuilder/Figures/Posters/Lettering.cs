using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Posters;

/// <summary>Draws the title of a banner in its lower left corner. The letters are white with a dark rim, so that they are readable on any picture.</summary>
sealed class Lettering(string fonts)
{
    const float Size = 44, Rim = 11, Left = 22, Bottom = 24;

    /// <summary>The path of the file with the font.</summary>
    public string Font { get; } = Path.Combine(fonts, "Mplus1-Bold.otf");

    /// <param name="height">The height of the picture, in units of the canvas.</param>
    public void Write(SKCanvas canvas, string words, float height)
    {
        using var letters = SKTypeface.FromFile(Font);
        using var font = new SKFont(letters, Size);
        using var rim = new SKPaint { IsAntialias = true, Color = new(0xFF1B2140), IsStroke = true, StrokeWidth = Rim, StrokeJoin = SKStrokeJoin.Round };
        using var white = new SKPaint { IsAntialias = true, Color = SKColors.White };
        foreach (var paint in new[] { rim, white }) canvas.DrawText(words, Left, height - Bottom, SKTextAlign.Left, font, paint);
    }
}
