using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>The turned-down collar of a coat. "to": how far down its points reach, 0 the shoulders, 1 the waist.</summary>
sealed class Lapels : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        float end = float.Lerp(Measures.ShoulderY, Measures.WaistY, worn.Number("to", 0.5f));
        doll.Both(side => doll.Lay(Depth.Neck, Closed(Tip(side * 12, 304), Tip(side * 30, 308), (side * 42, 322), Tip(side * 46, 346),
            Tip(side * 33, 344), Tip(side * 36, 356),
            (side * 22, float.Lerp(350, end, 0.6f)), Tip(side * 9, end), (side * 12, 340)), worn.Color, 6));
    }

    public override void Build(Mannequin body, Worn worn) => body.Both(side => body.Add(
        Solids.Plate(0.014f, new(0.012f, 0.07f), new(0.045f, 0.075f), new(0.078f, 0.045f), new(0.06f, 0.0f), new(0.016f, -0.07f)).Turned(-18, 14, 0)
            .At(0.036f, 0.59f, body.Front(Measures.ShoulderY, 4)).On(side).In(worn.Color.Base), "Chest"));
}
