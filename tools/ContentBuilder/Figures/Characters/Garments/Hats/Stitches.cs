/*
 * Makes a scar on the cheek and a bone in the hair. Draw paints both, and Paint uses it again for
 * the face of the 3D figure. Build makes only the bone, so the scar gets onto the 3D figure
 * through Paint alone.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A sewn scar across the cheek, and a bone in the hair.</summary>
sealed class Stitches : Hat
{
    protected override void Draw(Sketch sketch, Worn worn)
    {
        sketch.DrawLine(worn.Color.Base, 3.4f, (-88, 52), (-64, 66), (-40, 84));
        // Each stitch crosses the scar, 12 units to the right and 8 down from the one before.
        for (int i = 0; i < 4; i++) sketch.DrawLine(worn.Color.Base, 3, (-82 + i * 12, 65 + i * 8), (-74 + i * 12, 51 + i * 8));
        var canvas = sketch.Canvas;
        var bone = worn.ColorOf("white");
        canvas.Save();
        canvas.Translate(74, -96);
        canvas.RotateDegrees(34);
        DrawShape(sketch, ClosedPath((-34, -4), (-44, -14), (-54, -6), (-50, 1), (-54, 10), (-43, 15), (-34, 6), (34, 6), (43, 15), (54, 10), (50, 1), (54, -6),
            (44, -14), (34, -4)), bone, 4);
        canvas.Restore();
    }

    public override void Paint(Sketch face, Worn worn) => Draw(face, worn);

    protected override Solid Build(Worn worn)
    {
        var knob = Solids.Ball(0.022f, 6, 4);
        // The shaft is stacked upright and turned by 90 degrees to lie along x, where the mirrored
        // knobs sit at its ends.
        var bone = Solids.Stack(6, new Level(-0.07f, 0.014f), new(0.07f, 0.014f)).Turned(0, 0, 90)
            + (knob.At(0.075f, 0.015f, 0) + knob.At(0.075f, -0.015f, 0)).WithMirrored();
        return bone.Turned(-30, 20, 34).At(-0.14f, HeadModel.HeightOf(-100), 0.12f).In(worn.ColorOf("white").Base);
    }
}
