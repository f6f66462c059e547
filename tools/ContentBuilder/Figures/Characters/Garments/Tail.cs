/*
 * Draws a tapering tail along a smoothed spine, with spikes that follow its curve, and builds a
 * similar one from tubes fixed to the pelvis.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>A strong tail with a row of spikes in the trim colour.</summary>
sealed class Tail : Garment
{
    /// <summary>
    /// Runs from root to tip in picture coordinates; the order matters because the tail gets
    /// thinner along it.
    /// </summary>
    static readonly Vector2[] spine = [new(10, 500), new(92, 574), new(160, 560), new(186, 486), new(168, 428)];

    public override void Draw(Doll doll, Worn worn) => doll.AddDrawing(Depth.Behind, () =>
    {
        var path = SmoothCurve(spine);
        float Radius(float t) => 27 * (1 - t * t);
        // Starting at 8 keeps the root free of spikes, and stopping early keeps path[i + 1] within
        // the list and the thin tip bare.
        for (int i = 8; i < path.Count - 2; i += 3)
        {
            float reach = Radius((float)i / path.Count) + 15;
            var at = path[i];
            var along = Vector2.Normalize(path[i + 1] - path[i - 1]);
            // A quarter turn of the direction: where the tail heads right, (1, 0) becomes (0, 1),
            // which is down in the picture. This puts the spikes on the outside of the curve, 15
            // beyond its radius.
            var side = new Vector2(-along.Y, along.X) * reach;
            using var spike = ClosedPath(Tip(at.X - along.X * 10, at.Y - along.Y * 10), Tip(at.X + side.X, at.Y + side.Y),
                Tip(at.X + along.X * 10, at.Y + along.Y * 10));
            doll.Sketch.DrawShape(spike, worn.Trim, 3);
        }
        // Drawn after the spikes to hide their bases.
        using var tail = Band(path, Radius);
        doll.Sketch.DrawShape(tail, worn.Color, 10);
    });

    public override void Build(Mannequin body, Worn worn) => body.Add(
        Solids.Tube(8, (new(0, 0.38f, -0.06f), 0.055f), (new(0, 0.24f, -0.2f), 0.05f), (new(0, 0.2f, -0.34f), 0.034f), (new(0, 0.3f, -0.46f), 0.004f))
            .In(worn.Color.Base)
        + Solid.Of(Enumerable.Range(0, 3)
            .Select(i => Solids.Tube(4, (new(0, 0.33f - i * 0.04f, -0.17f - i * 0.07f), 0.022f),
            (new(0, 0.39f - i * 0.04f, -0.21f - i * 0.08f), 0.001f)))).In(worn.Trim.Base), "Pelvis");
}
