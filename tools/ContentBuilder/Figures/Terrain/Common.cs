using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>Parts that every terrain has, in its own colours.</summary>
static class Common
{
    /// <summary>A closed gate for a doorway: two wings in a frame, held together by a valve.</summary>
    public static Piece Door(Colors colors, Random chance)
    {
        var post = Solids.Box(0.14f, 1.05f, 0.24f, 0.02f).At(0.43f, 0, 0).WithMirrored().In(colors.Top.Base);
        var beam = Solids.Box(1, 0.17f, 0.28f, 0.02f).At(0, 1, 0).In(colors.Top.Base);
        var leaf = Solids.Box(0.34f, 0.98f, 0.08f).At(0.18f, 0, 0).In(new Tone(new(0xFF8A5E40)).Base)
            + (Solids.Box(0.35f, 0.07f, 0.1f).At(0.18f, 0.2f, 0) + Solids.Box(0.35f, 0.07f, 0.1f).At(0.18f, 0.72f, 0)).In(colors.Metal.Base);
        return post + beam + leaf.WithMirrored() + Valves.Wheel(0.15f, colors.Metal, colors.Glow).At(0, 0.52f, -0.08f);
    }

    /// <summary>Stairs down into a shaft, with two lamps beside it.</summary>
    public static Piece StairsDown(Colors colors, Random chance)
    {
        var stairs = Solid.Nothing;
        for (int i = 0; i < 5; i++) stairs += Solids.Box(0.8f, 0.9f, 0.17f).At(0, -1 - i * 0.13f, -0.32f + i * 0.16f)
            .In(Tone.Mix(colors.Floor.Light, colors.Floor.Deep, i / 5f));
        var rim = Solids.Box(0.1f, 0.12f, 1, 0.02f).At(0.45f, -0.02f, 0).WithMirrored() + Solids.Box(1, 0.12f, 0.1f, 0.02f).At(0, -0.02f, 0.45f);
        var shaft = Solids.Box(0.06f, 0.9f, 0.9f).At(0.42f, -0.9f, 0).WithMirrored() + Solids.Box(0.86f, 0.9f, 0.06f).At(0, -0.9f, 0.44f);
        return new Piece(stairs + rim.In(colors.Metal.Base) + shaft.In(colors.Wall.Deep), Solids.Ball(0.05f, 7, 5).At(0.45f, 0.14f, 0.45f)
            .WithMirrored().In(colors.Glow));
    }

    public static Piece StairsUp(Colors colors, Random chance)
    {
        var stairs = Solid.Nothing;
        for (int i = 0; i < 5; i++) stairs += Solids.Box(0.8f, 0.14f * (i + 1), 0.17f).At(0, 0, -0.32f + i * 0.16f)
            .In(Tone.Mix(colors.Floor.Base, colors.Floor.Light, i / 4f));
        return new Piece(stairs + Solids.Box(0.09f, 0.8f, 0.09f, 0.01f).At(0.45f, 0, 0.4f).WithMirrored().In(colors.Metal.Base),
            Solids.Ball(0.055f, 7, 5).At(0.45f, 0.86f, 0.4f).WithMirrored().In(colors.Glow));
    }

    /// <summary>The way home from the middle of a dungeon. Its light is blue in every terrain, because players know it as the blue valve.</summary>
    public static Piece Portal(Colors colors, Random chance) => Sluice(colors, new(0xFF57A6F2));

    /// <summary>The exit at the end of a dungeon, with a bright yellow light.</summary>
    public static Piece Exit(Colors colors, Random chance) => Sluice(colors, new(0xFFFFE08A));

    /// <summary>A round plate in the ground that glows. Inside its outer ring it is very flat, so that feet do not sink in.</summary>
    static Piece Sluice(Colors colors, Tone light)
    {
        const float Flat = 0.006f;
        static Solid Ring(float outer, float inner, float height) => Solids.Stack(14, new Level(0, outer), new(height, outer - 0.02f),
            new(height, inner + 0.01f), new(0, inner));
        var studs = Solid.Of(Enumerable.Range(0, 6).Select(i => Solids.Box(0.1f, 0.09f, 0.12f, 0.02f).At(0.41f, 0, 0).Turned(0, i * 60, 0)));
        var spokes = Solid.Of(Enumerable.Range(0, 3).Select(i => Solids.Box(0.05f, Flat, 0.72f).Turned(0, i * 60 + 30, 0)));
        var disc = Solids.Stack(14, new Level(0, 0.35f), new(Flat / 2, 0.35f));
        return new((Ring(0.46f, 0.35f, 0.07f) + Ring(0.2f, 0.13f, Flat) + spokes).In(colors.Metal.Base)
            + studs.In(colors.Metal.Dark), disc.In(light.Base));
    }

    /// <summary>A cell of water that lies lower than the floor around it.</summary>
    public static Piece Water(Colors colors, Random chance)
    {
        var bed = Solids.Slab(-0.5f, -0.5f, 0.5f, 0.5f, 0.001f, 0).At(0, -0.3f, 0).In(colors.Floor.Deep);
        return new(bed, null, Solids.Slab(-0.5f, -0.5f, 0.5f, 0.5f, 0.001f, 0).At(0, -0.1f, 0).In(colors.Water));
    }

    /// <summary>A column that stands in a room.</summary>
    public static Piece Pillar(Colors colors, Random chance)
    {
        var shaft = Solids.Stack(8, new Level(0.12f, 0.24f), new(0.2f, 0.19f), new(1.05f, 0.18f), new(1.12f, 0.25f)).In(colors.Wall.Light);
        return shaft + Solids.Box(0.6f, 0.13f, 0.6f, 0.02f).In(colors.Top.Base) + Solids.Box(0.58f, 0.14f, 0.58f, 0.02f).At(0, 1.12f, 0)
            .In(colors.Top.Base)
            + Solids.Stack(8, new Level(0.56f, 0.205f), new(0.64f, 0.205f)).In(colors.Metal.Base);
    }
}
