/*
 * Looks up a wall decoration by name and builds it from simple solids in the terrain's colours. Of
 * returns the matching method as a Maker, and the caller runs it with the colours and a random
 * source. Positions are relative to the middle of the wall's foot, and a z below -0.5 stands out
 * from the wall. Parts that shine go into a Piece separately from the rest.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>Decorations for walls. They hang on the near side of the wall, where z is -0.5, or stand on top of it.</summary>
static class Dressings
{
    /// <summary>
    /// Names are case-sensitive. An unknown name fails here, before anything is built. A new
    /// decoration needs a line here as well as its method.
    /// </summary>
    public static Maker Of(string name) => name switch
    {
        "pipe" => Pipe,
        "valve" => Valve,
        "lantern" => Lantern,
        "vines" => Vines,
        "roots" => Roots,
        "crystals" => Crystals,
        "banner" => Banner,
        "grate" => Grate,
        _ => throw new FormatException($"There is no wall decoration \"{name}\"."),
    };

    /// <summary>A pipe that continues from one wall to the next.</summary>
    static Piece Pipe(Colors colors, Random chance)
    {
        // A stack grows along y, so it is turned to lie along x. It runs from -0.5 to 0.5, the
        // full width of a cell, so that pipes of neighbouring walls meet.
        var along = Solids.Stack(7, new Level(-0.5f, 0.055f), new(0.5f, 0.055f)).Turned(0, 0, 90);
        var joint = Solids.Stack(7, new Level(-0.05f, 0.08f), new(0.05f, 0.08f)).Turned(0, 0, 90);
        // Add a second pipe on top of the wall, where it is visible from above.
        return along.At(0, 0.66f, -0.58f).In(colors.Metal.Base) + joint.At(0.24f, 0.66f, -0.58f).In(colors.Metal.Dark)
            + along.At(0, 1.05f, -0.2f).In(colors.Metal.Base) + joint.At(-0.2f, 1.05f, -0.2f).In(colors.Metal.Dark);
    }

    static Piece Valve(Colors colors, Random chance)
    {
        // Ends at 0.66, the height of the pipe's axis, so that its upper end is hidden inside the
        // pipe.
        var down = Solids.Tube(7, (new(0, 0, -0.57f), 0.05f), (new(0, 0.66f, -0.57f), 0.05f)).In(colors.Metal.Base);
        return Pipe(colors, chance) + down + Valves.Wheel(0.15f, colors.Metal, colors.Glow).At(0, 0.42f, -0.66f);
    }

    static Piece Lantern(Colors colors, Random chance)
    {
        var arm = Solids.Box(0.05f, 0.05f, 0.2f).At(0, 0.74f, -0.58f) + Solids.Stack(6, new Level(0.62f, 0.075f), new(0.65f, 0.02f), new(0.72f, 0.012f))
            .At(0, 0, -0.64f) + Solids.Stack(6, new Level(0.4f, 0.05f), new(0.43f, 0.07f)).At(0, 0, -0.64f);
        // The glass spans 0.43 to 0.62, where the metal base ends and the cap begins. Both are
        // wider there than the glass and cover its ends.
        return new(arm.In(colors.Metal.Dark), Solids.Stack(6, new Level(0.43f, 0.05f), new(0.52f, 0.07f), new(0.62f, 0.05f)).At(0, 0, -0.64f)
            .In(colors.Glow));
    }

    static Piece Vines(Colors colors, Random chance) => Solid.Of(Enumerable.Range(0, 5).Select(i =>
    {
        // The strand hangs down by 0.25 to 0.7, so its tip lies between 0.75 and 0.3.
        float x = -0.4f + i * 0.2f, down = 0.25f + (float)chance.NextDouble() * 0.45f;
        // The direction turns the broad side of the flat strand to the room. This Tube does not
        // smooth its path, so the strand bends sharply over the wall's edge.
        return Solids.Tube(4, 0.4f, _ => -Vector3.UnitZ, (new(x, 1.02f, -0.42f), 0.05f), (new(x + 0.02f, 0.98f, -0.54f), 0.06f),
            (new(x - 0.02f, 1 - down * 0.6f, -0.54f), 0.05f), (new(x, 1 - down, -0.53f), 0.004f)).In(Colors.Vary(colors.Top, chance, 0.2f));
    }));

    static Piece Roots(Colors colors, Random chance) => Solid.Of(Enumerable.Range(0, 3).Select(i =>
    {
        // "way" lies between -0.1 and 0.1. It is added, subtracted and added again below, so that
        // the root winds.
        float x = -0.32f + i * 0.3f, way = (float)chance.NextDouble() * 0.2f - 0.1f;
        return Solids.Tube(6, (new(x, 1.03f, -0.25f), 0.07f), (new(x + way, 0.9f, -0.53f), 0.065f), (new(x - way, 0.4f, -0.54f), 0.05f),
            (new(x + way, 0.03f, -0.62f), 0.03f)).In(new Tone(new(0xFF8B6748)).Base);
    }));

    /// <summary>
    /// Both clusters draw from the same random source one after the other, so swapping them changes
    /// their shapes.
    /// </summary>
    static Piece Crystals(Colors colors, Random chance) => Plants.Crystals(colors, chance, 0.7f).At(0.1f, 0.96f, -0.22f)
        + Plants.Crystals(colors, chance, 0.5f).At(-0.25f, 0, -0.56f);

    static Piece Banner(Colors colors, Random chance)
    {
        // The outline runs counter-clockwise, as Plate needs; the point at 0.18 is the tip of the
        // lower edge.
        var cloth = Solids.Plate(0.02f, new(-0.17f, 0.3f), new(0, 0.18f), new(0.17f, 0.3f), new(0.17f, 0.84f), new(-0.17f, 0.84f)).At(0, 0, -0.52f)
            .In(new Tone(new(0xFF3A4F9E)).Base);
        return cloth + Solids.Box(0.42f, 0.04f, 0.05f).At(0, 0.83f, -0.53f).In(colors.Metal.Base) + Solids.Ball(0.06f, 0.06f, 0.015f, 8, 4)
            .At(0, 0.58f, -0.535f).In(colors.Metal.Base);
    }

    /// <summary>A round drain with bars in front of it.</summary>
    static Piece Grate(Colors colors, Random chance)
    {
        var hole = Solids.Stack(10, new Level(0, 0.2f), new(0.03f, 0.2f)).Turned(-90, 0, 0).At(0, 0.34f, -0.49f).In(colors.Wall.Deep);
        // The bars reach 0.19 above and below the centre at 0.34, so their ends meet the ring of
        // radius 0.2.
        var bars = Solid.Of(Enumerable.Range(-1, 3).Select(i => Solids.Box(0.03f, 0.38f, 0.03f).At(i * 0.1f, 0.15f, -0.54f)));
        // Eleven points for ten steps: the last falls on the first, which makes Tube close the
        // ring.
        var ring = Solids.Tube(5, [.. Enumerable.Range(0, 11).Select(i => i * MathF.Tau / 10)
            .Select(a => (new Vector3(MathF.Cos(a) * 0.2f, 0.34f + MathF.Sin(a) * 0.2f, -0.54f), 0.03f))]);
        return hole + (bars + ring).In(colors.Metal.Base);
    }
}
