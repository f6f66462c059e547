using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Draws a hair style as one silhouette, in which each lock comes out of the one before it.</summary>
sealed class HairDrawing(Sketch sketch, Hair hair, Tone tone)
{
    public void DrawBack()
    {
        using var skull = Even((0, -128), (70, -112), (108, -46), (108, 20), (92, 70), (50, 92), (0, 98));
        Mass(skull, hair.On("back"), tone.Dark, 0);
    }

    public void DrawFront()
    {
        using var cap = Cap;
        Mass(cap, hair.On("front"), tone, 9);
        using var all = Union(cap, hair.On("front"));
        sketch.Inside(all, Shine);
    }

    /// <summary>What the hair darkens on the face below it.</summary>
    public SKPath Shadow()
    {
        using var cap = Cap;
        using var all = Union(cap, hair.On("front"));
        return Sketch.Moved(all, 3, 11);
    }

    static SKPath Cap => Even((0, -134), (66, -118), (108, -56), (113, 0), (100, -6), (84, -52), (0, -76));

    void Mass(SKPath ground, IEnumerable<Lock> locks, Tone color, float shade)
    {
        using var all = Union(ground, locks);
        sketch.Shape(all, color, shade, 3.2f);
        sketch.Inside(all, () => { foreach (var each in locks) Strand(each, color); });
        sketch.Contour(all, color.Line, 3.2f);
    }

    /// <summary>A lock shows itself towards its tip only; at the root it is one with the rest.</summary>
    void Strand(Lock strand, Tone color)
    {
        using var path = PathOf(strand);
        var (from, to) = (strand.Spine[0], Vector2.Lerp(strand.Spine[0], strand.Spine[^1], 0.6f));
        sketch.Grown(path, color, new(from.X, from.Y), new(to.X, to.Y));
    }

    /// <summary>A band of light across the crown that runs down the strands.</summary>
    void Shine()
    {
        const int Strands = 7;
        var dots = new List<Dot>();
        float Arc(float x) => -100 + x * x / 150;
        for (int i = 0; i <= 8; i++) dots.Add(new(-72 + i * 18, Arc(-72 + i * 18), i is 0 or 8));
        for (int i = Strands; i > 0; i--)
        {
            float x = -72 + i * 144f / Strands, next = x - 144f / Strands, thick = MathF.Sin(MathF.PI * (i - 0.5f) / Strands);
            dots.Add(Tip(x - 9, Arc(x - 9) + (i % 2 == 0 ? 24 : 17) * thick));
            dots.Add(Tip(next, Arc(next) + 8 * thick));
        }
        using var band = Closed(dots);
        sketch.Plain(band, tone.Light.WithAlpha(190));
    }

    static SKPath Union(SKPath ground, IEnumerable<Lock> locks)
    {
        var all = new SKPath(ground);
        foreach (var each in locks)
        {
            using var path = PathOf(each);
            var joined = all.Op(path, SKPathOp.Union);
            all.Dispose();
            all = joined;
        }
        return all;
    }

    static SKPath PathOf(Lock strand) => Band(Dense(strand.Spine), t => strand.Width / 2 * Lock.Thickness(t));
}
