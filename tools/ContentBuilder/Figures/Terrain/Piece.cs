using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>The colours of one place. Glow is what shines, such as valves and crystals.</summary>
sealed record Colors(Tone Floor, Tone Wall, Tone Top, Tone Metal, SKColor Glow, SKColor Water)
{
    /// <summary>A little lighter or darker, so that stones differ.</summary>
    public static SKColor Vary(Tone tone, Random chance, float by = 0.1f)
    {
        float t = (float)chance.NextDouble() * 2 - 1;
        return Tone.Mix(tone.Base, t > 0 ? tone.Light : tone.Dark, MathF.Abs(t) * by * 4);
    }
}

/// <summary>A part of a place on one cell, whose middle is the origin: what is lit, what shines by itself, and what is water.</summary>
readonly record struct Piece(Solid Lit, Solid? Glow = null, Solid? Water = null)
{
    public static implicit operator Piece(Solid lit) => new(lit);
    public static Piece operator +(Piece a, Piece b) => new(a.Lit + b.Lit, Join(a.Glow, b.Glow), Join(a.Water, b.Water));

    public Piece At(float x, float y, float z) => Each(s => s.At(x, y, z));
    public Piece Turned(float x, float y, float z) => Each(s => s.Turned(x, y, z));
    public Piece Sized(float rate) => Each(s => s.Sized(rate));

    Piece Each(Func<Solid, Solid> change) => new(change(Lit), Glow == null ? null : change(Glow), Water == null ? null : change(Water));
    static Solid? Join(Solid? a, Solid? b) => a == null ? b : b == null ? a : a + b;
}

/// <summary>Makes a part in the colours of a place; the chance makes each of its kind a little different.</summary>
delegate Piece Maker(Colors colors, Random chance);
