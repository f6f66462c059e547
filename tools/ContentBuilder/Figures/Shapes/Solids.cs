using System.Numerics;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Shapes;

/// <summary>One level of a stacked shape: its height, half its width, half its depth, and the position of its middle.</summary>
record struct Level(float Y, float Width, float Depth, float Z = 0, float X = 0)
{
    public Level(float y, float radius) : this(y, radius, radius) { }
}

/// <summary>Makes the simple shapes of which all 3D models consist.</summary>
static class Solids
{
    /// <summary>Returns a round shape that consists of levels, from the lowest to the highest. Used for bodies, skirts, heads, hats and jars.</summary>
    /// <param name="square">How angular the shape is, from 0 for round to 1 for nearly a box.</param>
    public static Solid Stack(int sides, float square, params Level[] levels) => Skin([.. levels.Select(level => Ring(sides, square, level))]);
    public static Solid Stack(int sides, params Level[] levels) => Stack(sides, 0, levels);

    /// <summary>Returns a stack that is open in front. The edges of the opening turn inwards as far as the middle.</summary>
    /// <param name="gap">Half the width of the opening.</param>
    public static Solid OpenStack(int sides, float square, float gap, params Level[] levels) => Skin([.. levels.Select(level =>
    {
        float edge = MathF.Asin(MathF.Pow(MathF.Min(gap / level.Width, 1), 1 / BulgeExponent(square)));
        Vector3[] cloth = [.. Enumerable.Range(0, sides).Select(i => PointOn(level, square, float.Lerp(edge, MathF.Tau - edge, i / (sides - 1f)) - MathF.PI / 2))];
        // Add the points at the edges twice, so that the edges are sharp.
        return (Vector3[])[cloth[0], .. cloth, cloth[^1], new(-gap, level.Y, level.Z), new(gap, level.Y, level.Z)];
    })]);

    /// <summary>Returns an ellipsoid around the origin, with one radius for each axis.</summary>
    public static Solid Ball(float x, float y, float z, int sides = 12, int levels = 7) =>
        Stack(sides, [.. Enumerable.Range(0, levels + 1).Select(i => MathF.PI * i / levels)
            .Select(a => new Level(-MathF.Cos(a) * y, MathF.Sin(a) * x, MathF.Sin(a) * z))]);
    public static Solid Ball(float radius, int sides = 12, int levels = 7) => Ball(radius, radius, radius, sides, levels);

    /// <summary>
    /// Returns a round bar along a smooth curve through the points. Used for limbs, horns, tails, pipes and hair. If the last point is also the first, the
    /// bar is a ring.
    /// </summary>
    public static Solid Tube(int sides, params (Vector3 At, float Radius)[] points) => Tube(sides, 1, null, points.Length > 2 ? Smooth(points, 3)
        : points);

    /// <param name="flat">How thick the bar is, as a part of its width.</param>
    /// <param name="outwards">Returns the direction in which the flat side of the bar looks at a point; null if the direction does not matter.</param>
    public static Solid Tube(int sides, float flat, Func<Vector3, Vector3>? outwards, params (Vector3 At, float Radius)[] path)
    {
        var rings = new Vector3[path.Length][];
        var side = Vector3.Zero;
        for (int i = 0; i < path.Length; i++)
        {
            var along = Vector3.Normalize(PointAt(path, i + 1).At - PointAt(path, i - 1).At);
            // Without "outwards", begin with the direction of the ring before, so that the bar does not twist.
            if (outwards != null) side = Vector3.Cross(along, outwards(path[i].At));
            else if (i == 0) side = MathF.Abs(along.Z) > 0.9f ? Vector3.UnitX : Vector3.Cross(along, Vector3.UnitZ);
            side = Vector3.Normalize(side - along * Vector3.Dot(side, along));
            var front = Vector3.Cross(along, side);
            var (at, radius) = path[i];
            rings[i] = RingOf(sides, a => at + (side * MathF.Cos(a) + front * MathF.Sin(a) * flat) * radius);
        }
        return Skin(rings);
    }
    /// <summary>Returns a box that stands on the ground at the origin. A positive "cut" cuts off its edges.</summary>
    public static Solid Box(float width, float height, float depth, float cut = 0)
    {
        float w = width / 2, d = depth / 2;
        Vector3[] Rectangle(float y, float inset)
        {
            float x = w - inset, z = d - inset, c = cut;
            return cut == 0 ? [new(x, y, -z), new(-x, y, -z), new(-x, y, z), new(x, y, z)]
                : [new(x, y, -z + c), new(x - c, y, -z), new(-x + c, y, -z), new(-x, y, -z + c), new(-x, y, z - c), new(-x + c, y, z),
                    new(x - c, y, z), new(x, y, z - c)];
        }
        return (cut == 0 ? Skin([Rectangle(0, 0), Rectangle(height, 0)])
            : Skin([Rectangle(0, cut), Rectangle(cut, 0), Rectangle(height - cut, 0), Rectangle(height, cut)])).Faceted();
    }

