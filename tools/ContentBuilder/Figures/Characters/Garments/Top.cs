using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// Clothes for the torso, such as a shirt or a coat. Attributes in outfit files: "hem" is how far down they reach, from 0 (waist) to 1 (knees). "wide" is how
/// loose they are. "open" is half the width of a gap in front. "flare" is how far the hem stands out. "back" is "no" for clothes that only show through the
/// gap of the next ones.
/// </summary>
sealed class Top : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        var cut = AttributesOf(worn);
        var body = doll.Torso(Measures.NeckY + 6, cut.End, cut.Ease, cut.Flare);
        float middle = doll.MiddleX(cut.End), gap = cut.Gap;
        if (gap > 0)
        {
            float low = gap + cut.Flare * 0.6f, chest = gap * 0.6f, waist = doll.MiddleX(cut.End) * 0.8f;
            using var opening = ClosedPath(Tip(-15, Measures.NeckY - 4), Tip(15, Measures.NeckY - 4), (chest + 3, Measures.NeckY + 56),
                (waist + chest, Measures.WaistY), Tip(middle + low, cut.End + 20), Tip(middle - low, cut.End + 20), (waist - chest, Measures.WaistY),
                (-chest - 3, Measures.NeckY + 56));
            body = body.Op(opening, SKPathOp.Difference);
        }
        var depth = cut.End > Measures.HipY ? Depth.Skirt : Depth.Body;
        if (worn.Has("trim"))
            doll.AddDrawing(depth, () =>
            {
                // Draw the border along the whole edge of the cloth.
                doll.Sketch.DrawShadow(body, 10).DrawShape(body, worn.Color);
                doll.Sketch.DrawInside(body, () => doll.Sketch.DrawOutline(body, worn.Trim.Base, 13)).DrawOutline(body, worn.Color.Line, 3);
            });
        else doll.AddShape(depth, body, worn.Color);
    }

    public override void Build(Mannequin body, Worn worn)
    {
        var cut = AttributesOf(worn);
        // At the neck, let each layer of clothes end a little higher than the layer below it.
        body.Torso(Measures.NeckY + 7 - body.Layers, cut.End, worn.Color, cut.Ease, cut.Flare, cut.Gap, worn.Text("back") != "no");
        if (worn.Has("trim")) body.Torso(cut.End - 9, cut.End, worn.Trim, cut.Ease + cut.Flare * 0.95f + 1, cut.Flare * 0.06f, cut.Gap);
    }

    static (float End, float Ease, float Flare, float Gap) AttributesOf(Worn worn)
    {
        float hem = worn.Number("hem", 0);
        float end = float.Lerp(Measures.WaistY, Measures.KneeY, hem);
        return (end, worn.Number("wide", 3), worn.Number("flare", hem * 40), worn.Number("open", 0));
    }
}
