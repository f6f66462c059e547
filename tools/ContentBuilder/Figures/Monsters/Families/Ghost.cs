/*
 * Builds a ghost on the blob rig; the sheet, its tail and the face hang on Pelvis and so move as
 * one, while the arms have their own bone.
 */
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A ghost: a floating sheet with a ragged hem and two short arms.</summary>
sealed class Ghost() : Family("blob")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.86f, 0), 0.24f);
        // The two lowest levels, 0.2 and 0.22, lie below the limit of 0.23 and so form the hem.
        // The cosine of four times the angle has four peaks round the sheet: at 0 degrees the hem
        // drops by 0.1, and at 45 degrees Max keeps it at its height.
        var sheet = Solids.Stack(16, new Level(0.2f, 0.2f), new(0.22f, 0.26f), new(0.4f, 0.25f), new(0.6f, 0.255f), new(0.74f, 0.22f),
            new(0.83f, 0.12f), new(0.86f, 0));
        // Let the hem hang down in every second fold.
        beast.Add(sheet.Shaped(at => at.Y < 0.23f ? at with { Y = at.Y - 0.1f * MathF.Max(0, MathF.Cos(MathF.Atan2(at.Z, at.X) * 4)) } : at),
            beast.Main, "Pelvis");
        beast.AddPair(Solids.Tube(7, (new(0.2f, 0.46f, 0.06f), 0.075f), (new(0.33f, 0.44f, 0.14f), 0.065f), (new(0.4f, 0.5f, 0.2f), 0.03f)), beast.Main,
            "R_Arm");
        beast.Add(Solids.Tube(7, (new(0, 0.26f, -0.1f), 0.13f), (new(0, 0.1f, -0.24f), 0.07f), (new(0.05f, 0.12f, -0.4f), 0.005f)), beast.Main,
            "Pelvis");
        beast.AddEyes(new(0.1f, 0.62f, 0.235f), 0.058f, 18, "Pelvis");
        beast.Add(Solids.Ball(0.04f, 0.055f, 0.02f, 8, 5).At(0, 0.48f, 0.252f), "#4A2238", "Pelvis")
            .Add(Solids.Ball(0.035f, 0.02f, 0.012f, 7, 4).At(0.16f, 0.52f, 0.2f).WithMirrored(), beast.Second, "Pelvis");
    }
}
