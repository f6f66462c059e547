/*
 * Builds an owl-like bird on the flyer rig. The body hangs on Pelvis and the head on PG_Neck; the
 * two overlap in height, so no neck is needed. Each wing is split between R_Wing and R_Tip, with
 * three feathers and a length of arm on each.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A plump bird that looks like an owl, with a strong beak.</summary>
sealed class Bird() : Family("flyer")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.92f, 0.03f), 0.16f);
        beast.Add(Solids.Ball(0.18f, 0.22f, 0.18f, 12, 8).At(0, 0.58f, -0.02f), beast.Main, "Pelvis")
            .Add(Solids.Ball(0.13f, 0.17f, 0.06f, 10, 5).At(0, 0.55f, 0.12f), beast.Second, "Pelvis");
        beast.Add(Solids.Ball(0.18f, 0.155f, 0.165f, 12, 7).At(0, 0.78f, 0.03f), beast.Main, "PG_Neck")
            .AddPair(Solids.Ball(0.085f, 0.09f, 0.04f, 9, 5).Turned(0, 18, 0).At(0.08f, 0.79f, 0.15f), beast.Second, "PG_Neck");
        beast.AddPair(Solids.Tube(4, (new(0.1f, 0.88f, 0.03f), 0.045f), (new(0.17f, 1.0f, 0), 0.003f)), beast.Main.Dark, "PG_Neck");
        beast.Add(Solids.Stack(5, new Level(0, 0.045f, 0.04f), new(0.1f, 0)).Turned(112, 0, 0).At(0, 0.75f, 0.19f), "#F2A23E", "PG_Neck");
        for (int i = 0; i < 3; i++)
        {
            float x = 0.16f + i * 0.09f;
            // Reads x from the current pass: 0.16, 0.25 and 0.34. A feather widens to 1.25 times
            // its width 0.12 below the top, then runs out to a thin tip.
            Solid Feather(float top, float width, float end, float tip) => Solids.Tube(5, 0.25f, _ => Vector3.UnitZ,
                (new(x, top, -0.03f), width), (new(x + 0.055f, top - 0.12f, -0.03f), width * 1.25f), (new(x + end, tip, -0.03f), 0.009f));
            beast.AddPair(Feather(0.71f, 0.05f, 0.08f, 0.42f + i * 0.03f), i % 2 == 0 ? beast.Main.Dark : beast.Main, "R_Wing");
            // The same shape moves outwards by 0.23, so the tip feathers start at x 0.39, 0.48 and
            // 0.57.
            beast.AddPair(Feather(0.75f, 0.045f, 0.1f, 0.5f + i * 0.05f).At(0.23f, 0, 0), i % 2 == 0 ? beast.Second : beast.Main, "R_Tip");
        }
        beast.AddPair(Solids.Tube(5, (new(0.12f, 0.7f, -0.03f), 0.04f), (new(0.38f, 0.76f, -0.03f), 0.03f)), beast.Main, "R_Wing")
            .AddPair(Solids.Tube(5, (new(0.37f, 0.76f, -0.03f), 0.03f), (new(0.66f, 0.76f, -0.03f), 0.01f)), beast.Main, "R_Tip");
        // The root of the fan lies at y 0, so the turn swings it about its root before it is moved
        // to the body.
        beast.Add(Solids.Plate(0.03f, new(-0.05f, 0), new(-0.1f, -0.22f), new(0, -0.26f), new(0.1f, -0.22f), new(0.05f, 0)).Turned(38, 0, 0)
            .At(0, 0.46f, -0.13f), beast.Main.Dark, "Tail");
        beast.AddPair(Solids.Ball(0.035f, 0.03f, 0.05f, 6, 4).At(0.07f, 0.355f, 0.03f), "#F2A23E", "Pelvis").AddEyes(new(0.08f, 0.8f, 0.18f), 0.045f, 16);
    }
}
