using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>Makes walls that fill a whole cell. They are seen from above and from their near side, where z is negative.</summary>
static class Walls
{
    /// <summary>
    /// Returns a function that makes a wall of a given height. Below each wall is a base as wide as the cell, so that there is no gap to the floor.
    /// </summary>
    public static Func<float, Maker> Of(string name)
    {
        var wall = BlockOf(name);
        return height => (colors, chance) => wall(height)(colors, chance) + Solids.Slab(-0.5f, -0.5f, 0.5f, 0.5f, 0.03f, 0).At(0, -0.03f, 0).In(colors.Wall.Dark);
    }

    static Func<float, Maker> BlockOf(string name) => name switch
    {
        "brick" => height => (colors, chance) => Brick(colors, chance, height),
        "rock" => height => (colors, chance) => Rock(colors, chance, height),
        "panels" => height => (colors, chance) => Panels(colors, chance, height),
        "trunks" => height => (colors, chance) => Trunks(colors, chance, height),
        _ => throw new FormatException($"There is no \"{name}\" wall."),
    };

    /// <summary>A brick wall with a layer of flat stones on top.</summary>
    static Piece Brick(Colors colors, Random chance, float height)
    {
        const float Cope = 0.09f;
        var block = Solids.Box(0.96f, height - Cope, 0.96f).In(colors.Wall.Dark);
        int rows = (int)MathF.Round((height - Cope) / 0.15f);
        float thick = (height - Cope) / rows;
        // Lay the bricks of one side flat on the ground, then put them upright on three sides of the block. The fourth side is never visible.
        var side = Solid.Nothing;
        for (int row = 0; row < rows; row++)
        {
            float low = row * thick + 0.008f;
            float[] joints = row % 2 == 0 ? [-0.48f, -0.14f, 0.18f, 0.48f] : [-0.48f, -0.3f, 0.02f, 0.34f, 0.48f];
            for (int i = 0; i + 1 < joints.Length; i++)
                side += Solids.Slab(joints[i] + 0.008f, low, joints[i + 1] - 0.008f, low + thick - 0.016f, 0.02f, 0.006f)
                    .In(Colors.Vary(colors.Wall, chance, 0.1f));
        }
        var front = side.Turned(-90, 0, 0).At(0, 0, -0.48f);
        var cope = Solids.Slab(-0.5f, -0.5f, 0.5f, 0.5f, Cope, 0.03f).At(0, height - Cope, 0).In(Colors.Vary(colors.Top, chance, 0.04f));
        return block + front + front.Turned(0, 90, 0) + front.Turned(0, -90, 0) + cope;
    }

    /// <summary>A block of natural rock.</summary>
    static Piece Rock(Colors colors, Random chance, float height)
    {
        float Off(float by) => ((float)chance.NextDouble() - 0.5f) * by;
        Vector3[] Ring(float y, float half, float rough) => [.. Enumerable.Range(0, 8).Select(i =>
        {
            var (z, x) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
            float reach = half / MathF.Max(MathF.Abs(x), MathF.Abs(z));
            return new Vector3(x * reach + Off(rough), y + Off(rough), -z * reach + Off(rough));
        })];
        var rock = Solids.Skin([Ring(-0.02f, 0.5f, 0), Ring(height * 0.45f, 0.5f, 0.08f), Ring(height * 0.86f, 0.46f, 0.1f),
            Ring(height, 0.34f, 0.1f)], open: true).Faceted();
        return rock.In(at => at.Y > height * 0.8f ? colors.Top.Base : at.Y > height * 0.4f ? colors.Wall.Base : colors.Wall.Dark);
    }

    /// <summary>A wall with panels between a base and a cornice.</summary>
    static Piece Panels(Colors colors, Random chance, float height)
    {
        var body = Solids.Box(0.94f, height - 0.08f, 0.94f).In(colors.Wall.Base);
        var foot = Solids.Slab(-0.5f, -0.5f, 0.5f, 0.5f, 0.14f, 0.02f).In(colors.Top.Dark);
        var cornice = Solids.Slab(-0.5f, -0.5f, 0.5f, 0.5f, 0.1f, 0.025f).At(0, height - 0.1f, 0).In(colors.Top.Base);
        var front = Solid.Nothing;
        if (height > 0.6f)
            for (int i = 0; i < 2; i++)
                front += Solids.Slab(i * 0.46f - 0.43f, 0.2f, i * 0.46f - 0.03f, height - 0.16f, 0.02f, 0.03f).Turned(-90, 0, 0).At(0, 0, -0.47f)
                    .In(Colors.Vary(colors.Wall.Light, chance, 0.04f));
        return body + foot + cornice + front + front.Turned(0, 90, 0) + front.Turned(0, -90, 0);
    }

    /// <summary>A wall of tree trunks side by side. Their common crown touches the crowns in the neighbouring cells.</summary>
    static Piece Trunks(Colors colors, Random chance, float height)
    {
        float crown = height * 0.62f;
        var side = Solid.Nothing;
        for (int i = -1; i <= 1; i++)
        {
            float wide = 0.12f + (float)chance.NextDouble() * 0.04f;
            side += Solids.Stack(6, new Level(0, wide * 1.35f), new(height * 0.2f, wide), new(crown + 0.02f, wide)).At(i * 0.31f, 0, -0.34f)
                .In(Colors.Vary(colors.Wall, chance, 0.1f));
        }
        var leaves = Solids.Stack(10, 0.6f, new Level(crown, 0.42f), new(height * 0.78f, 0.52f), new(height * 0.96f, 0.45f), new(height + 0.06f, 0.22f),
            new(height + 0.08f, 0)).Turned(0, chance.Next(4) * 90, 0).Faceted();
        return Solids.Box(0.7f, crown, 0.7f).In(colors.Wall.Deep) + side + side.Turned(0, 90, 0) + side.Turned(0, -90, 0)
            + leaves.In(at => at.Y < height * 0.7f ? colors.Top.Dark : colors.Top.Base);
    }
}
