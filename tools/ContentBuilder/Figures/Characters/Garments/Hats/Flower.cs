/*
 * Makes five petals around a brass middle, as ovals in the picture and as flattened balls in the
 * solid.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A flower above the ear.</summary>
sealed class Flower : Hat
{
    protected override void Draw(Sketch sketch, Worn worn)
    {
        for (int i = 0; i < 5; i++)
        {
            // The first petal is at about (-78, -80), above the middle: y grows downwards, and the
            // sine of -1.2 is negative.
            var (up, along) = MathF.SinCos(i * MathF.Tau / 5 - 1.2f);
            DrawShape(sketch, Oval(-84 + along * 17, -64 + up * 17, 26, 26), worn.Color, 4);
        }
        DrawShape(sketch, Oval(-84, -64, 19, 19), worn.ColorOf("brass"), 4);
    }

    protected override Solid Build(Worn worn)
    {
        // Each ball is moved outwards before it is turned, so that the turn carries it around the
        // middle.
        var petals = Solid.Of(Enumerable.Range(0, 5).Select(i => Solids.Ball(0.026f, 0.026f, 0.012f, 6, 4).At(0.035f, 0, 0).Turned(0, 0, i * 72)));
        return (petals.In(worn.Color.Base) + Solids.Ball(0.02f, 6, 4).In(worn.ColorOf("brass").Base)).Turned(0, 50, 0)
            .At(0.19f, HeadModel.HeightOf(-62), 0.125f);
    }
}
