/*
 * Builds a fish on the fish rig from a head, a trunk and a tail that overlap along z, plus flat
 * fins. Head and trunk hang on different bones but share one colour rule, so the belly line at y
 * 0.4 runs on across both.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A fish with large lips that swims through the air.</summary>
sealed class Fish() : Family("fish")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.68f, 0.1f), 0.16f);
        beast.AddPainted(Solids.Ball(0.19f, 0.23f, 0.24f, 12, 8).At(0, 0.46f, 0.1f).In(at => at.Y < 0.4f ? beast.Second.Base : beast.Main.Base),
            "PG_Neck");
        beast.AddPainted(Solids.Tube(10, (new(0, 0.47f, 0.04f), 0.19f), (new(0, 0.46f, -0.14f), 0.14f), (new(0, 0.45f, -0.3f), 0.07f))
            .In(at => at.Y < 0.4f ? beast.Second.Base : beast.Main.Base), "Pelvis");
        beast.Add(Solids.Tube(9, (new(0, 0.46f, -0.16f), 0.13f), (new(0, 0.45f, -0.36f), 0.05f)), beast.Main, "Tail");
        // The outline is drawn in x and y. The turn of -90 degrees about y makes negative x point
        // to the back, so the tips at -0.22 lie behind the root.
        var fin = Solids.Plate(0.022f, new(0, 0), new(-0.14f, 0.13f), new(-0.22f, 0.19f), new(-0.18f, 0), new(-0.22f, -0.19f), new(-0.14f, -0.13f))
            .Turned(0, -90, 0).At(0, 0.45f, -0.34f);
        beast.Add(fin, beast.Third, "TailTip");
        beast.Add(Solids.Plate(0.025f, new(-0.16f, 0), new(0.12f, 0), new(-0.02f, 0.16f), new(-0.14f, 0.2f)).Turned(0, -90, 0).At(0, 0.64f, 0.04f),
            beast.Third, "Pelvis");
        beast.AddPair(Solids.Plate(0.02f, new(0, 0.03f), new(0.02f, -0.05f), new(0.17f, -0.1f), new(0.15f, 0.04f)).Turned(0, 40, -10)
            .At(0.17f, 0.42f, 0.06f), beast.Third, "R_Fin");
        // The nine angles go in steps of an eighth of a turn. The last repeats the first, which
        // closes the ring of the lips.
        beast.Add(Solids.Tube(6, [.. Enumerable.Range(0, 9).Select(i => i * MathF.Tau / 8)
            .Select(a => (new Vector3(MathF.Cos(a) * 0.06f, 0.4f + MathF.Sin(a) * 0.04f, 0.32f), 0.024f))]), "#F29A8A", "PG_Neck");
        beast.Add(Solids.Ball(0.05f, 0.03f, 0.01f, 8, 4).At(0, 0.4f, 0.325f), "#4A2238", "PG_Neck").AddEyes(new(0.115f, 0.54f, 0.255f), 0.055f, 34);
    }
}
