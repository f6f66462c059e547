using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Draws the body of a character without clothes.</summary>
static class BodyDrawing
{
    public static void Draw(Doll doll, Tone skin)
    {
        doll.Both(side =>
        {
            doll.Lay(Depth.Legs, doll.Leg(side, 0, 1.04f), skin);
            doll.LayArm(side, 1, skin);
            doll.At(doll.ArmDepth(side), () => Hand(doll, side, skin));
        });
        doll.Lay(Depth.Legs, doll.Torso(Measures.NeckY + 4, Measures.CrotchY), skin);
        doll.At(Depth.Legs, () =>
        {
            var sketch = doll.Sketch;
            using var neck = Closed(Tip(-14, 280), Tip(-14, 318), (0, 326), Tip(14, 318), Tip(14, 280));
            sketch.Plain(neck, skin.Dark);
            sketch.Line(skin.Line, 3, (-14, 290), (-14, 310), (-23, 320));
            sketch.Line(skin.Line, 3, (14, 290), (14, 310), (23, 320));
        });
    }

    /// <summary>Draws a hand at the end of an arm. Each hand is drawn pointing down, with the thumb towards the body, and then turned to its pose.</summary>
    public static void Hand(Doll doll, int side, Tone tone)
    {
        var pose = doll.Stance.Arm(side);
        var sketch = doll.Sketch;
        sketch.Canvas.Save();
        sketch.Canvas.Translate(pose.Wrist.X, pose.Wrist.Y);
        sketch.Canvas.Scale(side, 1);
        sketch.Canvas.RotateDegrees(-pose.HandTurn);
        switch (pose.Hand)
        {
            case "grip": Grip(sketch, tone); break;
            case "fist": Fist(sketch, tone); break;
            default: Relaxed(sketch, tone); break;
        }
        sketch.Canvas.Restore();
    }

    /// <summary>Draws the shape of a hand. The outline is invisible at the wrist, so that no line separates the hand from the arm.</summary>
    static void FromWrist(Sketch sketch, SKPath hand, Tone tone) => sketch.Grown(hand, tone, new(0, -8), new(0, 8), filled: true, 5, 3.4f);

    static void Relaxed(Sketch sketch, Tone tone)
    {
        using var thumb = Closed((-7, 2), (-15, 12), (-17, 24), (-12, 26), (-6, 16));
        using var palm = Closed((-9, -5), (-11, 12), (-9, 26), (-4, 36), (4, 37), (10, 28), (13, 12), (10, -5));
        using var all = thumb.Op(palm, SKPathOp.Union);
        FromWrist(sketch, all, tone);
        sketch.Line(tone.Line, 2.2f, (-2, 24), (-3, 35));
        sketch.Line(tone.Line, 2.2f, (4, 24), (4, 35));
    }

    static void Fist(Sketch sketch, Tone tone)
    {
        using var fist = Closed((-11, -4), (-15, 8), (-12, 22), (0, 27), (13, 21), (15, 8), (10, -4));
        FromWrist(sketch, fist, tone);
        sketch.Line(tone.Line, 2.2f, (-4, 14), (-4, 25));
        sketch.Line(tone.Line, 2.2f, (4, 14), (4, 25));
        using var thumb = Closed((-13, 4), (-2, 7), (4, 13), (-2, 16), (-12, 13));
        sketch.Shape(thumb, tone, 0, 2.4f);
    }

    /// <summary>Draws a hand that holds the shaft of a weapon: four fingers side by side, and the thumb over them.</summary>
    static void Grip(Sketch sketch, Tone tone)
    {
        using var hand = Closed((-10, -4), (-17, 8), (-18, 20), (-13, 28), (0, 30), (13, 28), (17, 18), (15, 6), (10, -4));
        FromWrist(sketch, hand, tone);
        foreach (int x in new[] { -9, 0, 9 }) sketch.Line(tone.Line, 2.2f, (x, 12), (x, 28));
        using var thumb = Closed((8, 0), (17, 8), (15, 22), (8, 22), (5, 10));
        sketch.Shape(thumb, tone, 0, 2.4f);
    }
}
