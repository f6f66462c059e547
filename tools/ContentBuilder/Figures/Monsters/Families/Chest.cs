/*
 * Builds a chest monster on the jaw rig: the box hangs on Pelvis, the lid on PG_Neck, and the
 * tongue on Mouth comes out between them.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters.Families;

/// <summary>A monster that looks like a treasure chest.</summary>
sealed class Chest() : Family("jaw")
{
    public override void Build(Beast beast)
    {
        beast.Crown = (new(0, 0.62f, -0.02f), 0.2f);
        beast.Add(Solids.Box(0.66f, 0.3f, 0.44f, 0.02f).At(0, 0.03f, 0), beast.Main, "Pelvis").Add(Solids.Box(0.56f, 0.01f, 0.36f).At(0, 0.33f, 0),
            "#4A2238", "Pelvis");
        // A ten-sided cylinder is laid along x, and every point below 0.35 is raised to 0.35. That
        // leaves a half-round lid with a flat underside. The clamp uses model heights, so it must
        // come after the turn and the move.
        var lid = Solids.Stack(10, new Level(-0.33f, 0.22f), new(0.33f, 0.22f)).Turned(0, 0, 90).At(0, 0.35f, 0)
            .Shaped(at => at with { Y = MathF.Max(at.Y, 0.35f) });
        beast.Add(lid, beast.Main, "PG_Neck");
        // The band takes the same steps with radius 0.232 instead of 0.22, so it stands out from
        // the lid.
        Solid Band(float x) => Solids.Stack(10, new Level(-0.035f, 0.232f), new(0.035f, 0.232f)).Turned(0, 0, 90).At(x, 0.35f, 0)
            .Shaped(at => at with { Y = MathF.Max(at.Y, 0.35f) });
        beast.Add(Band(0.2f) + Band(-0.2f), beast.Second, "PG_Neck").Add(Solids.Box(0.07f, 0.31f, 0.47f).At(0.2f, 0.025f, 0).WithMirrored()
            + Solids.Box(0.69f, 0.05f, 0.47f, 0.01f).At(0, 0.02f, 0), beast.Second, "Pelvis");
        Solid Teeth(float y, float turn) =>
            Solid.Of(Enumerable.Range(0, 6).Select(i => Solids.Stack(4, new Level(0, 0.04f), new(0.09f, 0)).Turned(0, 0, turn).At(-0.25f + i * 0.1f, y, 0.195f)));
        beast.Add(Teeth(0.33f, 0), "#FFFFFF", "Pelvis").Add(Teeth(0.35f, 180).At(0.05f, 0, 0), "#FFFFFF", "PG_Neck");
        beast.Add(Solids.Tube(6, 0.4f, _ => Vector3.UnitY, (new(0, 0.34f, 0), 0.1f), (new(0, 0.35f, 0.22f), 0.1f),
            (new(0.02f, 0.18f, 0.36f), 0.08f), (new(0.03f, 0.1f, 0.38f), 0.03f)), "#E0566E", "Mouth");
        beast.AddEyes(new(0.12f, 0.52f, 0.17f), 0.07f, 10);
    }
}
