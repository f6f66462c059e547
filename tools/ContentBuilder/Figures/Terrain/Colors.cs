using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>The colours of one terrain. "Glow" is for things that shine, such as valves and crystals.</summary>
sealed record Colors(Tone Floor, Tone Wall, Tone Top, Tone Metal, SKColor Glow, SKColor Water)
{
    /// <summary>Returns a colour that is a little lighter or darker at random, so that stones differ.</summary>
    public static SKColor Vary(Tone tone, Random chance, float by = 0.1f)
    {
        float t = (float)chance.NextDouble() * 2 - 1;
        return Tone.Mix(tone.Base, t > 0 ? tone.Light : tone.Dark, MathF.Abs(t) * by * 4);
    }
}

/// <summary>Makes a part of a terrain in the terrain's colours. Random numbers make each part a little different.</summary>
delegate Piece Maker(Colors colors, Random chance);
