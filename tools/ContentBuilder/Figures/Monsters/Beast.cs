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

    /// <summary>Where eyes and mouth are, which no pattern covers. Eyes tell it.</summary>
    public (Vector3 At, float Width, float Height) Face { get; set; }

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
        Face = (new(0, at.Y - size, at.Z), at.X + 1.8f * size, 2.8f * size);
        foreach (int side in new[] { 1, -1 })
        {
            Solid Put(Solid spot) => spot.Sized(size).Turned(0, turn * side, 0).At(at with { X = at.X * side }).Lit(new(0, 1, 4));
            // One skin in bands, so that no part cuts through another.
            const float Back = -0.19f, Rim = 0.16f, Iris = 0.26f, Pupil = 0.29f;
            var ball = Solids.Stack(14, new Level(-0.2f, 1.1f, 1.25f), new(0.12f, 1.1f, 1.25f), new(Rim, 1, 1.15f),
                new(Iris, 0.74f, 0.9f, 0, -0.1f * side), new(0.3f, 0.44f, 0.6f, 0, -0.11f * side));
            foreach (var (from, to, tone) in new (float, float, Tone)[] { (-1, Back, Main.Dark), (Back, Rim, Main.Line), (Rim, Iris, "#FFFDF8"), (Iris, Pupil, Eye), (Pupil, 1, "#1B1A38") })
                Add(Put(ball.Where(at => at.Y > from && at.Y < to).Turned(90, 0, 0)), tone, bone);
            // The light comes from the viewer's left, which is the figure's right, and falls below a heavy lid.
            bool isSleepy = row["mood"] == "sleepy";
            Add(Put(Solids.Ball(0.2f, 0.24f, 0.1f, 10, 4).At(0.2f, isSleepy ? -0.1f : 0.4f, 0.3f)), "#FFFFFF", bone);
            if (row["mood"] == "angry") Add(Put(Solids.Box(2.2f, 0.5f, 0.5f, 0.05f).Turned(0, 0, 22 * side).At(0, 0.62f, 0.2f)), Main.Dark, bone);
            if (isSleepy) Add(Put(Solids.Ball(1.2f, 1.35f, 0.5f, 14, 8).Shaped(at => at with { Y = MathF.Max(at.Y, 0.2f) })), Main.Dark, bone);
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

    public Engine.ModelFile ToModel() => figure.ToModel(float.Parse(row["size"], System.Globalization.CultureInfo.InvariantCulture));

    /// <summary>Adds what the row lists: horns, a crown and the like.</summary>
    public void AddExtras()
    {
        foreach (string name in row["parts"].Split(' ', StringSplitOptions.RemoveEmptyEntries)) Extras.Of(name)(this);
    }
}
