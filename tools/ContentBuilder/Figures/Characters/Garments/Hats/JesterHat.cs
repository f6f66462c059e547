/*
 * Makes two mirrored horns with bells, joined by a white band. Draw picks the colour of each horn
 * by its side, and paints the band last, over the lower part of both. Build colours one tube and
 * its mirror image separately, then adds the bells and the band.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A hat with two drooping horns in two colours, each with a bell.</summary>
sealed class JesterHat : Hat
{
    public override bool CoversHair => true;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        foreach (int side in new[] { -1, 1 })
        {
            // The horn on the left of the picture gets the main colour. In Build that is the horn
            // at positive x, since x runs the other way there.
            var color = side < 0 ? worn.Color : worn.Trim;
            DrawShape(sketch, ClosedPath(Tip(0, -84), Tip(0, -150), (side * 46, -192), (side * 110, -206), (side * 162, -170), Tip(side * 178, -110),
                (side * 142, -138), (side * 112, -132), Tip(side * 106, -72), (side * 54, -92)), color, 12);
            DrawShape(sketch, Oval(side * 178, -100, 28, 28), worn.ColorOf("brass"), 6);
            sketch.DrawLine(worn.ColorOf("brass").Line, 3, (side * 170, -96), (side * 186, -96));
        }
        DrawShape(sketch, ClosedPath(Tip(-108, -62), (-56, -90), (0, -98), (56, -90), Tip(108, -62), Tip(110, -82), (56, -110), (0, -118), (-56, -110),
            Tip(-110, -82)), worn.ColorOf("white"), 5);
    }

    protected override Solid Build(Worn worn)
    {
        var half = Solids.Tube(8, (new(0.04f, HeadModel.HeightOf(-90), -0.01f), 0.17f), (new(0.12f, HeadModel.HeightOf(-160), -0.01f), 0.13f),
            (new(0.27f, HeadModel.HeightOf(-180), 0), 0.07f), (new(0.37f, HeadModel.HeightOf(-112), 0.02f), 0.01f));
        // The middle of the bell is 12 units below the end of the tube, so that it hangs from the
        // tip.
        var bell = Solids.Ball(0.035f, 8, 5).At(0.37f, HeadModel.HeightOf(-100), 0.02f).WithMirrored();
        return half.In(worn.Color.Base) + half.Mirrored().In(worn.Trim.Base) + bell.In(worn.ColorOf("brass").Base)
            + Solids.Stack(14, Level(-68, 110), Level(-96, 108)).In(worn.ColorOf("white").Base);
    }
}
