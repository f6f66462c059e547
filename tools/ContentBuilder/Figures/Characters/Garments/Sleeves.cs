namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>"to": where they end, from the shoulder at 0 to the wrist at 1. "wide": how wide the end is.</summary>
sealed class Sleeves : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        float to = worn.Number("to", 0.95f), wide = worn.Number("wide", 5), puff = worn.Number("puff", 3);
        doll.Both(side =>
        {
            var (root, full) = (doll.Shoulder(side), doll.Stance.Arm(side).Elbow);
            doll.At(doll.ArmDepth(side), () =>
            {
                using var sleeve = doll.Arm(side, 0, to, puff, wide);
                doll.Sketch.Cast(sleeve, 8).Shape(sleeve, worn.Color, 6);
            });
            if (worn.Has("trim")) doll.Lay(doll.ArmDepth(side), doll.Arm(side, to - 0.14f, to, wide + 1, wide + 3), worn.Trim, 5);
        });
    }
}
