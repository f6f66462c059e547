/*
 * Builds the fair and the winter decorations as separate models that are placed in the coordinates
 * of Hall. Each public method shapes its parts, adds them to the given Sculpture in groups by
 * material, and turns that into the model. Both hang their lines with Garland, which gets its
 * points from Hung, so one curve decides where a line and the things on it are.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Gimmicks.Home;

/// <summary>Builds the decorations that are in the home hall for some weeks of the year.</summary>
static class Seasons
{
    /// <summary>The decorations for the school fair: pennants, paper lanterns and balloons.</summary>
    public static ModelFile Festival(Sculpture model)
    {
        // Each line hangs 0.1 behind one of the ceiling beams that Hall.Walls puts at z = 3.1, 1.4
        // and -0.3, so these numbers must follow the beams.
        var cloth = Garland(3.2f, 4.05f, 0.4f, 9) + Garland(1.5f, 3.9f, 0.45f, 9) + Garland(-0.2f, 3.9f, 0.4f, 9);
        var lanterns = Solid.Nothing;
        var glow = Solid.Nothing;
        foreach (var (x, y, z, color) in new[] { (-0.78f, 2.4f, 2.2f, Paint.Coral), (0.78f, 2.4f, 2.2f, Paint.Coral),
            (-0.92f, 3.35f, 1.1f, Paint.Amber), (0.92f, 3.35f, 1.1f, Paint.Amber) })
        {
            lanterns += (Solids.Stack(8, new Level(-0.21f, 0.07f), new(-0.17f, 0.08f)) + Solids.Stack(8, new Level(0.17f, 0.08f), new(0.21f, 0.07f))
                    + Solids.Stack(5, new Level(0.2f, 0.008f), new(1, 0.008f)))
                .At(x, y, z).In(Paint.DarkWood.Base);
            // The paint comes before the move, so at.Y is measured from the middle of the lantern:
            // the ends get the base colour and the middle the light one. After the move at.Y would
            // be above 2, and the light colour would never be chosen.
            glow += Solids.Stack(14, new Level(-0.18f, 0.07f), new(-0.1f, 0.15f), new(0, 0.17f), new(0.1f, 0.15f), new(0.18f, 0.07f))
                .In(at => MathF.Abs(at.Y) > 0.09f ? color.Base : color.Light).At(x, y, z);
        }
        (float X, float Y, Drawing.Tone Color)[] balloonPlaces = [(-1.02f, 1.75f, Paint.Coral), (-1.2f, 1.98f, Paint.Amber), (-0.98f, 2.12f, Paint.Teal)];
        // Each string starts 0.15 below the middle of its balloon, just inside the surface at
        // 0.16, and all three end at one point.
        var balloons = Solid.Of(balloonPlaces.Select(balloon =>
            Solids.Ball(0.13f, 0.16f, 0.13f, 12, 8).At(balloon.X, balloon.Y, 2.3f).In(balloon.Color.Base)
                + Solids.Tube(4, (new(balloon.X, balloon.Y - 0.15f, 2.3f), 0.012f), (new(-1.08f, 0.5f, 2.35f), 0.012f)).In(Paint.Paper.Base)));
        return model.Add(cloth + lanterns + balloons, "Season").Add(glow, "Season", Sculpture.Glow).ToModel();
    }

    /// <summary>The decorations for winter: a decorated fir, wreaths, lights, and snow on the window sills.</summary>
    public static ModelFile Snow(Sculpture model)
    {
        // The fir is built at twice its final size around x = 0 and z = 0. Its baubles have
        // another material and are added separately, so both must pass through here to stay
        // together.
        static Solid Placed(Solid solid) => solid.Sized(0.5f).At(-1.17f, 0, 0.6f);
        var fir = Solids.Stack(7, new Level(0, 0.05f), new(0.3f, 0.05f)).In(Paint.DarkWood.Base)
            + Solids.Stack(12, new Level(0, 0.16f), new(0.2f, 0.2f), new(0.2f, 0.15f)).In(Paint.Coral.Base);
        // Each tier is 0.4 high but starts only 0.27 above the one before, so the tiers overlap.
        // Snow covers the part above 0.5 + i * 0.27, which is the top 0.16 of each tier.
        for (int i = 0; i < 4; i++)
            fir += Solids.Stack(11, new Level(0.26f + i * 0.27f, 0.4f - i * 0.09f), new(0.3f + i * 0.27f, 0.41f - i * 0.09f), new(0.66f + i * 0.27f, 0.04f)).Faceted()
                .In(at => at.Y > 0.5f + i * 0.27f ? SKColors.White : i % 2 == 0 ? Paint.Leaf.Dark : Paint.Leaf.Base);
        var chance = new Random(2);
        var baubles = Solid.Of(Enumerable.Range(0, 22).Select(i =>
        {
            // The baubles wind upwards while the circle shrinks with the fir. For i = 11, high is
            // 0.5, so the bauble is 0.22 from the trunk at a height of 0.855.
            float high = i / 22f, wide = 0.37f - high * 0.3f;
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            return Solids.Ball(0.034f, 7, 5).At(cos * wide, 0.33f + high * 1.05f, sin * wide).In(i % 3 == 0 ? Paint.Amber.Base : i % 3 == 1 ? Paint.Coral.Light : Paint.Teal.Light);
        })) + Solids.Plate(0.03f, [.. Enumerable.Range(0, 10).Select(i => MathF.SinCos(i * MathF.Tau / 10 + MathF.PI / 2) is var (sin, cos)
            ? new Vector2(cos, sin) * (i % 2 == 0 ? 0.1f : 0.045f) : default)]).At(0, 1.5f, 0).In(Paint.Amber.Base);
        // The thirteenth point repeats the first and closes the ring. The var pattern matches
        // every time and only names the sine and cosine, so the default is not used.
        var wreath = Solids.Tube(7, [.. Enumerable.Range(0, 13).Select(i => MathF.SinCos(i * MathF.Tau / 12) is var (sin, cos)
                ? (new Vector3(cos, sin, 0) * 0.17f, 0.055f) : default)]).Faceted().In(Paint.Leaf.Dark)
            + (Solids.Ball(0.07f, 0.04f, 0.03f, 8, 5).Turned(0, 0, 25).At(0.06f, -0.18f, -0.05f).WithMirrored()
                + Solids.Ball(0.03f, 7, 5).At(0, -0.18f, -0.07f)).In(Paint.Coral.Base);
        var sills = Solids.Stack(12, 0.6f, new Level(0, 0.44f, 0.09f), new(0.05f, 0.42f, 0.08f), new(0.08f, 0.3f, 0.04f))
            .At(Hall.Window, Hall.Sill, Hall.Back + 0.16f).WithMirrored().In(SKColors.White);
        var heaps = Solid.Of(Enumerable.Range(0, 5).Select(i =>
            Solids.Ball(0.16f, 0.06f, 0.05f, 10, 5).At(Hall.Window - 0.36f + i * 0.18f, Hall.Sill + 0.06f, Hall.Back + 0.2f))).WithMirrored().In(SKColors.White);
        // The bulbs use the same sag as the green garland below, but hang 0.04 lower and 0.06
        // nearer to the viewer, so that they follow it without sinking into it.
        var lights = Solid.Of(Enumerable.Range(0, 13).Select(i =>
            Solids.Ball(0.05f, 5, 4).At(Hung((i + 0.5f) / 13, 3.14f, 3.96f, 0.3f)).In(i % 2 == 0 ? Paint.Amber.Light : Paint.Coral.Light)));
        return model.Add(Placed(fir) + wreath.At(Hall.Window, 3.05f, Hall.Back - 0.1f).WithMirrored() + Garland(3.2f, 4, 0.3f, 0), "Season")
            .Add(sills + heaps, "Season", "wall").Add(Placed(baubles) + lights, "Season", "sky").ToModel();
    }

    /// <summary>Returns a point on a line that hangs between the side walls, from 0 at one end to 1 at the other.</summary>
    static Vector3 Hung(float part, float z, float y, float sag) => new((part * 2 - 1) * 2.6f, y - (1 - MathF.Pow(part * 2 - 1, 2)) * sag, z);

    /// <summary>A line that hangs between the side walls, with pennants on it. Without pennants it is a thick green garland.</summary>
    static Solid Garland(float z, float y, float sag, int pennants)
    {
        Vector3 At(float part) => Hung(part, z, y, sag);
        var line = Solids.Tube(4, [.. Enumerable.Range(0, 9).Select(i => (At(i / 8f), pennants == 0 ? 0.045f : 0.012f))]).In(pennants == 0 ? Paint.Leaf.Dark : Paint.Paper.Base);
        // The number of pennants counts one half of the line, so 9 gives 18, at parts from 0.5 /
        // 18 to 17.5 / 18. With 0 the range is empty, and the division by zero is not reached.
        return line + Solid.Of(Enumerable.Range(0, pennants * 2).Select(i =>
            Solids.Plate(0.01f, new(-0.1f, 0), new(0, -0.24f), new(0.1f, 0)).At(At((i + 0.5f) / pennants / 2)).In(Paint.Spines[i % Paint.Spines.Length])));
    }
}
