/*
 * Models the round door with its arch, steps, lanterns and valve around two shared measures,
 * Spring and Half. Bow places the arch and its studs on one curve, and Leaf draws both the door
 * and the larger glow behind it, so these stay in line when a measure changes. Build adds the
 * wheel under a name of its own, apart from "Gate".
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Gimmicks.Home;

/// <summary>Builds the gate in the home hall: a round iron door on two steps, closed by a large valve.</summary>
static class Gate
{
    /// <summary>
    /// Spring is the height where the straight sides end and the half circle begins. Half is half
    /// the width of the opening.
    /// </summary>
    const float Spring = 1.42f, Half = 0.86f;

    public static ModelFile Build(Sculpture model)
    {
        // Part 0 is the end at positive x, 0.5 the top and 1 the other end. With radius 0.93, the
        // top is at 1.42 + 0.93 = 2.35.
        Vector3 Bow(float part, float radius) => new(MathF.Cos(part * MathF.PI) * radius, Spring + MathF.Sin(part * MathF.PI) * radius, 0);
        var arch = Solids.Tube(8, [.. Enumerable.Range(0, 13).Select(i => (Bow(i / 12f, Half + 0.07f), 0.11f))])
            + Solids.Box(0.2f, Spring, 0.24f, 0.03f).At(Half + 0.07f, 0, 0).WithMirrored();
        var studs = Solid.Of(Enumerable.Range(0, 7).Select(i => Solids.Ball(0.045f, 8, 4).At(Bow(i / 6f, Half + 0.07f) - new Vector3(0, 0, 0.11f))))
            + Solid.Of(new[] { 0.3f, 0.85f }.Select(y => Solids.Ball(0.045f, 8, 4).At(Half + 0.07f, y, -0.12f).WithMirrored()));
        var steps = Solids.Box(2.3f, 0.12f, 0.75f, 0.015f).At(0, 0, -0.45f).In(Paint.Steel.Light) + Solids.Box(2, 0.12f, 0.5f, 0.015f).At(0, 0.12f, -0.32f).In(Paint.Steel.Base);
        // Light from below shines through the crack around the door. Put the glow so close behind the door that no ink line is drawn between them.
        var leaf = Leaf(Half - 0.05f, 0.1f).At(0, 0, 0.02f).In(at => at.Y > 1.3f ? Paint.Cloth.Base : Paint.Iron.Base);
        // The door ends at 0.81 and the arch begins at 0.82. The glow reaches 0.88, so its edge
        // hides behind the arch.
        var glow = Leaf(Half + 0.02f, 0.04f).In(Paint.Amber.Base);
        var bands = Solids.Box(Half * 2 - 0.14f, 0.1f, 0.04f).At(0, 0.5f, -0.05f) + Solids.Box(Half * 2 - 0.14f, 0.1f, 0.04f).At(0, 1.5f, -0.05f)
            + Solids.Box(0.1f, 2.1f, 0.03f).At(0, 0.24f, -0.045f);
        // Three columns in two rows, at the middle of the bands; mirroring makes twelve.
        var rivets = Solid.Of(Enumerable.Range(0, 6).Select(i => Solids.Ball(0.03f, 6, 4).At(0.12f + i % 3 * 0.25f, i < 3 ? 0.55f : 1.55f, -0.07f))).WithMirrored();
        model.Add(arch.In(Paint.Brass.Dark) + steps + studs.In(Paint.Brass.Light) + leaf + bands.In(Paint.Brass.Base) + rivets.In(Paint.Brass.Light), "Gate")
            .Add(glow, "Gate", Sculpture.Glow);

        var wheel = Valves.Wheel(0.4f, Paint.Brass, Paint.Amber.Base).At(0, 1.08f, -0.18f);
        var shaft = Solids.Stack(8, new Level(0, 0.09f), new(0.14f, 0.09f)).Turned(90, 0, 0).At(0, 1.08f, -0.19f).In(Paint.Brass.Dark);
        return model.Add(wheel.Lit + shaft, "Wheel").Add(wheel.Glow!, "Wheel", Sculpture.Glow).Add(Lanterns(), "Gate", Sculpture.Glow).ToModel();
    }

    static Solid Lanterns() => Solids.Ball(0.075f, 9, 6).At(Half + 0.07f, Spring + 0.02f, -0.2f).WithMirrored().In(new SKColor(0xFFFFD27A));

    /// <summary>
    /// The outline runs along the bottom, then over the arc from positive x back to negative x.
    /// Keep this order, or its edges would cross.
    /// </summary>
    static Solid Leaf(float half, float thick) => Solids.Plate(thick, [new(-half, 0.22f), new(half, 0.22f), .. Enumerable.Range(0, 15).Select(i => i / 14f * MathF.PI)
        .Select(a => new Vector2(MathF.Cos(a) * half, Spring + MathF.Sin(a) * half))]);
}
