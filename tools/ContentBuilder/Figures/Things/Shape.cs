/*
 * Turns the name of a shape and two tones into a Piece, built around the origin with the ground at
 * height 0. Of selects the function that builds it, and SurfaceOf gives the material for the same
 * name, so a new shape that is not flat needs an entry in both. The functions join simple solids,
 * colour them, then turn and move the whole; parts that shine go into Glow. Randomness comes from
 * fixed seeds, so a shape is the same in every build.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Things;

/// <summary>
/// Builds small things that lie in dungeons, such as items and traps. They are a little larger than real things, so that players recognise them from above.
/// Each has two colours.
/// </summary>
static class Shape
{
    /// <summary>
    /// What the two tones colour depends on the shape: the lake ignores the second, and the two
    /// rings differ only in their radius. An unknown name throws a FormatException.
    /// </summary>
    public static Func<Tone, Tone, Piece> Of(string name) => name switch
    {
        "flask" => Flask,
        "scroll" => Scroll,
        "wand" => Wand,
        "stones" => Stones,
        "riceball" => RiceBall,
        "apple" => Apple,
        "mushroom" => Mushroom,
        "meat" => Meat,
        "fish" => Fish,
        "coins" => Coins,
        "capsule" => Capsule,
        "pouch" => Pouch,
        "chest" => Chest,
        "crystal" => Crystal,
        "plate" => Plate,
        "spikes" => Spikes,
        "ring" => (rim, light) => Ring(0.385f, rim, light),
        "widering" => (rim, light) => Ring(0.5f, rim, light),
        "rays" => Rays,
        "blob" => Blob,
        "carpet" => Carpet,
        "pool" => Pool,
        "lake" => (water, _) => Plain(water, 0),
        "land" => Hills,
        "stars" => Stars,
        _ => throw new FormatException($"There is no shape \"{name}\" for items."),
    };

    /// <summary>Returns the name of the material for a shape.</summary>
    public static string SurfaceOf(string name) =>
        name switch { "blob" => Sculpture.Shade, "pool" => Sculpture.Water, "lake" => Sculpture.Lake, "stars" => Sculpture.Glow, _ => Sculpture.Flat };

    /// <summary>
    /// The lower glass is darker up to a height of 0.2, as if filled. The cork starts at 0.37,
    /// inside the lip that ends at 0.38, so that no gap shows.
    /// </summary>
    static Piece Flask(Tone glass, Tone cork) =>
        Solids.Stack(10, new Level(0, 0.09f), new(0.03f, 0.16f), new(0.17f, 0.17f), new(0.27f, 0.07f), new(0.36f, 0.06f))
            .In(at => at.Y < 0.2f ? glass.Base : glass.Light)
        + Solids.Stack(8, new Level(0.35f, 0.085f), new(0.38f, 0.085f)).In(glass.Light)
            + Solids.Stack(8, new Level(0.37f, 0.05f), new(0.44f, 0.055f)).In(cork.Base);

    static Piece Scroll(Tone paper, Tone ribbon)
    {
        // The ribbon's radius is 0.008 larger than the paper's, so that it lies visibly around the
        // roll.
        var roll = Solids.Stack(9, new Level(-0.24f, 0.08f), new(0.24f, 0.08f)).In(paper.Base)
            + Solids.Stack(9, new Level(-0.05f, 0.088f), new(0.05f, 0.088f)).In(ribbon.Base);
        var ends = (Solids.Stack(7, new Level(0.24f, 0.045f), new(0.3f, 0.045f))
            + Solids.Stack(7, new Level(-0.3f, 0.045f), new(-0.24f, 0.045f))).In(ribbon.Dark);
        // The scroll is built upright, so it must first be laid down and only then turned on the
        // ground. The lift of 0.09 is just more than the ribbon's radius of 0.088.
        return (roll + ends).Turned(0, 0, 90).Turned(0, 25, 0).At(0, 0.09f, 0);
    }

    static Piece Wand(Tone wood, Tone light)
    {
        var stick = Solids.Stack(7, new Level(-0.3f, 0.025f), new(0.2f, 0.035f), new(0.22f, 0.055f), new(0.25f, 0.03f)).In(wood.Base);
        // Stick and light are turned as one Piece, so they stay together. The wand ends up 18°
        // from level, with its lower end at about 0.1 - 0.3 × cos 72° = 0.007, just above the
        // ground.
        return new Piece(stick, Solids.Ball(0.07f, 8, 6).At(0, 0.3f, 0).In(light.Base)).Turned(0, 0, -72).Turned(0, 30, 0).At(0, 0.1f, 0);
    }

    static Piece Stones(Tone stone, Tone light)
    {
        Solid One(float size, Tone tone) => Solids.Ball(size, size * 0.75f, size * 0.9f, 6, 4).Faceted().In(tone.Base);
        // Each stone is raised by slightly less than half its height, so that it rests in the
        // ground: the first by 0.1, with a half height of 0.105.
        return One(0.14f, stone).At(-0.1f, 0.1f, 0.02f) + One(0.11f, light).Turned(0, 40, 0).At(0.13f, 0.08f, 0.05f)
            + One(0.09f, stone).At(0.03f, 0.06f, -0.15f);
    }

    /// <summary>A rice ball. It leans far back, so that its front is visible from above, with the point upwards.</summary>
    static Piece RiceBall(Tone rice, Tone weed)
    {
        var ball = Solids.Plate(0.16f, new(0.2f, 0), new(0.22f, 0.06f), new(0.06f, 0.32f), new(-0.06f, 0.32f), new(-0.22f, 0.06f),
            new(-0.2f, 0)).In(rice.Base);
        // The weed is 0.175 deep and the rice 0.16, so that it is not hidden inside. Both lean
        // together, because they are joined first.
        return (ball + Solids.Box(0.15f, 0.15f, 0.175f).At(0, 0.07f, 0).In(weed.Base)).Turned(60, 0, 0).At(0, 0.07f, -0.12f);
    }

    /// <summary>
    /// The levels rise to 0.31 and then go back down to 0.27, which makes the hollow at the top.
    /// The stem starts at 0.26, below the bottom of that hollow.
    /// </summary>
    static Piece Apple(Tone skin, Tone leaf) =>
        Solids.Stack(10, new Level(0, 0.08f), new(0.05f, 0.15f), new(0.19f, 0.19f), new(0.29f, 0.14f), new(0.31f, 0.06f), new(0.27f, 0.02f)).In(skin.Base)
        + Solids.Stack(6, new Level(0.26f, 0.02f), new(0.4f, 0.025f)).In(leaf.Dark) + Solids.Ball(0.1f, 0.02f, 0.05f, 7, 5).Turned(0, 30, 20).At(0.09f, 0.39f, 0).In(leaf.Base);

    /// <summary>A mushroom. It leans back, so that not only its cap is visible from above.</summary>
    static Piece Mushroom(Tone cap, Tone stem)
    {
        // The spot is moved out to the surface of the cap first and then turned around the stem.
        // In the other order, all spots would be in the same place.
        Solid Spot(float turn) => Solids.Ball(0.045f, 7, 5).At(0, 0.27f, 0.16f).Turned(0, turn, 0);
        // The cap begins at 0.16, below the stem's end at 0.2, so that they join. The lean comes
        // last and applies to the whole mushroom.
        return (Solids.Stack(8, new Level(0, 0.1f), new(0.2f, 0.08f)).In(stem.Base) + (Spot(20) + Spot(110) + Spot(160) + Spot(215) + Spot(290)).In(stem.Light)
            + Solids.Stack(10, new Level(0.16f, 0.2f), new(0.21f, 0.21f), new(0.3f, 0.15f), new(0.35f, 0.05f)).In(cap.Base)).Turned(45, 0, 0).At(0, 0.07f, -0.1f);
    }

    /// <summary>
    /// Only one end of the bone is built, and WithMirrored adds the other. Its shaft begins at
    /// 0.15, inside the meat, which reaches 0.2.
    /// </summary>
    static Piece Meat(Tone meat, Tone bone) => Solids.Ball(0.2f, 0.13f, 0.14f, 10, 6).At(0, 0.14f, 0).In(meat.Base)
        + (Solids.Stack(7, new Level(0.15f, 0.03f), new(0.3f, 0.03f)).Turned(0, 0, -90)
            + (Solids.Ball(0.045f, 7, 5).At(0.3f, 0.03f, 0) + Solids.Ball(0.045f, 7, 5).At(0.3f, -0.03f, 0))).WithMirrored().At(0, 0.14f,
                0).In(bone.Base);

    /// <summary>A grilled fish on a skewer. It lies on its side and has the marks of the grill.</summary>
    static Piece Fish(Tone skin, Tone skewer)
    {
        Solid Mark(float x, float length) => Solids.Box(0.028f, 0.02f, length).Turned(0, 20, 0).At(x, 0.115f, 0).In(skin.Deep);
        var body = Solids.Ball(0.25f, 0.065f, 0.13f, 14, 8).In(at => at.Z < -0.05f ? skin.Light : skin.Base).At(0, 0.07f, 0);
        // The plate is drawn upright and turned by 90° to lie flat like the fish.
        var tail = Solids.Plate(0.03f, new(0, -0.03f), new(0.15f, -0.14f), new(0.1f, 0), new(0.15f, 0.14f), new(0, 0.03f)).Turned(90, 0, 0).At(0.2f, 0.07f, 0).In(skin.Dark);
        // The pupil ends at 0.151 and the white of the eye at 0.14, so the pupil shows from above.
        var eye = Solids.Ball(0.03f, 7, 5).At(-0.17f, 0.11f, 0.02f).In(skewer.Light) + Solids.Ball(0.016f, 7, 5).At(-0.17f, 0.135f, 0.02f).In(skin.Deep);
        // The skewer runs through the middle of the body and reaches 0.42 to both sides, beyond
        // the tail, which ends at 0.35.
        var stick = Solids.Tube(6, (new(-0.42f, 0.07f, 0), 0.018f), (new(0.42f, 0.07f, 0), 0.018f)).In(skewer.Base);
        return (body + tail + Mark(-0.06f, 0.17f) + Mark(0.03f, 0.17f) + Mark(0.12f, 0.13f) + eye + stick).Turned(0, -20, 0);
    }

    static Piece Coins(Tone gold, Tone edge)
    {
        // The bright face is narrower than the coin and slightly higher, which leaves a rim of
        // 0.02 in the colour of the edge.
        Solid Coin(float x, float y, float z) =>
            Solids.Stack(10, new Level(0, 0.11f), new(0.035f, 0.11f)).In(edge.Base).At(x, y, z)
                + Solids.Stack(10, new Level(0.035f, 0.09f), new(0.045f, 0.085f)).In(gold.Light).At(x, y, z);
        // There is a pile of three coins, a pile of two and a single one. Coins in a pile are 0.04
        // apart though 0.045 high, so they touch without a gap, and small shifts keep the piles
        // from looking too neat.
        return Coin(-0.09f, 0, 0) + Coin(-0.08f, 0.04f, 0.01f) + Coin(-0.1f, 0.08f, 0) + Coin(0.12f, 0, 0.06f) + Coin(0.11f, 0.04f, 0.07f)
            + Coin(0.05f, 0, -0.15f);
    }

    /// <summary>A capsule. It lies on its side, so that both of its halves are visible from above.</summary>
    static Piece Capsule(Tone lower, Tone upper) => (Solids.Ball(0.19f, 12, 8).In(at => at.Y < 0 ? lower.Base : upper.Base)
        + Solids.Stack(12, new Level(-0.015f, 0.195f), new(0.015f, 0.195f)).In(lower.Dark)).Turned(0, 0, -70).Turned(0, 25, 0).At(0, 0.19f, 0);

    /// <summary>
    /// The cloth narrows to 0.06 at a height of 0.27 and widens again above it. The cord, with a
    /// radius of 0.075, surrounds this neck.
    /// </summary>
    static Piece Pouch(Tone cloth, Tone cord) =>
        Solids.Stack(10, new Level(0, 0.14f), new(0.1f, 0.2f), new(0.2f, 0.16f), new(0.27f, 0.06f), new(0.34f, 0.11f)).In(cloth.Base)
        + Solids.Stack(10, new Level(0.255f, 0.075f), new(0.285f, 0.075f)).In(cord.Base);

    static Piece Chest(Tone wood, Tone metal)
    {
        var box = Solids.Box(0.62f, 0.26f, 0.4f).In(wood.Base);
        // The lid is half of a cylinder. Where keeps the side with x below about 0, which the turn
        // by -90° makes the upper side; the scaling then flattens it to a height of 0.16. The test
        // must stay before the turn, because it uses the upright cylinder's coordinates.
        var lid = Solids.Stack(10, new Level(-0.31f, 0.2f), new(0.31f, 0.2f)).Where(at => at.X < 0.01f).Turned(0, 0, -90).Sized(1, 0.8f, 1).At(0,
            0.26f, 0).In(wood.Light);
        // The bands repeat the forms of box and lid a little larger, 0.212 instead of 0.2 for the
        // lid, so that they lie on top of the wood. One is built at x = 0.2 and mirrored to the
        // other side.
        var bands = (Solids.Box(0.06f, 0.27f, 0.42f)
            + Solids.Stack(10, new Level(-0.03f, 0.212f), new(0.03f, 0.212f)).Turned(0, 0, -90).Sized(1, 0.8f, 1).At(0, 0.26f, 0))
            .At(0.2f, 0, 0).WithMirrored().In(metal.Base);
        // The lock spans the seam between box and lid at 0.26, on the near side. Its button is the
        // only part that glows.
        return new(box + lid + bands + Solids.Box(0.13f, 0.14f, 0.04f).At(0, 0.19f, -0.2f).In(metal.Dark),
            Solids.Ball(0.03f, 7, 5).At(0, 0.26f, -0.225f).In(metal.Light));
    }

    static Piece Crystal(Tone dark, Tone light)
    {
        // The spike is coloured while it is still upright, so at.Y / height runs from 0 at the
        // foot to 1 at the tip. After the lean, the heights would no longer fit.
        Solid Spike(float height, float width, float lean, float turn) =>
            Solids.Stack(5, new Level(0, width * 0.8f), new(height * 0.7f, width), new(height, 0)).Faceted()
            .In(at => Tone.Mix(dark.Base, light.Base, at.Y / height)).Turned(0, 0, lean).Turned(0, turn, 0);
        // The rock at the foot is lit normally and hides where the glowing spikes meet.
        return new(Solids.Ball(0.3f, 0.1f, 0.26f, 7, 4).Faceted().In(dark.Deep), Spike(0.62f, 0.1f, 4, 0) + Spike(0.44f, 0.09f, 26, 20)
            + Spike(0.4f, 0.08f, 28, 150) + Spike(0.3f, 0.08f, 34, 260));
    }

    static Piece Plate(Tone stone, Tone sign)
    {
        var plate = Solids.Box(0.72f, 0.05f, 0.72f, 0.015f).In(stone.Base) + Solids.Box(0.58f, 0.02f, 0.58f, 0.005f).At(0, 0.05f, 0).In(stone.Dark);
        // The levels go up on the outside at 0.2, inwards to 0.14 and down again, which gives a
        // ring with an open middle. Its top at 0.085 is above the stone, which ends at 0.07.
        var ring = Solids.Stack(12, new Level(0.05f, 0.2f), new(0.085f, 0.2f), new(0.085f, 0.14f), new(0.05f, 0.14f));
        return new(plate, (ring + Solids.Stack(8, new Level(0.05f, 0.07f), new(0.085f, 0.07f))).In(sign.Base));
    }

    /// <summary>
    /// Only the lit part of the plate is used, so its glowing sign is left out. The spikes stand in
    /// three rows of three: for i = 5, x is 2 × 0.19 - 0.19 = 0.19 and z is 0. They start at 0.06,
    /// inside the stone.
    /// </summary>
    static Piece Spikes(Tone stone, Tone steel) => Plate(stone, steel).Lit
        + Solid.Of(Enumerable.Range(0, 9).Select(i =>
            Solids.Stack(5, new Level(0.06f, 0.05f), new(0.26f, 0)).Faceted().At(i % 3 * 0.19f - 0.19f, 0, i / 3 * 0.19f - 0.19f))).In(steel.Base);

    /// <summary>A ring on the ground around the feet of a character or monster.</summary>
    static Piece Ring(float radius, Tone rim, Tone light) =>
        new(Hoop(radius + 0.045f, 0.016f).In(rim.Base), Hoop(radius, 0.035f).In(light.Base));

    /// <summary>Rays on the ground that point outwards from the ring around a character's feet.</summary>
    static Piece Rays(Tone rim, Tone light)
    {
        // A ray is a triangle that is laid flat, moved 0.47 outwards and then turned around the
        // origin in steps of 45°. The move must come before the last turn, or the rays would not
        // form a circle.
        Solid Star(float size) => Solid.Of(Enumerable.Range(0, 8).Select(i => Solids.Plate(0.02f, new(-size, 0), new(size, 0), new(0, size * 1.8f))
            .Turned(90, 0, 0).At(0, 0.015f, 0.47f).Turned(0, i * 45, 0)));
        // The rim is a larger star 0.008 below the light one, so that it shows only around the
        // edges of the rays.
        return new(Star(0.08f).At(0, -0.008f, 0).In(rim.Base), Star(0.06f).In(light.Base));
    }

    /// <summary>A plain round shadow.</summary>
    static Piece Blob(Tone dark, Tone _) => Solids.Stack(16, new Level(0.004f, 0), new(0.004f, 0.36f), new(0.006f, 0.36f), new(0.006f, 0)).In(dark.Base);

    /// <summary>The carpet on the floor of a shop, as large as a cell.</summary>
    static Piece Carpet(Tone cloth, Tone edge) => Square(0.5f).At(0, 0.006f, 0).In(edge.Base) + Square(0.44f).At(0, 0.01f, 0).In(cloth.Base)
        + Square(0.3f).At(0, 0.013f, 0).In(cloth.Dark) + Square(0.24f).At(0, 0.016f, 0).In(cloth.Base)
        + Square(0.08f).Turned(0, 45, 0).At(0, 0.02f, 0).In(edge.Base);

    /// <summary>The surface of the water on a cell.</summary>
    static Piece Pool(Tone water, Tone _) => Square(0.5f).At(0, -0.1f, 0).In(water.Base);

    /// <summary>
    /// Squares that overlap need different heights, as in the carpet, or their surfaces would
    /// coincide.
    /// </summary>
    static Solid Square(float half) => Solids.Slab(-half, -half, half, half, 0.001f, 0);

    /// <summary>How far the ground below a dungeon floor reaches in each direction, in metres.</summary>
    const float Reach = 40;

    static Piece Plain(Tone ground, float height) => Solids.Slab(-Reach, -Reach, Reach, Reach, 0.001f, 0).At(0, height, 0).In(ground.Base);

    /// <summary>The round tops of rocks or trees, seen from above. They get darker towards the ground between them.</summary>
    static Piece Hills(Tone tops, Tone deep)
    {
        const int InRow = 24;
        // A hill has a square of 80 / 24 = 3.33 metres for itself. Depth is how far the ground
        // lies below height 0, and also the greatest height of a hill, so no top rises above 0.
        const float Side = Reach * 2 / InRow, Depth = 1.2f;
        var chance = new Random(InRow);
        // The query draws its random numbers while Solid.Of reads it. Reading it a second time
        // would continue with the same Random and give different hills.
        var hills = Enumerable.Range(0, InRow * InRow).Select(i =>
        {
            float radius = Side * (0.75f + 0.3f * chance.NextSingle()), height = Depth * (0.6f + 0.4f * chance.NextSingle());
            // Only the upper part of each ball is kept, as the rest is below the ground. The
            // middle lies between 0.2 and 0.8 of its square: for i = 25, in column 1 and row 1, x
            // and z are between -36 and -34.
            return Solids.Ball(radius, height, radius, 9, 6).Where(at => at.Y > -0.1f).Turned(0, chance.NextSingle() * 90, 0)
                .At((i % InRow + 0.2f + 0.6f * chance.NextSingle()) * Side - Reach, -Depth, (i / InRow + 0.2f + 0.6f * chance.NextSingle()) * Side - Reach);
        });
        // The mix is 0 at the ground, 0.5 at a height of -0.6 and 1 at height 0. The clamp is
        // needed because the hills reach slightly below the ground, where the value would be
        // negative.
        return Plain(deep, -Depth) + Solid.Of(hills).In(at => Tone.Mix(deep.Base, tops.Base, Math.Clamp(1 + at.Y / Depth, 0, 1)));
    }

    /// <summary>Small lights in all directions, far away.</summary>
    static Piece Stars(Tone bright, Tone faint)
    {
        var chance = new Random(7);
        // Each light is moved 46 metres away, beyond the ground's reach of 40, and then turned
        // around the origin in a random direction. It is thin along that distance, so its broad
        // side faces the middle. Every third one is bright.
        return Solid.Of(Enumerable.Range(0, 260).Select(i => Solids.Box(0.16f, 0.16f, 0.02f).At(0, 0, 46)
            .Turned(chance.NextSingle() * 170 - 85, chance.NextSingle() * 360, 0).In(i % 3 == 0 ? bright.Base : faint.Base)));
    }

    /// <summary>
    /// Thirteen points in steps of 30° bring the last one back to the first, which closes the ring;
    /// twelve would leave a gap. The scaling flattens the tube to 0.3 of its height, and the lift
    /// then keeps it just above the ground: 0.015 - 0.3 × 0.035 = 0.0045.
    /// </summary>
    static Solid Hoop(float radius, float width) => Solids.Tube(6, [.. Enumerable.Range(0, 13).Select(i => i * MathF.Tau / 12)
        .Select(a => (new Vector3(MathF.Cos(a), 0, MathF.Sin(a)) * radius, width))]).Sized(1, 0.3f, 1).At(0, 0.015f, 0);
}
