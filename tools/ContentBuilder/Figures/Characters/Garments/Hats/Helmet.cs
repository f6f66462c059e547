/*
 * Makes a helmet with brass fittings and a plume, and leaves out standing hair. Draw paints from
 * back to front, so that the dome covers the root of the plume, and the brass parts lie on the
 * dome. Build makes the dome, rim and plume, and has the plume run back over the crown instead of
 * sideways.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>An open helmet with a plume in the trim colour.</summary>
sealed class Helmet : Hat
{
    public override bool CoversHair => true;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(0, -148), (-18, -186), (10, -214), (62, -216), (108, -190), Tip(138, -140), (104, -156), (96, -138), (60, -150),
            (40, -138)), worn.Trim, 9);
        sketch.DrawLine(worn.Trim.Line, 2.6f, (12, -160), (40, -186), (84, -184)).DrawLine(worn.Trim.Line, 2.6f, (30, -152), (60, -168), (100, -168));
        // The dome is used again to clip the streak, so it is drawn and disposed here.
        // Hat.DrawShape would dispose it too early.
        var dome = ClosedPath(Tip(-118, -34), (-124, -94), (-76, -146), (0, -162), (76, -146), (124, -94), Tip(118, -34), (98, -62), (52, -78), (0, -82),
            (-52, -78), (-98, -62));
        sketch.DrawShadow(dome, 10).DrawShape(dome, worn.Color, 13).DrawInside(dome, () =>
        {
            using var streak = ClosedPath(Tip(-74, -70), Tip(-58, -150), Tip(-36, -156), Tip(-50, -76));
            sketch.Fill(streak, SKColors.White.WithAlpha(90));
        });
        dome.Dispose();
        DrawShape(sketch, ClosedPath(Tip(-119, -30), (-112, -62), (-56, -90), (0, -96), (56, -90), (112, -62), Tip(119, -30), (96, -52), (52, -69), (0, -74),
            (-52, -69), (-96, -52)), worn.ColorOf("brass"), 5);
        DrawShape(sketch, ClosedPath(Tip(-10, -160), Tip(10, -160), Tip(14, -80), Tip(0, -62), Tip(-14, -80)), worn.ColorOf("brass"), 5);
    }

    protected override Solid Build(Worn worn)
    {
        var dome = Solids.Stack(16, Level(-46, 120, 4), Level(-70, 119, 4), Level(-110, 100, 4), Level(-140, 60, 4), Level(-152, 0, 4))
            .Shaped(at => at with { Y = at.Y + at.Z * 0.12f });
        // The rim needs the same tilt as the dome to stay around its edge. It is about 3 units
        // wider, or the dome would hide it.
        var rim = Solids.Stack(16, Level(-42, 123, 4), Level(-56, 122, 4)).Shaped(at => at with { Y = at.Y + at.Z * 0.12f });
        var plume = Solids.Tube(6, (new(0, HeadModel.HeightOf(-146), 0.06f), 0.02f), (new(0, HeadModel.HeightOf(-200), 0.0f), 0.05f),
            (new(0, HeadModel.HeightOf(-190), -0.13f), 0.05f), (new(0, HeadModel.HeightOf(-120), -0.26f), 0.005f));
        return dome.In(worn.Color.Base) + rim.In(worn.ColorOf("brass").Base) + plume.In(worn.Trim.Base);
    }
}
