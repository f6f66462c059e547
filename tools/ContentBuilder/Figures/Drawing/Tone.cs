/*
 * Derives the shades of one base colour, computing them anew at each access, and converts
 * implicitly from a colour or a text, so that a table cell can be passed as a Tone.
 */
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Drawing;

/// <summary>A colour with its variants for shade, light and outlines. Shades lean towards violet, as in all pictures of the game.</summary>
readonly record struct Tone(SKColor Base)
{
    public static implicit operator Tone(SKColor color) => new(color);
    public static implicit operator Tone(string color) =>
        SKColor.TryParse(color, out var parsed) ? parsed : throw new FormatException($"\"{color}\" is not a colour; write #rrggbb.");

    /// <summary>
    /// Green loses the most, which gives the violet cast: white becomes (204, 183, 214).
    /// </summary>
    public SKColor Dark => Multiply(0.80f, 0.72f, 0.84f);
    public SKColor Deep => Multiply(0.62f, 0.54f, 0.72f);
    public SKColor Light => Mix(Base, SKColors.White, 0.35f);
    public SKColor Line => Mix(Multiply(0.42f, 0.32f, 0.46f), new SKColor(0xFF1B2140), 0.45f);

    /// <summary>
    /// Keep t from 0 to 1, or a channel may not fit into its byte. Fractions are cut off, not
    /// rounded.
    /// </summary>
    public static SKColor Mix(SKColor a, SKColor b, float t) =>
        new((byte)(a.Red + (b.Red - a.Red) * t), (byte)(a.Green + (b.Green - a.Green) * t), (byte)(a.Blue + (b.Blue - a.Blue) * t), (byte)(a.Alpha
            + (b.Alpha - a.Alpha) * t));

    SKColor Multiply(float r, float g, float b) => new((byte)(Base.Red * r), (byte)(Base.Green * g), (byte)(Base.Blue * b), Base.Alpha);
}
