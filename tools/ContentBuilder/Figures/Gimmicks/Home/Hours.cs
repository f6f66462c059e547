using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Gimmicks.Home;

/// <summary>
/// The colours and the light of the home hall at one time of day: the sky behind the windows, the light that falls through them, and the lamps.
/// </summary>
/// <param name="Zenith">The colour of the sky at its top.</param>
/// <param name="Horizon">The colour of the sky above the roofs.</param>
/// <param name="City">The colour of the houses.</param>
/// <param name="Panes">The colour of the windows in the houses.</param>
/// <param name="Beam">The colour of the light that falls into the hall.</param>
/// <param name="Strength">How strong this light is, from 0 to 1.</param>
/// <param name="Lean">How far this light moves for each metre that it falls: to the side, and into the hall.</param>
/// <param name="Lamps">How brightly the lamps burn, from 0 to 1.</param>
sealed record Hour(SKColor Zenith, SKColor Horizon, SKColor City, SKColor Panes, SKColor Beam, float Strength, Vector2 Lean, float Lamps)
{
    static SKColor Of(string text) => SKColor.Parse(text);

    public static Hour Find(string name) => name switch
    {
        "home_morning" => new(Of("#8FC7EE"), Of("#FFE3A8"), Of("#8C8FB8"), Of("#FFF3CF"), Of("#FFC45C"), 0.42f, new(0.35f, 1.25f), 0),
        "home_day" => new(Of("#4FA8E8"), Of("#CDEBFA"), Of("#7C92BC"), Of("#DCEBF8"), Of("#FFF6DC"), 0.26f, new(-0.12f, 0.7f), 0),
        "home_evening" => new(Of("#7A5FA8"), Of("#FF9A5A"), Of("#4A3A6E"), Of("#FFD27A"), Of("#FF7A2C"), 0.5f, new(-0.5f, 1.5f), 0.7f),
        "home_night" => new(Of("#141B40"), Of("#35408A"), Of("#1B2140"), Of("#FFC46B"), Of("#7F9CFF"), 0.14f, new(0.25f, 0.9f), 1),
        _ => throw new FormatException($"\"{name}\" is not an hour of the home scene."),
    };

    bool IsNight => Lamps == 1;

    public ModelFile Build(Sculpture model) => model.Add(Sky() + Bulbs(), "Hour", "sky").Add(Light(), "Hour", "sunbeam").ToModel();

    /// <summary>The view from the windows: the sky, and the roofs of the city below it with some windows.</summary>
    Solid Sky()
    {
        const float Far = Hall.Back + 1.6f, Low = 0.6f;
        Solid Sheet(float left, float low, float right, float high, float z) => Solids.Slab(left, low, right, high, 0.001f, 0).Turned(-90, 0, 0).At(0, 0, z);
        var sky = Solid.Of(Enumerable.Range(0, 5).Select(i => Sheet(-4, Low + i * 0.72f, 4, Low + i * 0.72f + 0.72f, Far)))
            .In(at => Mix(Horizon, Zenith, Math.Clamp((at.Y - 1.7f) / 1.7f, 0, 1)));
        var chance = new Random(8);
        for (int i = 0; i < 26; i++)
        {
            float x = -3.6f + i * 0.28f, high = 1.25f + (float)chance.NextDouble() * 0.75f, wide = 0.16f + (float)chance.NextDouble() * 0.1f;
            sky += Sheet(x - wide, Low, x + wide, high, Far - 0.1f - i % 3 * 0.04f).In(Mix(City, Horizon, i % 3 * 0.14f));
            if (i % 4 == 0) sky += Solids.Plate(0.01f, new(-wide, 0), new(wide, 0), new(0, 0.3f)).At(x, high, Far - 0.1f).In(City);
            for (int k = 0; k < 3; k++)
                if (chance.Next(3) > 0) sky += Sheet(x - 0.08f + k * 0.07f, high - 0.2f, x - 0.045f + k * 0.07f, high - 0.13f, Far - 0.25f).In(Panes);
        }
        return sky + (IsNight ? Stars(Far - 0.02f) : Clouds(Far - 0.03f));
    }

    static Solid Stars(float z)
    {
        var chance = new Random(4);
        var moon = Solids.Ball(0.19f, 0.19f, 0.01f, 16, 9).At(1.95f, 3.05f, z - 0.05f).In(Of("#FFF3CF"));
        return moon + Solid.Of(Enumerable.Range(0, 44).Select(_ => Solids.Ball(0.016f + (float)chance.NextDouble() * 0.014f, 4, 2)
            .At((float)chance.NextDouble() * 7 - 3.5f, 2.1f + (float)chance.NextDouble() * 1.7f, z))).In(Of("#F4F1E8"));
    }

