/*
 * Draws a breastplate whose sides follow the torso, and builds it in 3D as two bands around the
 * body with a ball in front. In the picture, the plate is one drawing with its own light and rim,
 * and the jewel is two circles around the same centre, added after it.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>A breastplate with a round jewel in its middle.</summary>
sealed class Armour : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        // Only X comes from the body's edge, while y stays as given. The ease shifts the point
        // sideways: -6 at y = 344 pulls the plate in, and 5 at 376 lets it stand out.
        Dot Edge(int side, float y, float ease, bool sharp = false) => new(doll.Edge(side, y, ease).X, y, sharp);
        var plate = ClosedPath(Tip(-26, 320), (0, 330), Tip(26, 320), Edge(1, 344, -6), Edge(1, 376, 5), Edge(1, 408, 2, true), (doll.MiddleX(420), 424),
            Edge(-1, 408, 2, true), Edge(-1, 376, 5), Edge(-1, 344, -6));
        // The callback needs the path after this statement, so it disposes the path itself and can
        // run only once.
        doll.AddDrawing(Depth.Skirt, () =>
        {
            var sketch = doll.Sketch;
            sketch.DrawShadow(plate, 8).DrawShape(plate, worn.Color, 12).DrawInside(plate, () =>
            {
                // Draw a slanted streak of light, so that the plate looks like metal.
                using var streak = ClosedPath(Tip(-50, 400), Tip(-22, 320), Tip(-8, 320), Tip(-36, 420));
                sketch.Fill(streak, SKColors.White.WithAlpha(90));
                // Clipping to the plate leaves about half of the 11 units visible as a rim. Drawn
                // after the streak, it covers the streak's ends.
                sketch.DrawOutline(plate, worn.Trim.Base, 11);
            }).DrawOutline(plate, worn.Color.Line, 3);
            plate.Dispose();
        });
        doll.AddShape(Depth.Skirt, Oval(1, 366, 22, 22), worn.ColorOf("brass"), 4);
        doll.AddShape(Depth.Skirt, Oval(1, 366, 12, 12), "#FFD98A", 0);
    }

    public override void Build(Mannequin body, Worn worn)
    {
        body.Torso(326, 414, worn.Color, 6);
        // The trim overlaps the plate by 6 units and stands 2 units further out, so the plate does
        // not hide it.
        body.Torso(408, 418, worn.Trim, 8);
        body.Add(Solids.Ball(0.026f, 0.026f, 0.014f, 8, 5).At(0, 0.56f, 0.104f).In(worn.ColorOf("brass").Base), "Chest");
    }
}
