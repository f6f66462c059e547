/*
 * Builds a biting book on the jaw rig, with the lower half and the spine on Pelvis, the upper half
 * on PG_Neck and the tongue on Mouth, so that the halves can part.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A book that bites. Its ribbon is its tongue.</summary>
sealed class Book() : Family("jaw")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.48f, 0.02f), 0.16f);
        // y is the underside of a box, so the heights add up: 0.08 + 0.045 = 0.125 for the lower
        // pages, which end at 0.245. The upper pages start at 0.28, which leaves 0.035 for the
        // mouth.
        Solid Cover(float y) => Solids.Box(0.62f, 0.045f, 0.5f, 0.012f).At(0, y, 0);
        Solid Pages(float y) => Solids.Box(0.55f, 0.12f, 0.44f).At(0, y, 0.005f);
        beast.Add(Cover(0.08f), beast.Main, "Pelvis").Add(Pages(0.125f), "#F6EEDC", "Pelvis").Add(Cover(0.4f), beast.Main, "PG_Neck")
            .Add(Pages(0.28f), "#F6EEDC", "PG_Neck");
        beast.Add(Solids.Stack(8, new Level(-0.31f, 0.19f, 0.06f), new(0.31f, 0.19f, 0.06f)).Turned(0, 0, 90).At(0, 0.265f, -0.24f), beast.Main.Dark,
            "Pelvis");
        // Add metal fittings on the corners of the cover.
        beast.Add(Solid.Of(new[] { 1, -1 }.SelectMany(side => new[] { 0.2f, -0.2f }.Select(z => Solids.Box(0.12f, 0.055f, 0.12f, 0.012f)
            .At(0.26f * side, 0.396f, z)))), beast.Second, "PG_Neck");
        // The turn comes before the move, so 180 flips a tooth in place. The five upper teeth
        // shift by half the spacing, 0.046, and fall between the six lower ones.
        Solid Teeth(int count, float y, float turn) =>
            Solid.Of(Enumerable.Range(0, count).Select(i => Solids.Stack(4, new Level(0, 0.035f), new(0.08f, 0)).Turned(0, 0, turn).At(-0.23f + i * 0.092f, y, 0.235f)));
        beast.Add(Teeth(6, 0.245f, 0), "#FFFFFF", "Pelvis").Add(Teeth(5, 0.28f, 180).At(0.046f, 0, 0), "#FFFFFF", "PG_Neck");
        beast.Add(Solids.Tube(5, 0.3f, _ => Vector3.UnitY, (new(0, 0.26f, 0.1f), 0.07f), (new(0, 0.25f, 0.3f), 0.075f),
            (new(0.03f, 0.1f, 0.42f), 0.06f), (new(0.05f, 0.06f, 0.46f), 0.02f)), "#E0566E", "Mouth");
        beast.AddEyes(new(0.13f, 0.48f, 0.14f), 0.075f, 8);
        beast.AddPair(Solids.Ball(0.07f, 0.045f, 0.09f, 7, 4).At(0.18f, 0.035f, 0.06f), beast.Main.Deep, "PG_root");
    }
}
