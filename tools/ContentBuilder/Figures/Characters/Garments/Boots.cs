using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// Boots. Attributes in outfit files: "to" is how high they reach, from 0 (ankle) to 1 (knee). "wide" is how far they stand off the leg. "trim" adds a cuff.
/// </summary>
sealed class Boots : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        var (top, wide) = AttributesOf(worn);
        doll.ForBothSides(side => doll.AddDrawing(Depth.Feet, () =>
        {
            var sketch = doll.Sketch;
            var at = doll.Ankle(side);
            Dot Point(float x, float y) => new(at.X + side * x, at.Y + y);
            using var foot = ClosedPath(Point(-17, -20), Point(-20, 8), Point(-20, 32), Point(-6, 39), Point(14, 40), Point(30, 36), Point(30, 22),
                Point(20, 4), Point(17, -20));
            using var shaft = doll.Leg(side, top, 1, wide, 1);
            using var boot = foot.Op(shaft, SKPathOp.Union);
            using var sole = ClosedPath(Point(-30, 31), Point(0, 34), Point(36, 30), Point(36, 50), Point(-30, 50));
            sketch.DrawShadow(boot, 6).DrawShape(boot, worn.Color, 8).DrawInside(boot, () => sketch.Fill(sole, worn.Color.Deep)).DrawOutline(boot, worn.Color.Line, 3);
            sketch.DrawLine(worn.Color.Line, 2.4f, Point(-12, 2), Point(0, 7), Point(12, 3));
            if (!worn.Has("trim")) return;
            using var cuff = doll.Leg(side, top, top + 0.08f, wide + 2, wide + 2);
            sketch.DrawShape(cuff, worn.Trim, 5);
        }));
    }

    public override void Build(Mannequin body, Worn worn)
    {
        var (top, wide) = AttributesOf(worn);
        // Let the top of the foot enclose the lower end of the shaft. The shaft narrows there, so its surface would be drawn in shade.
        float ankle = (body.Measures.LegWidth(0.88f) + wide + body.Layers) * Mannequin.Unit;
        var foot = Solids.Stack(10, 0.2f, new Level(0, 0.047f, 0.078f, 0.028f), new(0.025f, 0.05f, 0.082f, 0.028f), new(0.055f, 0.048f, 0.064f, 0.012f),
            new(0.095f, ankle, ankle, 0.004f));
        body.ForBothSides(side =>
        {
            body.Leg(side, top, 1, worn.Color, wide, 3);
            if (worn.Has("trim")) body.Leg(side, top, top + 0.1f, worn.Trim, wide + 1.5f, wide + 1.5f);
            body.Add(foot.In(at => at.Y < 0.01f ? worn.Color.Deep : worn.Color.Base).At(-side * 0.077f, 0, 0), Mannequin.SideLetter(side) + "_Foot");
        });
    }

    static (float Top, float Wide) AttributesOf(Worn worn) => (1 - 0.5f * worn.Number("to", 0.5f), worn.Number("wide", 5));
}