    /// <summary>Returns a thin plate on the ground between two corners. It has slanted edges and no underside. Used for tiles, bricks and boards.</summary>
    public static Solid Slab(float left, float near, float right, float far, float height, float slant = 0.02f)
    {
        Vector3[] Corners(float y, float inset) => [new(right - inset, y, near + inset), new(left + inset, y, near + inset),
            new(left + inset, y, far - inset), new(right - inset, y, far - inset)];
        return Skin([Corners(0, 0), Corners(height, slant)], open: true).Faceted();
    }

    /// <summary>
    /// Returns a flat plate from its outline, for blades, wings and badges. The outline is in the x-y plane and runs counter-clockwise, and the thickness is
    /// along z.
    /// </summary>
    public static Solid Plate(float thickness, params Vector2[] outline) =>
        Skin([[.. outline.Select(p => new Vector3(p, -thickness / 2))], [.. outline.Select(p => new Vector3(p, thickness / 2))]]).Faceted();

    /// <summary>
    /// Returns a surface that connects rings of points. All rings must have the same number of points. Both ends are closed, or only the upper end if "open"
    /// is true. If the last ring lies on the first, there are no ends.
    /// </summary>
    public static Solid Skin(Vector3[][] rings, bool open = false)
    {
        int sides = rings[0].Length;
        var normals = rings.Select(r => new Vector3[sides]).ToArray();
        var faces = new List<(int R, int S)[]>();
        void AddFace(params (int R, int S)[] corners)
        {
            var a = rings[corners[0].R][corners[0].S];
            var b = rings[corners[1].R][corners[1].S];
            var c = rings[corners[2].R][corners[2].S];
            var normal = Vector3.Cross(b - a, c - a);
            if (normal.LengthSquared() < 1e-14f) return;
            foreach (var (r, s) in corners) normals[r][s] += normal;
            faces.Add(corners);
        }
        for (int r = 0; r + 1 < rings.Length; r++)
            for (int s = 0; s < sides; s++)
            {
                int next = (s + 1) % sides;
                AddFace((r, s), (r, next), (r + 1, next));
                AddFace((r, s), (r + 1, next), (r + 1, s));
            }
        // Give all points of a ring the same normal if the ring is a single point, such as the pole of a ball.
        foreach (var ring in Enumerable.Range(0, rings.Length))
            if (IsTogether(rings[ring][0], rings[ring][sides / 2]))
                Array.Fill(normals[ring], normals[ring].Aggregate(Vector3.Add));
        bool isClosed = Enumerable.Range(0, sides).All(side => IsTogether(rings[0][side], rings[^1][side]));
        if (isClosed) normals[0] = normals[^1] = [.. normals[0].Zip(normals[^1], Vector3.Add)];

        var corners = new List<Corner>(faces.Count * 3);
        foreach (var face in faces)
            foreach (var (r, s) in face)
                corners.Add(new(rings[r][s], Vector3.Normalize(normals[r][s]), SKColors.White));
        if (isClosed) return new([.. corners]);
        if (!open) AddCap(corners, rings[0], isUpper: false);
        AddCap(corners, rings[^1], isUpper: true);
        return new([.. corners]);
    }

