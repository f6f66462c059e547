/*
 * Builds a rat on the beast rig from balls and tubes that sink into each other. Its legs are
 * single pieces on R_Fore and R_Hind, whereas Lizard and Wolf also use foot bones.
 */
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A sewer rat with very large ears.</summary>
sealed class Rat() : Family("beast")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.56f, 0.26f), 0.12f);
        beast.Add(Solids.Ball(0.19f, 0.17f, 0.25f, 12, 7).At(0, 0.24f, -0.08f), beast.Main, "Pelvis")
            .Add(Solids.Ball(0.13f, 0.08f, 0.18f, 10, 5).At(0, 0.14f, -0.04f), beast.Second, "Pelvis");
        beast.Add(Solids.Ball(0.13f, 0.13f, 0.14f, 10, 6).At(0, 0.31f, 0.12f), beast.Main, "Chest")
            .Add(Solids.Ball(0.15f, 0.135f, 0.15f, 12, 7).At(0, 0.42f, 0.26f), beast.Main, "PG_Neck");
        beast.Add(Solids.Tube(7, (new(0, 0.39f, 0.34f), 0.085f), (new(0, 0.37f, 0.45f), 0.04f)), beast.Second, "PG_Neck")
            .Add(Solids.Ball(0.026f, 6, 4).At(0, 0.385f, 0.465f), "#E0788A", "PG_Neck");
        // The inner ear has the same turn as the outer one but lies 0.018 further forward, so it
        // stands out at the front. Change both together.
        beast.AddPair(Solids.Ball(0.09f, 0.1f, 0.025f, 10, 5).Turned(0, 10, -14).At(0.14f, 0.57f, 0.22f), beast.Main, "PG_Neck")
            .AddPair(Solids.Ball(0.06f, 0.07f, 0.02f, 9, 5).Turned(0, 10, -14).At(0.14f, 0.57f, 0.238f), beast.Third, "PG_Neck");
        // The centre of the foot is at 0.022, which is also its half height, so the sole rests at
        // y 0.
        foreach (var (leg, z) in new[] { ("R_Fore", 0.16f), ("R_Hind", -0.18f) })
            beast.AddPair(Solids.Tube(5, (new(0.07f, 0.24f, z - 0.02f), 0.045f), (new(0.12f, 0.03f, z), 0.032f)) + Solids.Ball(0.035f, 0.022f, 0.055f, 6, 4)
                .At(0.12f, 0.022f, z + 0.03f), beast.Third, leg);
        beast.Add(Solids.Tube(5, (new(0, 0.22f, -0.3f), 0.03f), (new(0, 0.3f, -0.5f), 0.022f)), beast.Third, "Tail")
            .Add(Solids.Tube(5, (new(0, 0.3f, -0.49f), 0.022f), (new(0, 0.36f, -0.66f), 0.014f), (new(0, 0.3f, -0.8f), 0.003f)), beast.Third,
            "TailTip");
        // The tooth spans y 0.315 to 0.35, so its top sits inside the snout and its lower end
        // sticks out below.
        beast.AddEyes(new(0.08f, 0.46f, 0.37f), 0.036f, 22).Add(Solids.Box(0.04f, 0.035f, 0.012f).At(0, 0.315f, 0.44f), "#FFFFFF", "PG_Neck");
    }
}
