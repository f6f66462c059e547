/*
 * Makes a sun hat from a crown, a ribbon and a wide brim, and leaves out standing hair. Draw
 * paints the brim last, so that it covers the lower edges of the crown and ribbon.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A wide sun hat with a ribbon.</summary>
sealed class StrawHat : Hat
{
    public override bool CoversHair => true;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(-98, -84), (-94, -140), (-54, -172), (0, -178), (54, -172), (94, -140), Tip(98, -84), (0, -68)), worn.Color, 12);
        // Each line is higher than the one before and 6 units shorter at both ends, to follow the
        // crown: the first spans x -84 to 84, and the third -72 to 72.
        for (int i = 0; i < 3; i++) sketch.DrawLine(worn.Color.Dark, 2.4f, (-84 + i * 6, -128 - i * 15), (0, -112 - i * 19), (84 - i * 6, -128 - i * 15));
        DrawShape(sketch, ClosedPath(Tip(-98, -90), Tip(-96, -114), (0, -98), Tip(96, -114), Tip(98, -90), (0, -72)), worn.Trim, 6);
        DrawShape(sketch, ClosedPath((-168, -56), (-146, -84), (-96, -96), (0, -80), (96, -96), (146, -84), (168, -56), (110, -50), (0, -58), (-110, -50)),
            worn.Color, 8);
        sketch.DrawLine(worn.Color.Dark, 2.6f, (-146, -66), (-90, -78), (0, -68), (90, -78), (146, -66));
    }

    protected override Solid Build(Worn worn)
    {
        var brim = Solids.Stack(16, Level(-56, 130), Level(-66, 168), Level(-72, 168), Level(-88, 100));
        var dome = Solids.Stack(14, Level(-80, 102), Level(-110, 99), Level(-140, 84), Level(-165, 48), Level(-170, 0));
        // The ribbon is about 3 units wider than the dome, or the dome would hide it.
        return brim.In(worn.Color.Base) + dome.In(worn.Color.Base) + Solids.Stack(14, Level(-82, 105), Level(-106, 103)).In(worn.Trim.Base);
    }
}
