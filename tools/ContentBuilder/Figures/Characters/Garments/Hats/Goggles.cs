/*
 * Makes a strap with two brass-rimmed glasses above the eyebrows, and flattens the hair in the
 * strap's range of heights. In Build, the strap starts as a plain ring that PlaceOnHead fits
 * around the head, and the local function Disc makes the mirrored pairs of cups and glasses.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>Brass goggles, pushed up into the hair. Their glass has the trim colour.</summary>
sealed class Goggles : Hat
{
    public override bool Presses(float y) => y is > -84 and < -24;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(-111, -52), (-60, -90), (0, -98), (60, -90), Tip(111, -52), Tip(112, -34), (60, -70), (0, -80), (-60, -70),
            Tip(-112, -34)), worn.Color, 5);
        foreach (int side in new[] { -1, 1 })
        {
            DrawShape(sketch, Oval(side * 37, -86, 64, 54, side * 9), worn.ColorOf("brass"), 7);
            using var glass = Oval(side * 37, -86, 43, 34, side * 9);
            using var streak = ClosedPath(Tip(side * 37 - 14, -72), Tip(side * 37 + 2, -106), Tip(side * 37 + 12, -106), Tip(side * 37 - 4, -68));
            // The streak is clipped to the glass, because its ends reach beyond it.
            sketch.DrawShape(glass, worn.Trim, 6, 2.6f).DrawInside(glass, () => sketch.Fill(streak, SKColors.White.WithAlpha(150)));
        }
        DrawShape(sketch, ClosedPath(Tip(-9, -92), Tip(9, -92), Tip(9, -82), Tip(-9, -82)), worn.ColorOf("brass"), 3);
    }

    protected override Solid Build(Worn worn)
    {
        // The half width of 1 has no effect on the size, as PlaceOnHead keeps only the direction
        // and height of each point.
        var band = Solids.Stack(24, Level(-34, 1, 0), Level(-52, 1, 0)).Shaped(PlaceOnHead);
        Solid Disc(float radius, float from, float to) => Solids.Stack(10, new Level(from, radius), new(to, radius * 0.9f)).Turned(62, 0, 0)
            .At(0.072f, HeadModel.HeightOf(-88), 0.196f).WithMirrored();
        // The glass ends at 0.054 and the cup at 0.05, so the glass shows in front.
        return band.In(worn.Color.Base) + Disc(0.062f, 0, 0.05f).In(worn.ColorOf("brass").Base) + Disc(0.044f, 0.045f, 0.054f).In(worn.Trim.Base);
    }

    /// <summary>Moves a point of the strap to its place on the head. At the back of the head, the strap is lower and lies under the hair.</summary>
    static Vector3 PlaceOnHead(Vector3 at)
    {
        var way = Vector3.Normalize(at with { Y = 0 });
        // For a point at y = -34, the front (way.Z = 1) moves up to -62 and stands 15 units off
        // the head, while the back (way.Z = -1) moves down to -6 and stands 5 off.
        float y = (HeadModel.HeightOf(0) - at.Y) / Mannequin.Unit - way.Z * 28, far = (HeadModel.HalfWidth(y) + 15 + 10 * MathF.Min(way.Z, 0)) * Mannequin.Unit;
        return new(way.X * far, HeadModel.HeightOf(y), way.Z * far);
    }
}
