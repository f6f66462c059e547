/*
 * Makes a bow around its own knot and then places it on the hair, tilted by 28 degrees, both in
 * the picture and as a solid.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A bow on one side of the hair.</summary>
sealed class Ribbon : Hat
{
    protected override void Draw(Sketch sketch, Worn worn)
    {
        var canvas = sketch.Canvas;
        var color = worn.Color;
        // The bow is drawn around (0, 0) of a moved and turned canvas. Without the Restore at the
        // end, later drawings on this canvas would be moved and turned too.
        canvas.Save();
        canvas.Translate(80, -108);
        canvas.RotateDegrees(28);
        foreach (int side in new[] { -1, 1 })
        {
            DrawShape(sketch, ClosedPath(Tip(0, 2), (side * 16, 22), Tip(side * 22, 48), Tip(side * 6, 40)), color, 4);
            DrawShape(sketch, ClosedPath((0, 0), (side * 20, -22), (side * 46, -24), (side * 52, 2), (side * 42, 20), (side * 18, 12)), color, 7);
            sketch.DrawLine(color.Line, 2.4f, (side * 8, 0), (side * 28, -4));
        }
        DrawShape(sketch, Oval(0, 0, 20, 22), color, 4);
        canvas.Restore();
    }

    protected override Solid Build(Worn worn)
    {
        var half = Solids.Plate(0.035f, new(0, 0), new(0.07f, -0.04f), new(0.1f, 0), new(0.07f, 0.045f));
        // The turn comes before the move, so that the bow turns around its knot.
        return (half.WithMirrored() + Solids.Ball(0.024f, 8, 5)).Turned(-20, 0, 28).At(-0.165f, HeadModel.HeightOf(-112), 0.05f).In(worn.Color.Base);
    }
}
