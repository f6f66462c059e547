/*
 * Makes a scarf from two pieces in the same colour, a loop around the neck and a hanging end, with
 * lines for the folds in the picture only.
 */
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>A scarf around the neck, with one end hanging down.</summary>
sealed class Scarf : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        doll.AddShape(Depth.Neck, ClosedPath(Tip(14, 328), (30, 352), (34, 388), Tip(40, 414), Tip(10, 418), (8, 384), (2, 352)), worn.Color, 7);
        // The loop comes after the hanging end, whose top at 328 lies within it, so the end seems
        // to come out from under the loop.
        doll.AddShape(Depth.Neck, ClosedPath((-42, 298), (-50, 316), (-36, 336), (0, 346), (38, 336), (50, 316), (42, 298), (0, 306)), worn.Color, 9);
        doll.AddDrawing(Depth.Neck, () => doll.Sketch.DrawLine(worn.Color.Line, 3, (-44, 314), (-14, 330), (20, 334))
            .DrawLine(worn.Color.Line, 2.4f, (16, 400), (34, 397)));
    }

    public override void Build(Mannequin body, Worn worn)
    {
        // The ring is widest at 0.645 and narrows above and below, which makes it look like a
        // thick roll of cloth.
        body.Add(Solids.Stack(12, new Level(0.625f, 0.085f, 0.075f), new(0.645f, 0.105f, 0.1f), new(0.68f, 0.1f, 0.1f), new(0.70f, 0.06f, 0.06f))
            .In(worn.Color.Base), "Chest");
        body.Add(Solids.Box(0.055f, 0.17f, 0.022f, 0.006f).At(-0.045f, 0.47f, 0.095f).In(worn.Color.Base), "Chest");
    }
}
