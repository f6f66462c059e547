using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Draws the body of a character without clothes.</summary>
static class BodyDrawing
{
    public static void Draw(Doll doll, Tone skin)
    {
        doll.ForBothSides(side =>
        {
            doll.AddShape(Depth.Legs, doll.Leg(side, 0, 1.04f), skin);
            doll.AddArm(side, 1, skin);
            doll.AddDrawing(doll.ArmDepth(side), () => DrawHand(doll, side, skin));
        });
        doll.AddShape(Depth.Legs, doll.Torso(Measures.NeckY + 4, Measures.CrotchY), skin);
        doll.AddDrawing(Depth.Legs, () =>
        {
            var sketch = doll.Sketch;
            using var neck = ClosedPath(Tip(-14, 280), Tip(-14, 318), (0, 326), Tip(14, 318), Tip(14, 280));
            sketch.Fill(neck, skin.Dark);
            sketch.DrawLine(skin.Line, 3, (-14, 290), (-14, 310), (-23, 320));
            sketch.DrawLine(skin.Line, 3, (14, 290), (14, 310), (23, 320));
        });
    }

    /// <summary>Draws a hand at the end of an arm. Each hand is drawn pointing down, and then turned to its pose.</summary>
    public static void DrawHand(Doll doll, int side, Tone tone)
    {
        var pose = doll.Stance.Arm(side);
        var sketch = doll.Sketch;
        sketch.Canvas.Save();
        sketch.Canvas.Translate(pose.Wrist.X, pose.Wrist.Y);
        sketch.Canvas.Scale(side, 1);
        sketch.Canvas.RotateDegrees(-pose.HandTurn);
        switch (pose.Hand)
        {
            case "grip": DrawGrip(sketch, tone); break;
            case "fist": DrawFist(sketch, tone); break;
            default: DrawRelaxedHand(sketch, tone); break;
        }
        sketch.Canvas.Restore();
    }

    /// <summary>Draws the shape of a hand. The outline is invisible at the wrist, so that no line separates the hand from the arm.</summary>
    static void DrawFromWrist(Sketch sketch, SKPath hand, Tone tone) => sketch.DrawGrowing(hand, tone, new(0, -8), new(0, 8), filled: true, 5, 3.4f);

    static void DrawRelaxedHand(Sketch sketch, Tone tone)
    {
        using var thumb = ClosedPath((-7, 2), (-15, 12), (-17, 24), (-12, 26), (-6, 16));
        using var palm = ClosedPath((-9, -5), (-11, 12), (-9, 26), (-4, 36), (4, 37), (10, 28), (13, 12), (10, -5));
        using var all = thumb.Op(palm, SKPathOp.Union);
        DrawFromWrist(sketch, all, tone);
        sketch.DrawLine(tone.Line, 2.2f, (-2, 24), (-3, 35));
        sketch.DrawLine(tone.Line, 2.2f, (4, 24), (4, 35));
    }

    static void DrawFist(Sketch sketch, Tone tone)
    {
        using var fist = ClosedPath((-11, -4), (-15, 8), (-12, 22), (0, 27), (13, 21), (15, 8), (10, -4));
        DrawFromWrist(sketch, fist, tone);
        sketch.DrawLine(tone.Line, 2.2f, (-4, 14), (-4, 25));
        sketch.DrawLine(tone.Line, 2.2f, (4, 14), (4, 25));
        using var thumb = ClosedPath((-13, 4), (-2, 7), (4, 13), (-2, 16), (-12, 13));
        sketch.DrawShape(thumb, tone, 0, 2.4f);
    }

    /// <summary>Draws a hand that holds the shaft of a weapon: four fingers side by side, and the thumb over them.</summary>
    static void DrawGrip(Sketch sketch, Tone tone)
    {
        using var hand = ClosedPath((-10, -4), (-17, 8), (-18, 20), (-13, 28), (0, 30), (13, 28), (17, 18), (15, 6), (10, -4));
        DrawFromWrist(sketch, hand, tone);
        foreach (int x in new[] { -9, 0, 9 }) sketch.DrawLine(tone.Line, 2.2f, (x, 12), (x, 28));
        using var thumb = ClosedPath((8, 0), (17, 8), (15, 22), (8, 22), (5, 10));
        sketch.DrawShape(thumb, tone, 0, 2.4f);
    }
}
