/*
 * Builds a lantern on the blob rig. The base, the glowing glass, the bars and the face hang on
 * Pelvis, while the roof and the handle hang on PG_Neck.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A living lantern that hops, with a face on its glass.</summary>
sealed class Lantern() : Family("blob")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.74f, 0), 0.14f);
        beast.Add(Solids.Stack(8, new Level(0.06f, 0.14f), new(0.09f, 0.22f), new(0.14f, 0.22f), new(0.18f, 0.16f)), beast.Main, "Pelvis")
            .Add(Solids.Stack(8, new Level(0.54f, 0.16f), new(0.56f, 0.25f), new(0.6f, 0.24f), new(0.7f, 0.08f), new(0.74f, 0.06f)), beast.Main, "PG_Neck");
        // The glass reaches 0.01 into the base below and the roof above, so no gap shows.
        beast.Add(Solids.Stack(8, new Level(0.17f, 0.15f), new(0.3f, 0.19f), new(0.45f, 0.19f), new(0.55f, 0.15f)), beast.Second, "Pelvis",
            Sculpture.Glow);
        // The bars stand at 45, 135, 225 and 315 degrees, which keeps the front free for the face.
        beast.Add(Solid.Of(Enumerable.Range(0, 4)
            .Select(i => Solids.Tube(4, (new(0.15f, 0.16f, 0), 0.016f), (new(0.205f, 0.36f, 0), 0.016f), (new(0.16f, 0.56f, 0), 0.016f))
            .Turned(0, i * 90 + 45, 0))), beast.Main.Dark, "Pelvis");
        // The angles run from -0.39 to 3.53, so the arc goes 0.39 past a half circle at both ends.
        // The ends come down to about y 0.66, inside the roof.
        beast.Add(Solids.Tube(5, [.. Enumerable.Range(0, 9).Select(i => i * 0.49f - 0.39f)
            .Select(a => (new Vector3(MathF.Cos(a) * 0.12f, 0.72f + MathF.Sin(a) * 0.15f, 0), 0.014f))]), beast.Main.Dark, "PG_Neck");
        beast.AddPair(Solids.Ball(0.075f, 0.05f, 0.1f, 8, 4).At(0.11f, 0.03f, 0.04f), beast.Main.Dark, "PG_root")
            .AddPair(Solids.Tube(5, (new(0.13f, 0.3f, 0.03f), 0.02f), (new(0.32f, 0.24f, 0.08f), 0.02f), (new(0.36f, 0.33f, 0.12f), 0.035f)),
            beast.Main.Dark, "R_Arm");
        beast.AddEyes(new(0.075f, 0.4f, 0.165f), 0.042f, 18, "Pelvis").AddMouth(new(0, 0.3f, 0.185f), 0.035f, 0.015f, false, "Pelvis");
    }
}
