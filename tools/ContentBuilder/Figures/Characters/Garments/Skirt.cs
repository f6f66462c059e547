using Quorlane.ContentBuilder.Figures.Drawing;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>"hem": how far down it reaches, 0 the waist, 1 the ankles. "flare": how far it stands out. "pleats": how many waves it falls in.</summary>
sealed class Skirt : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        float end = Doll.WaistY + worn.Number("hem", 0.35f) * (Doll.AnkleY - Doll.WaistY), flare = worn.Number("flare", 34), top = Doll.WaistY - 4;
        int pleats = (int)worn.Number("pleats", 6);
        float left = doll.Edge(-1, Doll.HipY).X - flare, right = doll.Edge(1, Doll.HipY).X + flare;
        var hem = new List<Dot>();
        for (int i = 0; i <= pleats * 2; i++)
        {
            float t = (float)i / (pleats * 2), arch = 4 * t * (1 - t);
            hem.Add(new(float.Lerp(right, left, t), end + arch * 10 + (i % 2 == 0 ? 5 : -4), i == 0 || i == pleats * 2));
        }
        doll.At(Depth.Skirt, () =>
        {
            var sketch = doll.Sketch;
            using var skirt = Closed([doll.Edge(-1, top, 2) is var a ? Tip(a.X, a.Y) : default, doll.Edge(1, top, 2) is var b ? Tip(b.X, b.Y) : default,
                (float.Lerp(b.X, right, 0.62f), float.Lerp(top, end, 0.45f)), .. hem, (float.Lerp(a.X, left, 0.62f), float.Lerp(top, end, 0.45f))]);
            sketch.Cast(skirt, 14).Shape(skirt, worn.Color, 9);
            sketch.Inside(skirt, () =>
            {
                if (worn.Has("trim"))
                {
                    using var above = Sketch.Moved(skirt, 0, -13);
                    using var band = skirt.Op(above, SkiaSharp.SKPathOp.Difference);
                    sketch.Plain(band, worn.Trim.Base);
                }
                for (int i = 1; i < pleats * 2; i += 2)
                {
                    var foot = hem[i];
                    float x = float.Lerp(doll.Middle(top), foot.X, 0.45f);
                    using var fold = Closed(Tip(x, top + 18), Tip(foot.X - 5, foot.Y + 8), Tip(foot.X + 5, foot.Y + 8));
                    sketch.Plain(fold, worn.Color.Dark);
                    sketch.Line(worn.Color.Line, 2.6f, (x, top + 22), (float.Lerp(x, foot.X, 0.5f), float.Lerp(top, end, 0.6f)), foot);
                }
            });
            sketch.Contour(skirt, worn.Color.Line, 3);
        });
    }
}
