/*
 * Makes a hat with a ribbon and a card, and leaves out standing hair. Draw paints the card over
 * the ribbon, and the brim last, over the foot of the crown. Build makes the same parts from
 * stacks and a thin box.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A tall hat, worn at an angle, with a card in its band.</summary>
sealed class TopHat : Hat
{
    public override bool CoversHair => true;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        // The turn comes first, so that the parts drawn below lean together by 7 degrees.
        sketch.Canvas.RotateDegrees(7);
        DrawShape(sketch, ClosedPath(Tip(-78, -100), (-82, -160), Tip(-94, -208), (0, -219), Tip(94, -208), (82, -160), Tip(78, -100), (0, -88)), worn.Color, 14);
        DrawShape(sketch, ClosedPath(Tip(-78, -104), Tip(-80, -134), (0, -122), Tip(80, -134), Tip(78, -104), (0, -92)), worn.Trim, 6);
        DrawShape(sketch, ClosedPath(Tip(38, -170), Tip(66, -162), Tip(56, -118), Tip(28, -126)), worn.ColorOf("white"), 4);
        DrawShape(sketch, ClosedPath((-132, -82), (-108, -102), (0, -90), (108, -102), (132, -82), (100, -74), (0, -70), (-100, -74)), worn.Color, 7);
    }

    protected override Solid Build(Worn worn)
    {
        var brim = Solids.Stack(16, Level(-76, 110), Level(-82, 132), Level(-88, 132), Level(-92, 80));
        var crown = Solids.Stack(14, Level(-88, 80), Level(-160, 82), Level(-208, 94), Level(-212, 90));
        // The card is on the right of the picture, which is negative x here.
        var card = Solids.Box(0.055f, 0.085f, 0.008f).Turned(-8, 0, -14).At(-0.085f, HeadModel.HeightOf(-124), 0.165f);
        return (brim + crown).In(worn.Color.Base) + Solids.Stack(14, Level(-92, 83), Level(-122, 84)).In(worn.Trim.Base)
            + card.In(worn.ColorOf("white").Base);
    }
}
