/*
 * Draws each horn as a tapering band with three ridges, and builds one horn as a tapering tube
 * that is then mirrored.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>Two horns that curve outwards and up.</summary>
sealed class Horns : Hat
{
    protected override void Draw(Sketch sketch, Worn worn)
    {
        foreach (int side in new[] { -1, 1 })
        {
            // The width falls slowly at first and then fast to a point: 19 at t = 0, 14.25 at 0.5
            // and 0 at 1.
            DrawShape(sketch, Band(SmoothCurve([new(side * 66, -100), new(side * 108, -132), new(side * 124, -172), new(side * 108, -212)]),
                t => 19 * (1 - t * t)), worn.Color, 8);
            // The ridges get shorter towards the tip: 16 units across for i = 0, and 10 for i = 2.
            for (int i = 0; i < 3; i++) sketch.DrawLine(worn.Color.Line, 2.4f, (side * (78 + i * 14), -128 - i * 15),
                (side * (94 + i * 11), -112 - i * 18));
        }
    }

    protected override Solid Build(Worn worn) =>
        Solids.Tube(7, (new(0.13f, HeadModel.HeightOf(-98), 0.03f), 0.04f), (new(0.215f, HeadModel.HeightOf(-130), 0.01f), 0.034f),
            (new(0.25f, HeadModel.HeightOf(-170), -0.02f), 0.022f), (new(0.22f, HeadModel.HeightOf(-212), -0.04f), 0.002f)).WithMirrored().In(worn.Color.Base);
}
