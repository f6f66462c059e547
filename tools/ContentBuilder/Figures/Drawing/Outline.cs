using System.Numerics;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Drawing;

/// <summary>A point on a drawn line. The line has a corner there if the point is "Sharp"; otherwise it passes smoothly.</summary>
readonly record struct Dot(float X, float Y, bool Sharp = false)
{
    public static implicit operator Dot((float X, float Y) at) => new(at.X, at.Y);
    public static implicit operator Dot(Vector2 at) => new(at.X, at.Y);
    public static implicit operator Vector2(Dot dot) => new(dot.X, dot.Y);
    public Dot Mirrored => this with { X = -X };
}

/// <summary>Makes smooth paths through a few points.</summary>
static class Outline
{
    public static Dot Tip(float x, float y) => new(x, y, true);

    public static SKPath ClosedPath(params IReadOnlyList<Dot> dots) => PathThrough(dots, closed: true);
    public static SKPath Open(params IReadOnlyList<Dot> dots) => PathThrough(dots, closed: false);

    /// <summary>Returns a closed path that is symmetrical. Only its right half is given, and the left half is its mirror image.</summary>
    public static SKPath SymmetricPath(params IReadOnlyList<Dot> right) =>
        ClosedPath([.. right, .. right.Reverse().Where(d => d.X != 0).Select(d => d.Mirrored)]);

    public static SKPath Oval(float x, float y, float width, float height, float degrees = 0)
    {
        using var builder = new SKPathBuilder();
        builder.AddOval(new(x - width / 2, y - height / 2, x + width / 2, y + height / 2));
        var path = builder.Detach();
        path.Transform(SKMatrix.CreateRotationDegrees(degrees, x, y));
        return path;
    }

    /// <summary>Returns a band along a curve, for limbs, straps and tails. Each point has its own radius.</summary>
    public static SKPath Band(params (Vector2 At, float Radius)[] spine)
    {
        var dense = SmoothCurve([.. spine.Select(p => p.At)]);
        return Band(dense, t =>
        {
            float at = t * (spine.Length - 1), part = at % 1;
            int i = Math.Min((int)at, spine.Length - 2);
            return float.Lerp(spine[i].Radius, spine[i + 1].Radius, at >= spine.Length - 1 ? 1 : part * part * (3 - 2 * part));
        });
    }

    /// <param name="radius">Returns half the width of the band at a part of its length, from 0 to 1. Where it is 0, the band ends in a point.</param>
    public static SKPath Band(IReadOnlyList<Vector2> spine, Func<float, float> radius)
    {
        List<Dot> left = [], right = [];
        for (int i = 0; i < spine.Count; i++)
        {
            var along = Vector2.Normalize(spine[Math.Min(i + 1, spine.Count - 1)] - spine[Math.Max(i - 1, 0)]);
            var side = new Vector2(-along.Y, along.X) * radius((float)i / (spine.Count - 1));
            if (side.LengthSquared() < 0.01f) left.Add(Tip(spine[i].X, spine[i].Y));
            else
            {
                left.Add(spine[i] + side);
                right.Add(spine[i] - side);
            }
        }
        // Cut off the ends straight, unless they are points.
        foreach (var side in new[] { left, right })
        {
            side[0] = side[0] with { Sharp = true };
            side[^1] = side[^1] with { Sharp = true };
        }
        right.Reverse();
        return ClosedPath([.. left, .. right]);
    }

    /// <summary>Returns a brush stroke that is thin at both ends.</summary>
    public static SKPath Stroke(float width, params IReadOnlyList<Dot> dots) => Stroke(width, 0, 0, dots);

    /// <param name="start">How wide the stroke is at its beginning, as a part of its full width.</param>
    /// <param name="end">How wide the stroke is at its end, as a part of its full width.</param>
    public static SKPath Stroke(float width, float start, float end, params IReadOnlyList<Dot> dots) =>
        Band(SmoothCurve([.. dots.Select(d => (Vector2)d)]), t => width / 2 * MathF.Max(MathF.Pow(4 * t * (1 - t), 0.7f), t < 0.5f ? start : end));

    /// <summary>Returns more points on the smooth curve through the given points. They are evenly spaced between each two of them.</summary>
    public static List<Vector2> SmoothCurve(IReadOnlyList<Vector2> points, int steps = 6)
    {
        var path = new List<Vector2>();
        for (int i = 0; i + 1 < points.Count; i++)
            for (int k = 0; k < steps; k++)
                path.Add(Curve(points[Math.Max(i - 1, 0)], points[i], points[i + 1], points[Math.Min(i + 2, points.Count - 1)], (float)k / steps));
        path.Add(points[^1]);
        return path;
    }

    /// <summary>Returns the point at a part of the path, from 0 for its beginning to 1 for its end.</summary>
    public static Vector2 PointAlong(IReadOnlyList<Vector2> path, float part)
    {
        float at = Math.Clamp(part, 0, 1) * (path.Count - 1);
        int i = Math.Min((int)at, path.Count - 2);
        return Vector2.Lerp(path[i], path[i + 1], at - i);
    }

    static Vector2 Curve(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
        b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));

    static SKPath PathThrough(IReadOnlyList<Dot> dots, bool closed)
    {
        int count = dots.Count;
        Dot DotAt(int i) => closed ? dots[(i + count) % count] : dots[Math.Clamp(i, 0, count - 1)];
        using var builder = new SKPathBuilder();
        builder.MoveTo(dots[0].X, dots[0].Y);
        for (int i = 0; i < (closed ? count : count - 1); i++)
        {
            Vector2 from = DotAt(i), to = DotAt(i + 1);
            float length = Vector2.Distance(from, to);
            var start = from + DirectionAt(DotAt(i - 1), DotAt(i), DotAt(i + 1)) * length;
            var end = to - DirectionAt(DotAt(i), DotAt(i + 1), DotAt(i + 2)) * length;
            // A corner has no direction of its own. Let the line run straight from it towards the control point at the other end.
            if (DotAt(i).Sharp) start = Vector2.Lerp(from, end, 0.4f);
            if (DotAt(i + 1).Sharp) end = Vector2.Lerp(to, start, 0.4f);
            builder.CubicTo(start.X, start.Y, end.X, end.Y, to.X, to.Y);
        }
        if (closed) builder.Close();
        return builder.Detach();
    }

    /// <summary>
    /// Returns the direction of a smooth line at a point. Its length is 0.36, so that multiplied by the distance to the next point it gives a control point
    /// of the curve.
    /// </summary>
    static Vector2 DirectionAt(Vector2 before, Vector2 at, Vector2 after)
    {
        var along = after - before;
        return along.LengthSquared() < 1e-6f ? default : Vector2.Normalize(along) * 0.36f;
    }
}
