/*
 * Builds a broad lizard on the beast rig. Trunk, legs and tail are each split over two bones, and
 * the pieces overlap where the bones meet, so that no gap shows when they bend.
 */
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A broad lizard with a frill and a heavy tail.</summary>
sealed class Lizard() : Family("beast")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.6f, 0.3f), 0.15f);
        beast.Add(Solids.Tube(10, (new(0, 0.25f, -0.3f), 0.1f), (new(0, 0.27f, -0.14f), 0.17f), (new(0, 0.28f, 0.06f), 0.17f)), beast.Main, "Pelvis")
            .Add(Solids.Tube(10, (new(0, 0.28f, 0), 0.17f), (new(0, 0.32f, 0.16f), 0.15f), (new(0, 0.38f, 0.24f), 0.1f)), beast.Main, "Chest");
        beast.Add(Solids.Ball(0.13f, 0.1f, 0.22f, 10, 5).At(0, 0.2f, -0.03f), beast.Second, "Pelvis");
        // Seven triangles start 0.1 from the origin and turn about it from -108 to 108 degrees,
        // which leaves the underside open. Turning must come before the fan is moved to the neck.
        var frill = Solid.Of(Enumerable.Range(0, 7).Select(i => Solids.Plate(0.016f, new(-0.05f, 0.1f), new(0.05f, 0.1f), new(0, 0.27f))
            .Turned(0, 0, i * 36 - 108)));
        beast.Add(frill.Turned(-14, 0, 0).At(0, 0.45f, 0.22f), beast.Third, "PG_Neck");
        beast.Add(Solids.Ball(0.155f, 0.12f, 0.17f, 12, 7).At(0, 0.47f, 0.32f), beast.Main, "PG_Neck")
            .Add(Solids.Ball(0.125f, 0.065f, 0.11f, 10, 5).At(0, 0.42f, 0.42f), beast.Second, "PG_Neck");
        foreach (var (leg, z) in new[] { ("R_Fore", 0.16f), ("R_Hind", -0.2f) })
        {
            beast.AddPair(Solids.Tube(6, (new(0.1f, 0.27f, z), 0.07f), (new(0.19f, 0.14f, z + 0.02f), 0.05f)), beast.Main, leg);
            // The bone name is put together, as in R_ForeFoot, so a search for the full name will
            // not find it here. The lower piece starts at 0.16, above the end of the upper one at
            // 0.14.
            beast.AddPair(Solids.Tube(6, (new(0.19f, 0.16f, z + 0.02f), 0.048f), (new(0.2f, 0.03f, z + 0.03f), 0.04f))
                + Solids.Ball(0.065f, 0.025f, 0.08f, 7, 4).At(0.205f, 0.025f, z + 0.06f), beast.Main.Dark, leg + "Foot");
        }
        beast.Add(Solids.Tube(8, (new(0, 0.25f, -0.26f), 0.12f), (new(0, 0.2f, -0.52f), 0.08f)), beast.Main, "Tail")
            .Add(Solids.Tube(8, (new(0, 0.21f, -0.48f), 0.085f), (new(0, 0.14f, -0.7f), 0.045f), (new(0, 0.16f, -0.88f), 0.003f)), beast.Main,
            "TailTip");
        // The spikes run back from z 0.06 to -0.28. Their base is highest, at 0.4, for i = 3 and
        // lowest, at 0.358, for i = 0.
        beast.Add(Solid.Of(Enumerable.Range(0, 5)
            .Select(i => Solids.Stack(4, new Level(0, 0.045f), new(0.11f, 0)).At(0, 0.4f - MathF.Abs(i - 3) * 0.014f, 0.06f - i * 0.085f))),
            beast.Third, "Pelvis");
        beast.AddEyes(new(0.11f, 0.53f, 0.41f), 0.042f, 32).AddMouth(new(0, 0.425f, 0.52f), 0.07f, 0.02f);
    }
}
