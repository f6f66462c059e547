/*
 * Makes one wing from a skin in the trim colour and a bone in the main colour, and repeats it for
 * the other side, by side in the picture and by mirroring in the figure.
 */
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>Small leathery wings on the back. Their skin has the trim colour.</summary>
sealed class Wings : Garment
{
    public override void Draw(Doll doll, Worn worn) => doll.ForBothSides(side =>
    {
        doll.AddShape(Depth.Behind, ClosedPath(Tip(side * 40, 350), (side * 110, 300), Tip(side * 196, 276), (side * 180, 324), Tip(side * 198, 352),
            (side * 158, 366), Tip(side * 160, 398), (side * 116, 394), Tip(side * 104, 424), Tip(side * 40, 400)), worn.Trim, 9);
        // The bone follows the upper edge of the skin and thins from a radius of 9 at the back to
        // 0.9 at the tip.
        doll.AddShape(Depth.Behind, Band(SmoothCurve([new(side * 40, 356), new(side * 108, 304), new(side * 200, 270)]), t => 9 * (1 - t * 0.9f)), worn.Color, 4);
        doll.AddDrawing(Depth.Behind, () => doll.Sketch.DrawLine(worn.Trim.Line, 3, (side * 60, 350), (side * 130, 342), (side * 194, 351))
            .DrawLine(worn.Trim.Line, 3, (side * 60, 356), (side * 120, 370), (side * 158, 394)));
    });

    public override void Build(Mannequin body, Worn worn)
    {
        var skin = Solids.Plate(0.012f, new(0, 0), new(0.1f, -0.07f), new(0.13f, -0.03f), new(0.2f, -0.03f), new(0.2f, 0.03f), new(0.28f, 0.11f),
            new(0.13f, 0.09f));
        var bone = Solids.Tube(5, (new(0, 0, 0), 0.018f), (new(0.13f, 0.09f, 0), 0.014f), (new(0.29f, 0.12f, 0), 0.004f));
        // Mirroring comes last, so both wings are turned and moved symmetrically. Turning the
        // finished pair would swing one wing forwards and the other backwards.
        body.Add((skin.In(worn.Trim.Base) + bone.In(worn.Color.Base)).Turned(0, 24, 0).At(0.03f, 0.56f, -0.1f).WithMirrored(), "EX_SP2");
    }
}
