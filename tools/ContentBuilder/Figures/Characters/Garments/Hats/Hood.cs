/*
 * Makes a hood that leaves the face open, with ears if the outfit asks for them. DrawBack fills
 * the inside of the hood behind the head, and Draw lays the front with its opening over the head.
 * Build starts from a closed shell and folds its front inwards to open it.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A hood around the face. With the attribute "ears" in the outfit file, it has pointed ears.</summary>
sealed class Hood : Hat
{
    public override bool CoversHair => true;

    protected override void DrawBack(Sketch sketch, Worn worn)
    {
        // Only the right half is given, and SymmetricPath adds the left.
        using var back = SymmetricPath((0, -150), (90, -128), (132, -40), (126, 60), (92, 124), (0, 132));
        sketch.DrawShape(back, worn.Color.Deep, 0);
    }

    protected override void Draw(Sketch sketch, Worn worn)
    {
        if (worn.Has("ears"))
            foreach (int side in new[] { -1, 1 })
            {
                DrawShape(sketch, ClosedPath(Tip(side * 40, -130), (side * 58, -186), Tip(side * 92, -208), (side * 110, -160), Tip(side * 108, -98)),
                    worn.Color, 8);
                DrawShape(sketch, ClosedPath(Tip(side * 62, -134), (side * 72, -172), Tip(side * 88, -186), (side * 96, -152), Tip(side * 96, -116)), worn.Trim,
                    4);
            }
        // The ears are drawn before this, so that it covers their lower ends. The path runs along
        // the outer edge and back along the inner one, which leaves the face free.
        DrawShape(sketch, ClosedPath(Tip(-86, 116), (-124, 66), (-136, -30), (-106, -114), (-50, -152), (0, -160), (50, -152), (106, -114), (136, -30),
            (124, 66), Tip(86, 116),
            (104, 50), (112, -20), (90, -70), (46, -98), (0, -104), (-46, -98), (-90, -70), (-112, -20), (-104, 50)), worn.Color, 11);
        sketch.DrawLine(worn.Trim.Base, 6, (-88, 104), (-112, 40), (-118, -24), (-95, -77), (-48, -106), (0, -112), (48, -106), (95, -77), (118, -24),
            (112, 40), (88, 104));
    }

    protected override Solid Build(Worn worn)
    {
        var hood = Solids.Stack(16, Level(112, 80, 4), Level(60, 120, 6), Level(0, 130, 8), Level(-60, 124, 10), Level(-110, 98, 12),
            Level(-140, 54, 16), Level(-152, 0, 20));
        // Points in front of Z = 0.04 and below y = -96 fold back behind that plane: Z = 0.24
        // becomes 0. At 0.04 nothing moves, so the sides stay joined.
        hood = hood.Shaped(at => at.Z > 0.04f && at.Y < HeadModel.HeightOf(-96) ? at with { Z = 0.04f - (at.Z - 0.04f) * 0.2f } : at);
        var ears = worn.Has("ears") ? Solids.Tube(6, (new(0.14f, HeadModel.HeightOf(-110), 0), 0.06f), (new(0.19f, HeadModel.HeightOf(-205), 0), 0.004f))
            .WithMirrored() : Solid.Nothing;
        return (hood + ears).In(worn.Color.Base);
    }
}
