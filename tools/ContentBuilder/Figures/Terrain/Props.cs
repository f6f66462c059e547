/*
 * Turns the names of props into makers, which build a prop on one cell when they are called with
 * the colours of a terrain and a Random. TerrainSet looks up its props here and gives the maker a
 * seeded Random, so the order of the draws decides how a prop looks. Solids are lit surfaces and
 * become a Piece by implicit conversion; what shines must be put in Glow. Negative z is the near
 * side, so details meant to be seen are placed there.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>Objects that stand in rooms, or hang on the near side of a wall.</summary>
static class Props
{
    /// <summary>
    /// Only selects a maker and builds nothing yet. An unknown name throws a FormatException at
    /// once, before any colours are needed.
    /// </summary>
    public static Maker Of(string name) => name switch
    {
        "valve" => Valve,
        "pipes" => Pipes,
        "lamp" => Lamp,
        "barrel" => Barrel,
        "crates" => Crates,
        "crystal" => (colors, chance) => Plants.Crystals(colors, chance),
        "mushrooms" => (colors, chance) => Plants.Mushroom(colors, 1.1f).At(-0.05f, 0, 0.05f) + Plants.Mushroom(colors, 0.7f).At(0.15f, 0, -0.08f)
            + Plants.Mushroom(colors, 0.5f).At(-0.16f, 0, -0.14f),
        "fern" => (colors, chance) => Plants.Fern(colors.Top, chance),
        "roots" => (colors, chance) => Plants.Root(colors.Wall, 0.9f, chance) + Plants.Root(colors.Wall, 0.7f, chance).Turned(0, 55, 0),
        "rubble" => Rubble,
        "shelf" => Shelf,
        "vase" => Vase,
        _ => throw new FormatException($"There is no prop \"{name}\"."),
    };

    /// <summary>
    /// The wheel hangs at z = -0.17, in front of the post, whose radius at that height is 0.09.
    /// </summary>
    static Piece Valve(Colors colors, Random chance) =>
        Solids.Stack(8, new Level(0, 0.2f), new(0.06f, 0.2f), new(0.08f, 0.1f), new(0.42f, 0.09f), new(0.46f, 0.13f), new(0.52f, 0.13f),
            new(0.54f, 0.07f)).In(colors.Metal.Dark) + Valves.Wheel(0.17f, colors.Metal, colors.Glow).At(0, 0.42f, -0.17f);

    static Piece Pipes(Colors colors, Random chance)
    {
        // The pipe rises, bends over a slanted corner, crosses and goes down again. Its top is 0.1
        // above the given height, so the rear pipe reaches 0.52 and remains visible behind the
        // front one at 0.32.
        Solid Pipe(float z, float height, float width) => Solids.Tube(7, (new(-0.38f, 0, z), width), (new(-0.38f, height, z), width),
            (new(-0.2f, height + 0.1f, z), width), (new(0.3f, height + 0.1f, z), width), (new(0.38f, height, z), width), (new(0.38f, 0, z), width));
        // The sleeve is built upright and turned by 90° to lie along the rear pipe. Its height of
        // 0.52 must match 0.42 + 0.1 if the pipe changes.
        return (Pipe(0.12f, 0.42f, 0.06f) + Pipe(-0.08f, 0.22f, 0.05f)).In(colors.Metal.Base)
            + Solids.Stack(7, new Level(-0.03f, 0.09f), new(0.03f, 0.09f)).Turned(0, 0, 90).At(0.05f, 0.52f, 0.12f).In(colors.Metal.Dark);
    }

    static Piece Lamp(Colors colors, Random chance)
    {
        // The post ends at 0.72 and the roof begins at 0.92. The glowing glass fills exactly this
        // gap, so these heights must change together.
        var post = Solids.Stack(7, new Level(0, 0.12f), new(0.05f, 0.1f), new(0.07f, 0.035f), new(0.66f, 0.03f), new(0.7f, 0.1f), new(0.72f, 0.1f))
            + Solids.Stack(7, new Level(0.92f, 0.12f), new(0.95f, 0.1f), new(1.02f, 0.02f), new(1.06f, 0));
        return new(post.In(colors.Metal.Dark), Solids.Stack(7, new Level(0.72f, 0.07f), new(0.82f, 0.1f), new(0.92f, 0.08f)).In(colors.Glow));
    }

    static Piece Barrel(Colors colors, Random chance)
    {
        var wood = new Tone(new(0xFF9A6A43));
        // The lid ends at 0.482, just above the barrel's edge at 0.48, so that it is not hidden.
        // Its smaller radius leaves a rim of 0.02.
        var barrel = Solids.Stack(10, new Level(0, 0.17f), new(0.14f, 0.215f), new(0.34f, 0.215f), new(0.48f, 0.17f)).In(wood.Base)
            + Solids.Stack(10, new Level(0.475f, 0.15f), new(0.482f, 0.15f)).In(wood.Dark);
        // Hoops reach a radius of 0.216, a little more than the 0.215 of the barrel at its widest,
        // so that they stand out from the wood.
        Solid Hoop(float y) => Solids.Stack(10, new Level(y, 0.212f), new(y + 0.05f, 0.216f)).In(colors.Metal.Base);
        return barrel + Hoop(0.08f) + Hoop(0.35f);
    }

    static Piece Crates(Colors colors, Random chance)
    {
        var wood = new Tone(new(0xFFB58A57));
        Solid Crate(float size)
        {
            // The edge is wider than the crate, and its upper copy ends at 0.88 + 0.16 = 1.04
            // times the size. For the crate of 0.42 this is 0.437, so the one on top is placed at
            // 0.44.
            var edge = Solids.Box(size * 1.06f, size * 0.16f, size * 1.06f).In(wood.Dark);
            return Solids.Box(size, size, size).In(wood.Base) + edge + edge.At(0, size * 0.88f, 0);
        }
        return Crate(0.42f).Turned(0, 12, 0).At(-0.1f, 0, 0.06f) + Crate(0.26f).Turned(0, -20, 0).At(0.24f, 0, -0.16f) + Crate(0.24f).Turned(0, 40, 0)
            .At(-0.1f, 0.44f, 0.06f);
    }

    static Piece Rubble(Colors colors, Random chance) => Solid.Of(Enumerable.Range(0, 6).Select(i =>
    {
        float size = 0.05f + (float)chance.NextDouble() * 0.1f;
        // A stone reaches 0.7 of its size below its middle but is raised by only 0.4, so it sinks
        // into the floor and does not seem to float.
        return Solids.Ball(size, size * 0.7f, size, 5, 3).Faceted().Turned(0, chance.Next(360), 0)
            .At((float)chance.NextDouble() * 0.6f - 0.3f, size * 0.4f, (float)chance.NextDouble() * 0.6f - 0.3f)
            .In(Colors.Vary(colors.Wall, chance, 0.15f));
    }));

    static Piece Shelf(Colors colors, Random chance)
    {
        var wood = new Tone(new(0xFF8A5E40));
        var shelf = Solids.Box(0.9f, 1.0f, 0.28f).At(0, 0, 0.3f).In(wood.Dark) + Solids.Box(0.96f, 0.05f, 0.34f).At(0, 1, 0.29f).In(wood.Base);
        for (int board = 0; board < 3; board++)
        {
            // This is the top of the board, on which the books stand. The next board's underside
            // is 0.285 higher, which leaves room for books of up to 0.24.
            float y = 0.06f + board * 0.32f;
            shelf += Solids.Box(0.9f, 0.035f, 0.1f).At(0, y - 0.035f, 0.13f).In(wood.Base);
            // Books of random thickness are added until the row is full, which takes between 8 and
            // 16 of them.
            for (float x = -0.4f; x < 0.36f;)
            {
                float thick = 0.05f + (float)chance.NextDouble() * 0.05f;
                SkiaSharp.SKColor[] spines = [colors.Top.Base, colors.Metal.Base, new(0xFFC8554B), new(0xFF4A86A8), new(0xFFE8DEC4)];
                // The book is 0.008 thinner than the space it takes, which leaves a gap to its
                // neighbours.
                shelf += Solids.Box(thick - 0.008f, 0.16f + (float)chance.NextDouble() * 0.08f, 0.1f).At(x + thick / 2, y, 0.13f)
                    .In(spines[chance.Next(spines.Length)]);
                x += thick;
            }
        }
        return shelf;
    }

    static Piece Vase(Colors colors, Random chance) =>
        Solids.Stack(10, new Level(0, 0.09f), new(0.1f, 0.17f), new(0.24f, 0.18f), new(0.36f, 0.09f), new(0.42f, 0.08f), new(0.45f, 0.12f))
            .In(at => at.Y is > 0.18f and < 0.3f ? colors.Metal.Base : colors.Top.Light);
}
