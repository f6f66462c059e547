/*
 * Adds head parts to a Beast by the names in its row. Beast.AddExtras looks up each name with Of
 * and runs the method it returns on itself. The methods read the position and radius in
 * beast.Crown, so the family must set it first. They scale their shapes with that radius and
 * attach them to the bone "PG_Neck".
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters;

/// <summary>Extra parts that any monster can have on its head. With them, monsters of the same family also differ in their outline.</summary>
static class Extras
{
    public static Action<Beast> Of(string name) => name switch
    {
        "horns" => Horns,
        "crown" => Crown,
        "leaf" => Leaf,
        "spikes" => Spikes,
        "valve" => Valve,
        "cap" => Cap,
        "crystals" => Crystals,
        _ => throw new FormatException($"There is no part \"{name}\" for monsters."),
    };

    static void Horns(Beast beast)
    {
        var (at, r) = beast.Crown;
        // The position is added before AddPair mirrors the horn, so the pair is symmetrical about
        // x = 0 and not about the crown. The bone has no "R_" prefix, so both horns follow the
        // same one.
        beast.AddPair(Solids.Tube(6, (new Vector3(r * 0.5f, -r * 0.25f, 0) + at, r * 0.2f), (new Vector3(r * 0.95f, r * 0.3f, 0) + at, r * 0.15f),
            (new Vector3(r * 0.85f, r * 0.95f, 0) + at, 0.002f)), "#F3E3C3", "PG_Neck");
    }

    static void Crown(Beast beast)
    {
        var (at, r) = beast.Crown;
        // The points start at 0.28 * r, below the rim of the band at 0.32 * r, so no gap shows.
        // The 18 degrees put one point at 90, on the z axis, which makes the left and right sides
        // match.
        var points = Solid.Of(Enumerable.Range(0, 5).Select(i => Solids.Stack(4, new Level(0.28f * r, 0.16f * r), new(0.62f * r, 0)).At(0.46f * r, 0, 0)
            .Turned(0, i * 72 + 18, 0)));
        beast.Add((Solids.Stack(10, new Level(-0.05f * r, 0.5f * r), new(0.32f * r, 0.58f * r)) + points).At(at), "#F2C14E", "PG_Neck");
        // Add a dark disc on top, so that the crown looks hollow from above.
        beast.Add(Solids.Stack(10, new Level(0.3f * r, 0.5f * r), new(0.33f * r, 0.5f * r)).At(at), "#7A2A3C", "PG_Neck");
        beast.Add(Solids.Ball(0.1f * r, 6, 4).At(at + new Vector3(0, 0.14f * r, 0.55f * r)), "#FF6B5E", "PG_Neck");
    }

    static void Leaf(Beast beast)
    {
        var (at, r) = beast.Crown;
        // Only x depends on the lean, so 1 and -1 give mirrored blades from one root, which lies
        // 0.1 * r below the crown point.
        Solid Blade(float lean) => Solids.Tube(5, 0.3f, _ => Vector3.UnitZ, (new(0, -0.1f * r, 0), 0.05f * r),
            (new(lean * 0.35f * r, 0.45f * r, 0), 0.26f * r), (new(lean * 0.95f * r, 0.75f * r, 0), 0.01f));
        beast.Add((Blade(1) + Blade(-1)).At(at), "#6DB85A", "PG_Neck");
    }

    static void Spikes(Beast beast)
    {
        var (at, r) = beast.Crown;
        // Each spike sits further back, lower and more tilted. For i = 0 to 3 the drop is 0, 0.07,
        // 0.28 and 0.63 times r, which bends the row down behind the head.
        beast.Add(Solid.Of(Enumerable.Range(0, 4).Select(i => Solids.Stack(5, new Level(-0.1f * r, 0.2f * r), new(0.55f * r, 0))
            .Turned(-i * 28 + 10, 0, 0).At(0, -i * i * 0.07f * r, 0.25f * r - i * 0.38f * r))).Faceted().At(at), beast.Second, "PG_Neck");
    }

    /// <summary>A valve on the head, with a brass wheel and a glowing hub.</summary>
    static void Valve(Beast beast)
    {
        var (at, r) = beast.Crown;
        // The wheel is tilted around its own middle before it moves to the top of the stem at 0.3
        // * r. Its two parts need different materials, and AddPainted keeps the colours they
        // already have.
        var wheel = Valves.Wheel(0.4f * r, "#E0A542", new(0xFFFFB547)).Turned(-70, 0, 0).At(at.X, at.Y + 0.3f * r, at.Z);
        beast.Add(Solids.Stack(6, new Level(-0.1f * r, 0.1f * r), new(0.3f * r, 0.08f * r)).At(at), "#B98A3A", "PG_Neck")
            .AddPainted(wheel.Lit, "PG_Neck").AddPainted(wheel.Glow!, "PG_Neck", Sculpture.Glow);
    }

    static void Cap(Beast beast)
    {
        var (at, r) = beast.Crown;
        beast.Add(Solids.Stack(9, new Level(-0.12f * r, 0.75f * r), new(0.05f * r, 0.8f * r), new(0.45f * r, 0.5f * r), new(0.6f * r, 0)).At(at),
            "#D9534A", "PG_Neck");
        // At this height the cap is about 0.67 * r wide from its middle, so dots of radius 0.13 *
        // r at 0.62 * r are partly sunk into it.
        beast.Add(Solid.Of(Enumerable.Range(0, 5).Select(i => Solids.Ball(0.13f * r, 6, 4).At(0.62f * r, 0.22f * r, 0).Turned(0, i * 72, 0))).At(at),
            "#FFF3DC", "PG_Neck");
    }

    static void Crystals(Beast beast)
    {
        var (at, r) = beast.Crown;
        // A shard is widest at 65% of its height and is turned around the crown point, so the
        // three spread from a common root.
        Solid Shard(float lean, float side, float height) => Solids.Stack(5, new Level(-0.2f * r, 0.13f * r), new(height * 0.65f * r, 0.17f * r),
            new(height * r, 0)).Turned(lean, 0, side);
        beast.Add((Shard(0, 0, 0.9f) + Shard(-18, -30, 0.65f) + Shard(8, 32, 0.6f)).Faceted().At(at), beast.Second, "PG_Neck", Sculpture.Glow);
    }
}
