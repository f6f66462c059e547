/*
 * Draws half a collar, its white stripe and one neckerchief end per side, then a single knot in
 * the middle; the figure gets a collar ring and a bow, both fixed to the chest.
 */
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>A wide sailor collar with a knotted neckerchief in the trim colour.</summary>
sealed class Sailor : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        doll.ForBothSides(side =>
        {
            doll.AddShape(Depth.Neck, ClosedPath(Tip(side * 13, 304), Tip(side * 34, 306), (side * 58, 324), Tip(side * 60, 350), (side * 34, 360), Tip(0, 390),
                Tip(side * 1, 372), (side * 9, 340)), worn.Color, 6);
            doll.AddDrawing(Depth.Neck, () => doll.Sketch.DrawLine(worn.ColorOf("white").Base, 4, (side * 53, 326), (side * 52, 343), (side * 30, 352),
                (side * 5, 378)));
            doll.AddShape(Depth.Neck, ClosedPath(Tip(side * 2, 382), (side * 22, 392), Tip(side * 26, 416), (side * 12, 408)), worn.Trim, 5);
        });
        // Added once, after both ends, because it covers the place near (0, 382) where they meet.
        doll.AddShape(Depth.Neck, Oval(0, 384, 20, 17), worn.Trim, 4);
    }

    public override void Build(Mannequin body, Worn worn)
    {
        body.Add(Solids.Stack(12, 0.3f, new Level(0.585f, 0.13f, 0.105f), new(0.61f, 0.128f, 0.1f), new(0.65f, 0.06f, 0.06f)).In(worn.Color.Base),
            "Chest");
        // One half of the bow, starting at x = 0. Its mirror image touches it there, and the ball
        // added below hides the joint as the knot.
        var half = Solids.Plate(0.02f, new(0, 0), new(0.045f, -0.018f), new(0.05f, -0.062f), new(0.015f, -0.04f));
        body.Add((half.WithMirrored() + Solids.Ball(0.018f, 8, 5)).At(0, 0.575f, 0.112f).In(worn.Trim.Base), "Chest");
    }
}
