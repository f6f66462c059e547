using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>The types of floor. The surface of each is at height 0.</summary>
static class Floors
{
    public static Maker Of(string name) => name switch
    {
        "tiles" => Tiles,
        "cobble" => Cobble,
        "planks" => Planks,
        "plates" => Plates,
        "earth" => Earth,
        "slabs" => Slabs,
        _ => throw new FormatException($"There is no \"{name}\" floor."),
    };

    /// <summary>
    /// The depth of the joints between stones, in metres. It is so small that their sides are not drawn in shade. From afar, thin dark lines would look like
    /// dashes.
    /// </summary>
    const float Deep = 0.015f;

    static Solid Bed(Drawing.Tone tone) => Solids.Slab(-0.5f, -0.5f, 0.5f, 0.5f, 0.001f, 0).At(0, -Deep, 0).In(Joint(tone));

    static SkiaSharp.SKColor Joint(Tone stone) => Tone.Mix(stone.Base, stone.Dark, 0.6f);

    static Solid Stone(float left, float near, float right, float far, SkiaSharp.SKColor color, float slant = 0.018f) =>
        Solids.Slab(left, near, right, far, Deep, slant).At(0, -Deep, 0).In(at => at.Y < -Deep / 2 ? Joint(new(color)) : color);

    /// <summary>A floor with four square tiles in each cell.</summary>
    static Piece Tiles(Colors colors, Random chance)
    {
        var floor = Bed(colors.Floor);
        for (int i = 0; i < 4; i++)
        {
            float x = i % 2 * 0.5f - 0.5f, z = i / 2 * 0.5f - 0.5f;
            floor += Stone(x + 0.012f, z + 0.012f, x + 0.488f, z + 0.488f, Colors.Vary(colors.Floor, chance, 0.06f));
        }
        return floor;
    }

    /// <summary>A floor with one large slab in each cell, which has a worn edge.</summary>
    static Piece Slabs(Colors colors, Random chance) => Bed(colors.Floor)
        + Stone(-0.49f, -0.49f, 0.49f, 0.49f, Colors.Vary(colors.Floor, chance, 0.07f), 0.035f);

    /// <summary>A floor of rounded stones in rows. The stones of neighbouring rows are shifted.</summary>
    static Piece Cobble(Colors colors, Random chance)
    {
        var floor = Bed(colors.Floor);
        for (int row = 0; row < 3; row++)
        {
            float near = -0.5f + row / 3f, cut = 0.3f + (float)chance.NextDouble() * 0.4f;
            foreach (var (from, to) in new[] { (0f, cut), (cut, 1f) })
                floor += Stone(from - 0.49f, near + 0.012f, to - 0.51f, near + 1 / 3f - 0.012f, Colors.Vary(colors.Floor, chance, 0.09f), 0.035f);
        }
        return floor;
    }

    static Piece Planks(Colors colors, Random chance)
    {
        var floor = Bed(colors.Floor);
        for (int i = 0; i < 4; i++)
        {
            float near = -0.5f + i * 0.25f;
            floor += Stone(-0.5f, near + 0.006f, 0.5f, near + 0.244f, Colors.Vary(colors.Floor, chance, 0.08f), 0.006f);
        }
        return floor;
    }

    /// <summary>A floor of riveted metal sheets.</summary>
    static Piece Plates(Colors colors, Random chance)
    {
        var floor = Bed(colors.Floor) + Stone(-0.492f, -0.492f, 0.492f, 0.492f, Colors.Vary(colors.Floor, chance, 0.05f), 0.014f);
        for (int i = 0; i < 4; i++) floor += Solids.Slab(-0.024f, -0.024f, 0.024f, 0.024f, 0.012f, 0.008f)
            .At(i % 2 * 0.84f - 0.42f, 0, i / 2 * 0.84f - 0.42f).In(colors.Metal.Base);
        return floor;
    }

    /// <summary>A floor of earth, with a few patches in other shades, and sometimes grass.</summary>
    static Piece Earth(Colors colors, Random chance)
    {
        var floor = Solids.Slab(-0.5f, -0.5f, 0.5f, 0.5f, 0.001f, 0).At(0, -0.001f, 0).In(colors.Floor.Base);
        float At() => (float)chance.NextDouble() * 0.7f - 0.35f;
        for (int i = 0; i < 3; i++)
            floor += Solids.Stack(6, new Level(0, 0.06f + (float)chance.NextDouble() * 0.07f), new(0.006f, 0.05f)).Sized(1.4f, 1, 1).At(At(), 0, At())
                .In(Colors.Vary(colors.Floor, chance, 0.16f));
        if (chance.Next(2) == 0) floor += Plants.Tuft(colors.Top, chance).At(At(), 0, At());
        return floor;
    }
}
