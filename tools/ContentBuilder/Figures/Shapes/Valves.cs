using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Shapes;

/// <summary>Builds valve wheels of brass with a glowing hub. They are the symbol of the world below the city.</summary>
static class Valves
{
    /// <summary>Returns a wheel that stands upright and faces along z.</summary>
    public static Piece Wheel(float radius, Tone metal, SKColor glow)
    {
        var rim = Solids.Tube(5, [.. Enumerable.Range(0, 9).Select(i => i * MathF.Tau / 8)
            .Select(a => (new Vector3(MathF.Cos(a), MathF.Sin(a), 0) * radius, radius * 0.13f))]);
        var spokes = Solids.Box(radius * 0.14f, radius * 2, radius * 0.12f).At(0, -radius, 0);
        return new((rim + spokes + spokes.Turned(0, 0, 60) + spokes.Turned(0, 0, 120)).In(metal.Base), Solids.Ball(radius * 0.3f, 8, 5).In(glow));
    }
}
