/*
 * Makes a collar from one half and its mirror image, flat for the picture and as a thin solid for
 * the figure, both ending at the height that "to" gives.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>The turned-down collar of a coat. The attribute "to" in outfit files is how far down its points reach, from 0 (shoulders) to 1 (waist).</summary>
sealed class Lapels : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        // Without the attribute the points end halfway between shoulders and waist. Lerp does not
        // clamp, so a value above 1 reaches below the waist.
        float end = float.Lerp(Measures.ShoulderY, Measures.WaistY, worn.Number("to", 0.5f));
        doll.ForBothSides(side => doll.AddShape(Depth.Neck, ClosedPath(Tip(side * 12, 304), Tip(side * 30, 308), (side * 42, 322), Tip(side * 46, 346),
            Tip(side * 33, 344), Tip(side * 36, 356),
            (side * 22, float.Lerp(350, end, 0.6f)), Tip(side * 9, end), (side * 12, 340)), worn.Color, 6));
    }

    public override void Build(Mannequin body, Worn worn)
    {
        float end = float.Lerp(Measures.ShoulderY, Measures.WaistY, worn.Number("to", 0.5f));
        Vector3[] Lie(float ease) => [.. new (float X, float Y)[] { (19, end), (36, 352), (33, 343), (42, 343), (32, 322), (19, 318) }
            .Select(at => body.PointOnChest(at.X, at.Y, ease))];
        // The same six points are laid on the chest at an ease of 2 and of 11, and the skin
        // between these two rings gives the lapel its thickness.
        body.Add(Solids.Skin([Lie(2), Lie(11)]).Faceted().WithMirrored().In(worn.Color.Base), "Chest");
    }
}
