/*
 * Turns the name of a weapon's kind into a function that builds its shape in the colours of a
 * Finish. EquipmentMaker asks Of for the main piece and then HangingFrom, with the same kind, for
 * a part that swings. The builders join simple solids, coloured with In, and pass those in the
 * glow colour separately as the second argument of Piece. Turning and scaling work about the
 * origin, so the order of Turned, Sized and At matters. No state is kept between calls.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Equipment;

/// <summary>Builds weapons. The hand closes around the origin, the working end points up, and the edge points along z.</summary>
static class Weapons
{
    /// <summary>
    /// Scaling a sword keeps the hand at the origin but changes the grip too: at 1.35 the tip rises
    /// from 0.52 to about 0.70, and the radius of the grip grows from 0.017 to about 0.023.
    /// </summary>
    public static Func<Finish, Piece> Of(string kind) => kind switch
    {
        "sword" => Sword,
        "greatsword" => f => Sword(f).Sized(1.35f),
        "wrench" => Wrench,
        "ladle" => Ladle,
        "pan" => Pan,
        "bone" => Bone,
        "hammer" => Hammer,
        "staff" => Staff,
        "crook" => Crook,
        "rod" => Rod,
        "spear" => Spear,
        "pistol" => Pistol,
        "bow" => Bow,
        "buckler" => Buckler,
        "kite" => Kite,
        "lid" => Lid,
        "lantern" => f => Handle(f) + Bar(0.06f, 0.135f, 0.012f).In(f.Metal.Base),
        "dagger" => f => Sword(f).Sized(0.65f),
        "katana" => Katana,
        "pickaxe" => Pickaxe,
        "flask" => Flask,
        "book" => Book,
        "orb" => Orb,
        "cards" => Cards,
        "abacus" => Abacus,
        "claw" => Claw,
        "shuriken" => Shuriken,
        "mask" => Mask,
        _ => throw new FormatException($"There is no weapon \"{kind}\"."),
    };

    /// <summary>
    /// Returns the part that swings from a weapon, and the place and angle at which it hangs; null if nothing does. The hand holds a lantern's rod forward,
    /// so the lantern is turned by 90 degrees.
    /// </summary>
    public static (Vector3 From, float Turn, Func<Finish, Piece> Piece)? HangingFrom(string kind) => kind switch
    {
        "lantern" => (new(0, 0.115f, 0), -90, Lantern),
        "crook" => (new(0.17f, 0.57f, 0), 0, Bell),
        _ => null,
    };

    /// <summary>
    /// Makes an upright prism between two heights, with its axis on the origin. To place it
    /// elsewhere, move the result.
    /// </summary>
    static Solid Bar(float from, float to, float radius, int sides = 7) => Solids.Stack(sides, new Level(from, radius), new(to, radius));

    /// <summary>
    /// The ball at the lower end follows "from", so a longer grip takes its pommel along.
    /// </summary>
    static Solid Handle(Finish f, float from = -0.06f, float to = 0.07f) => Bar(from, to, 0.017f).In(f.Grip.Base) + Solids.Ball(0.026f, 7, 5)
        .At(0, from, 0).In(f.Metal.Base);

    static Piece Sword(Finish f)
    {
        // The two radii of a level are along x and z. The blade is three times as wide along z,
        // where its edge points, as it is thick, and the radius 0 closes it in a tip.
        var blade = Solids.Stack(4, new Level(0.08f, 0.014f, 0.042f), new(0.42f, 0.012f, 0.036f), new(0.52f, 0)).Faceted().In(f.Blade.Base);
        var guard = Solids.Box(0.035f, 0.03f, 0.17f, 0.008f).At(0, 0.065f, 0).In(f.Metal.Base);
        // The setting is wider than the glowing stone but sticks out less, to x = 0.020 against
        // 0.030, so it shows as a dark rim. Both are mirrored to appear on the two flat sides.
        var setting = Solids.Ball(0.008f, 0.026f, 0.026f, 9, 6).At(0.012f, 0.08f, 0).WithMirrored().In(f.Metal.Line);
        return new(Handle(f) + guard + blade + setting, Solids.Ball(0.016f, 0.02f, 0.02f, 9, 6).At(0.014f, 0.08f, 0).WithMirrored().In(f.Glow));
    }

    /// <summary>A wrench, the key that opens the valves of the gate.</summary>
    static Piece Wrench(Finish f)
    {
        var shaft = Bar(0.05f, 0.36f, 0.02f).In(f.Blade.Base) + Solids.Box(0.045f, 0.05f, 0.06f, 0.01f).At(0, 0.3f, 0).In(f.Metal.Base);
        // Only the right half of the head is outlined. Its mirror image completes it and leaves a
        // mouth 0.09 wide, from x = -0.045 to 0.045.
        Vector2[] jaw = [new(0.035f, 0), new(0.085f, 0.05f), new(0.085f, 0.12f), new(0.045f, 0.14f), new(0.045f, 0.08f), new(0, 0.05f)];
        var head = Solids.Plate(0.04f, jaw).WithMirrored() + Solids.Box(0.09f, 0.06f, 0.04f).At(0, 0, 0);
        // The quarter turn makes the jaws lie along z, like the edge of a blade. The stretched
        // ball reaches x = 0.024, just beyond the head's half thickness of 0.02, so it glows on
        // both sides.
        return new(Handle(f) + shaft + head.Turned(0, 90, 0).At(0, 0.35f, 0).In(f.Blade.Base), Solids.Ball(0.02f, 9, 6).At(0, 0.375f, 0)
            .Sized(1.2f, 1, 1).In(f.Glow));
    }

    static Piece Ladle(Finish f)
    {
        // The levels go up the outside to the rim at 0.02 and then down again inside to -0.02.
        // This makes the cup hollow; in rising order it would be solid.
        var cup = Solids.Stack(10, new Level(-0.05f, 0.035f), new(-0.03f, 0.062f), new(0.02f, 0.075f), new(0.02f, 0.062f), new(-0.02f, 0.045f))
            .Turned(35, 0, 0).At(0, 0.4f, 0.05f);
        return Handle(f) + (Bar(0.06f, 0.37f, 0.012f) + cup).In(f.Blade.Base);
    }

    static Piece Pan(Finish f)
    {
        // Hollow like the cup of the ladle, then turned so that its opening faces along z. The
        // floor, with radius 0.12 around y = 0.31, reaches down to 0.19, where the stem ends.
        var pan = Solids.Stack(14, new Level(-0.025f, 0.12f), new(0.02f, 0.145f), new(0.02f, 0.13f), new(-0.012f, 0.112f)).Turned(90, 0, 0)
            .At(0, 0.31f, 0);
        return Handle(f, -0.08f, 0.12f) + Bar(0.1f, 0.19f, 0.014f).In(f.Metal.Base) + pan.In(f.Blade.Base);
    }

    static Piece Bone(Finish f)
    {
        // The pair sits 0.02 above its own origin. The half turn for the lower end puts it 0.02
        // below instead, so both pairs lie 0.01 beyond the ends of the shaft.
        var knobs = Solids.Ball(0.045f, 8, 5).At(0, 0.02f, 0.036f) + Solids.Ball(0.045f, 8, 5).At(0, 0.02f, -0.036f);
        return (Bar(-0.1f, 0.32f, 0.028f) + knobs.At(0, 0.31f, 0) + knobs.Turned(180, 0, 0).At(0, -0.09f, 0)).In(f.Blade.Base)
            + Bar(-0.04f, 0.05f, 0.032f).In(f.Grip.Base);
    }

    static Piece Hammer(Finish f)
    {
        // The stack is built upright and then laid along z, so its two wide ends become the
        // striking faces.
        var head = Solids.Stack(8, new Level(-0.12f, 0.075f), new(-0.08f, 0.065f), new(0.08f, 0.065f), new(0.12f, 0.075f)).Turned(90, 0, 0)
            .At(0, 0.36f, 0);
        // The ball is stretched after it is moved, which is harmless only because its x is 0. It
        // then reaches x = 0.075 and shows on both sides of the head, whose radius there is 0.065.
        return new(Handle(f) + Bar(0.06f, 0.32f, 0.02f).In(f.Grip.Base) + head.In(f.Blade.Base) + Solids.Box(0.14f, 0.145f, 0.05f, 0.01f)
            .At(0, 0.288f, 0).In(f.Metal.Base), Solids.Ball(0.03f, 7, 4).At(0, 0.36f, 0).Sized(2.5f, 1, 1).In(f.Glow));
    }

    /// <summary>A staff with a crystal between two brass arms.</summary>
    static Piece Staff(Finish f)
    {
        // The arm bends out to x = 0.085 and back to 0.03 above the crystal, which is at most
        // 0.045 wide to each side and so stays clear of it.
        var arm = Solids.Tube(6, (new(0, 0.46f, 0), 0.022f), (new(0.08f, 0.54f, 0), 0.02f), (new(0.085f, 0.66f, 0), 0.015f),
            (new(0.03f, 0.74f, 0), 0.004f));
        return new(Bar(-0.38f, 0.48f, 0.02f).In(f.Grip.Base) + arm.WithMirrored().In(f.Metal.Base)
            + (Bar(-0.06f, 0.06f, 0.025f) + Bar(0.42f, 0.49f, 0.03f)).In(f.Metal.Base),
            Solids.Stack(6, new Level(0.5f, 0), new(0.57f, 0.045f), new(0.63f, 0.045f), new(0.71f, 0)).Faceted().In(f.Glow));
    }

    /// <summary>A shepherd's crook. A bell hangs from it, which is built separately because it swings.</summary>
    static Piece Crook(Finish f)
    {
        // The last point is where HangingFrom attaches the bell. Change both together, or the bell
        // will float beside the hook.
        var hook = Solids.Tube(6, (new(0, 0.4f, 0), 0.02f), (new(0, 0.56f, 0), 0.02f), (new(0.06f, 0.67f, 0), 0.02f), (new(0.15f, 0.66f, 0), 0.018f),
            (new(0.17f, 0.57f, 0), 0.014f));
        return hook.In(f.Blade.Base) + Bar(-0.38f, 0.42f, 0.02f).In(f.Grip.Base) + Bar(0.36f, 0.41f, 0.028f).In(f.Metal.Base);
    }

    static Piece Bell(Finish f)
    {
        // Built downwards from the origin, because that is the point about which it swings. The
        // bar reaches a little above it, into the end of the hook.
        var bell = Solids.Stack(9, new Level(-0.17f, 0.055f), new(-0.16f, 0.05f), new(-0.1f, 0.036f), new(-0.07f, 0.02f), new(-0.02f, 0.008f));
        return new((Bar(-0.04f, 0.03f, 0.012f) + bell).In(f.Metal.Base), Solids.Ball(0.016f, 9, 6).At(0, -0.175f, 0).In(f.Glow));
    }

    static Piece Rod(Finish f)
    {
        var rod = Solids.Tube(6, (new(0, -0.14f, 0), 0.016f), (new(0, 0.4f, 0.02f), 0.012f), (new(0, 0.82f, 0.12f), 0.005f));
        // The turn lays the axis of the reel along x, across the rod.
        var reel = Solids.Stack(9, new Level(-0.025f, 0.04f), new(0.025f, 0.04f)).Turned(0, 0, 90).At(0, 0.1f, 0.05f);
        // The line starts at the rod's tip, at y = 0.82 and z = 0.12, and ends in the glowing
        // ball. It is part of the rigid model and does not swing.
        var line = Bar(0.52f, 0.82f, 0.003f, 3).At(0, 0, 0.12f);
        return new(rod.In(f.Grip.Base) + Bar(-0.15f, 0.06f, 0.022f).In(f.Blade.Base) + reel.In(f.Metal.Base)
            + line.In(new SkiaSharp.SKColor(0xFFF4F1E8)), Solids.Ball(0.025f, 7, 5).At(0, 0.51f, 0.12f).In(f.Glow));
    }

    static Piece Spear(Finish f)
    {
        // As with the sword, the blade is thin along x and wide along z.
        var blade = Solids.Stack(4, new Level(0.46f, 0.012f, 0.02f), new(0.53f, 0.016f, 0.055f), new(0.74f, 0)).Faceted();
        return new(Bar(-0.36f, 0.46f, 0.018f).In(f.Grip.Base) + blade.In(f.Blade.Base) + Bar(0.42f, 0.48f, 0.03f)
            .In(f.Metal.Base), Solids.Ball(0.02f, 9, 6).At(0, 0.45f, 0.025f).In(f.Glow));
    }

    /// <summary>A pistol. Its barrel points up, like the working end of every weapon, and the hand turns it forward.</summary>
    static Piece Pistol(Finish f)
    {
        // The grip lies along z, across the barrel, and passes through the origin, where the hand
        // closes. The barrel is therefore shifted to z = -0.06.
        var grip = Solids.Box(0.035f, 0.05f, 0.13f, 0.01f).Turned(16, 0, 0).At(0, -0.02f, 0.01f);
        var barrel = Bar(-0.03f, 0.25f, 0.026f, 8).At(0, 0, -0.06f).In(f.Blade.Base) + Bar(0.22f, 0.265f, 0.034f, 8).At(0, 0, -0.06f).In(f.Metal.Base);
        var boiler = Solids.Ball(0.04f, 0.055f, 0.04f, 8, 5).At(0, 0.05f, -0.07f);
        return new(grip.In(f.Grip.Base) + barrel + boiler.In(f.Metal.Base), Solids.Ball(0.02f, 7, 4).At(0.032f, 0.05f, -0.075f).WithMirrored()
            .In(f.Glow));
    }

    /// <summary>A bow, half turned to the side. Seen along the arrow, it would look like a stick.</summary>
    static Piece Bow(Finish f)
    {
        // Only the upper limb is described. The cord runs at z = -0.075, close to the limb's tip
        // at -0.08, so move both if the bend changes.
        var half = Solids.Tube(6, (new(0, 0, 0), 0.024f), (new(0, 0.13f, 0.045f), 0.022f), (new(0, 0.27f, 0), 0.016f), (new(0, 0.34f, -0.08f), 0.007f));
        var cord = Bar(-0.33f, 0.33f, 0.004f, 3).At(0, 0, -0.075f);
        return new Piece(half.In(f.Blade.Base) + Flipped(half).In(f.Blade.Base) + cord.In(new SkiaSharp.SKColor(0xFFF4F1E8)) + Bar(-0.05f, 0.05f, 0.03f)
            .In(f.Grip.Base), Solids.Ball(0.018f, 9, 6).At(0, 0.09f, 0.035f).In(f.Glow)).Turned(0, 50, 0).Turned(0, 0, -8);
    }

    /// <summary>Returns the mirror image of the upper half of a bow, for the part below the hand.</summary>
    static Solid Flipped(Solid solid) => solid.Turned(0, 0, 90).Mirrored().Turned(0, 0, -90);

    /// <summary>
    /// Expects board and edge around z = 0 and moves them 0.05 forward, in front of the hand. The
    /// glowing boss is placed outside that move, so its 0.085 already includes the shift. The dark
    /// ball behind it is 0.008 wider and forms a rim.
    /// </summary>
    static Piece Shield(Finish f, Solid board, Solid edge) =>
        new((board.In(f.Blade.Base) + edge.In(f.Metal.Base) + Solids.Ball(0.058f, 0.058f, 0.012f, 10, 5).At(0, 0, 0.033f).In(f.Metal.Line)).At(0, 0, 0.05f),
            Solids.Ball(0.05f, 0.05f, 0.025f, 10, 5).At(0, 0, 0.085f).In(f.Glow));

    static Piece Buckler(Finish f)
    {
        // The stack is turned so that its heights become depths along z. The board ends at 0.03
        // and the wider edge at 0.018, so the board stands out from its rim.
        Solid Disc(float radius, float from, float to) => Solids.Stack(14, new Level(from, radius), new(to, radius * 0.94f)).Turned(90, 0, 0);
        return Shield(f, Disc(0.17f, 0, 0.03f), Disc(0.2f, -0.01f, 0.018f));
    }

    static Piece Kite(Finish f)
    {
        Vector2[] Outline(float size) => [.. new Vector2[] { new(0, -0.27f), new(0.15f, -0.06f), new(0.17f, 0.16f), new(0, 0.21f), new(-0.17f, 0.16f),
            new(-0.15f, -0.06f) }.Select(p => p * size)];
        // The board is the same outline at 86 percent, placed 0.014 further forward, so the
        // full-sized plate behind it shows as a border.
        return Shield(f, Solids.Plate(0.03f, Outline(0.86f)).At(0, 0, 0.014f), Solids.Plate(0.03f, Outline(1)));
    }

    /// <summary>A shield made from the cover of an old valve, with its spokes.</summary>
    static Piece Lid(Finish f)
    {
        // A box stands on its base, so moving it down by half its height centres it. Three bars
        // through the centre, at 0, 60 and 120 degrees, then give six spokes.
        var spokes = Solid.Of(Enumerable.Range(0, 3).Select(i => Solids.Box(0.035f, 0.34f, 0.02f).At(0, -0.17f, 0.03f).Turned(0, 0, i * 60)));
        // Buckler has already moved its own parts forward, so the spokes need the same 0.05. They
        // end at z = 0.09, 0.01 in front of the board.
        return new Piece(spokes.In(f.Metal.Dark).At(0, 0, 0.05f)) + Buckler(f);
    }

    /// <summary>The lantern that hangs from a short rod.</summary>
    static Piece Lantern(Finish f)
    {
        // Everything lies below the origin, where the lantern hangs. The cap ends at -0.11 and the
        // base at -0.24, exactly the span of the glowing glass.
        var frame = Bar(-0.06f, 0, 0.008f) + Solids.Stack(8, new Level(-0.11f, 0.07f), new(-0.06f, 0.02f))
            + Solids.Stack(8, new Level(-0.27f, 0.065f), new(-0.24f, 0.055f));
        return new(frame.In(f.Metal.Base), Solids.Stack(8, new Level(-0.24f, 0.042f), new(-0.18f, 0.056f), new(-0.11f, 0.042f)).In(f.Glow));
    }

    static Piece Katana(Finish f)
    {
        // A tube is equally thick in all directions, so it is pressed to 40 percent along x to
        // become a flat blade. The curve lies in y and z and is not affected.
        var blade = Solids.Tube(4, (new(0, 0.07f, 0), 0.024f), (new(0, 0.36f, -0.012f), 0.021f), (new(0, 0.64f, -0.06f), 0.004f)).Sized(0.4f, 1, 1);
        var guard = Solids.Stack(12, new Level(0.06f, 0.05f), new(0.075f, 0.05f));
        return new(Handle(f, -0.12f, 0.06f) + guard.In(f.Metal.Base) + blade.In(f.Blade.Base),
            Solids.Ball(0.012f, 7, 4).At(0, 0.085f, 0.02f).In(f.Glow));
    }

    static Piece Pickaxe(Finish f)
    {
        // One arm is enough: the half turn about y takes its point from z = 0.2 to -0.2.
        var half = Solids.Tube(6, (new(0, 0.42f, 0), 0.03f), (new(0, 0.41f, 0.11f), 0.024f), (new(0, 0.34f, 0.2f), 0.003f));
        return new(Bar(-0.14f, 0.45f, 0.02f).In(f.Grip.Base) + (half + half.Turned(0, 180, 0)).In(f.Blade.Base)
            + Solids.Box(0.06f, 0.07f, 0.07f, 0.01f).At(0, 0.385f, 0).In(f.Metal.Base),
            Solids.Ball(0.016f, 7, 4).At(0.032f, 0.42f, 0).WithMirrored().In(f.Glow));
    }

    /// <summary>
    /// The glowing body ends at height 0.17 with radius 0.022, just as the neck begins, so there is
    /// no step between them. Keep the two levels equal.
    /// </summary>
    static Piece Flask(Finish f) => new(
        Solids.Stack(10, new Level(0.17f, 0.022f), new(0.25f, 0.022f), new(0.262f, 0.03f)).In(f.Blade.Base)
            + Bar(0.25f, 0.3f, 0.018f).In(f.Grip.Base),
        Solids.Stack(12, new Level(-0.02f, 0.07f), new(0, 0.085f), new(0.17f, 0.022f)).In(f.Glow));

    /// <summary>A book that lies open on the palm, with its spine towards the hand.</summary>
    static Piece Book(Finish f)
    {
        // Cover and pages are moved sideways first and then turned by the same 14 degrees about
        // the spine, so the pages stay flat on the cover. The mirror image gives the other half.
        var side = Solids.Box(0.13f, 0.025f, 0.2f, 0.004f).At(0.066f, 0, 0).Turned(0, 0, 14);
        var pages = Solids.Box(0.118f, 0.02f, 0.18f).At(0.064f, 0.024f, 0).Turned(0, 0, 14);
        return new((side.WithMirrored().In(f.Blade.Base) + pages.WithMirrored().In(new SkiaSharp.SKColor(0xFFF4F1E8))).At(0, 0.04f, 0),
            Solids.Ball(0.022f, 9, 6).At(0, 0.13f, 0).In(f.Glow));
    }

    /// <summary>
    /// The ball reaches down to 0.045 and so sinks 0.005 into its stand, which leaves no gap.
    /// </summary>
    static Piece Orb(Finish f) => new(Solids.Stack(10, new Level(0.0f, 0.05f), new(0.03f, 0.04f), new(0.05f, 0.055f)).In(f.Metal.Base),
        Solids.Ball(0.085f, 14, 9).At(0, 0.13f, 0).In(f.Glow));

    /// <summary>
    /// Five cards, from -2 to 2, are turned about the hand in steps of 18 degrees, a fan of 72 in
    /// all. Steps of 0.006 in depth keep cards of 0.004 from cutting into each other.
    /// </summary>
    static Piece Cards(Finish f) => Solid.Of(Enumerable.Range(-2, 5).Select(i => Solids.Box(0.08f, 0.13f, 0.004f, 0.001f).At(0, 0.04f, i * 0.006f)
        .Turned(0, 0, i * -18))).In(f.Blade.Base) + Solids.Ball(0.02f, 7, 5).At(0, 0.03f, 0).In(f.Grip.Base);

    static Piece Abacus(Finish f)
    {
        var frame = Solids.Box(0.02f, 0.44f, 0.03f).At(0.09f, 0, 0).WithMirrored() + Solids.Box(0.2f, 0.02f, 0.03f)
            + Solids.Box(0.2f, 0.02f, 0.03f).At(0, 0.42f, 0);
        // The remainder picks one of three columns and the whole quotient one of four rows: bead 7
        // is at x = 0 and y = 0.07 + 0.09 * 2 = 0.25.
        var beads = Solid.Of(Enumerable.Range(0, 12).Select(i =>
            Solids.Ball(0.026f, 0.018f, 0.026f, 7, 5).At(0.055f * (i % 3 - 1), 0.07f + 0.09f * (i / 3), 0)));
        return Handle(f, -0.1f, 0.01f) + frame.In(f.Blade.Base) + beads.In(f.Metal.Base);
    }

    /// <summary>
    /// The three blades, from -1 to 1, spread slightly towards their tips, from 0.035 to 0.045
    /// apart.
    /// </summary>
    static Piece Claw(Finish f) => new(Bar(-0.045f, 0.045f, 0.062f).In(f.Grip.Base) + Solid.Of(Enumerable.Range(-1, 3).Select(i => Solids.Tube(5,
        (new(i * 0.035f, 0.02f, 0), 0.014f), (new(i * 0.04f, 0.14f, 0.03f), 0.011f), (new(i * 0.045f, 0.25f, -0.02f), 0.001f)))).In(f.Blade.Base),
        Solids.Ball(0.018f, 7, 5).At(0, 0.01f, 0.06f).In(f.Glow));

    static Piece Shuriken(Finish f)
    {
        // Eight corners alternate between radius 0.13 and 0.04, which gives a star with four
        // points. Sine is used for x and cosine for y, so the first point is straight up.
        var star = Solids.Plate(0.014f, [.. Enumerable.Range(0, 8).Select(i => (Angle: MathF.Tau * i / 8, Radius: i % 2 == 0 ? 0.13f : 0.04f))
            .Select(point => point.Radius * new Vector2(MathF.Sin(point.Angle), MathF.Cos(point.Angle)))]);
        return new(star.At(0, 0.09f, 0).In(f.Blade.Base), Solids.Ball(0.022f, 0.022f, 0.014f, 9, 5).At(0, 0.09f, 0).In(f.Glow));
    }

    /// <summary>A mask on a stick, to hold before the face or to hit with.</summary>
    static Piece Mask(Finish f)
    {
        var face = Solids.Ball(0.1f, 0.125f, 0.04f, 14, 8).At(0, 0.24f, 0).In(f.Blade.Base);
        var mouth = Solids.Ball(0.03f, 0.008f, 0.01f, 8, 4).At(0, 0.19f, 0.037f).In(f.Metal.Base);
        // The eyes lie on the curved face: at 0.038 to the side and 0.025 above its centre, its
        // surface is at about z = 0.036. Recalculate this when you change the face, or they may
        // sink in or float.
        var eyes = Solids.Ball(0.018f, 0.024f, 0.01f, 8, 5).At(0.038f, 0.265f, 0.036f).WithMirrored();
        return new(Bar(-0.1f, 0.12f, 0.014f).In(f.Grip.Base) + face + mouth, eyes.In(f.Glow));
    }
}
