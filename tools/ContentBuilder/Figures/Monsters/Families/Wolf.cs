/*
 * Builds a lean wolf on the beast rig. Body, legs and tail run over two bones each, and
 * neighbouring pieces overlap by 0.03 to 0.06 at the joints, which hides the seam when a bone
 * turns. Build goes from the trunk through mane and head to the legs, the tail and the face.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A lean wolf with a bushy tail.</summary>
sealed class Wolf() : Family("beast")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.7f, 0.28f), 0.14f);
        // The chest tube starts at z -0.02 with radius 0.125, before the pelvis tube ends at 0.04
        // with 0.12, so the widths nearly match.
        beast.Add(Solids.Tube(9, (new(0, 0.36f, -0.28f), 0.1f), (new(0, 0.37f, -0.14f), 0.125f), (new(0, 0.36f, 0.04f), 0.12f)), beast.Main, "Pelvis")
            .Add(Solids.Tube(9, (new(0, 0.36f, -0.02f), 0.125f), (new(0, 0.38f, 0.12f), 0.155f), (new(0, 0.42f, 0.24f), 0.11f)), beast.Main, "Chest");
        // Add the mane, the head, and the snout with its dark nose.
        beast.Add(Solid.Of(Enumerable.Range(0, 7).Select(i => Solids.Stack(4, new Level(0, 0.07f), new(0.16f, 0)).Turned(0, 0, -90).At(0.09f, 0, 0)
            .Turned(0, 0, i * 51.4f))).Turned(-24, 0, 0).At(0, 0.43f, 0.2f), beast.Second, "Chest");
        beast.Add(Solids.Ball(0.155f, 0.14f, 0.15f, 12, 7).At(0, 0.56f, 0.31f), beast.Main, "PG_Neck")
            .Add(Solids.Tube(7, (new(0, 0.52f, 0.38f), 0.085f), (new(0, 0.505f, 0.5f), 0.06f), (new(0, 0.505f, 0.54f), 0.03f)), beast.Second,
            "PG_Neck");
        // The nose sits at z 0.545, just past the end of the snout at 0.54.
        beast.Add(Solids.Ball(0.032f, 0.026f, 0.026f, 7, 4).At(0, 0.54f, 0.545f), "#2A2238", "PG_Neck");
        beast.AddPair(Solids.Tube(4, 0.6f, _ => Vector3.UnitZ, (new(0.08f, 0.65f, 0.28f), 0.06f), (new(0.13f, 0.82f, 0.25f), 0.003f)),
            beast.Main.Dark, "PG_Neck");
        foreach (var (leg, z) in new[] { ("R_Fore", 0.16f), ("R_Hind", -0.2f) })
        {
            beast.AddPair(Solids.Tube(6, (new(0.1f, 0.34f, z), 0.07f), (new(0.118f, 0.13f, z), 0.04f)), beast.Main, leg);
            // The bone becomes R_ForeFoot or R_HindFoot. The lower piece starts at 0.16 and the
            // upper one ends at 0.13, both with radius 0.04.
            beast.AddPair(Solids.Tube(6, (new(0.118f, 0.16f, z), 0.04f), (new(0.12f, 0.04f, z + 0.01f), 0.038f)) + Solids.Ball(0.052f, 0.034f, 0.07f, 7, 4)
                .At(0.12f, 0.03f, z + 0.03f), beast.Second, leg + "Foot");
        }
        beast.Add(Solids.Tube(7, (new(0, 0.38f, -0.27f), 0.05f), (new(0, 0.42f, -0.42f), 0.09f), (new(0, 0.46f, -0.54f), 0.07f)), beast.Main, "Tail")
            .Add(Solids.Tube(7, (new(0, 0.45f, -0.5f), 0.08f), (new(0, 0.52f, -0.68f), 0.003f)), beast.Second, "TailTip");
        beast.AddEyes(new(0.075f, 0.6f, 0.425f), 0.036f, 22).AddMouth(new(0, 0.468f, 0.5f), 0.04f, 0.01f);
    }
}
