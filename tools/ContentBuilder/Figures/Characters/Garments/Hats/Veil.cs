using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A veil that hangs from a circlet behind the head. It ends at the neck, so that the hair and the back below it stay visible.</summary>
sealed class Veil : Hat
{
    static readonly Tone stone = "#7FE0D8";

    public override bool CoversHair => true;

    protected override void DrawBack(Sketch sketch, Worn worn)
    {
        using var cloth = SymmetricPath((0, -146), (84, -126), (132, -50), (146, 30), Tip(154, 98), (90, 114), (0, 108));
        sketch.DrawShape(cloth, worn.Color, 14).DrawInside(cloth, () => sketch.DrawOutline(cloth, worn.Trim.Base, 14)).DrawOutline(cloth, worn.Color.Line, 3);
    }

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(-118, -28), (-108, -92), (-62, -136), (0, -150), (62, -136), (108, -92), Tip(118, -28), (92, -74), (48, -104),
            (0, -112), (-48, -104), (-92, -74)), worn.Color, 9);
        DrawShape(sketch, ClosedPath(Tip(-112, -34), (-90, -78), (-48, -108), (0, -117), (48, -108), (90, -78), Tip(112, -34), (86, -66), (46, -94), (0, -102),
            (-46, -94), (-86, -66)), worn.Trim, 4);
        DrawShape(sketch, ClosedPath(Tip(0, -126), (12, -108), Tip(0, -84), (-12, -108)), stone, 5);
    }

    /// <summary>
    /// Shapes the cloth of the veil. It is open in front, below the circlet. At the back it has folds, and reaches furthest down in the middle.
    /// </summary>
    static Solid HangFromCirclet(Solid cloth) => cloth.Shaped(at =>
    {
        if (at.Y > HeadModel.HeightOf(-92)) return at;
        if (at.Z > -0.02f) return at with { Z = -0.02f - (at.Z + 0.02f) * 0.15f };
        float low = MathF.Min(1, (HeadModel.HeightOf(-92) - at.Y) / 0.3f), around = MathF.Atan2(at.X, -at.Z);
        float fold = 1 + 0.04f * low * (1 + MathF.Cos(7 * around));
        return new(at.X * fold, at.Y + 0.07f * low * low * (1 - MathF.Cos(around)), at.Z * fold);
    });

    protected override Solid Build(Worn worn)
    {
        var cloth = Solids.Stack(28, Level(58, 121, 24), Level(40, 118, 23), Level(10, 122, 24), Level(-30, 125, 20), Level(-66, 114, 14), Level(-96, 98, 10),
            Level(-122, 72, 8), Level(-140, 40, 8), Level(-147, 0, 8));
        var edge = Solids.Stack(28, Level(72, 127, 24), Level(56, 124, 24));
        // Make the circlet narrower at the back, so that the cloth covers it there.
        var circlet = Solids.Stack(16, Level(-84, 119, 13), Level(-100, 111, 12)).Shaped(at => at.Z < -0.04f ? at with { X = at.X * 0.7f, Z = at.Z * 0.7f } : at);
        return HangFromCirclet(cloth).In(worn.Color.Base) + HangFromCirclet(edge).In(worn.Trim.Base) + circlet.In(worn.Trim.Base) + Solids.Ball(0.02f, 0.026f, 0.015f, 6, 4)
            .At(0, HeadModel.HeightOf(-88), 0.205f).In(stone.Base);
    }
}
