/*
 * Builds things that grow on the ground out of tubes and stacks of levels, around the origin and
 * with the ground at height 0. Results of type Solid are lit surfaces, while a Piece also carries
 * shining parts in Glow. Turns, bends and shades are drawn from the caller's Random, so one more
 * draw, or another order of draws, changes the model for the same seed.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>Plants, mushrooms and crystals that grow in dungeons.</summary>
static class Plants
{
    /// <summary>
    /// The four blades start 90° apart and turn by up to 49° more, so that they look irregular but
    /// never coincide.
    /// </summary>
    public static Solid Tuft(Tone tone, Random chance) => Solid.Of(Enumerable.Range(0, 4).Select(i =>
        Solids.Tube(3, (new(0, 0, 0), 0.014f), (new(0.03f, 0.09f, 0), 0.001f)).Turned(0, i * 90 + chance.Next(50), 0)
            .In(Colors.Vary(tone, chance, 0.15f))));

    public static Solid Fern(Tone tone, Random chance) => Solid.Of(Enumerable.Range(0, 7).Select(i =>
        Solids.Tube(4, 0.25f, _ => Vector3.UnitY, (new(0.02f, 0.02f, 0), 0.015f), (new(0.13f, 0.2f, 0), 0.05f),
            (new(0.27f, 0.17f, 0), 0.035f), (new(0.34f, 0.06f, 0), 0.002f))
            .Turned(0, i * 51 + chance.Next(20), 0).In(Colors.Vary(tone, chance, 0.2f))));

    /// <summary>A root that lies on the ground and disappears into it at one end.</summary>
    public static Solid Root(Tone tone, float length, Random chance)
    {
        float Bend() => (float)chance.NextDouble() * 0.16f - 0.08f;
        // The last point is at height -0.03 with a radius of 0.015, so this end lies wholly below
        // the ground.
        return Solids.Tube(6, (new(-length / 2, 0.02f, Bend()), 0.06f), (new(-length / 5, 0.06f, Bend()), 0.05f),
            (new(length / 6, 0.05f, Bend()), 0.04f), (new(length / 2, -0.03f, Bend()), 0.015f)).In(tone.Base);
    }

    public static Piece Mushroom(Colors colors, float size)
    {
        var stem = Solids.Stack(7, new Level(0, 0.05f), new(0.12f, 0.034f), new(0.2f, 0.04f)).In(colors.Top.Light);
        var cap = Solids.Stack(9, new Level(0.17f, 0.05f), new(0.175f, 0.14f), new(0.22f, 0.13f), new(0.28f, 0.07f), new(0.295f, 0)).In(colors.Glow);
        return new Piece(stem, cap).Sized(size);
    }

    public static Piece Crystals(Colors colors, Random chance, float size = 1)
    {
        Solid Shard(float height, float width) => Solids.Stack(5, new Level(0, width * 0.7f), new(height * 0.7f, width), new(height, 0)).Faceted();
        var shards = Shard(0.5f, 0.09f).Turned(4, 0, -6) + Shard(0.34f, 0.07f).Turned(14, 0, 26).At(-0.08f, 0, -0.03f) + Shard(0.3f, 0.06f)
            .Turned(-12, 0, -30).At(0.1f, 0, 0.02f) + Shard(0.2f, 0.05f).Turned(-34, 0, 8).At(0, 0, -0.1f);
        var crystals = shards.Turned(0, chance.Next(360), 0).Sized(size);
        // The colour is set after the scaling, so the height is divided by the size to keep the
        // same gradient. At size 1, a height of 0.25 is halfway to the light shade.
        return new(Solid.Nothing, crystals.In(at => Tone.Mix(new Tone(colors.Glow).Dark, new Tone(colors.Glow).Light,
            Math.Clamp(at.Y / size * 2, 0, 1))));
    }
}
