using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// Trousers. Attributes in outfit files: "to" is where they end, from 0 (hip) to 1 (ankle). "wide" is how far the legs stand off at their lower end. "trim"
/// adds a border.
/// </summary>
sealed class Trousers : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        var (to, wide) = AttributesOf(worn);
        using var hips = doll.Torso(Measures.WaistY, Measures.CrotchY + 6, 3);
        using var left = doll.Leg(-1, 0, to, 4, wide);
        using var right = doll.Leg(1, 0, to, 4, wide);
        using var half = hips.Op(left, SKPathOp.Union);
        doll.AddShape(Depth.Legs, half.Op(right, SKPathOp.Union), worn.Color);
        doll.AddDrawing(Depth.Legs, () => doll.Sketch.DrawLine(worn.Color.Line, 3, (doll.MiddleX(500), Measures.HipY - 8),
            (doll.MiddleX(510) + 1, Measures.CrotchY + 16)));
        if (to > 0.6f) doll.ForBothSides(side => doll.AddDrawing(Depth.Legs, () => DrawFolds(doll, side, worn.Color)));
        if (worn.Has("trim")) doll.ForBothSides(side => doll.AddShape(Depth.Legs, doll.Leg(side, to - 0.09f, to, wide + 1, wide + 2), worn.Trim, 6));
    }

    /// <summary>Draws the folds in the cloth at the knee and above the boot.</summary>
    static void DrawFolds(Doll doll, int side, Drawing.Tone tone)
    {
        float x = doll.Ankle(side).X;
        doll.Sketch.DrawLine(tone.Line, 2.4f, (x - side * 22, Measures.KneeY + 2), (x - side * 12, Measures.KneeY + 7), (x - side * 3, Measures.KneeY + 5))
            .DrawLine(tone.Line, 2.2f, (x + side * 18, Measures.KneeY + 40), (x + side * 9, Measures.KneeY + 46), (x - side * 1, Measures.KneeY + 45));
    }

    public override void Build(Mannequin body, Worn worn)
    {
        var (to, wide) = AttributesOf(worn);
        body.Torso(Measures.WaistY, Measures.CrotchY + 4, worn.Color, 3);
        body.ForBothSides(side =>
        {
            body.Leg(side, 0, to, worn.Color, 3, wide);
            if (worn.Has("trim")) body.Leg(side, to - 0.1f, to, worn.Trim, wide + 1.5f, wide + 2);
        });
    }

    static (float To, float Wide) AttributesOf(Worn worn) => (worn.Number("to", 1), worn.Number("wide", 4));
}
