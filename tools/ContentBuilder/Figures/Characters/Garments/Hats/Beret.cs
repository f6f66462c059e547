/*
 * Draws a beret that leans to the left of the picture, and builds it as a tilted crown on a level
 * band. The picture's x and the model's x have opposite signs, so the lean goes to negative x in
 * Draw and to positive x in Build.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A beret pulled to one side.</summary>
sealed class Beret : Hat
{
    public override bool CoversHair => true;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath((-96, -92), (-134, -104), (-138, -134), (-96, -164), (-24, -176), (48, -162), (92, -122), (96, -90), (40, -100),
            (-30, -102)), worn.Color, 13);
        sketch.DrawLine(worn.Color.Line, 3.4f, (-26, -174), (-28, -184), (-22, -190));
        sketch.DrawLine(worn.Color.Line, 2.6f, (-112, -112), (-96, -126), (-70, -132));
        // The band comes last, so that it covers the lower edge of the crown.
        DrawShape(sketch, ClosedPath(Tip(-94, -82), (-88, -98), (0, -112), (86, -100), Tip(97, -80), (0, -96)), worn.Trim, 5);
    }

    /// <summary>
    /// The crown is tilted first and then shifted, more so the higher a point is: by 0.03 at height
    /// 1.1 and 0.04 at 1.2. The band is added afterwards and stays straight.
    /// </summary>
    protected override Solid Build(Worn worn) =>
        Solids.Stack(14, Level(-90, 100), Level(-108, 126), Level(-140, 112), Level(-166, 50), Level(-170, 0)).Turned(0, 0, -8).At(-0.005f, 0.0f, 0)
            .Shaped(at => at with { X = at.X + 0.03f + (at.Y - 1.1f) * 0.1f }).In(worn.Color.Base)
        + Solids.Stack(14, Level(-80, 104), Level(-98, 102)).In(worn.Trim.Base);
}
