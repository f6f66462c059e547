/*
 * Makes a bow from two tails, two loops and a knot, as shapes in the picture and as plates with a
 * ball on the chest bone. Both forms describe one half and mirror it, so a change to the half
 * affects both sides.
 */
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>A large bow at the collar.</summary>
sealed class Bow : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        // Multiplying only x by the side mirrors each point about x = 0: the loop's outer point at
        // 44 lands at -44 on the other side.
        doll.ForBothSides(side =>
        {
            doll.AddShape(Depth.Neck, ClosedPath(Tip(side * 2, 344), (side * 16, 360), Tip(side * 26, 390), Tip(side * 12, 386), (side * 4, 362)), worn.Color,
                5);
            doll.AddShape(Depth.Neck, ClosedPath((side * 2, 338), (side * 20, 322), (side * 42, 322), (side * 44, 340), (side * 36, 354), (side * 18, 350)),
                worn.Color, 6);
            doll.AddDrawing(Depth.Neck, () => doll.Sketch.DrawLine(worn.Color.Line, 2.4f, (side * 8, 339), (side * 26, 337)));
        });
        doll.AddShape(Depth.Neck, Oval(0, 340, 20, 20), worn.Color, 4);
    }

    public override void Build(Mannequin body, Worn worn)
    {
        var half = Solids.Plate(0.03f, new(0, 0), new(0.06f, -0.035f), new(0.075f, 0), new(0.06f, 0.035f))
            + Solids.Plate(0.015f, new(0, 0), new(0.02f, -0.08f), new(0.045f, -0.075f));
        // The ball joins after the mirroring, so there is a single knot. The finished bow is then
        // moved from the origin to the collar.
        body.Add((half.WithMirrored() + Solids.Ball(0.02f, 8, 5)).At(0, 0.6f, 0.1f).In(worn.Color.Base), "Chest");
    }
}
