using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>Covers the torso. "hem": how far down it reaches, 0 the waist, 1 the knees. "open": the width of the gap in front.</summary>
sealed class Top : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        float hem = worn.Number("hem", 0), open = worn.Number("open", 0), wide = worn.Number("wide", 3), end = Doll.WaistY + hem * (Doll.KneeY - Doll.WaistY);
        var body = doll.Torso(Doll.NeckY + 6, end, wide, hem * 40);
        if (open > 0)
        {
            float middle = doll.Middle(end);
            using var gap = Closed(Tip(-13, Doll.NeckY), Tip(13, Doll.NeckY), (open * 0.5f, Doll.NeckY + 50), (middle + open * 0.6f, Doll.WaistY), Tip(middle + open + hem * 26, end + 20),
                Tip(middle - open - hem * 26, end + 20), (middle - open * 0.6f, Doll.WaistY), (-open * 0.5f, Doll.NeckY + 50));
            body = body.Op(gap, SKPathOp.Difference);
        }
        doll.Lay(hem > 0 ? Depth.Skirt : Depth.Body, body, worn.Color);
    }
}
