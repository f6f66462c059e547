using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.ContentBuilder.Figures.Terrain;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Gimmicks.Home;

/// <summary>
/// Builds the walls, the floor and the ceiling of the home hall. The viewer looks along z. The back wall with the gate and two windows is at z = 3.6, the
/// workshop is on the right, the students' corner on the left, and the near side is open.
/// </summary>
static class Hall
{
    public const float Back = 3.6f, Side = 3.6f, Near = -3.4f, High = 4.3f;

    /// <summary>
    /// The two windows: the distance of their middle from the middle of the hall, half their width, and the heights where the window and its arch begin.
    /// </summary>
    public const float Window = 1.66f, Half = 0.42f, Sill = 1.2f, Spring = 2.65f;

    /// <summary>
    /// Builds the hall. Most surfaces are joined to a few meshes. Each piece of furniture at the sides has its own meshes, so that the game only draws the
    /// pieces that the camera sees.
    /// </summary>
    public static ModelFile Build(Skeleton skeleton)
    {
        var (back, sides) = Furniture.All();
        var hall = new Sculpture(skeleton).Add(Floor() + Carpet(), "Hall", "wall").Add(Walls(), "Hall", "wall").Add(Pipes(), "Hall", "wall").Add(back, "Hall")
            .Add(Solid.Of(Lamp.All.Select(at => Furniture.Lamp(High, 0).At(at))), "Hall", "wall").ToModel();
        var apart = sides.SelectMany((piece, at) => new Sculpture(skeleton).Add(piece, "Hall").ToModel().Meshes.Select(mesh => mesh with { Name = $"{mesh.Name}{at}" }));
        return hall with { Meshes = [.. hall.Meshes, .. apart] };
    }

    public static Solid Floor()
    {
        var chance = new Random(11);
        var floor = Solids.Slab(-Side, Near, Side, Back, 0.001f, 0).At(0, -0.03f, 0).In(Paint.DarkWood.Deep);
        for (float x = -Side; x < Side - 0.01f; x += 0.36f)
            for (float z = Near - (float)chance.NextDouble() * 1.6f; z < Back;)
            {
                float end = MathF.Min(z + 1.5f + (float)chance.NextDouble(), Back);
                if (end > Near + 0.1f)
                    floor += Solids.Slab(x + 0.008f, MathF.Max(z, Near) + 0.008f, x + 0.352f, end - 0.008f, 0.03f, 0.004f).At(0, -0.03f, 0)
                        .In(Colors.Vary(Paint.Wood, chance, 0.07f));
                z = end;
            }
        return floor;
    }

    /// <summary>A carpet with round corners, a border, and a wheel in its middle.</summary>
    public static Solid Carpet()
    {
        Solid Layer(float width, float depth, float height, Tone tone) =>
            Solids.Stack(24, 0.8f, new Level(0, width, depth), new(height, width - 0.01f, depth - 0.01f)).In(tone.Base);
        var wheel = Solid.Of(Enumerable.Range(0, 8).Select(i => Solids.Slab(-0.035f, 0.14f, 0.035f, 0.5f, 0.009f, 0).Turned(0, i * 45, 0)))
            + Ring(0.56f, 0.48f) + Ring(0.17f, 0.1f);
        return Layer(1.42f, 1.2f, 0.012f, Paint.Brass) + Layer(1.34f, 1.12f, 0.018f, Paint.Cloth)
            + Layer(1.16f, 0.95f, 0.022f, Paint.Brass) + Layer(1.13f, 0.92f, 0.026f, Paint.Iron)
            + wheel.At(0, 0.0215f, 0).In(Paint.Brass.Base);

        static Solid Ring(float outer, float inner) => Solids.Stack(24, new Level(0, outer), new(0.009f, outer), new(0.009f, inner), new(0, inner));
    }

    public static Solid Walls()
    {
        var back = Panelling(Side * 2, -Side) + Openings();
        var side = Wall(Back - Near).Turned(0, 90, 0).At(Side, 0, (Back + Near) / 2);
        var beams = Solid.Of(Enumerable.Range(0, 4).Select(i => Solids.Box(Side * 2, 0.22f, 0.2f, 0.02f).At(0, High - 0.22f, Back - 0.5f - i * 1.7f)))
            + Solids.Box(0.2f, 0.26f, Back - Near, 0.02f).At(0, High - 0.3f, (Back + Near) / 2);
        var ceiling = Solids.Slab(-Side, -Back, Side, -Near, 0.01f, 0).Turned(180, 0, 0).At(0, High, 0).In(Paint.DarkWood.Deep);
        return back.At(0, 0, Back) + side.WithMirrored() + beams.In(Paint.DarkWood.Base) + ceiling;
    }

    /// <summary>Brass pipes with glowing gauges, which run from the gate along the walls of the hall.</summary>
    public static Piece Pipes()
    {
        var metal = Paint.Brass;
        Solid Pipe(float y, float radius) => Solids.Tube(8, (new(1.05f, y - 0.5f, Back - 0.12f), radius), (new(1.05f, y - 0.06f, Back - 0.12f), radius),
            (new(1.2f, y, Back - 0.12f), radius), (new(Side - 0.25f, y, Back - 0.12f), radius), (new(Side - 0.12f, y, Back - 0.25f), radius), (new(Side - 0.12f, y, Near), radius));
        Solid Joint(float x, float y) => Solids.Stack(8, new Level(-0.05f, 0.085f), new(0.05f, 0.085f)).Turned(0, 0, 90).At(x, y, Back - 0.12f);
        var pipes = (Pipe(3.38f, 0.055f) + Pipe(3.56f, 0.04f)).In(metal.Base) + (Joint(1.3f, 3.38f) + Joint(2.1f, 3.38f) + Joint(2.9f, 3.38f)).In(metal.Dark);
        var gauge = Valves.Wheel(0.13f, metal, Paint.Amber.Base).At(2.1f, 3.38f, Back - 0.24f);
        return new(pipes.WithMirrored() + gauge.Lit.WithMirrored(), gauge.Glow!.WithMirrored());
    }

