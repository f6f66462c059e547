using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>From back to front.</summary>
enum Depth { Behind, Back, Legs, Feet, Body, Skirt, Arms, Neck, Head, Hair, Over }

/// <summary>
/// The standing figure as it is drawn: where its parts are, and in which order things lie over each other. The middle of the ground line is the origin of x;
/// y runs down from the picture's upper edge. Side 1 is the figure's own left, on the viewer's right.
/// </summary>
sealed class Doll(Sketch sketch, Build build, Stance stance)
{
    public const float NeckY = 312, ShoulderY = 336, WaistY = 424, HipY = 490, CrotchY = 512, KneeY = 614, AnkleY = 716, SoleY = 756;

    readonly List<(Depth Depth, Action Draw)> steps = [];

    public Sketch Sketch => sketch;
    public Stance Stance => stance;

    public void At(Depth depth, Action draw) => steps.Add((depth, draw));

    /// <summary>Lays one shape over what is there so far.</summary>
    public void Lay(Depth depth, SKPath path, Tone tone, float shade = 9) => At(depth, () =>
    {
        sketch.Cast(path, 10).Shape(path, tone, shade);
        path.Dispose();
    });

    public void Both(Action<int> side)
    {
        side(-1);
        side(1);
    }

    /// <summary>An arm whose hand is behind the body lies there as a whole.</summary>
    public Depth ArmDepth(int side) => stance.Arm(side).Behind ? Depth.Back : Depth.Arms;

    public void Finish()
    {
        foreach (var (_, draw) in steps.OrderBy(s => s.Depth)) draw();
    }

    /// <summary>A point on the body's edge, or further out.</summary>
    public Vector2 Edge(int side, float y, float ease = 0) => new(Middle(y) + side * (HalfWidth(y) + ease), y);

    /// <summary>The hips swing out over the standing leg.</summary>
    public float Middle(float y) => stance.Sway * Math.Clamp((y - NeckY) / (HipY - NeckY), 0, 1);

    float HalfWidth(float y)
    {
        var at = build.Torso;
        int next = Array.FindIndex(at, l => l.Y > y);
        if (next <= 0) return next == 0 ? at[0].Half : at[^1].Half;
        float t = (y - at[next - 1].Y) / (at[next].Y - at[next - 1].Y);
        return float.Lerp(at[next - 1].Half, at[next].Half, t * t * (3 - 2 * t));
    }

    /// <summary>The torso between two heights.</summary>
    public SKPath Torso(float from, float to, float ease = 0, float flare = 0)
    {
        var right = new List<Dot>();
        for (int i = 0; i <= 8; i++)
        {
            float t = i / 8f, y = float.Lerp(from, to, t);
            right.Add(Edge(1, y, ease + flare * t * t));
        }
        var left = right.Select((d, i) => (Dot)Edge(-1, d.Y, ease + flare * (i / 8f) * (i / 8f))).Reverse().ToList();
        foreach (var line in new[] { right, left }) (line[0], line[^1]) = (line[0] with { Sharp = true }, line[^1] with { Sharp = true });
        return Closed([.. right, (Middle(to), to + 7), .. left, (Middle(from), from + 3)]);
    }

    /// <summary>An arm from the shoulder at 0 over the elbow at 0.5 to the wrist at 1.</summary>
    public SKPath Arm(int side, float from, float to, float startEase = 0, float endEase = 0) =>
        Limb([Shoulder(side), stance.Arm(side).Elbow, stance.Arm(side).Wrist], build.Arm, from, to, startEase, endEase);

    /// <summary>A leg from the hip at 0 over the knee at 0.5 to the ankle at 1.</summary>
    public SKPath Leg(int side, float from, float to, float startEase = 0, float endEase = 0) =>
        Limb(LegSpine(side), build.Leg, from, to, startEase, endEase);

    public Vector2 Shoulder(int side) => Edge(side, ShoulderY + 8, -15);
    public Vector2 Ankle(int side) => LegSpine(side)[2];
    Vector2[] LegSpine(int side) => [new(Middle(HipY) + side * build.Hips, HipY), new(stance.Sway * 0.6f + side * (build.Hips + 3 + stance.Apart * 0.5f), KneeY), new(side * (build.Hips + stance.Apart), AnkleY)];

    public static Vector2 Along(IReadOnlyList<Vector2> dense, float t)
    {
        float at = Math.Clamp(t, 0, 1) * (dense.Count - 1);
        int i = Math.Min((int)at, dense.Count - 2);
        return Vector2.Lerp(dense[i], dense[i + 1], at - i);
    }

    static SKPath Limb(Vector2[] joints, float[] radii, float from, float to, float startEase, float endEase)
    {
        var dense = Dense(joints);
        float Radius(float t)
        {
            float at = t * (radii.Length - 1);
            int i = Math.Min((int)at, radii.Length - 2);
            return float.Lerp(radii[i], radii[i + 1], at - i);
        }
        var limb = Band([.. Enumerable.Range(0, 9).Select(i => Along(dense, float.Lerp(from, to, i / 8f)))], t => Radius(float.Lerp(from, to, t)) + float.Lerp(startEase, endEase, t));
        if (from > 0) return limb;
        float round = 2 * (radii[0] + startEase);
        using var joint = Oval(joints[0].X, joints[0].Y, round, round);
        return limb.Op(joint, SKPathOp.Union);
    }
}

/// <summary>The measures of a kind of body. Torso: half widths at heights; arms and legs: half widths from top to end.</summary>
sealed record Build(float Size, (float Y, float Half)[] Torso, float[] Arm, float[] Leg, float Hips)
{
    public static Build Of(string name) => name switch
    {
        "boy" => new(1, [(308, 14), (319, 24), (334, 56), (366, 55), (424, 45), (480, 51), (516, 52)], [18, 17, 15, 14.5f, 12], [27, 25, 20, 20, 15], 25),
        "girl" => new(1, [(308, 13), (319, 22), (334, 50), (362, 50), (420, 38), (480, 53), (516, 55)], [15, 14, 12.5f, 12, 10], [28, 26, 19, 19, 12.5f], 27),
        _ => throw new FormatException($"There is no build \"{name}\"."),
    };
}

/// <summary>Where an arm goes, and what its hand does.</summary>
readonly record struct ArmPose(Vector2 Elbow, Vector2 Wrist, string Hand, float HandTurn, bool Behind = false);

/// <summary>How the figure stands.</summary>
sealed record Stance(ArmPose Right, ArmPose Left, float Sway = 7, float Apart = 14, float HeadTilt = -3)
{
    public ArmPose Arm(int side) => side < 0 ? Right : Left;

    static ArmPose Pose(string name) => name switch
    {
        "down" => new(new(86, 406), new(97, 474), "relaxed", -8),
        "hip" => new(new(120, 402), new(66, 458), "fist", 60, true),
        "fist" => new(new(92, 412), new(60, 364), "fist", 150),
        _ => throw new FormatException($"There is no arm pose \"{name}\"."),
    };

    /// <summary>"hip/down": the figure's right arm, then its left.</summary>
    public static Stance Of(string name)
    {
        string[] arms = name.Split('/');
        var (right, left) = (Pose(arms[0]), Pose(arms[^1]));
        Vector2 Over(Vector2 at) => at with { X = -at.X };
        return new(right with { Elbow = Over(right.Elbow), Wrist = Over(right.Wrist) }, left);
    }
}
