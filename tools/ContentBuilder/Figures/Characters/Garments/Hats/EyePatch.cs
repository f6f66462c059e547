/*
 * Draws a strap with the patch over it, and builds the patch alone as a flattened ball on the
 * surface of the head.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>Covers the figure's left eye.</summary>
sealed class EyePatch : Hat
{
    protected override void Draw(Sketch sketch, Worn worn)
    {
        sketch.Line(worn.Color.Line, 6, (-70, -62), (0, -30), (48, 10), (98, 40));
        Lay(sketch, Closed((18, 2), (50, -8), (80, 8), (78, 42), (50, 62), (22, 42)), worn.Color, 7);
    }

    /// <summary>
    /// The point (50, 28) is close to the middle of the drawn patch, which spans x 18 to 80 and y
    /// -8 to 62.
    /// </summary>
    protected override Solid Build(Worn worn) => Solids.Ball(0.066f, 0.068f, 0.02f, 10, 4).Turned(0, -13, 0).At(HeadModel.Surface(50, 28, 3))
        .In(worn.Color.Base);
}
