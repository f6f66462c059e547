using Quorlane.ContentBuilder.Figures.Drawing;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// Sleeves. Attributes in outfit files: "to" is where they end, from 0 (shoulder) to 1 (wrist). "puff" and "wide" are how far they stand off the arm at the
/// shoulder and at their end. "trim" adds a cuff.
/// </summary>
sealed class Sleeves : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        var (to, puff, wide) = AttributesOf(worn);
        doll.ForBothSides(side =>
        {
            var depth = doll.ArmDepth(side);
            doll.AddArm(side, to, worn.Color, puff, wide);
            if (to > 0.6f) doll.AddDrawing(depth, () => DrawFolds(doll, side, worn.Color));
            if (worn.Has("trim")) doll.AddShape(depth, doll.Arm(side, to - 0.12f, to, wide + 1, wide + 3), worn.Trim, 5);
        });
    }

    /// <summary>Draws the folds in the cloth at the elbow.</summary>
    static void DrawFolds(Doll doll, int side, Tone tone)
    {
        var elbow = doll.Stance.Arm(side).Elbow;
        for (int i = -1; i <= 1; i += 2)
            doll.Sketch.DrawLine(tone.Line, 2.4f, (elbow.X - side * 15, elbow.Y + i * 6 - 2), (elbow.X - side * 4, elbow.Y + i * 3),
                (elbow.X + side * 4, elbow.Y + i * 6));
    }

    public override void Build(Mannequin body, Worn worn)
    {
        var (to, puff, wide) = AttributesOf(worn);
        body.ForBothSides(side =>
        {
            body.Arm(side, 0, to, worn.Color, puff, wide);
            if (worn.Has("trim")) body.Arm(side, to - 0.14f, to, worn.Trim, wide + 1, wide + 2);
        });
    }

    static (float To, float Puff, float Wide) AttributesOf(Worn worn) => (worn.Number("to", 0.95f), worn.Number("puff", 3), worn.Number("wide", 5));
}
