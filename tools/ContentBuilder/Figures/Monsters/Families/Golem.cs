/*
 * Builds a stone giant on the giant rig. Rock makes the stones, and the valve, rivets and patches
 * are laid over them. Besides the crown, Build sets Face, which MonsterMaker passes to
 * Pattern.Draw for rows with a pattern.
 */
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A giant of stones that an old valve holds together.</summary>
sealed class Golem() : Family("giant")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 1.2f, 0.08f), 0.2f);
        beast.Face = (new(0, 1.04f, 0.25f), 0.2f, 0.1f);
        // x, y and z are half sizes, and the stone is centred on its own origin. Rock(0.3f, 0.24f,
        // 0.22f) moved to 0.74 spans 0.5 to 0.98, so it overlaps the stone below, which ends at
        // 0.59.
        Solid Rock(float x, float y, float z) => Solids.Stack(7, 0.4f, new Level(-y, x * 0.7f, z * 0.7f), new(-y * 0.5f, x, z),
            new(y * 0.45f, x * 0.95f, z * 0.95f), new(y, x * 0.6f, z * 0.6f)).Faceted();
        beast.Add(Rock(0.3f, 0.24f, 0.22f).At(0, 0.74f, 0), beast.Main, "Chest").Add(Rock(0.2f, 0.13f, 0.16f).At(0, 0.46f, 0), beast.Main.Dark,
            "Pelvis");
        beast.Add(Rock(0.17f, 0.14f, 0.16f).At(0, 1.06f, 0.1f), beast.Main, "PG_Neck").Add(Solids.Box(0.24f, 0.06f, 0.1f, 0.015f).At(0, 1.1f, 0.2f),
            beast.Main.Dark, "PG_Neck");
        beast.AddPair(Rock(0.14f, 0.13f, 0.14f).At(0.36f, 0.86f, 0), beast.Main, "R_Arm").AddPair(Rock(0.085f, 0.11f, 0.085f).At(0.4f, 0.66f, 0.01f),
            beast.Main.Dark, "R_Arm").AddPair(Rock(0.135f, 0.2f, 0.13f).At(0.43f, 0.38f, 0.04f), beast.Main, "R_Forearm");
        beast.AddPair(Rock(0.11f, 0.14f, 0.11f).At(0.15f, 0.25f, 0), beast.Main.Dark, "R_Leg").AddPair(Rock(0.13f, 0.08f, 0.16f).At(0.16f, 0.08f, 0.04f),
            beast.Main, "R_Foot");
        // Put the valve on an axle, far enough in front of the uneven stone that its whole outline is visible.
        var valve = Valves.Wheel(0.12f, "#E0A542", beast.Eye.Base).At(0, 0.74f, 0.275f);
        // The ! checks nothing at run time: the code relies on this wheel having a glowing part.
        beast.AddPainted(valve.Lit, "Chest").AddPainted(valve.Glow!, "Chest", Sculpture.Glow);
        // Each rivet is moved out by 0.17 first and turned afterwards, so the turn carries it
        // round the ring: 22.5, 67.5 and so on to 337.5 degrees.
        var rivets = Solid.Of(Enumerable.Range(0, 8).Select(i => Solids.Ball(0.018f, 6, 4).At(0, 0.17f, 0).Turned(0, 0, i * 45 + 22.5f)));
        beast.Add(rivets.At(0, 0.74f, 0.205f) + Solids.Box(0.03f, 0.03f, 0.1f).At(0, 0.725f, 0.22f), beast.Third, "Chest");
        // The radii are 0.007 larger than those of the forearm stone, so the band stays outside
        // it.
        beast.AddPair(Solids.Stack(7, 0.4f, new Level(-0.02f, 0.142f, 0.137f), new(0.02f, 0.142f, 0.137f)).Faceted().At(0.43f, 0.44f, 0.04f), beast.Third, "R_Forearm");
        beast.Add(Solids.Box(0.07f, 0.035f, 0.03f, 0.008f).At(0.07f, 1.035f, 0.245f).WithMirrored(), beast.Eye, "PG_Neck", Sculpture.Glow);
        beast.Add(Solids.Ball(0.13f, 0.04f, 0.11f, 8, 4).At(0.1f, 0.965f, -0.05f) + Solids.Ball(0.1f, 0.035f, 0.08f, 8, 4).At(-0.36f, 0.985f, 0),
            beast.Second, "Chest");
    }
}
