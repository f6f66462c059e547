/*
 * Draws two lenses with side pieces and a bridge, and builds one rim along the surface of the
 * head, which is then mirrored.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>Round glasses.</summary>
sealed class Glasses : Hat
{
    protected override void Draw(Sketch sketch, Worn worn)
    {
        foreach (int side in new[] { -1, 1 })
        {
            // The lens is needed twice, so it can't go through Hat.DrawShape, which disposes its
            // path.
            using var lens = Oval(side * 47, 33, 72, 66);
            sketch.Fill(lens, SKColors.White.WithAlpha(34)).DrawOutline(lens, worn.Color.Base, 4.4f)
                .DrawLine(worn.Color.Base, 5, (side * 82, 26), (side * 100, 20));
        }
        sketch.DrawLine(worn.Color.Base, 6, (-14, 30), (0, 25), (14, 30));
    }

    protected override Solid Build(Worn worn)
    {
        // Thirteen points in steps of 30 degrees close the ring, since the last lies on the first.
        // The radii 36 and 33 are half of the drawn lens, 72 by 66.
        var ring = Solids.Tube(4, [.. Enumerable.Range(0, 13).Select(i => i * MathF.Tau / 12)
            .Select(a => (HeadModel.PointOnHead(47 + 36 * MathF.Cos(a), 33 + 33 * MathF.Sin(a), 4), 0.006f))]);
        return ring.WithMirrored().In(worn.Color.Base);
    }
}
