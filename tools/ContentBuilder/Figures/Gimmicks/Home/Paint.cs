/*
 * Defines the tones that the hall and its seasonal decorations are painted with, so that both
 * share one palette.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Gimmicks.Home;

/// <summary>The colours of the school: warm wood and brass, and indigo iron.</summary>
static class Paint
{
    public static readonly Tone Wood = "#9A6A45", DarkWood = "#6E4833", PaleWood = "#C79A66", Plaster = "#DDBB8C", Brass = "#E0A542", Iron = "#33407A", Steel = "#8C98B8",
        Paper = "#F4F1E8", Coral = "#E2685C", Teal = "#2FA39C", Leaf = "#5E9E58", Cloth = "#3F56A8", Amber = "#FFB547";

    public static readonly SKColor[] Spines = [Coral.Base, Teal.Base, Cloth.Base, Brass.Base, Paper.Base, new(0xFF7A5A9C), Leaf.Base];

    /// <summary>
    /// The opacity goes from 0 to 1, and the cast drops the fraction: 0.5 gives an alpha of 127.
    /// </summary>
    public static SKColor With(this Tone tone, float opacity) => tone.Base.WithAlpha((byte)(opacity * 255));
}
