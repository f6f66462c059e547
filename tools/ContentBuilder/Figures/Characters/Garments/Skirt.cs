/*
 * Turns the outfit's attributes into a pleated outline for the picture and a smooth flared torso
 * for the figure. Both take their length and flare from AttributesOf and start at Top. Draw
 * computes the outline at once but paints it later, in a callback that owns the path.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// A skirt. Attributes in outfit files: "hem" is how far down it reaches, from 0 (waist) to 1 (ankles). "flare" is how far its hem stands out. "pleats" is
/// the number of its folds. "trim" adds a border.
/// </summary>
sealed class Skirt : Garment
{
    const float Top = Measures.WaistY - 4, Border = 13;

    public override void Draw(Doll doll, Worn worn)
    {
        var (end, flare) = AttributesOf(worn);
        // The cast comes before the doubling, so the count is even and both ends of the hem are
        // low points: 2.9 pleats give 4 waves.
        int waves = (int)worn.Number("pleats", 6) * 2;
        float left = doll.Edge(-1, Measures.HipY).X - flare, right = doll.Edge(1, Measures.HipY).X + flare;
        var a = doll.Edge(-1, Top, 2);
        var b = doll.Edge(1, Top, 2);
        // The points run from right to left. Even ones lie 5 lower and odd ones 4 higher, on an
        // arc that sinks by 10 in the middle; only the two ends are sharp.
        Dot[] hem = [.. Enumerable.Range(0, waves + 1).Select(i => (i, T: (float)i / waves)).Select(w =>
            new Dot(float.Lerp(right, left, w.T), end + 40 * w.T * (1 - w.T) + (w.i % 2 == 0 ? 5 : -4), w.T is 0 or 1))];
        Dot Side(float from, float to) => new(float.Lerp(from, to, 0.62f), float.Lerp(Top, end, 0.45f));
        var skirt = ClosedPath([Tip(a.X, a.Y), Tip(b.X, b.Y), Side(b.X, right), .. hem, Side(a.X, left)]);
        // The path must live until this callback has painted it, so it is disposed here at the end
        // and not by Draw itself.
        doll.AddDrawing(Depth.Skirt, () =>
        {
            var sketch = doll.Sketch;
            sketch.DrawShadow(skirt, 14).DrawShape(skirt, worn.Color).DrawInside(skirt, () =>
            {
                // Odd points are the high ones between two waves, so each pleat gets one fold.
                for (int i = 1; i < waves; i += 2) DrawFold(sketch, worn.Color, new(float.Lerp(doll.MiddleX(Top), hem[i].X, 0.45f), Top + 20), hem[i]);
                if (!worn.Has("trim")) return;
                using var above = Sketch.Moved(skirt, 0, -Border);
                // What a copy moved up by 13 leaves uncovered is a strip along the hem that
                // follows its waves.
                using var band = skirt.Op(above, SKPathOp.Difference);
                sketch.Fill(band, worn.Trim.Base).DrawOutline(band, worn.Trim.Line, 2);
            }).DrawOutline(skirt, worn.Color.Line, 3);
            skirt.Dispose();
        });
    }

    static void DrawFold(Sketch sketch, Tone tone, Dot top, Dot foot)
    {
        using var fold = ClosedPath(Tip(top.X, top.Y), Tip(foot.X - 6, foot.Y + 8), Tip(foot.X + 5, foot.Y + 8));
        sketch.Fill(fold, tone.Dark).DrawLine(tone.Line, 2.6f, top, (float.Lerp(top.X, foot.X, 0.5f), float.Lerp(top.Y, foot.Y, 0.6f)), foot);
    }

    public override void Build(Mannequin body, Worn worn)
    {
        var (end, flare) = AttributesOf(worn);
        body.Torso(Top, end, worn.Color, 2, flare);
        if (!worn.Has("trim")) return;
        // The share of the flare already reached where the border starts, taken to grow with the
        // square of the distance. At 117 of 130 units it is 0.81: a flare of 34 starts at 3 + 27.5
        // and ends at 37, one unit outside the skirt's 36.
        float above = MathF.Pow((end - Border - Top) / (end - Top), 2);
        body.Torso(end - Border, end, worn.Trim, 3 + flare * above, flare * (1 - above));
    }

    static (float End, float Flare) AttributesOf(Worn worn) =>
        (Measures.WaistY + worn.Number("hem", 0.35f) * (Measures.AnkleY - Measures.WaistY), worn.Number("flare", 34));
}
