/*
 * Makes a hat with a bent tip, and leaves out standing hair. Draw layers the cone, the band, the
 * brim and the buckle, so that the brim covers the lower edge of the band. Build makes the brim
 * and band from stacks, and the cone from a tube.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A tall pointed hat with a bent tip and a wide brim.</summary>
sealed class WitchHat : Hat
{
    public override bool CoversHair => true;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(-92, -92), (-66, -150), (-30, -196), (14, -226), (60, -232), Tip(96, -206), (62, -204), (52, -186), (74, -144),
            Tip(92, -92), (0, -74)), worn.Color, 13);
        sketch.DrawLine(worn.Color.Line, 3, (18, -206), (40, -196), (54, -184)).DrawLine(worn.Color.Line, 2.6f, (-34, -178), (-14, -172), (2, -174));
        DrawShape(sketch, ClosedPath(Tip(-91, -98), (-82, -120), (0, -108), (82, -120), Tip(91, -98), (0, -78)), worn.Trim, 6);
        DrawShape(sketch, ClosedPath((-172, -64), (-140, -94), (-88, -104), (0, -86), (88, -104), (140, -94), (172, -64), (120, -58), (64, -66), (0, -64),
            (-64, -66), (-120, -58)), worn.Color, 8);
        DrawShape(sketch, ClosedPath(Tip(-14, -112), Tip(14, -112), Tip(14, -88), Tip(-14, -88)), worn.ColorOf("brass"), 4);
    }

    protected override Solid Build(Worn worn)
    {
        var brim = Solids.Stack(16, Level(-62, 120), Level(-70, 172), Level(-76, 172), Level(-90, 96));
        var band = Solids.Stack(12, Level(-84, 96), Level(-112, 88));
        // Hat.Level can shift a level only along z, and this tip also bends sideways. The cone is
        // therefore a tube, whose middle line ends at x = -0.13.
        var cone = Solids.Tube(10, (new(0, HeadModel.HeightOf(-86), -0.016f), 0.19f), (new(0, HeadModel.HeightOf(-150), -0.02f), 0.12f),
            (new(-0.03f, HeadModel.HeightOf(-205), -0.035f), 0.06f), (new(-0.13f, HeadModel.HeightOf(-225), -0.06f), 0.004f));
        // The band gets 2 percent wider but keeps its height, to stand out from the cone: its half
        // width of 96 becomes about 98.
        return brim.In(worn.Color.Base) + band.Sized(1.02f, 1, 1.02f).In(worn.Trim.Base) + cone.In(worn.Color.Base);
    }
}
