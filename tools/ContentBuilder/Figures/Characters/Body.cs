/*
 * Assembles a simple figure from solids and ties each one to the skeleton. The solids are static
 * and made once without colours; Build colours them and adds them with one bone, or with a bend
 * between two bones where a joint flexes. Neighbouring solids overlap in height, which hides the
 * seams.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>The bare figure under every outfit, about three heads tall.</summary>
static class Body
{
    public static void Build(Sculpture figure, SKColor skin, SKColor shirt, SKColor trousers, SKColor hair)
    {
        var bones = figure.Skeleton;
        figure.Add(Head.In(skin), "PG_Neck");
        // The ball is wider than the head but moved back by 0.035. At y = 0.95 its front is near
        // 0.21, behind the face at 0.215, so the face stays visible.
        figure.Add(Solids.Ball(0.245f, 0.25f, 0.245f, 14).At(0, 0.94f, -0.035f).In(hair), "PG_Neck");
        figure.Add(Solids.Stack(8, new Level(0.62f, 0.05f), new(0.72f, 0.045f)).In(skin), "PG_Neck");
        // The waistline is at 0.42; a point exactly there still gets the colour of the trousers.
        figure.Add(Torso.In(at => at.Y > 0.42f ? shirt : trousers), bones.Bend("Pelvis", "Chest", 0.1f));
        foreach (string side in new[] { "R", "L" })
        {
            // Limbs are modelled only for the right side, at negative x, so the left side needs
            // the mirrored shape.
            Solid Sided(Solid right) => side == "R" ? right : right.Mirrored();
            figure.Add(Sided(Arm).In(shirt), bones.Bend(side + "_Arm", side + "_Forearm"));
            figure.Add(Sided(Hand).In(skin), side + "_Forearm");
            figure.Add(Sided(Leg).In(trousers), bones.Bend(side + "_Leg", side + "_Shin"));
            figure.Add(Sided(Foot).In(hair), side + "_Foot");
        }
    }

    /// <summary>Wide at the cheeks, with a small chin.</summary>
    public static Solid Head { get; } = Solids.Stack(16, new Level(0.685f, 0.02f, 0.02f, 0.05f), new(0.70f, 0.085f, 0.09f, 0.045f), new(0.74f, 0.155f, 0.155f, 0.025f),
        new(0.80f, 0.205f, 0.20f, 0.01f), new(0.87f, 0.225f, 0.217f), new(0.95f, 0.22f, 0.215f), new(1.03f, 0.187f, 0.187f), new(1.09f, 0.12f, 0.125f), new(1.115f, 0));

    public static Solid Torso { get; } = Solids.Stack(12, new Level(0.30f, 0.05f, 0.05f), new(0.32f, 0.11f, 0.085f), new(0.38f, 0.118f, 0.09f), new(0.46f, 0.095f, 0.075f),
        new(0.55f, 0.108f, 0.08f), new(0.61f, 0.11f, 0.07f), new(0.645f, 0.06f, 0.05f));

    public static Solid Arm { get; } = Solids.Tube(8, (new(-0.095f, 0.62f, 0), 0.036f), (new(-0.135f, 0.57f, 0), 0.041f), (new(-0.165f, 0.50f, 0), 0.036f), (new(-0.192f, 0.415f, 0.005f), 0.031f));
    /// <summary>
    /// Reaches up to about 0.43, above the arm's end at 0.415, so that no gap opens at the wrist.
    /// </summary>
    public static Solid Hand { get; } = Solids.Ball(0.036f, 0.044f, 0.04f, 8, 5).Turned(0, 0, -15).At(-0.202f, 0.385f, 0.008f);
    public static Solid Leg { get; } = Solids.Tube(8, (new(-0.066f, 0.36f, 0), 0.058f), (new(-0.072f, 0.27f, 0), 0.055f), (new(-0.075f, 0.17f, 0.002f), 0.045f), (new(-0.077f, 0.05f, 0), 0.036f));
    public static Solid Foot { get; } = Solids.Stack(10, new Level(0, 0.044f, 0.07f, 0.025f), new(0.02f, 0.047f, 0.075f, 0.025f), new(0.05f, 0.042f, 0.055f, 0.01f), new(0.08f, 0.036f, 0.036f, 0)).At(-0.077f, 0, 0);
}
