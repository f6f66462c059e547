using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A cloth mask over nose and mouth.</summary>
sealed class Mask : Hat
{
    /// <summary>The y coordinate of the mask's upper edge in the middle of the face.</summary>
    const float Top = 60;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(-99, 34), (-50, 60), (0, 56), (50, 60), Tip(99, 34), (90, 62), (60, 94), (20, 110), (0, 112), (-20, 110), (-60, 94),
            (-90, 62)), worn.Color, 7);
        sketch.DrawLine(worn.Color.Line, 2.6f, (-70, 66), (-30, 78), (6, 78)).DrawLine(worn.Color.Line, 2.4f, (72, 70), (44, 86), (20, 90));
    }

    protected override Solid Build(Worn worn) =>
        Solids.Stack(16, [.. new[] { 108f, 100, 84, Top }.Select(y =>
            new Level(HeadModel.HeightOf(y), Half(y), Half(y), 0.012f + Math.Clamp((y - 20) / 86, 0, 1) * 0.04f))])
            .Shaped(RaiseEdge).Where(at => at.Z > -0.02f).In(worn.Color.Base);

    /// <summary>Moves the upper edge of the mask. The edge is level below the eyes, and rises towards the ears.</summary>
    static Vector3 RaiseEdge(Vector3 at)
    {
        const float Ears = 26;
        if (at.Y < HeadModel.HeightOf(Top + 1)) return at;
        float rise = Ears * MathF.Pow(at.X / Half(Top), 4), wider = Half(Top - rise) / Half(Top);
        return new(at.X * wider, HeadModel.HeightOf(Top - rise), at.Z * wider);
    }

    static float Half(float y) => (HeadModel.HalfWidth(MathF.Min(y, 104)) + 4) * Mannequin.Unit;
}
