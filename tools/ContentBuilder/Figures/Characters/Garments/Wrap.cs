/*
 * Crosses two bands over the chest, one above the other, and in the picture fills the neckline
 * between them with skin.
 */
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>The collar of a robe whose two sides cross over the chest.</summary>
sealed class Wrap : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        var under = Band((new(14, 308), 8), (new(-6, 356), 8), (new(-26, 398), 8));
        var over = Band((new(-16, 306), 9), (new(4, 356), 9), (new(30, 412), 9));
        // Added before the bands, so that they cover its edges.
        doll.AddShape(Depth.Body, ClosedPath(Tip(-15, 304), Tip(15, 304), (8, 332), Tip(0, 352), (-8, 332)), worn.ColorOf("skin"), 0);
        doll.AddShape(Depth.Body, under, worn.Color, 4);
        doll.AddShape(Depth.Body, over, worn.Color, 4);
    }

    public override void Build(Mannequin body, Worn worn)
    {
        Solid Band(int side) => Solids.Tube(5, (new(side * 0.05f, 0.645f, 0.045f), 0.017f), (new(side * 0.012f, 0.56f, body.FrontOfCloth(365, 2)), 0.017f),
            (new(side * -0.05f, 0.47f, body.FrontOfCloth(416, 5)), 0.017f));
        // The second band lies 0.004 further forward, so that the two do not share the same
        // surface where they cross.
        body.Add((Band(1) + Band(-1).At(0, 0, 0.004f)).In(worn.Color.Base), "Chest");
    }
}
