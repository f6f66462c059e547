/*
 * Draws an apron for the picture and builds a matching panel for the 3D figure. Draw and Build
 * both take the lower and upper edges from HemY and TopY, so the two forms agree in length. These
 * heights are in picture units, where y grows downwards, and Build converts them with
 * Mannequin.HeightOf. Straps and pocket exist only in the picture.
 */
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// An apron. Attributes in outfit files: "hem" is how far down it reaches, from 0 (waist) to 1 (knees). "bib" is "no" if it begins at the waist. "pocket"
/// adds a pocket.
/// </summary>
sealed class Apron : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        float end = HemY(worn), top = TopY(worn), low = doll.MiddleX(end);
        doll.AddShape(Depth.Skirt, ClosedPath(Tip(-27, top), Tip(27, top), (32, float.Lerp(top, Measures.WaistY, 0.7f)),
            (doll.MiddleX(440) + 44, Measures.WaistY + 8), Tip(low + 50, end - 8), (low, end + 6), Tip(low - 50, end - 8),
            (doll.MiddleX(440) - 44, Measures.WaistY + 8), (-32, float.Lerp(top, Measures.WaistY, 0.7f))), worn.Color, 8);
        // A bib gets straps that run up to y = 314. Without one, the top is only 2 units above the
        // waist, so this test fails and no straps are drawn.
        if (top < Measures.WaistY - 20) doll.ForBothSides(side => doll.AddShape(Depth.Neck, Band((new(side * 23, top + 8), 5), (new(side * 27, 314), 5)),
            worn.Color, 3));
        if (worn.Has("pocket")) doll.AddShape(Depth.Skirt, ClosedPath(Tip(low - 22, Measures.WaistY + 28), Tip(low + 22, Measures.WaistY + 28),
            (low + 20, Measures.WaistY + 52), (low, Measures.WaistY + 58), (low - 20, Measures.WaistY + 52)), worn.Color, 4);
    }

    public override void Build(Mannequin body, Worn worn)
    {
        float end = Mannequin.HeightOf(HemY(worn)), top = Mannequin.HeightOf(TopY(worn));
        // The belly lies at least as far forward as the chest, so the panel never slopes back
        // towards the body below the bib.
        float chest = body.FrontOfCloth(350, 4), belly = MathF.Max(chest, body.FrontOfCloth(Measures.WaistY, 4));
        var panel = Solids.Stack(8, 0.6f, new Level(end, 0.105f, 0.012f, belly + 0.04f), new(0.43f, 0.09f, 0.012f, belly + 0.006f), new(0.45f, 0.075f, 0.012f, belly),
            new(top, 0.055f, 0.012f, chest));
        body.Figure.Add(panel.In(worn.Color.Base), body.Trunk);
    }

    /// <summary>
    /// The value is not clamped: 0.55 ends a little past halfway from waist to knee, and a number
    /// above 1 would go below the knee.
    /// </summary>
    static float HemY(Worn worn) => float.Lerp(Measures.WaistY, Measures.KneeY, worn.Number("hem", 0.55f));
    static float TopY(Worn worn) => worn.Text("bib") == "no" ? Measures.WaistY - 2 : 350;
}
