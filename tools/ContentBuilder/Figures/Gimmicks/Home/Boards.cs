using System.Numerics;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Gimmicks.Home;

/// <summary>Builds objects that announce news: a board over the gate, a board on a stand, and the lottery machine beside it.</summary>
static class Boards
{
    const string Banner = "m_banner_a01";

    /// <summary>The board over the gate, which hangs on two chains.</summary>
    public static ModelFile Back(Sculpture model)
    {
        var chains = Solids.Stack(5, new Level(0.48f, 0.012f), new(0.95f, 0.012f)).At(0.54f, 0, 0).WithMirrored().In(Paint.Brass.Dark);
        return model.Add(Framed(0.64f, 0.48f) + chains, "Board").Add(Face(0.64f, 0.48f), "Board", Banner).ToModel();
    }

    public static ModelFile Front(Sculpture model)
    {
        var legs = (Solids.Tube(6, (new(0.34f, 0, -0.12f), 0.022f), (new(0.28f, 1.1f, 0.02f), 0.02f))
            + Solids.Tube(6, (new(0.3f, 0, 0.2f), 0.02f), (new(0.28f, 1.1f, 0.03f), 0.018f))).WithMirrored().In(Paint.DarkWood.Base);
        return model.Add(legs + Framed(0.43f, 0.33f).Turned(8, 0, 0).At(0, 1.02f, 0), "Board").Add(Face(0.43f, 0.33f).Turned(8, 0, 0).At(0, 1.02f, 0), "Board", Banner).ToModel();
    }

    /// <summary>The lottery machine: a globe full of capsules on a coral body, with a valve to turn.</summary>
    public static ModelFile Machine(Sculpture model)
    {
        var chance = new Random(6);
        var body = Solids.Stack(16, 0.5f, new Level(0, 0.3f, 0.26f), new(0.05f, 0.3f, 0.26f), new(0.07f, 0.25f, 0.22f),
                new(0.5f, 0.23f, 0.2f), new(0.53f, 0.28f, 0.25f), new(0.57f, 0.28f, 0.25f)).In(Paint.Coral.Base)
            + Solids.Stack(16, 0.5f, new Level(0.5f, 0.285f, 0.255f), new(0.54f, 0.29f, 0.26f)).In(Paint.Brass.Base)
            + Solids.Box(0.2f, 0.13f, 0.05f, 0.01f).At(0, 0.08f, -0.21f).In(Paint.Iron.Base)
            + Solids.Stack(14, new Level(1.03f, 0.17f), new(1.07f, 0.15f), new(1.1f, 0.05f), new(1.15f, 0.035f), new(1.17f, 0)).In(Paint.Brass.Base);
        var capsules = Solid.Of(Enumerable.Range(0, 46).Select(i =>
        {
            // Turn each capsule by the golden angle from the one before, so that none hides another.
            float high = 1 - i / 45f * 1.55f, wide = MathF.Sqrt(MathF.Max(0, 1 - high * high));
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var color = Paint.Spines[chance.Next(Paint.Spines.Length)];
            return Solids.Ball(0.066f, 7, 5).In(at => at.Y > 0 ? color : Paint.Paper.Base).Turned(chance.Next(60), 0, chance.Next(60))
                .At(cos * wide * 0.21f, 0.8f + high * 0.2f, sin * wide * 0.21f);
        }));
        // Add ribs and a belt of brass around the globe, because its glass is too clear to be seen.
        var cage = Solid.Of(Enumerable.Range(0, 6).Select(i => Solids.Tube(4, (new(0.15f, 1.05f, 0), 0.014f), (new(0.25f, 0.96f, 0), 0.014f), (new(0.29f, 0.8f, 0), 0.014f),
                (new(0.27f, 0.67f, 0), 0.014f), (new(0.22f, 0.57f, 0), 0.014f)).Turned(0, i * 60 + 30, 0)))
            + Solids.Stack(16, new Level(0.56f, 0.25f), new(0.63f, 0.25f));
        var shine = Solids.Ball(0.03f, 0.075f, 0.01f, 8, 5).Turned(0, 0, 30).At(-0.13f, 0.94f, -0.245f).In(SKColors.White);
        var wheel = Valves.Wheel(0.12f, Paint.Brass, Paint.Amber.Base).At(0, 0.34f, -0.25f);
        // Use the material "wall" for the capsules, because it has no ink lines. Lines around each capsule would make the globe black.
        return model.Add(body + cage.In(Paint.Brass.Base), "Machine").Add(capsules, "Machine", "wall").Add(shine, "Machine", Sculpture.Glow)
            .Add(wheel.Lit, "Wheel").Add(wheel.Glow!, "Wheel", Sculpture.Glow).ToModel();
    }

    /// <summary>A ring of small light bulbs around the foot of the lottery machine.</summary>
    public static ModelFile Bulbs(Sculpture model) => model
        .Add(Solids.Stack(20, new Level(0, 0.42f), new(0.05f, 0.4f), new(0.05f, 0.33f)).In(Paint.Iron.Base), "Ring")
        .Add(Solid.Of(Enumerable.Range(0, 12).Select(i => MathF.SinCos(i * MathF.Tau / 12) is var (sin, cos)
            ? Solids.Ball(0.026f, 7, 4).At(cos * 0.375f, 0.06f, sin * 0.375f) : null!)).In(new SKColor(0xFFFFD27A)), "Ring", Sculpture.Glow).ToModel();

    static Solid Framed(float half, float high) => Solids.Box(half * 2 + 0.07f, high + 0.07f, 0.05f, 0.012f).At(0, -0.035f, 0).In(Paint.Brass.Base);

    /// <summary>The picture on a board. It begins at the viewer's left.</summary>
    static Solid Face(float half, float high) => Solids.Box(half * 2, high, 0.01f).Mapped(at => new(0.5f + at.X / half / 2, 1 - at.Y / high)).In(SKColors.White).At(0, 0, -0.03f);
}
