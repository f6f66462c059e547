using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters;

enum Eyes { Open, Wide, Smiling, Shut, Pressed }

enum Mouth { Smile, Laugh, Flat, Shout, Frown, Gasp, Teeth }

/// <summary>
/// The expression of a face. "BrowsUp" raises the eyebrows. "BrowsTurn" turns them by degrees: positive numbers look angry, negative ones sad.
/// </summary>
sealed record Mood(string Name, Eyes Eyes, Mouth Mouth, float BrowsUp = 0, float BrowsTurn = 0, bool Blush = false, bool Tear = false)
{
    /// <summary>
    /// How high the upper eyelid is at the inner corner, in the middle and at the outer corner of the eye; 1 is fully open. Anger lowers the inner corner,
    /// sadness the outer one.
    /// </summary>
    public (float Inner, float Middle, float Outer) Lid => BrowsTurn > 8 ? (0.34f, 0.76f, 0.82f) : BrowsTurn < -8 ? (0.76f, 0.82f, 0.4f)
        : (0.72f, 1, 0.78f);
}

/// <summary>Draws the parts of a face that change with the mood. The origin is the middle of the head, and the chin is at y = 106.</summary>
sealed class Face(Sketch sketch, Tone skin, Tone iris, Tone hair, EyeCut cut)
{
    const float EyeX = 47, EyeY = 30, MouthY = 78;

    public void Draw(Mood mood)
    {
        if (mood.Blush) OnBothSides(DrawBlush);
        OnBothSides(() => DrawEye(mood));
        if (mood.Tear) OnBothSides(DrawTear);
        sketch.DrawLine(skin.Deep, 2.6f, (-3, 57), (1, 60), (3, 57));
        DrawMouth(mood.Mouth);
    }

    /// <summary>Draws the eyebrows. They are drawn after the hair, so that they stay visible where hair covers them.</summary>
    public void DrawBrows(Mood mood) => OnBothSides(() =>
    {
        sketch.Canvas.Translate(EyeX + 1, EyeY - 49 - mood.BrowsUp);
        sketch.Canvas.RotateDegrees(-mood.BrowsTurn + cut.Tilt * 0.5f);
        using var brow = Stroke(cut.Brow, 0.7f, 0.1f, (-17, 3), (-2, -3), (17, 3));
        sketch.Fill(brow, Tone.Mix(hair.Line, hair.Base, 0.25f));
    });

    /// <summary>Draws the same on both sides of the face, as mirror images.</summary>
    void OnBothSides(Action draw)
    {
        foreach (int side in new[] { 1, -1 })
        {
            sketch.Canvas.Save();
            sketch.Canvas.Scale(side, 1);
            isMirrored = side < 0;
            draw();
            sketch.Canvas.Restore();
        }
    }
    bool isMirrored;

    void DrawEye(Mood mood)
    {
        var eyes = mood.Eyes;
        sketch.Canvas.Translate(EyeX, EyeY);
        sketch.Canvas.Scale(1.14f);
        var lash = Tone.Mix(hair.Line, new SKColor(0xFF1B1830), 0.55f);
        if (eyes is Eyes.Open or Eyes.Wide) DrawOpenEye(lash, eyes == Eyes.Wide ? 1.1f : 1, mood.Lid);
        else if (eyes == Eyes.Smiling) DrawClosedEye(lash, -1);
        else if (eyes == Eyes.Shut) DrawClosedEye(lash, 1);
        else
        {
            sketch.DrawLine(lash, 7, (21, -13), (4, -4), Tip(-14, 3), (4, 8), (20, 15));
        }
    }

    void DrawClosedEye(SKColor lash, int bend)
    {
        float y = bend > 0 ? 8 : 4;
        sketch.DrawLine(lash, 8, (-22, y - bend * 2), (-11, y + bend * 9), (2, y + bend * 12), (15, y + bend * 8), (24, y - bend * 3));
        if (bend > 0) sketch.DrawLine(lash, 4, (19, y + 5), (26, y + 9));
    }

    void DrawOpenEye(SKColor lash, float open, (float Inner, float Middle, float Outer) lid)
    {
        float h = cut.Height * open, tilt = cut.Tilt, inner = -h * lid.Inner, middle = -h * lid.Middle, outer = -h * lid.Outer;
        sketch.Canvas.RotateDegrees(-tilt);
        using var white = ClosedPath((-20, -3), (-15, inner), (0, middle), (15, outer), (23, -4), (19, h * 0.55f), (6, h * 0.86f), (-9, h * 0.8f),
            (-17, h * 0.4f));
        sketch.Fill(white, new SKColor(0xFFFFFDFB));
        sketch.DrawInside(white, () =>
        {
            float w = 17.5f, ih = h * 0.92f;
            using var ring = Oval(0, 1, w * 2, ih * 2);
            using var depth = SKShader.CreateLinearGradient(new(0, -ih), new(0, ih), [iris.Line, iris.Deep, iris.Base, iris.Light],
                [0, 0.32f, 0.62f, 1], SKShaderTileMode.Clamp);
            sketch.Fill(ring, depth);
            // Add a bright area at the bottom of the iris, which makes the eye look wet.
            using var bowl = Oval(0, ih * 0.62f, w * 1.35f, ih * 0.62f);
            sketch.DrawInside(ring, () => sketch.Fill(bowl, Tone.Mix(iris.Light, SKColors.White, 0.25f).WithAlpha(150)));
            using var pupil = Oval(0, 0, w * 0.82f, ih * 0.95f);
            sketch.Fill(pupil, iris.Line);
            sketch.DrawOutline(ring, iris.Line, 2.4f);
            using var below = Sketch.Moved(white, 0, h * 0.28f);
            using var shadow = white.Op(below, SKPathOp.Difference);
            sketch.Fill(shadow, new SKColor(0x55403C70));
        });
        DrawReflections(h);
        using var upper = ClosedPath(Tip(-23, 2), (-18, inner - 1), (0, middle - 3.5f), (17, outer - 1), Tip(24 + 5 * cut.Lash, -h * 0.34f - 1), (24, -4),
            (22, -1), (15, outer + h * 0.16f), (0, middle + 4.5f), (-14, inner + h * 0.12f));
        sketch.Fill(upper, lash);
        if (cut.Lash > 0.5f) sketch.DrawLine(lash, 2.8f, (20, h * 0.55f), (10, h * 0.85f), (-3, h * 0.9f));
        sketch.DrawLine(Tone.Mix(skin.Deep, skin.Line, 0.3f), 2.2f, (-12, middle - 6), (4, middle - 9), (19, outer - 9));
    }

