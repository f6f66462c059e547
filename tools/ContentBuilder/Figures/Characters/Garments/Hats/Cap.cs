/*
 * Draws a cap from back to front and builds the same parts in 3D: crown, band, peak and badge.
 * Heights are measured from the middle of the head, with negative numbers above it, and Build uses
 * nearly the same ones as Draw. The seams appear only in the picture.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A soft cap with a peak and a badge.</summary>
sealed class Cap : Hat
{
    public override bool CoversHair => true;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(-100, -78), (-126, -112), (-108, -150), (-50, -172), (20, -174), (88, -160), (126, -122), Tip(100, -78), (0, -92)),
            worn.Color, 13);
        sketch.DrawLine(worn.Color.Line, 3, (-4, -172), (-10, -134), (-4, -98)).DrawLine(worn.Color.Line, 2.6f, (52, -166), (62, -130), (54, -94));
        // The order matters from here on: the band hides the crown's lower edge, the peak overlaps
        // the band, and the badge lies on top.
        DrawShape(sketch, ClosedPath(Tip(-98, -76), Tip(-102, -98), (0, -112), Tip(102, -98), Tip(98, -76), (0, -88)), worn.Trim, 6);
        DrawShape(sketch, ClosedPath(Tip(-74, -86), (0, -98), Tip(74, -86), (58, -64), (0, -56), (-58, -64)), worn.Color, 6);
        DrawShape(sketch, Oval(0, -108, 24, 24), worn.ColorOf("brass"), 5);
    }

    protected override Solid Build(Worn worn)
    {
        var dome = Solids.Stack(14, Level(-84, 100), Level(-108, 122), Level(-138, 114), Level(-164, 64), Level(-168, 0));
        // The stack goes all the way round, so only the part with positive Z, in front of the
        // head, is kept as the peak.
        var peak = Solids.Stack(12, Level(-76, 70, -60), Level(-82, 72, -58), Level(-90, 60, -45)).Where(at => at.Z > 0);
        var badge = Solids.Ball(0.026f, 0.026f, 0.012f, 8, 4).At(0, HeadModel.HeightOf(-100), 0.235f);
        // Each part gets its colour before the parts are joined, which lets one solid carry four
        // colours.
        return dome.In(worn.Color.Base) + Solids.Stack(14, Level(-76, 104), Level(-96, 107)).In(worn.Trim.Base) + peak.In(worn.Color.Dark)
            + badge.In(worn.ColorOf("brass").Base);
    }
}
