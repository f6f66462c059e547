/*
 * Builds a beetle on the beast rig. The shell, its spots and the middle legs hang on Pelvis, while
 * the rest follows the chest, neck and leg bones.
 */
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A beetle with pincers and a shiny shell.</summary>
sealed class Beetle() : Family("beast")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.44f, 0.34f), 0.14f);
        var shell = Solids.Stack(14, new Level(0.12f, 0.25f, 0.3f), new(0.16f, 0.27f, 0.33f), new(0.28f, 0.25f, 0.3f), new(0.4f, 0.17f, 0.21f),
            new(0.46f, 0.07f, 0.09f), new(0.47f, 0)).At(0, 0, -0.1f);
        // Points within 0.02 of the middle form a dark seam, and those below 0.14 a dark rim. Of
        // the levels, only the one at 0.12 is that low.
        beast.AddPainted(shell.In(at => MathF.Abs(at.X) < 0.02f || at.Y < 0.14f ? beast.Main.Deep : beast.Main.Base), "Pelvis");
        beast.Add(Solid.Of(Enumerable.Range(0, 2)
            .SelectMany(i => new[] { 1, -1 }.Select(side => Solids.Ball(0.05f, 0.018f, 0.055f, 8, 4).Turned(0, 0, -44 * side)
            .At(0.165f * side, 0.37f, -0.2f + i * 0.17f)))), beast.Second, "Pelvis");
        beast.Add(Solids.Ball(0.17f, 0.12f, 0.12f, 12, 6).At(0, 0.25f, 0.2f), beast.Main.Dark, "Chest")
            .Add(Solids.Ball(0.15f, 0.13f, 0.13f, 12, 7).At(0, 0.29f, 0.34f), beast.Third, "PG_Neck");
        beast.AddPair(Solids.Tube(5, (new(0.06f, 0.22f, 0.43f), 0.035f), (new(0.15f, 0.22f, 0.54f), 0.032f), (new(0.06f, 0.23f, 0.64f), 0.004f)),
            beast.Second, "PG_Neck").AddPair(Solids.Tube(4, (new(0.05f, 0.4f, 0.38f), 0.012f), (new(0.12f, 0.54f, 0.44f), 0.01f),
            (new(0.2f, 0.56f, 0.52f), 0.022f)), beast.Main.Deep, "PG_Neck");
        // The foot stands at y 0, and the knee gets half of the reach. For Leg(0.16f, 0.1f) the
        // knee is at z 0.21 and the foot at 0.26; a negative reach points backwards.
        Solid Leg(float z, float reach) => Solids.Tube(5, (new(0.16f, 0.17f, z), 0.035f), (new(0.32f, 0.25f, z + reach * 0.5f), 0.028f),
            (new(0.4f, 0, z + reach), 0.012f));
        beast.AddPair(Leg(0.16f, 0.1f), beast.Main.Deep, "R_Fore").AddPair(Leg(-0.04f, 0), beast.Main.Deep, "Pelvis")
            .AddPair(Leg(-0.24f, -0.1f), beast.Main.Deep, "R_Hind");
        beast.AddEyes(new(0.085f, 0.33f, 0.435f), 0.045f, 24);
    }
}
