using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// A belt with a buckle. Attributes in outfit files: "at" is the height of the belt, from 0 (waist) to 1 (hips). "bag" adds a pouch at the side.
/// </summary>
sealed class Belt : Garment
{
    /// <summary>How far the belt stands off the body, in units of the picture. It fits around the widest coat.</summary>
    const float Ease = 8;

    public override void Draw(Doll doll, Worn worn)
    {
        float y = HeightOf(worn), x = doll.MiddleX(y);
        doll.AddShape(Depth.Belt, doll.Torso(y - 8, y + 5, 5), worn.Color, 4);
        doll.AddShape(Depth.Belt, ClosedPath(Tip(x - 12, y - 7), Tip(x + 12, y - 7), Tip(x + 12, y + 14), Tip(x - 12, y + 14)), worn.Trim, 4);
        if (!worn.Has("bag")) return;
        float bag = doll.Edge(1, y).X - 8;
        doll.AddShape(Depth.Belt, ClosedPath((bag - 18, y + 4), (bag + 18, y + 2), (bag + 22, y + 30), (bag, y + 40), (bag - 20, y + 32)), worn.Color, 7);
        doll.AddShape(Depth.Belt, ClosedPath(Tip(bag - 19, y), Tip(bag + 20, y - 2), (bag + 18, y + 16), (bag, y + 23), (bag - 19, y + 17)), worn.Color, 4);
    }

    public override void Build(Mannequin body, Worn worn)
    {
        float y = HeightOf(worn);
        body.Torso(y - 8, y + 8, worn.Color, Ease);
        body.Add(Solids.Box(0.05f, 0.045f, 0.02f, 0.004f).At(0, Mannequin.HeightOf(y + 12), body.FrontOfCloth(y, Ease)).In(worn.Trim.Base), "Pelvis");
        if (worn.Has("bag")) body.Add(Solids.Box(0.07f, 0.07f, 0.045f, 0.014f)
            .At(-body.Measures.HalfWidth(y) * Mannequin.Unit * 0.8f, Mannequin.HeightOf(y + 44), body.FrontOfCloth(y, Ease) * 0.8f).In(worn.Color.Base), "Pelvis");
    }

    static float HeightOf(Worn worn) => Measures.WaistY + worn.Number("at", 0.1f) * (Measures.HipY - Measures.WaistY);
}
