/*
 * Builds a flower on the blob rig, with the roots on PG_root, the bulb and stem on Pelvis, and the
 * petals on PG_Neck.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A flower with teeth, which grows on a bulb with roots.</summary>
sealed class Plant() : Family("blob")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.88f, 0.03f), 0.18f);
        beast.Add(Solids.Stack(10, new Level(0.02f, 0.14f), new(0.08f, 0.19f), new(0.18f, 0.15f), new(0.26f, 0.05f), new(0.42f, 0.04f)), beast.Third,
            "Pelvis");
        // Each root is drawn along x and turned about y in steps of 72 degrees. Its tip comes down
        // to y 0.
        beast.Add(Solid.Of(Enumerable.Range(0, 5)
            .Select(i => Solids.Tube(5, (new(0.1f, 0.08f, 0), 0.045f), (new(0.22f, 0.06f, 0), 0.035f), (new(0.32f, 0, 0), 0.006f))
            .Turned(0, i * 72, 0))), beast.Third.Dark, "PG_root");
        beast.AddPair(Solids.Tube(6, 0.25f, _ => Vector3.UnitY, (new(0.05f, 0.24f, 0), 0.02f), (new(0.24f, 0.38f, 0.04f), 0.09f),
            (new(0.42f, 0.34f, 0.08f), 0.004f)), beast.Third, "R_Arm");
        // The petals are moved out before they are turned, which spreads them in a ring. They
        // reach in to 0.12 from its centre, behind the middle with radius 0.2, so no gap shows.
        beast.Add(Solid.Of(Enumerable.Range(0, 8).Select(i => Solids.Ball(0.085f, 0.13f, 0.03f, 8, 4).At(0, 0.25f, 0).Turned(0, 0, i * 45)))
            .Turned(-14, 0, 0).At(0, 0.62f, 0.0f), beast.Main, "PG_Neck");
        beast.Add(Solids.Ball(0.2f, 0.2f, 0.13f, 12, 7).At(0, 0.62f, 0.05f), beast.Second, "PG_Neck");
        beast.AddEyes(new(0.08f, 0.68f, 0.15f), 0.045f, 14).AddMouth(new(0, 0.55f, 0.175f), 0.09f, 0.035f);
    }
}
