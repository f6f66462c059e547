using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>The layers of a drawn figure, from back to front.</summary>
enum Depth { Behind, Back, Legs, Feet, Body, Skirt, Belt, Held, Arms, Neck, Head, Over }

/// <summary>
/// The standing figure of a character while it is drawn. Returns the positions of its body parts, and draws everything in the order of its layers.
/// </summary>
sealed class Doll(Sketch sketch, Measures measures, Stance stance)
{
    const float HeadY = 196;

    readonly List<(Depth Depth, Action Draw)> drawings = [];

    public Sketch Sketch => sketch;
    public Measures Measures => measures;
    public Stance Stance => stance;

    public void AddDrawing(Depth depth, Action draw) => drawings.Add((depth, draw));

    /// <summary>Adds a shape to a layer. The shape casts a shadow on everything below it.</summary>
    public void AddShape(Depth depth, SKPath path, Tone tone, float shade = 9) => AddDrawing(depth, () =>
    {
        sketch.DrawShadow(path, 10).DrawShape(path, tone, shade);
        path.Dispose();
    });

    /// <summary>Adds a sleeve or a bare arm. Its outline begins only below the shoulder, so that no line separates the arm from the body.</summary>
    public void AddArm(int side, float to, Tone tone, float startEase = 0, float endEase = 0) => AddDrawing(ArmDepth(side), () =>
    {
        using var arm = Arm(side, 0, to, startEase, endEase);
        var from = Shoulder(side);
        var down = stance.Arm(side).Elbow;
        sketch.DrawShadow(arm, 8).DrawGrowing(arm, tone, new(from.X - side * 12, from.Y - 16),
            new(float.Lerp(from.X, down.X, 0.5f), float.Lerp(from.Y, down.Y, 0.5f)), filled: true, 6, 3.6f);
    });

    public void ForBothSides(Action<int> side)
    {
        side(-1);
        side(1);
    }

    /// <summary>Adds a drawing of something on the head. Its origin is the middle of the head, and it is tilted with the head.</summary>
    public void AddHeadDrawing(Depth depth, Action draw) => AddDrawing(depth, () => DrawOnHead(draw));

    public void DrawOnHead(Action draw)
    {
        sketch.Canvas.Save();
        sketch.Canvas.Translate(0, HeadY);
        sketch.Canvas.RotateDegrees(stance.HeadTilt, 0, 100);
        sketch.Canvas.Scale(measures.Head, measures.Head, 0, 106);
        draw();
        sketch.Canvas.Restore();
    }

    /// <summary>Returns the layer of an arm. If the hand is behind the body, the whole arm is drawn there.</summary>
    public Depth ArmDepth(int side) => stance.Arm(side).Behind ? Depth.Back : Depth.Arms;

    public void DrawAll()
    {
        foreach (var (_, draw) in drawings.OrderBy(s => s.Depth)) draw();
    }

    /// <summary>Returns the point on the edge of the body at a height. A positive "ease" moves the point outwards.</summary>
    public Vector2 Edge(int side, float y, float ease = 0) => new(MiddleX(y) + side * (measures.HalfWidth(y) + ease), y);

    /// <summary>Returns the x coordinate of the body's middle at a height. The hips are shifted sideways, because the figure stands on one leg.</summary>
    public float MiddleX(float y) => stance.Sway * Math.Clamp((y - Measures.NeckY) / (Measures.HipY - Measures.NeckY), 0, 1);

    /// <summary>
    /// Returns the outline of the torso between two heights. "ease" makes the outline wider everywhere, and "flare" makes it wider at its lower end.
    /// </summary>
    public SKPath Torso(float from, float to, float ease = 0, float flare = 0)
    {
        Dot[] Side(int side) => [.. measures.HeightsBetween(from, to).Select(y =>
        {
            float t = (y - from) / (to - from);
            return new Dot(Edge(side, y, ease + flare * t * t).X, y, t is 0 or 1);
        })];
        return ClosedPath([.. Side(1), (MiddleX(to), to + 7), .. Side(-1).Reverse(), (MiddleX(from), from + 3)]);
    }

    /// <summary>Returns the outline of a part of an arm. Its ends are given as numbers: 0 is the shoulder, 0.5 the elbow and 1 the wrist.</summary>
    public SKPath Arm(int side, float from, float to, float startEase = 0, float endEase = 0) =>
        Limb([Shoulder(side), stance.Arm(side).Elbow, stance.Arm(side).Wrist], measures.ArmWidth, from, to, startEase, endEase);

    /// <summary>Returns the outline of a part of a leg. Its ends are given as numbers: 0 is the hip, 0.5 the knee and 1 the ankle.</summary>
    public SKPath Leg(int side, float from, float to, float startEase = 0, float endEase = 0) =>
        Limb([new(MiddleX(Measures.HipY) + side * measures.Hips, Measures.HipY),
            new(stance.Sway * 0.6f + side * (measures.Hips + 3 + stance.Apart * 0.5f), Measures.KneeY), Ankle(side)],
            measures.LegWidth, from, to, startEase, endEase);

    public Vector2 Shoulder(int side) => Edge(side, Measures.ShoulderY + 8, -15);
    public Vector2 Ankle(int side) => new(side * (measures.Hips + stance.Apart), Measures.AnkleY);

    static SKPath Limb(Vector2[] joints, Func<float, float> width, float from, float to, float startEase, float endEase)
    {
        var dense = SmoothCurve(joints);
        var limb = Band([.. Enumerable.Range(0, 9).Select(i => PointAlong(dense, float.Lerp(from, to, i / 8f)))], t => width(float.Lerp(from, to, t))
            + float.Lerp(startEase, endEase, t));
        if (from > 0) return limb;
        float round = 2 * (width(0) + startEase);
        using var joint = Oval(joints[0].X, joints[0].Y, round, round);
        return limb.Op(joint, SKPathOp.Union);
    }
}
