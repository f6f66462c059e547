using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A beard in the colour of the hair. With the attribute "long" in the outfit file, it reaches down to the chest.</summary>
sealed class Beard : Hat
{
    protected override void Draw(Sketch sketch, Worn worn)
    {
        var tone = worn.ColorOf("hair");
        float end = worn.Has("long") ? 216 : 128;
        // Leave the mouth free, so that it can show the mood.
        using var mouth = Oval(0, 84, 46, 34);
        using var full = ClosedPath((-98, 26), (-92, 70), (-62, 108), Tip(-34, end - 26), (-20, end - 14), Tip(0, end), (20, end - 14), Tip(34, end - 26),
            (62, 108), (92, 70), (98, 26), (80, 52), (50, 66), (0, 62), (-50, 66), (-80, 52));
        DrawShape(sketch, full.Op(mouth, SKPathOp.Difference), tone);
        for (int i = -1; i <= 1; i++) sketch.DrawLine(tone.Line, 2.6f, (i * 26, 100), (i * 20, (end + 90) / 2), (i * 12, end - 22));
        foreach (int side in new[] { -1, 1 }) DrawShape(sketch, ClosedPath(Tip(0, 66), (side * 18, 60), (side * 36, 69), Tip(side * 50, 86), (side * 26, 80),
            (side * 8, 74)), tone, 4);
    }

    public override void Paint(Sketch face, Worn worn) => Draw(face, worn);

    /// <summary>Builds only the part that hangs from the chin, so that the mouth stays free. The rest of the beard is painted on the face.</summary>
    protected override Solid Build(Worn worn)
    {
        float end = worn.Has("long") ? 200 : 128;
        var beard = Solids.Stack(9, new Level(HeadModel.HeightOf(end), 0.01f, 0.01f, 0.13f), new(HeadModel.HeightOf(end * 0.5f + 52), 0.075f, 0.045f, 0.11f),
            new(HeadModel.HeightOf(100), 0.09f, 0.05f, 0.09f), new(HeadModel.HeightOf(92), 0.08f, 0.03f, 0.08f));
        return beard.In(worn.ColorOf("hair").Base);
    }
}
