using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// A stole: two long bands that hang from the neck, in front and at the back. The attribute "hem" in outfit files is how far down they reach, from 0 (waist)
/// to 1 (ankles).
/// </summary>
sealed class Stole : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        float end = HemY(worn), middle = doll.MiddleX(end);
        doll.ForBothSides(side =>
        {
            doll.AddShape(Depth.Belt, Band(), worn.Color, 6);
            // Draw the upper part again over the sleeves. A hand at the chest still covers the lower part.
            doll.AddDrawing(Depth.Neck, () =>
            {
                doll.Sketch.Canvas.Save();
                doll.Sketch.Canvas.ClipRect(new(-200, 0, 200, 372));
                using var upper = Band();
                doll.Sketch.DrawShape(upper, worn.Color, 6);
                doll.Sketch.Canvas.Restore();
            });
            SKPath Band() => ClosedPath(Tip(side * 13, 306), Tip(side * 32, 312), (side * 34, 380), (middle + side * 38, Measures.WaistY + 30),
                Tip(middle + side * 46, end), Tip(middle + side * 32, end + 10), Tip(middle + side * 18, end),
                (middle + side * 14, Measures.WaistY + 30), (side * 10, 380));
            float x = middle + side * 31, y = end - 22;
            doll.AddShape(Depth.Belt, ClosedPath(Tip(x, y - 11), Tip(x + 8, y), Tip(x, y + 11), Tip(x - 8, y)), worn.Trim, 3);
        });
    }

    public override void Build(Mannequin body, Worn worn)
    {
        float end = Mannequin.HeightOf(HemY(worn));
        var band = Solids.Stack(4, 1, new Level(end, 0.03f, 0.008f, 0.15f, 0.062f), new(0.42f, 0.028f, 0.008f, 0.115f, 0.052f),
            new(0.46f, 0.026f, 0.008f, 0.098f, 0.046f), new(0.58f, 0.026f, 0.008f, 0.1f, 0.045f), new(0.645f, 0.026f, 0.01f, 0.055f, 0.045f));
        band = band.WithMirrored();
        body.Figure.Add((band + band.Turned(0, 180, 0)).In(worn.Color.Base), body.Trunk);
    }

    static float HemY(Worn worn) => float.Lerp(Measures.WaistY, Measures.AnkleY, worn.Number("hem", 0.5f));
}
