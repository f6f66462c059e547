using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>"to": where they end, from the hip at 0 to the ankle at 1. "wide": how wide the legs fall.</summary>
sealed class Trousers : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        float to = worn.Number("to", 1), wide = worn.Number("wide", 4);
        using var hips = doll.Torso(Doll.WaistY, Doll.CrotchY + 6, 3);
        using var left = doll.Leg(-1, 0, to, 4, wide);
        using var right = doll.Leg(1, 0, to, 4, wide);
        using var half = hips.Op(left, SKPathOp.Union);
        doll.Lay(Depth.Legs, half.Op(right, SKPathOp.Union), worn.Color);
        if (worn.Has("trim")) doll.Both(side => doll.Lay(Depth.Legs, doll.Leg(side, to - 0.09f, to, wide + 1, wide + 2), worn.Trim, 6));
    }
}