    /// <summary>
    /// Closes an end of a surface. The end may be hollow like a crescent, so triangles are cut off at its corners one after the other, the one with the
    /// shortest cut first.
    /// </summary>
    static void AddCap(List<Corner> corners, Vector3[] ring, bool isUpper)
    {
        var normal = ring.Select((at, s) => Vector3.Cross(at - ring[0], ring[(s + 1) % ring.Length] - ring[0])).Aggregate(Vector3.Add);
        if (normal.LengthSquared() < 1e-14f) return;
        normal = Vector3.Normalize(normal);
        var rest = ring.Where((at, s) => !IsTogether(at, ring[(s + 1) % ring.Length])).ToList();
        while (rest.Count > 2)
        {
            // A corner can be cut off if it points outwards and no other point lies in its triangle.
            var triangles = rest.Select((at, s) => (A: rest[(s + rest.Count - 1) % rest.Count], B: at, C: rest[(s + 1) % rest.Count], Index: s));
            var candidates = triangles.Where(t => IsLeft(t.A, t.B, t.C) && !rest.Any(at => IsInside(at, t.A, t.B, t.C)));
            var (a, b, c, index) = candidates.DefaultIfEmpty((default, default, default, -1)).MinBy(t => Vector3.DistanceSquared(t.A, t.C));
            if (index < 0) return;
            rest.RemoveAt(index);
            corners.AddRange(((Vector3[])(isUpper ? [a, b, c] : [c, b, a])).Select(at => new Corner(at, isUpper ? normal : -normal, SKColors.White)));
        }

        bool IsLeft(Vector3 a, Vector3 b, Vector3 c) => Vector3.Dot(Vector3.Cross(b - a, c - a), normal) > 1e-7f;
        bool IsInside(Vector3 at, Vector3 a, Vector3 b, Vector3 c) => IsLeft(a, b, at) && IsLeft(b, c, at) && IsLeft(c, a, at);
    }

    static Vector3[] Ring(int sides, float square, Level level) => RingOf(sides, a => PointOn(level, square, a));

    static Vector3 PointOn(Level level, float square, float angle)
    {
        float Bulge(float value) => MathF.CopySign(MathF.Pow(MathF.Abs(value), BulgeExponent(square)), value);
        return new(level.X + Bulge(MathF.Cos(angle)) * level.Width, level.Y, level.Z - Bulge(MathF.Sin(angle)) * level.Depth);
    }

    /// <summary>Returns half the depth of a level at a part of half its width. Both numbers run from 0 to 1.</summary>
    public static float DepthAt(float square, float side) => MathF.Pow(1 - MathF.Pow(side, 2 / BulgeExponent(square)), BulgeExponent(square) / 2);

    static float BulgeExponent(float square) => 1 - square * 0.8f;

    static Vector3[] RingOf(int sides, Func<float, Vector3> point) =>
        [.. Enumerable.Range(0, sides).Select(i => point((i + 0.5f) * MathF.Tau / sides))];

    /// <summary>Returns a point of a path. In a ring, an index beyond an end continues at the other end. Otherwise it gives the first or last point.</summary>
    static (Vector3 At, float Radius) PointAt((Vector3 At, float Radius)[] path, int i)
    {
        int last = path.Length - 1;
        return path[IsTogether(path[0].At, path[last].At) ? (i + last) % last : Math.Clamp(i, 0, last)];
    }

    static bool IsTogether(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;

    /// <summary>Returns more points, which lie on a smooth curve through the given ones.</summary>
    static (Vector3 At, float Radius)[] Smooth((Vector3 At, float Radius)[] points, int steps)
    {
        var path = new List<(Vector3, float)>();
        for (int i = 0; i + 1 < points.Length; i++)
        {
            var a = PointAt(points, i - 1);
            var b = points[i];
            var c = points[i + 1];
            var d = PointAt(points, i + 2);
            for (int k = 0; k < steps; k++)
            {
                float t = (float)k / steps;
                path.Add((Curve(a.At, b.At, c.At, d.At, t), b.Radius + (c.Radius - b.Radius) * t));
            }
        }
        return [.. path, points[^1]];
    }

    public static Vector3 Curve(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
}
