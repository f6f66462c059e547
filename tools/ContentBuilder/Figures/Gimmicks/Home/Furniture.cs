/*
 * Models the furniture from simple solids and sets it out in the hall. All is the way in for the
 * whole set: it calls the builders, then scales, turns and moves what they return, in that order,
 * because the builders work around the origin. One seeded Random passes through the builders that
 * vary their details, so the order of those calls is part of the result. Most builders return a
 * plain Solid, but the stove and the workbench return a Piece, which keeps a second solid apart
 * from the main one. Lamp is separate from All and takes its heights from its caller.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Gimmicks.Home;

/// <summary>Builds the furniture of the home hall. Each piece stands at the origin and faces the open side of the hall, where z is negative.</summary>
static class Furniture
{
    /// <summary>
    /// Returns all furniture in its place. The pieces at the back wall are joined. Those at the sides are separate, because they are only visible when the
    /// camera turns to them.
    /// </summary>
    public static (Piece Back, Piece[] Sides) All()
    {
        // The fixed seed gives the same books, notes and angles on each run. Calls that draw from
        // it run from top to bottom and left to right, so adding, removing or moving one changes
        // the look of the pieces after it.
        var chance = new Random(3);
        // The height 0.72 belongs to a bookcase of two boards, whose top board spans 2 * 0.31 +
        // 0.08 = 0.70 to 0.74. With another number of boards, the plant, notebooks and globe would
        // need a new height.
        Piece back = Bookcase(1.1f, 2, chance).At(-1.66f, 0, 3.36f) + Plant().At(-2.0f, 0.72f, 3.34f) + Notebooks(3, chance).At(-1.55f, 0.72f, 3.34f)
            + Globe().At(-1.28f, 0.72f, 3.36f);
        back += Stove().At(2.6f, 0, 3.26f) + Bucket().At(2.12f, 0, 3.2f) + Plant().Sized(1.5f).At(-2.6f, 0, 3.2f);
        // Turn a piece before moving it, or it would swing around the middle of the hall. The turn
        // of -90 degrees goes with the wall at negative x, and 90 with the wall at positive x, so
        // that fronts face into the room.
        Piece[] corner =
        [
            Sofa().Turned(0, -90, 0).At(-3.15f, 0, 0.7f), LowTable(chance).At(-2.35f, 0, 0.75f), Bookcase(1.3f, 5, chance).Turned(0, -90, 0).At(-3.4f, 0, 2.4f),
            Rack().Turned(0, -90, 0).At(-3.42f, 0, -0.9f), Frames().Turned(0, -90, 0).At(-3.52f, 1.7f, 0.7f), Stool().At(-2.3f, 0, 1.55f),
        ];
        Piece[] workshop =
        [
            Workbench(chance).Turned(0, 90, 0).At(3.15f, 0, 1.0f), Board(chance).Turned(0, 90, 0).At(3.5f, 1.42f, 1.0f),
            Bookcase(1.0f, 5, chance).Turned(0, 90, 0).At(3.4f, 0, 2.6f), Crates().At(2.75f, 0, 2.55f),
            Anvil().Turned(0, 70, 0).At(2.35f, 0, 0.1f), Barrel().At(3.1f, 0, -0.45f), Barrel().At(2.95f, 0, -0.95f), Stool().At(2.45f, 0, 1.1f),
        ];
        return (back, [.. corner, .. workshop]);
    }

    /// <summary>A lamp on a chain, without its light bulb.</summary>
    public static Solid Lamp(float from, float y) =>
        Solids.Stack(6, new Level(y + 0.34f, 0.012f), new(from, 0.012f)).In(Paint.Brass.Dark)
        + Solids.Stack(10, new Level(y + 0.16f, 0.2f), new(y + 0.19f, 0.19f), new(y + 0.3f, 0.07f), new(y + 0.35f, 0.03f)).In(Paint.Iron.Base)
        + Solids.Stack(10, new Level(y + 0.14f, 0.21f), new(y + 0.17f, 0.21f)).In(Paint.Brass.Base);

    /// <summary>
    /// Stacks notebooks in steps of 0.024, slightly more than the 0.022 of a cover, so that covers
    /// don't touch. The paper is longer than the cover and shows at the ends. A notebook takes two
    /// draws: its colour, then a turn from -18 to 17 degrees, as the upper bound is left out.
    /// </summary>
    static Solid Notebooks(int count, Random chance) => Solid.Of(Enumerable.Range(0, count).Select(i =>
    {
        var cover = Paint.Spines[chance.Next(Paint.Spines.Length)];
        return (Solids.Box(0.17f, 0.022f, 0.23f).In(cover)
            + Solids.Box(0.155f, 0.014f, 0.235f).At(0.006f, 0.004f, -0.002f).In(Paint.Paper.Base)).Turned(0, chance.Next(-18, 18), 0).At(0, i * 0.024f, 0);
    }));

    /// <summary>An open book with lines on both pages, and a pen beside it.</summary>
    static Solid OpenBook()
    {
        // Model the page at positive x and mirror it for the other. The five lines start 0.036
        // apart, from z -0.085 to 0.059, and lie at 0.0125, just above the paper at 0.012. The pen
        // is added after mirroring, so there is one.
        var page = Solids.Slab(0.004f, -0.12f, 0.17f, 0.12f, 0.012f, 0.004f).In(Paint.Paper.Base)
            + Solid.Of(Enumerable.Range(0, 5).Select(i => Solids.Slab(0.025f, i * 0.036f - 0.085f, 0.145f, i * 0.036f - 0.075f, 0.001f, 0).At(0, 0.0125f, 0))).In(Paint.Steel.Base);
        return page.WithMirrored() + Solids.Box(0.36f, 0.006f, 0.26f).At(0, -0.004f, 0).In(Paint.Coral.Base)
            + Solids.Tube(5, (new(0.24f, 0.012f, -0.1f), 0.006f), (new(0.3f, 0.012f, 0.1f), 0.008f)).In(Paint.Brass.Base);
    }

    /// <summary>
    /// Fills a shelf from left to right, centred on x = 0, with books 0.035 to 0.07 thick and 0.17
    /// to 0.24 high. The number of draws depends on the width, so a wider shelf also changes what
    /// is drawn after it.
    /// </summary>
    static Solid Books(float width, Random chance)
    {
        var row = Solid.Nothing;
        // The step is in the body: x grows by the thickness of a book, or the loop breaks. A row
        // 1.0 wide starts at -0.5 and takes no new book once x reaches 0.45.
        for (float x = -width / 2; x < width / 2 - 0.05f;)
        {
            float thick = 0.035f + (float)chance.NextDouble() * 0.035f, high = 0.17f + (float)chance.NextDouble() * 0.07f;
            // About one book in nine has a gap before it. Add the gap before testing for room, or
            // the book after it could stick out of the shelf.
            if (chance.Next(9) == 0) x += 0.05f;
            if (x + thick > width / 2) break;
            // The box is 0.004 thinner than the room it takes, which leaves a fine gap between
            // neighbours.
            row += Solids.Box(thick - 0.004f, high, 0.16f).At(x + thick / 2, 0, 0).In(Paint.Spines[chance.Next(Paint.Spines.Length)]);
            x += thick;
        }
        return row;
    }

    static Solid Bookcase(float width, int boards, Random chance)
    {
        // A board takes 0.31 of height, so five boards give 1.63. The same 0.31 spaces the shelves
        // below, and both must change together.
        float high = boards * 0.31f + 0.08f;
        var wood = Solids.Box(width, high, 0.03f).At(0, 0, 0.12f).In(Paint.DarkWood.Dark)
            + Solids.Box(0.04f, high, 0.27f).At(width / 2 - 0.02f, 0, 0).WithMirrored().In(Paint.Wood.Base)
            + Solids.Box(width + 0.06f, 0.04f, 0.31f, 0.01f).At(0, high, 0).In(Paint.PaleWood.Base);
        // A shelf is 0.03 thick, so books begin at 0.08 where it begins at 0.05. That leaves 0.28
        // up to the next shelf, enough for the tallest book of 0.24.
        for (int i = 0; i < boards; i++)
            wood += Solids.Box(width - 0.06f, 0.03f, 0.25f).At(0, 0.05f + i * 0.31f, 0).In(Paint.Wood.Base) + Books(width - 0.1f, chance).At(0, 0.08f + i * 0.31f, -0.01f);
        return wood;
    }

    static Solid Plant()
    {
        // The last two levels share the height 0.17, which makes a flat rim.
        var pot = Solids.Stack(10, new Level(0, 0.08f), new(0.14f, 0.12f), new(0.17f, 0.13f), new(0.17f, 0.11f)).In(Paint.Coral.Dark);
        // Eleven leaves at 33 degrees go once around, as the last is at 330. The remainders by 3
        // and by 2 vary height and reach, so the same shape returns only after six leaves.
        return pot + Solid.Of(Enumerable.Range(0, 11).Select(i => Solids.Tube(4, 0.3f, _ => Vector3.UnitY, (new(0.01f, 0.14f, 0), 0.012f),
                (new(0.07f, 0.3f + i % 3 * 0.06f, 0), 0.045f), (new(0.17f + i % 2 * 0.04f, 0.36f + i % 3 * 0.05f, 0), 0.03f), (new(0.24f, 0.27f, 0), 0.002f))
            .Turned(0, i * 33, 0).In(i % 3 == 0 ? Paint.Leaf.Light : Paint.Leaf.Base)));
    }

    /// <summary>
    /// Two waves over the position make the patches of land where their sum passes 0.5. Colour the
    /// ball before moving it, because the pattern is measured from its centre. The ball's lowest
    /// point, 0.22 - 0.1, meets the top of the stand at 0.12.
    /// </summary>
    static Solid Globe() => Solids.Stack(8, new Level(0, 0.08f), new(0.03f, 0.07f), new(0.05f, 0.015f), new(0.12f, 0.015f)).In(Paint.Brass.Base)
        + Solids.Ball(0.1f, 12, 8).In(at => MathF.Sin(at.X * 34 + at.Y * 21) + MathF.Cos(at.Y * 38 - at.Z * 27) > 0.5f ? Paint.Leaf.Light : Paint.Teal.Base).At(0, 0.22f, 0);

    /// <summary>A round iron stove, with a kettle on top and a pipe up to the ceiling.</summary>
    static Piece Stove()
    {
        // The pipe ends at Hall.High, so it follows a change in the height of the ceiling.
        var body = Solids.Stack(14, new Level(0.1f, 0.2f), new(0.14f, 0.25f), new(0.62f, 0.25f), new(0.68f, 0.28f), new(0.72f, 0.28f)).In(Paint.Iron.Dark)
            + Solid.Of(Enumerable.Range(0, 3).Select(i =>
                Solids.Tube(5, (new(0.16f, 0.14f, 0), 0.03f), (new(0.23f, 0, 0), 0.025f)).Turned(0, i * 120 + 90, 0))).In(Paint.Brass.Dark)
            + Solids.Stack(14, new Level(0.55f, 0.255f), new(0.58f, 0.255f)).In(Paint.Brass.Base)
            + Solids.Tube(8, (new(0.14f, 0.7f, 0.08f), 0.055f), (new(0.14f, Hall.High, 0.08f), 0.055f)).In(Paint.Iron.Dark);
        // The kettle is modelled with its foot at zero, then turned and set on the stove's top at
        // 0.72. The seven points of its handle run from 0 to 180 degrees in steps of 30.
        var kettle = Solids.Stack(12, new Level(0, 0.11f), new(0.04f, 0.13f), new(0.13f, 0.1f), new(0.16f, 0.04f), new(0.19f, 0.025f)).In(Paint.Coral.Base)
            + Solids.Tube(5, (new(0.1f, 0.06f, 0), 0.025f), (new(0.17f, 0.09f, 0), 0.018f), (new(0.2f, 0.16f, 0), 0.014f)).In(Paint.Coral.Dark)
            + Solids.Tube(5, [.. Enumerable.Range(0, 7).Select(i => i * MathF.PI / 6)
                .Select(a => (new Vector3(MathF.Cos(a) * 0.09f, 0.14f + MathF.Sin(a) * 0.1f, 0), 0.01f))]).In(Paint.Brass.Dark);
        var door = Solids.Box(0.26f, 0.2f, 0.03f, 0.01f).At(0, 0.24f, -0.25f).In(Paint.Brass.Base);
        // The orange panel is the second solid of the Piece, so it stays apart from the iron. It
        // reaches z -0.275, which is 0.01 in front of the door; further back, the door would hide
        // it.
        return new(body + door + kettle.Turned(0, 30, 0).At(-0.1f, 0.72f, -0.06f), Solids.Box(0.2f, 0.14f, 0.02f).At(0, 0.27f, -0.265f).In(new SKColor(0xFFFF9A4A)));
    }

    /// <summary>
    /// The profile turns inward at the rim and goes down to 0.2, which makes the bucket look open.
    /// Five lumps at steps of 1.3 radians cover most of a circle and fill the opening.
    /// </summary>
    static Solid Bucket() => Solids.Stack(10, new Level(0, 0.12f), new(0.24f, 0.16f), new(0.24f, 0.14f), new(0.2f, 0.13f)).In(Paint.Steel.Base)
        + Solid.Of(Enumerable.Range(0, 5).Select(i =>
            Solids.Ball(0.06f, 5, 3).Faceted().Turned(i * 40, i * 70, 0).At(MathF.Cos(i * 1.3f) * 0.07f, 0.22f, MathF.Sin(i * 1.3f) * 0.07f))).In(Paint.Iron.Deep);

    static Solid Sofa()
    {
        // Width and depth are measured from the centre here, unlike those of Solids.Box, while the
        // height is whole. A cushion of 0.36 at x 0.38 bulges by 0.015 and so begins at 0.005,
        // just short of its mirrored twin.
        Solid Cushion(float width, float high, float deep) => Solids.Stack(12, 0.85f,
            new Level(0, width, deep), new(high * 0.2f, width + 0.015f, deep + 0.015f), new(high * 0.8f, width + 0.015f, deep + 0.015f), new(high, width - 0.02f, deep - 0.02f));
        var seat = Cushion(0.36f, 0.18f, 0.27f).At(0.38f, 0.24f, -0.06f) + Cushion(0.36f, 0.46f, 0.08f).At(0.38f, 0.4f, 0.2f);
        var arm = Cushion(0.08f, 0.42f, 0.33f).At(0.84f, 0.12f, 0);
        var pillow = Cushion(0.13f, 0.26f, 0.05f).Turned(18, 12, 0).At(0.5f, 0.42f, 0.02f);
        // Mirror the pillow by itself, because the two have different colours. WithMirrored fits
        // the parts whose two sides look the same.
        return (seat + arm).WithMirrored().In(Paint.Teal.Base) + Solids.Box(1.72f, 0.16f, 0.6f, 0.02f).At(0, 0.1f, 0).In(Paint.Teal.Dark) + pillow.In(Paint.Amber.Base)
            + pillow.Mirrored().In(Paint.Coral.Base) + Solids.Box(0.08f, 0.1f, 0.08f).At(0.76f, 0, 0.2f).WithMirrored().In(Paint.DarkWood.Base)
            + Solids.Box(0.08f, 0.1f, 0.08f).At(0.76f, 0, -0.2f).WithMirrored().In(Paint.DarkWood.Base);
    }

    static Solid LowTable(Random chance)
    {
        // The table top ends at 0.43, the height on which the cups and notebooks stand. The book
        // is placed at 0.432 because its cover reaches 0.004 below its own origin.
        var table = Solids.Stack(18, new Level(0.38f, 0.4f), new(0.43f, 0.42f)).In(Paint.PaleWood.Base)
            + Solids.Stack(8, new Level(0, 0.2f), new(0.03f, 0.18f), new(0.06f, 0.05f), new(0.38f, 0.05f)).In(Paint.Wood.Dark);
        Solid Cup(SKColor color) => Solids.Stack(9, new Level(0, 0.04f), new(0.08f, 0.05f), new(0.08f, 0.042f), new(0.06f, 0.04f)).In(color);
        return table + OpenBook().Turned(0, 25, 0).At(0, 0.432f, -0.08f)
            + Cup(Paint.Coral.Base).At(-0.25f, 0.43f, 0.1f) + Cup(Paint.Paper.Base).At(0.27f, 0.43f, 0.12f) + Notebooks(2, chance).At(0.02f, 0.43f, 0.24f);
    }

    /// <summary>
    /// The legs begin at 0.41, inside the seat, so no gap shows. They spread from 0.1 to 0.19 on
    /// the way down.
    /// </summary>
    static Solid Stool() => Solids.Stack(14, new Level(0.4f, 0.17f), new(0.42f, 0.19f), new(0.46f, 0.18f)).In(Paint.Coral.Base)
        + Solid.Of(Enumerable.Range(0, 3).Select(i =>
            Solids.Tube(5, (new(0.1f, 0.41f, 0), 0.022f), (new(0.19f, 0, 0), 0.018f)).Turned(0, i * 120 + 20, 0))).In(Paint.DarkWood.Base);

    /// <summary>A rack with wooden swords and staffs for practice.</summary>
    static Solid Rack()
    {
        var rack = Solids.Box(0.07f, 1.15f, 0.07f).At(0.5f, 0, 0).WithMirrored().In(Paint.DarkWood.Base)
            + (Solids.Box(1.1f, 0.06f, 0.09f).At(0, 0.95f, -0.02f) + Solids.Box(1.1f, 0.06f, 0.2f).At(0, 0.14f, -0.06f)).In(Paint.Wood.Base);
        // Swords and staffs start at 0.17, inside the lower rail that ends at 0.2, so they seem to
        // stand on it. A sword has its grip at the bottom and its blade up.
        Solid Sword(Tone grip) => Solids.Box(0.05f, 0.75f, 0.02f).At(0, 0.32f, 0).In(Paint.PaleWood.Light)
            + Solids.Box(0.17f, 0.035f, 0.04f).At(0, 0.3f, 0).In(grip.Base) + Solids.Box(0.035f, 0.14f, 0.035f).At(0, 0.17f, 0).In(grip.Dark);
        Solid Staff(Tone knob) => Solids.Stack(6, new Level(0.17f, 0.018f), new(1.25f, 0.022f)).In(Paint.Wood.Dark) + Solids.Ball(0.06f, 8, 5).At(0, 1.29f, 0).In(knob.Base);
        Solid[] things = [Sword(Paint.Coral), Staff(Paint.Teal), Sword(Paint.Cloth), Staff(Paint.Amber), Sword(Paint.Brass)];
        // Five things 0.19 apart span 0.76, so subtracting 0.38 centres them. Another number of
        // things needs another offset.
        return rack + Solid.Of(things.Select((thing, i) => thing.Turned(4, 0, 0).At(i * 0.19f - 0.38f, 0, -0.11f)));
    }

    /// <summary>Framed pictures of people who were at the school before.</summary>
    static Solid Frames()
    {
        // The picture stands 0.01 in front of its frame. Its colour is chosen after it is moved up
        // by 0.04, so high / 2 is its middle: light above, dark below.
        Solid Frame(float width, float high, Tone inside) => Solids.Box(width, high, 0.04f, 0.01f).In(Paint.Brass.Base)
            + Solids.Box(width - 0.08f, high - 0.08f, 0.02f).At(0, 0.04f, -0.02f).In(at => at.Y > high / 2 ? inside.Light : inside.Dark);
        // Hair and shoulders lie 0.004 behind the flat face, so the face covers them where they
        // overlap and the hair shows around its top.
        Solid Face(Tone hair) => Solids.Ball(0.055f, 0.06f, 0.01f, 10, 6).In(new SKColor(0xFFFFDCC2))
            + Solids.Ball(0.065f, 0.045f, 0.01f, 10, 6).At(0, 0.035f, 0.004f).In(hair.Base) + Solids.Ball(0.08f, 0.06f, 0.008f, 10, 5).At(0, -0.1f, 0.004f).In(Paint.Cloth.Base);
        return Frame(0.62f, 0.44f, Paint.Teal)
            + Face(Paint.DarkWood).At(-0.14f, 0.24f, -0.035f) + Face(Paint.Coral).At(0.03f, 0.22f, -0.035f) + Face(Paint.Steel).At(0.18f, 0.25f, -0.035f)
            + Frame(0.3f, 0.38f, Paint.Amber).At(-0.62f, 0.05f, 0) + Face(Paint.Iron).At(-0.62f, 0.27f, -0.035f)
            + Frame(0.34f, 0.3f, Paint.Leaf).At(0.62f, 0.1f, 0) + Face(Paint.Wood).At(0.62f, 0.28f, -0.035f);
    }

    static Piece Workbench(Random chance)
    {
        // The bench top ends at 0.74 + 0.07 = 0.81, which sets the height of the things on it.
        var bench = Solids.Box(1.7f, 0.07f, 0.62f, 0.012f).At(0, 0.74f, 0).In(Paint.PaleWood.Dark)
            + (Solids.Box(0.09f, 0.74f, 0.09f).At(0.74f, 0, 0.22f) + Solids.Box(0.09f, 0.74f, 0.09f).At(0.74f, 0, -0.22f)).WithMirrored().In(Paint.DarkWood.Base)
            + Solids.Box(1.5f, 0.05f, 0.5f).At(0, 0.2f, 0).In(Paint.Wood.Dark);
        var vise = (Solids.Box(0.18f, 0.12f, 0.06f, 0.01f).At(0, 0, -0.06f) + Solids.Box(0.18f, 0.12f, 0.06f, 0.01f).At(0, 0, 0.06f)).In(Paint.Iron.Base)
            + Solids.Stack(6, new Level(-0.2f, 0.02f), new(0.1f, 0.02f)).Turned(90, 0, 0).At(0, 0.06f, 0).In(Paint.Steel.Base);
        // Glass and liquid are separate solids of the Piece. They meet at height 0.13 with the
        // same radius of 0.035, so change both ends together.
        Piece Flask(Tone liquid) => new(Solids.Stack(9, new Level(0.13f, 0.035f), new(0.22f, 0.03f), new(0.23f, 0.045f)).In(Paint.Steel.Light),
            Solids.Stack(9, new Level(0, 0.05f), new(0.02f, 0.09f), new(0.09f, 0.075f), new(0.13f, 0.035f)).In(liquid.Base));
        // Scaling happens at the origin, so the foot stays at zero. The barrel, at 0.8 of its
        // size, is about 0.47 high and fits between the shelf at 0.25 and the top at 0.74.
        return bench + vise.At(-0.62f, 0.81f, -0.22f) + OpenBook().Turned(0, -15, 0).At(0.1f, 0.815f, -0.08f) + Notebooks(4, chance).At(-0.25f, 0.81f, 0.12f)
            + Flask(Paint.Teal).At(0.45f, 0.81f, 0.12f) + Flask(Paint.Amber).At(0.62f, 0.81f, 0.02f)
            + Flask(Paint.Coral).Sized(0.8f).At(0.7f, 0.81f, 0.18f) + Barrel().Sized(0.8f).At(0.4f, 0.25f, 0);
    }

    /// <summary>A board with tools and notes, which hangs above the workbench.</summary>
    static Solid Board(Random chance)
    {
        var board = Solids.Box(1.6f, 0.74f, 0.03f).In(Paint.Wood.Dark) + Solids.Box(1.68f, 0.05f, 0.05f).At(0, 0.74f, 0).In(Paint.DarkWood.Base);
        Solid Hammer() => Solids.Box(0.03f, 0.34f, 0.03f).In(Paint.PaleWood.Base) + Solids.Box(0.17f, 0.07f, 0.06f, 0.01f).At(0, 0.32f, 0).In(Paint.Steel.Base);
        // The eight points follow the outline of the jaw in order, including the notch at 0.05
        // between its tips at 0.1.
        Solid Wrench() => Solids.Box(0.04f, 0.34f, 0.025f).In(Paint.Steel.Base)
            + Solids.Plate(0.025f, new(-0.07f, 0), new(-0.02f, -0.03f), new(0.02f, -0.03f), new(0.07f, 0),
                new(0.07f, 0.1f), new(0.025f, 0.05f), new(-0.025f, 0.05f), new(-0.07f, 0.1f)).At(0, 0.35f, 0).In(Paint.Steel.Light);
        // Whole division makes two rows of two: note 3 is at x 0.4 and y 0.4. Tilts run from -9 to
        // 8 degrees, and note 1 is the amber one.
        var notes = Solid.Of(Enumerable.Range(0, 4).Select(i => Solids.Box(0.13f, 0.17f, 0.008f).Turned(0, 0, chance.Next(-9, 9))
            .At(0.24f + i % 2 * 0.16f, 0.12f + i / 2 * 0.28f, -0.02f).In(i == 1 ? Paint.Amber.Light : Paint.Paper.Base)));
        // Take just the Lit solid of the wheel, because this method returns a plain Solid.
        return board + Hammer().At(-0.62f, 0.2f, -0.04f) + Wrench().At(-0.38f, 0.16f, -0.03f)
            + Hammer().Sized(0.75f).At(-0.14f, 0.28f, -0.04f) + Wrench().Sized(0.7f).At(0.07f, 0.3f, -0.03f) + notes
            + Valves.Wheel(0.12f, Paint.Brass, Paint.Amber.Base).Lit.At(0.63f, 0.5f, -0.05f);
    }

    static Solid Crates()
    {
        // Sizes are shares of the crate, so the bands stick out by 3% on each side at any size.
        Solid Crate(float size) => Solids.Box(size, size, size).In(Paint.PaleWood.Dark)
            + (Solids.Box(size * 1.06f, size * 0.14f, size * 1.06f) + Solids.Box(size * 1.06f, size * 0.14f, size * 1.06f).At(0, size * 0.88f, 0)).In(Paint.Wood.Base);
        return Crate(0.46f).Turned(0, 10, 0) + Crate(0.32f).Turned(0, -16, 0).At(0.02f, 0.48f, 0.02f) + Crate(0.3f).Turned(0, 30, 0).At(-0.42f, 0, -0.1f);
    }

    /// <summary>
    /// The hoops follow the bulge of the wood, a few thousandths outside it. If the profile of the
    /// barrel changes, theirs must too, or they sink into the wood.
    /// </summary>
    static Solid Barrel() => Solids.Stack(12, new Level(0, 0.19f), new(0.16f, 0.24f), new(0.42f, 0.24f), new(0.58f, 0.19f)).In(Paint.Wood.Base)
        + Solids.Stack(12, new Level(0.575f, 0.17f), new(0.582f, 0.17f)).In(Paint.DarkWood.Base)
        + (Solids.Stack(12, new Level(0.1f, 0.232f), new(0.15f, 0.24f)) + Solids.Stack(12, new Level(0.43f, 0.242f), new(0.48f, 0.232f))).In(Paint.Brass.Base);

    /// <summary>
    /// The colour of the top block is chosen after moving it. It ends at 0.58, so the test for 0.57
    /// makes just its upper surface light.
    /// </summary>
    static Solid Anvil() => Solids.Stack(10, new Level(0, 0.2f), new(0.36f, 0.18f)).In(Paint.DarkWood.Base)
        + (Solids.Box(0.28f, 0.06f, 0.2f, 0.015f).At(0, 0.36f, 0) + Solids.Box(0.15f, 0.08f, 0.11f).At(0, 0.41f, 0)).In(Paint.Steel.Dark)
        + Solids.Box(0.32f, 0.1f, 0.16f, 0.012f).At(-0.04f, 0.48f, 0).In(at => at.Y > 0.57f ? Paint.Steel.Light : Paint.Steel.Base)
        + Solids.Tube(8, (new(0.1f, 0.525f, 0), 0.05f), (new(0.2f, 0.53f, 0), 0.042f), (new(0.31f, 0.56f, 0), 0.008f)).In(Paint.Steel.Base);
}
