using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A cloth over nose and mouth.</summary>
sealed class Mask : Hat
{
    protected override void Draw(Sketch sketch, Worn worn)
    {
        Lay(sketch, Closed(Tip(-99, 34), (-50, 60), (0, 56), (50, 60), Tip(99, 34), (90, 62), (60, 94), (20, 110), (0, 112), (-20, 110), (-60, 94),
            (-90, 62)), worn.Color, 7);
        sketch.Line(worn.Color.Line, 2.6f, (-70, 66), (-30, 78), (6, 78)).Line(worn.Color.Line, 2.4f, (72, 70), (44, 86), (20, 90));
    }

    protected override Solid Build(Worn worn) =>
        Solids.Stack(16, [.. new[] { 108f, 100, 84, 62, 40 }.Select(y =>
            new Level(HeadModel.Up(y), (HeadModel.HalfWidth(MathF.Min(y, 104)) + 4) * Mannequin.Unit, (HeadModel.HalfWidth(MathF.Min(y, 104))
            + 4) * Mannequin.Unit, 0.012f + Math.Clamp((y - 20) / 86, 0, 1) * 0.04f))])
            .Where(at => at.Z > -0.02f).In(worn.Color.Base);
}
