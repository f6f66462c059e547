using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>"to": how high they reach, from the ankle at 0 to the knee at 1. "wide": how wide the shaft stands.</summary>
sealed class Boots : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        float top = 1 - 0.5f * worn.Number("to", 0.5f), wide = worn.Number("wide", 5);
        doll.Both(side => doll.At(Depth.Feet, () =>
        {
            var (sketch, at) = (doll.Sketch, doll.Ankle(side));
            Dot Point(float x, float y) => new(at.X + side * x, at.Y + y);
            using var foot = Closed(Point(-16, -12), Point(-18, 14), Point(-19, 32), Point(-6, 39), Point(14, 40), Point(29, 36), Point(29, 22), Point(17, 4), Point(15, -12));
            using var shaft = doll.Leg(side, top, 1.02f, wide, 3);
            using var boot = foot.Op(shaft, SKPathOp.Union);
            sketch.Shape(boot, worn.Color, 8);
            sketch.Inside(boot, () =>
            {
                using var sole = Closed(Point(-30, 31), Point(0, 34), Point(36, 30), Point(36, 50), Point(-30, 50));
                sketch.Plain(sole, worn.Color.Deep);
            });
            sketch.Contour(boot, worn.Color.Line, 3);
            if (!worn.Has("trim")) return;
            using var cuff = doll.Leg(side, top, top + 0.07f, wide + 2, wide + 2);
            sketch.Shape(cuff, worn.Trim, 5);
        }));
    }
}
