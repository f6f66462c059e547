/*
 * Presses the hair flat above y = -88 and makes the hat twice: Draw paints it flat over the head,
 * and Build makes it as a solid for the head of the 3D figure. Both use picture coordinates, where
 * a smaller y is higher up, but each has its own numbers, so a change of shape must be made in
 * both.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>The tall hat of a cook.</summary>
sealed class ChefHat : Hat
{
    public override bool Presses(float y) => y < -88;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(-62, -128), (-92, -150), (-108, -184), (-84, -216), (-46, -218), (-18, -240), (26, -240), (50, -220), (90, -216),
            (108, -184), (92, -150), Tip(62, -128)), worn.Color, 14);
        sketch.DrawLine(worn.Color.Line, 3, (-46, -140), (-52, -166), (-46, -190)).DrawLine(worn.Color.Line, 3, (-4, -136), (-6, -168), (2, -198))
            .DrawLine(worn.Color.Line, 3, (42, -140), (52, -164), (50, -188));
        DrawShape(sketch, ClosedPath(Tip(-72, -106), Tip(-66, -148), (0, -138), Tip(66, -148), Tip(72, -106), (0, -92)), worn.Color, 8);
        if (worn.Has("trim")) DrawShape(sketch, ClosedPath(Tip(-73, -104), Tip(-71, -117), (0, -104), Tip(71, -117), Tip(73, -104), (0, -90)), worn.Trim, 4);
    }

    protected override Solid Build(Worn worn)
    {
        // The foot of the puff at y = -128 has a half width of 62. The band is about 80 there, so
        // it hides the joint.
        var puff = Solids.Stack(10, Level(-128, 62), Level(-146, 84), Level(-180, 104), Level(-210, 88), Level(-226, 40), Level(-230, 0));
        return puff.In(worn.Color.Base) + Solids.Stack(14, Level(-104, 90), Level(-144, 74)).In(worn.Color.Base)
            + Solids.Stack(14, Level(-99, 98), Level(-113, 90)).In(worn.Trim.Base);
    }
}
