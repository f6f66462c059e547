/*
 * Builds coloured meshes from code and turns them into scene objects. Ball and Box generate
 * vertices and triangles, Capsule stretches a ball, and Join merges meshes, which Floor uses to
 * make one mesh of many boxes. Show wraps a finished mesh in a model and places a copy in the
 * scene. Indices are 16 bits wide, so a mesh, joined or not, may have at most 65,536 vertices.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Creates simple 3D shapes for scenes that need something to show.</summary>
static class Shapes
{
    /// <summary>
    /// The size is the full extent along each axis, not the radius, and must not be 0 on any axis,
    /// because the normals divide by it. All vertices hang on the given bone with full weight.
    /// </summary>
    public static ModelMesh Ball(Color color, Vector3 at, Vector3 size, int bone = 0, int rings = 10)
    {
        var vertices = new List<ModelVertex>();
        var indices = new List<ushort>();
        int sides = rings * 2;
        for (int ring = 0; ring <= rings; ring++)
            for (int side = 0; side <= sides; side++)
            {
                var (sinUp, cosUp) = MathF.SinCos(MathF.PI * ring / rings);
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / sides);
                var normal = new Vector3(sinUp * cos, cosUp, sinUp * sin);
                // Dividing by the size keeps normals upright on the surface when the ball is
                // stretched to an ellipsoid.
                vertices.Add(new(at + normal * size / 2, Vector3.Normalize(normal / size), default, color.Packed, (ushort)bone, (ushort)bone, 1));
            }
        for (int ring = 0; ring < rings; ring++)
            for (int side = 0; side < sides; side++)
            {
                // Each ring holds sides + 1 vertices, as the first is repeated to close the
                // circle. So b lies directly below a: with 20 sides, a = 21 gives b = 42.
                int a = ring * (sides + 1) + side, b = a + sides + 1;
                foreach (int i in (int[])[a, a + 1, b, b, a + 1, b + 1]) indices.Add((ushort)i);
            }
        return new("ball", "flat", [.. vertices], [.. indices]);
    }

    /// <summary>Returns an upright capsule with its middle at the origin.</summary>
    public static ModelMesh Capsule(Color color, float radius, float height)
    {
        var ball = Ball(color, Vector3.Zero, new(radius * 2), rings: 12);
        // The distance by which each half moves from the middle: radius 0.4 and height 2 give 0.6,
        // so the top ends at 0.4 + 0.6 = 1. The height should be at least twice the radius, or the
        // halves move into each other.
        float stretch = height / 2 - radius;
        // The middle ring has height 0 apart from rounding; the threshold sends all of it down,
        // and the band above it stretches into the wall of the capsule.
        for (int i = 0; i < ball.Vertices.Length; i++) ball.Vertices[i].Position += new Vector3(0, ball.Vertices[i].Position.Y > 0.001f ? stretch : -stretch, 0);
        return ball;
    }

    public static ModelMesh Box(Color color, Vector3 at, Vector3 size, int bone = 0)
    {
        var vertices = new List<ModelVertex>();
        var indices = new List<ushort>();
        foreach (var normal in (Vector3[])[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            // Rotating the components yields an axis perpendicular to the normal: (1, 0, 0) gives
            // (0, 0, 1). The cross product supplies the third axis.
            var side = new Vector3(normal.Y, normal.Z, normal.X);
            var up = Vector3.Cross(normal, side);
            int first = vertices.Count;
            // Each face has four corners of its own, 24 in all, because corners shared between
            // faces could not keep a flat normal for each.
            foreach (var (x, y) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
                vertices.Add(new(at + (normal + side * x + up * y) * size / 2, normal, default, color.Packed, (ushort)bone, (ushort)bone, 1));
            foreach (int i in (int[])[0, 1, 2, 0, 2, 3]) indices.Add((ushort)(first + i));
        }
        return new("box", "flat", [.. vertices], [.. indices]);
    }

    /// <summary>Creates an object that shows the given shape.</summary>
    /// <param name="castsShadow">False for flat shapes such as floors.</param>
    public static SceneObject Show(string name, ModelMesh mesh, Vector3 at = default, bool castsShadow = true)
    {
        var shown = Models.Build(name, new([new("root", -1, Transform.Identity)], [mesh]), material => new Material(material)).Copy();
        shown.Position = at;
        shown.GetBelow<MeshRenderer>().First().CastsShadow = castsShadow;
        return shown;
    }

    /// <summary>Returns a floor of squares in two colours. Each square is a metre wide, and the middle of the floor is at the origin.</summary>
    public static ModelMesh Floor(int width, int depth, Color one, Color other) => Join("floor",
        [.. from x in Enumerable.Range(0, width) from z in Enumerable.Range(0, depth)
            select Box((x + z) % 2 == 0 ? one : other, new(x + 0.5f - width / 2f, -0.1f, z + 0.5f - depth / 2f), new(1, 0.2f, 1))]);

    /// <summary>
    /// Needs at least one part; the result takes the material of the first.
    /// </summary>
    public static ModelMesh Join(string name, params ModelMesh[] parts)
    {
        var indices = new List<ushort>();
        int first = 0;
        foreach (var part in parts)
        {
            // Indices count from the start of their own part, so they move up by the vertices
            // before it: the second box of a floor starts at 24.
            indices.AddRange(part.Indices.Select(i => (ushort)(i + first)));
            first += part.Vertices.Length;
        }
        return new(name, parts[0].Material, [.. parts.SelectMany(p => p.Vertices)], [.. indices]);
    }
}
