/*
 * Makes a forehead band with loose ends and an optional steel plate, and flattens the hair between
 * y = -88 and -8. DrawBack puts the loose ends behind the head, and Draw puts the band and plate
 * over it. Build joins these parts into one solid.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A band around the forehead, with loose ends at the back. With the attribute "plate" in the outfit file, it has a metal plate in front.</summary>
sealed class Headband : Hat
{
    public override bool Presses(float y) => y is > -88 and < -8;

    protected override void DrawBack(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(98, -52), (134, -58), (158, -42), Tip(190, -46), Tip(182, -18), (146, -16), (118, -30)), worn.Color, 6);
        DrawShape(sketch, ClosedPath(Tip(98, -48), (126, -30), (140, -4), Tip(168, 10), Tip(146, 30), (118, 10), (102, -20)), worn.Color, 6);
    }

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(-113, -46), (-60, -76), (0, -84), (60, -76), Tip(113, -46), Tip(112, -22), (60, -52), (0, -60), (-60, -52),
            Tip(-112, -22)), worn.Color, 6);
        if (worn.Has("plate")) DrawShape(sketch, ClosedPath(Tip(-34, -90), (0, -94), Tip(34, -90), Tip(30, -54), (0, -50), Tip(-30, -54)), worn.ColorOf("steel"),
            7);
    }

    protected override Solid Build(Worn worn)
    {
        // The x axis runs the other way than in the picture, so ends drawn on the right have a
        // negative x here.
        var tails = Solids.Tube(5, 0.4f, _ => Vector3.UnitZ, (new(-0.05f, HeadModel.HeightOf(-50), -0.235f), 0.02f),
            (new(-0.12f, HeadModel.HeightOf(-30), -0.3f), 0.026f), (new(-0.2f, HeadModel.HeightOf(10), -0.32f), 0.02f));
        // The tilt raises the front and lowers the back: a point at Z = 0.2 goes up by 0.026.
        var band = Solids.Stack(16, Level(-28, 118, 4), Level(-52, 117, 4)).Shaped(at => at with { Y = at.Y + at.Z * 0.13f });
        // Without the attribute, an empty solid takes the plate's place in the sum below.
        var plate = worn.Has("plate") ? Solids.Box(0.13f, 0.07f, 0.02f, 0.006f).At(0, HeadModel.HeightOf(-52), 0.238f).In(worn.ColorOf("steel").Base)
            : Solid.Nothing;
        return (band + tails).In(worn.Color.Base) + plate;
    }
}
