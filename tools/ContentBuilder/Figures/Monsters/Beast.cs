using System.Numerics;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Monsters;

/// <summary>A monster while it is built. It has the colours of the monster's row, and methods for parts that all families need, such as eyes.</summary>
sealed class Beast(TableRow row, Skeleton skeleton)
{
    readonly Sculpture figure = new(skeleton);

    public Tone Main { get; } = row["main"];
    public Tone Second { get; } = row["second"];
    public Tone Third { get; } = row["third"];
    public Tone Eye { get; } = row["eye"];

    /// <summary>Where horns and other extra parts sit on top of the head, and the radius of the head there. Set by the family.</summary>
    public (Vector3 At, float Radius) Crown { get; set; }

    /// <summary>The area with eyes and mouth, which patterns leave free. Set by <see cref="AddEyes"/>, or by the family itself.</summary>
    public (Vector3 At, float Width, float Height) Face { get; set; }

    public Beast Add(Solid solid, Tone tone, string bone, string material = Sculpture.Flat) =>
        AddPainted(tone == Main ? solid.In(tone.Base).Mapped(Pattern.PointInTexture) : solid.In(tone.Base), bone, material);

    public Beast AddPainted(Solid painted, string bone, string material = Sculpture.Flat)
    {
        figure.Add(painted, bone, material);
        return this;
    }

    /// <summary>
    /// Adds a part on the right side, and its mirror image on the left. If the bone begins with "R_", the left part follows the bone with "L_" instead.
    /// </summary>
    public Beast AddPair(Solid right, Tone tone, string bone)
    {
        string other = bone.StartsWith("R_") ? "L_" + bone[2..] : bone;
        return Add(right, tone, bone).Add(right.Mirrored(), tone, other);
    }

    /// <summary>Adds two eyes that look forward, with light reflected in them.</summary>
    /// <param name="at">The position of the right eye.</param>
    /// <param name="turn">How far the eyes look to the side, in degrees.</param>
    public Beast AddEyes(Vector3 at, float size, float turn = 12, string bone = "PG_Neck")
    {
        Face = (new(0, at.Y - size, at.Z), at.X + 1.8f * size, 2.8f * size);
        foreach (int side in new[] { 1, -1 })
        {
            Solid Put(Solid spot) => spot.Sized(size).Turned(0, turn * side, 0).At(at with { X = at.X * side }).LitTowards(new(0, 1, 4));
            // Build each eye as one surface in bands of different colours, because separate parts would cut through each other.
            const float Back = -0.19f, Rim = 0.16f, Iris = 0.26f, Pupil = 0.29f;
            var ball = Solids.Stack(14, new Level(-0.2f, 1.1f, 1.25f), new(0.12f, 1.1f, 1.25f), new(Rim, 1, 1.15f),
                new(Iris, 0.74f, 0.9f, 0, -0.1f * side), new(0.3f, 0.44f, 0.6f, 0, -0.11f * side));
            (float From, float To, Tone Tone)[] bands =
                [(-1, Back, Main.Dark), (Back, Rim, Main.Line), (Rim, Iris, "#FFFDF8"), (Iris, Pupil, Eye), (Pupil, 1, "#1B1A38")];
            foreach (var (from, to, tone) in bands)
                Add(Put(ball.Where(at => at.Y > from && at.Y < to).Turned(90, 0, 0)), tone, bone);
            // Add the reflected light. It comes from the viewer's left, which is the figure's right, and is lower below a heavy eyelid.
            bool isSleepy = row["mood"] == "sleepy";
            Add(Put(Solids.Ball(0.2f, 0.24f, 0.1f, 10, 4).At(0.2f, isSleepy ? -0.1f : 0.4f, 0.3f)), "#FFFFFF", bone);
            if (row["mood"] == "angry") Add(Put(Solids.Box(2.2f, 0.5f, 0.5f, 0.05f).Turned(0, 0, 22 * side).At(0, 0.62f, 0.2f)), Main.Dark, bone);
            if (isSleepy) Add(Put(Solids.Ball(1.2f, 1.35f, 0.5f, 14, 8).Shaped(at => at with { Y = MathF.Max(at.Y, 0.2f) })), Main.Dark, bone);
        }
        return this;
    }

    /// <summary>Adds a mouth: a dark line that smiles, or frowns if the height is negative. It can have two teeth.</summary>
    public Beast AddMouth(Vector3 at, float width, float height, bool teeth = true, string bone = "PG_Neck")
    {
        var curve = Solids.Tube(4, (new(width, height, -width * 0.3f), width * 0.06f), (new(0, 0, 0), width * 0.14f),
            (new(-width, height, -width * 0.3f), width * 0.06f));
        Add(curve.At(at), "#4A2238", bone);
        if (teeth) Add(Solids.Stack(4, new Level(-width * 0.42f, 0), new(0, width * 0.13f)).At(width * 0.5f, height * 0.35f, -width * 0.02f)
            .WithMirrored().At(at), "#FFFDF8", bone);
        return this;
    }

    public Engine.ModelFile ToModel() => figure.ToModel(float.Parse(row["size"], System.Globalization.CultureInfo.InvariantCulture));

    /// <summary>Adds the extra parts that the monster's row lists, such as horns or a crown.</summary>
    public void AddExtras()
    {
        foreach (string name in row["parts"].Split(' ', StringSplitOptions.RemoveEmptyEntries)) Extras.Of(name)(this);
    }
}