    Solid Clouds(float z)
    {
        (float X, float Y, float Size)[] clouds = [(-2.3f, 2.9f, 1f), (-1.7f, 2.35f, 0.7f), (1.6f, 2.6f, 1.1f), (2.5f, 3.1f, 0.8f)];
        return Solid.Of(clouds.Select(cloud => Solid.Of(Enumerable.Range(0, 4)
            .Select(i => Solids.Ball(0.16f + i % 2 * 0.07f, 0.09f + i % 2 * 0.05f, 0.01f, 12, 6).At(i * 0.16f - 0.24f, i % 2 * 0.04f, 0)))
            .Sized(cloud.Size).At(cloud.X, cloud.Y, z))).In(Mix(Horizon, SKColors.White, 0.55f));
    }

    /// <summary>The light bulbs of the lamps. They are pale by day, and yellow when the lamps burn.</summary>
    Solid Bulbs() => Solid.Of(Lamp.All.Select(at => Solids.Ball(0.1f, 10, 6).At(at + new Vector3(0, 0.1f, 0)))).In(Mix(Of("#D8D2C4"), Of("#FFE0A0"), Lamps));

    /// <summary>
    /// The light in the hall: a beam from each window, the bright patch that it throws on the floor, and the glow around and below each lamp.
    /// </summary>
    Solid Light()
    {
        var light = Solid.Nothing;
        foreach (float middle in new[] { -Hall.Window, Hall.Window })
        {
            Vector3 Fall(float side, float y) => new(middle + side * Hall.Half + Lean.X * y, 0.034f, Hall.Back - 0.1f - Lean.Y * y);
            Vector3 Pane(float side, float y) => new(middle + side * Hall.Half, y, Hall.Back - 0.1f);
            // Each window has three rows of panes between its crossbars. These are the lower and upper edges of the rows.
            float[] bars = [Hall.Sill + 0.04f, 1.68f, 1.74f, 2.18f, 2.24f, Hall.Spring + 0.2f];
            for (int i = 0; i < bars.Length; i += 2)
                foreach (var (from, to) in new[] { (-0.96f, -0.05f), (0.05f, 0.96f) })
                {
                    light += Sheet(Beam, Strength, Strength, Fall(from, bars[i]), Fall(from, bars[i + 1]), Fall(to, bars[i + 1]), Fall(to, bars[i]));
                    light += Sheet(Beam, Strength * 0.35f, 0, Pane(from, bars[i]), Pane(to, bars[i]), Fall(to, bars[i]), Fall(from, bars[i]));
                }
        }
        if (Lamps > 0)
            foreach (var at in Lamp.All)
                light += Halo(at with { Y = 0.036f }, 1.25f, Lamps * 0.3f, flat: true) + Halo(at + new Vector3(0, 0.1f, -0.02f), 0.62f, Lamps * 0.5f, flat: false);
        return light;
    }

    /// <summary>A rectangle of light. Its first two corners have the strength "near", and the others have the strength "far".</summary>
    static Solid Sheet(SKColor color, float near, float far, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        Corner At(Vector3 at, float strength) => new(at, Vector3.UnitY, color.WithAlpha((byte)(strength * 255)));
        Corner[] face = [At(a, near), At(b, near), At(c, far), At(a, near), At(c, far), At(d, far)];
        // Add the back of the rectangle too, because light is visible from both sides.
        return new([.. face, .. face.Reverse()]);
    }

    static Solid Halo(Vector3 middle, float radius, float strength, bool flat)
    {
        const int Sides = 20;
        var color = Of("#FFB85C");
        Vector3 Rim(int i) => MathF.SinCos(i * MathF.Tau / Sides) is var (sin, cos) ? middle + (flat ? new Vector3(cos, 0, sin) : new Vector3(cos, sin, 0)) * radius : middle;
        Corner[] disc = [.. Enumerable.Range(0, Sides).SelectMany(i => new Corner[] { new(middle, Vector3.UnitY, color.WithAlpha((byte)(strength * 255))),
            new(Rim(i + 1), Vector3.UnitY, color.WithAlpha(0)), new(Rim(i), Vector3.UnitY, color.WithAlpha(0)) })];
        return new([.. disc, .. disc.Reverse()]);
    }

    static SKColor Mix(SKColor a, SKColor b, float part) => Drawing.Tone.Mix(a, b, part);
}

/// <summary>The positions of the lamps in the home hall.</summary>
static class Lamp
{
    public static readonly Vector3[] All = [new(-1.15f, 2.72f, 1.6f), new(1.15f, 2.72f, 1.6f), new(-2.6f, 2.5f, 0.4f), new(2.6f, 2.5f, 0.4f)];
}
