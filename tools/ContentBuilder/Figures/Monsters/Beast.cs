using System.Numerics;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters;

/// <summary>A monster in the making: its row's colours and parts, and the few things that all families have, such as eyes.</summary>
sealed class Beast(TableRow row, Skeleton skeleton)
{
    readonly Sculpture figure = new(skeleton);

    public Tone Main { get; } = row["main"];
    public Tone Second { get; } = row["second"];
    public Tone Third { get; } = row["third"];
    public Tone Eye { get; } = row["eye"];

    /// <summary>Where things sit on top of the head, and how wide it is there. The family tells.</summary>
    public (Vector3 At, float Radius) Crown { get; set; }

    public Beast Add(Solid solid, Tone tone, string bone, string material = Sculpture.Flat) =>
        AddPainted(tone == Main ? solid.In(tone.Base).Mapped(Pattern.Place) : solid.In(tone.Base), bone, material);

    public Beast AddPainted(Solid painted, string bone, string material = Sculpture.Flat)
    {
        figure.Add(painted, bone, material);
        return this;
    }

    /// <summary>The same on both sides; bones of the right side have their like on the left.</summary>
    public Beast Pair(Solid right, Tone tone, string bone)
    {
        string other = bone.StartsWith("R_") ? "L_" + bone[2..] : bone;
        return Add(right, tone, bone).Add(right.Mirrored(), tone, other);
    }

    /// <summary>Two eyes that look along z, with the light's marks in them.</summary>
    /// <param name="at">The right one's place.</param>
    /// <param name="turn">How far the eyes look aside, in degrees.</param>
    public Beast Eyes(Vector3 at, float size, float turn = 12, string bone = "PG_Neck")
    {
        foreach (int side in new[] { 1, -1 })
        {
            Solid Spot(float x, float y, float z, float width, float height) => Solids.Ball(width * size, height * size, 0.3f * size, 8, 5)
                .At(x * size, y * size, z * size);
            Solid Put(Solid spot) => spot.Turned(0, turn * side, 0).At(at with { X = at.X * side }).Lit(new(0, 1, 4));
            Add(Put(Spot(0, 0, 0, 1, 1.15f)), "#FFFDF8", bone).Add(Put(Spot(-0.1f * side, 0, 0.1f, 0.76f, 0.92f)), Eye, bone)
                .Add(Put(Spot(-0.12f * side, 0, 0.16f, 0.46f, 0.62f)), "#1B1A38", bone);
            // The light comes from the viewer's left, which is the figure's right, and falls below a heavy lid.
            Add(Put(Spot(0.16f, row["mood"] == "sleepy" ? -0.12f : 0.4f, 0.3f, 0.24f, 0.28f)), "#FFFFFF", bone);
            if (row["mood"] == "angry") Add(Put(Solids.Box(2.2f * size, 0.5f * size, 0.5f * size, 0.05f * size).Turned(0, 0, 22 * side)
                .At(0, 0.62f * size, 0.2f * size)), Main.Dark, bone);
            if (row["mood"] == "sleepy") Add(Put(Solids.Box(2.1f * size, 0.9f * size, 0.6f * size, 0.05f * size).At(0, 0.2f * size, 0.16f * size)),
                Main.Dark, bone);
        }
        return this;
    }

    /// <summary>A dark line that smiles, or frowns when the height is negative; with two teeth if wanted.</summary>
    public Beast Mouth(Vector3 at, float width, float height, bool teeth = true, string bone = "PG_Neck")
    {
        var curve = Solids.Tube(4, (new(width, height, -width * 0.3f), width * 0.06f), (new(0, 0, 0), width * 0.14f),
            (new(-width, height, -width * 0.3f), width * 0.06f));
        Add(curve.At(at), "#4A2238", bone);
        if (teeth) Add(Solids.Stack(4, new Level(-width * 0.42f, 0), new(0, width * 0.13f)).At(width * 0.5f, height * 0.35f, -width * 0.02f)
            .WithMirrored().At(at), "#FFFDF8", bone);
        return this;
    }


    public Engine.ModelFile ToModel(float size) => figure.ToModel(size);

    /// <summary>Adds what the row lists: horns, a crown and the like.</summary>
    public void AddExtras()
    {
        foreach (string name in row["parts"].Split(' ', StringSplitOptions.RemoveEmptyEntries)) Extras.Of(name)(this);
    }
}