    /// <summary>A side wall with wooden panels below, plaster above, and a cornice.</summary>
    static Solid Wall(float width)
    {
        var plaster = Solids.Box(width, High, 0.06f).At(0, 0, 0.03f).In(at => at.Y > 2 ? Paint.Plaster.Dark : Paint.Plaster.Base);
        return plaster + Wainscot(-width / 2, width / 2) + Solids.Box(width, 0.14f, 0.12f, 0.02f).At(0, High - 0.36f, -0.04f).In(Paint.DarkWood.Base);
    }

    static Solid Wainscot(float left, float right)
    {
        float width = right - left, middle = (left + right) / 2;
        var chance = new Random((int)(left * 100));
        var wood = Solids.Box(width, 0.16f, 0.08f, 0.01f).At(middle, 0, -0.03f).In(Paint.DarkWood.Base)
            + Solids.Box(width, 0.07f, 0.1f, 0.01f).At(middle, 0.98f, -0.04f).In(Paint.DarkWood.Base)
            + Solids.Box(width, 0.98f, 0.03f).At(middle, 0, 0).In(Paint.Wood.Dark);
        int panels = Math.Max(1, (int)MathF.Round(width / 0.48f));
        for (int i = 0; i < panels; i++)
            wood += Solids.Slab(left + width * i / panels + 0.05f, 0.22f, left + width * (i + 1) / panels - 0.05f, 0.92f, 0.025f, 0.03f).Turned(-90, 0, 0).At(0, 0, -0.015f)
                .In(Colors.Vary(Paint.Wood, chance, 0.05f));
        return wood;
    }

    /// <summary>The back wall around the gate and the windows.</summary>
    static Solid Panelling(float width, float left)
    {
        const float Gate = 1.02f;
        Solid Block(float from, float to, float low, float high) =>
            Solids.Box(to - from, high - low, 0.16f).At((from + to) / 2, low, 0.08f).In(at => at.Y > 2 ? Paint.Plaster.Dark : Paint.Plaster.Base);
        float right = left + width, inner = Window - Half, outer = Window + Half;
        var half = Block(Gate, inner, 0, High) + Block(inner, outer, 0, Sill) + Block(inner, outer, Spring + 0.46f, High) + Block(outer, right, 0, High) + Wainscot(Gate, right);
        // Let the wall above the gate follow the arch of the gate.
        var over = Solids.Plate(0.16f, [new(Gate, 2.6f), new(0, 2.6f),
                .. Enumerable.Range(0, 7).Select(i => MathF.PI / 2 * (1 - i / 6f)).Select(a => new Vector2(MathF.Cos(a) * 0.98f, 1.42f + MathF.Sin(a) * 0.98f))])
            .At(0, 0, 0.08f).In(Paint.Plaster.Dark);
        return half.WithMirrored() + over.WithMirrored() + Block(-Gate, Gate, 2.6f, High)
            + Solids.Box(width, 0.14f, 0.14f, 0.02f).At(0, High - 0.36f, -0.05f).In(Paint.DarkWood.Base);
    }

    /// <summary>The frames of the windows with their crossbars, and the corners of the wall above the arches.</summary>
    static Solid Openings()
    {
        var frame = Solid.Nothing;
        Vector3 Arch(float part, float radius) => new(MathF.Cos(part * MathF.PI) * radius, Spring + MathF.Sin(part * MathF.PI) * radius, -0.03f);
        var bow = Solids.Tube(6, [.. Enumerable.Range(0, 11).Select(i => (Arch(i / 10f, Half + 0.01f), 0.05f))]);
        // Fill the space between the arch and the straight wall above it.
        var corner = Solids.Plate(0.16f, [new(Half, Spring + 0.46f),
            .. Enumerable.Range(0, 6).Select(i => Arch(0.5f - i / 10f, Half)).Select(at => new Vector2(at.X, at.Y))]).At(0, 0, 0.08f);
        frame += (bow + Solids.Box(0.08f, Spring - Sill, 0.12f).At(Half, Sill, 0).WithMirrored() + Solids.Box(0.045f, Spring - Sill + Half, 0.05f).At(0, Sill, 0.03f)
            + Solid.Of(new[] { 1.7f, 2.2f, Spring }.Select(y => Solids.Box(Half * 2, 0.04f, 0.05f).At(0, y, 0.03f)))).In(Paint.PaleWood.Base);
        frame += Solids.Box(Half * 2 + 0.24f, 0.08f, 0.3f, 0.015f).At(0, Sill - 0.06f, -0.08f).In(Paint.PaleWood.Base);
        frame += (corner + corner.Mirrored()).In(Paint.Plaster.Dark);
        return frame.At(Window, 0, 0).WithMirrored();
    }
}