    void DrawReflections(float h)
    {
        sketch.Canvas.Save();
        if (isMirrored) sketch.Canvas.Scale(-1, 1);
        using var large = Oval(-6.5f, -h * 0.42f, 12, 15, 12);
        using var small = Oval(7, h * 0.42f, 6, 7);
        sketch.Fill(large, SKColors.White).Fill(small, SKColors.White.WithAlpha(220));
        sketch.Canvas.Restore();
    }

    void DrawBlush()
    {
        using var cheek = Oval(62, 62, 36, 18);
        using var soft = SKShader.CreateRadialGradient(new(62, 62), 18, [new SKColor(0x8CFF7C7C), new SKColor(0x00FF7C7C)], SKShaderTileMode.Clamp);
        sketch.Fill(cheek, soft);
        for (int i = 0; i < 3; i++) sketch.DrawLine(new SKColor(0x90E8606C), 2.4f, (54 + i * 8, 65), (57 + i * 8, 58));
    }

    void DrawTear()
    {
        sketch.Canvas.Translate(EyeX + 17, EyeY + 27);
        using var drop = ClosedPath(Tip(0, -9), (6, 4), (0, 10), (-6, 4));
        sketch.DrawShape(drop, "#A9E4FF", 3, 1.6f);
    }

    void DrawMouth(Mouth mouth)
    {
        SKColor line = Tone.Mix(skin.Line, new SKColor(0xFF7A2A35), 0.4f), inside = new(0xFF9C3A48), tongue = new(0xFFF08A88);
        switch (mouth)
        {
            case Mouth.Smile:
                sketch.DrawLine(line, 4, (-13, MouthY - 3), (-5, MouthY + 3), (5, MouthY + 3), (13, MouthY - 3));
                break;
            case Mouth.Flat:
                sketch.DrawLine(line, 4, (-9, MouthY + 1), (0, MouthY), (9, MouthY + 1));
                break;
            case Mouth.Frown:
                sketch.DrawLine(line, 4, (-11, MouthY + 5), (-4, MouthY), (4, MouthY), (11, MouthY + 5));
                break;
            case Mouth.Laugh:
                Opened(ClosedPath(Tip(-19, MouthY - 7), (0, MouthY - 4), Tip(19, MouthY - 7), (13, MouthY + 11), (0, MouthY + 17), (-13, MouthY + 11)));
                break;
            case Mouth.Shout:
                Opened(ClosedPath(Tip(-13, MouthY + 10), (-9, MouthY - 6), (0, MouthY - 9), (9, MouthY - 6), Tip(13, MouthY + 10), (0, MouthY + 8)));
                break;
            case Mouth.Gasp:
                Opened(Oval(0, MouthY + 3, 14, 19));
                break;
            case Mouth.Teeth:
                using (var teeth = ClosedPath((-14, MouthY - 4), (14, MouthY - 4), (15, MouthY + 5), (-15, MouthY + 5)))
                {
                    sketch.Fill(teeth, SKColors.White).DrawOutline(teeth, line, 3);
                    sketch.DrawLine(line, 2, (-13, MouthY + 1), (0, MouthY), (13, MouthY + 1));
                }
                break;
        }

        void Opened(SKPath lips)
        {
            sketch.Fill(lips, inside);
            using var low = Oval(0, MouthY + 17, 24, 18);
            sketch.DrawInside(lips, () => sketch.Fill(low, tongue));
            sketch.DrawOutline(lips, line, 3);
            lips.Dispose();
        }
    }
}

/// <summary>
/// The shape of the eyes: half their height, the angle by which the outer corners are raised, the thickness of the eyebrows, and the length of the lashes.
/// </summary>
sealed record EyeCut(float Height, float Tilt, float Brow, float Lash = 1)
{
    public static EyeCut Of(string name) => name switch
    {
        "round" => new(27, 0, 6),
        "sharp" => new(22, 9, 7),
        "soft" => new(25, -7, 5),
        "calm" => new(19, 2, 6),
        "keen" => new(17, 5, 10, 0.2f),
        _ => throw new FormatException($"There are no \"{name}\" eyes."),
    };
}
