/*
 * Builds ball and box meshes from computed vertices and joins several into one. Each vertex
 * carries its colour and is tied to a single bone with full weight, so joined parts can still move
 * with different bones. Triangles run the same way round in both shapes, with their front facing
 * outwards.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Scenes;

/// <summary>Simple bodies for scenes that need something to look at.</summary>
static class Shapes
{
    /// <summary>
    /// Size holds full diameters, and none may be 0, because the normals are divided by it. With 10
    /// rings there are 11 rows of 21 vertices, 231 in all. Beyond 180 rings the vertex numbers no
    /// longer fit into ushort.
    /// </summary>
    public static ModelMesh Ball(Color color, Vector3 at, Vector3 size, int bone = 0, int rings = 10)
    {
        var (vertices, indices) = (new List<ModelVertex>(), new List<ushort>());
        int sides = rings * 2;
        for (int ring = 0; ring <= rings; ring++)
            for (int side = 0; side <= sides; side++)
            {
                var (sinUp, cosUp) = MathF.SinCos(MathF.PI * ring / rings);
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / sides);
                var normal = new Vector3(sinUp * cos, cosUp, sinUp * sin);
                // Dividing by the size keeps the normals upright on a stretched ball.
                vertices.Add(new(at + normal * size / 2, Vector3.Normalize(normal / size), default, color.Packed, (ushort)bone, (ushort)bone, 1));
            }
        for (int ring = 0; ring < rings; ring++)
            for (int side = 0; side < sides; side++)
            {
                int a = ring * (sides + 1) + side, b = a + sides + 1;
                foreach (int i in (int[])[a, a + 1, b, b, a + 1, b + 1]) indices.Add((ushort)i);
            }
        return new("ball", "flat", [.. vertices], [.. indices]);
    }

    public static ModelMesh Box(Color color, Vector3 at, Vector3 size, int bone = 0)
    {
        var (vertices, indices) = (new List<ModelVertex>(), new List<ushort>());
        foreach (var normal in (Vector3[])[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            // Shifting the coordinates gives an axis at right angles: for X (1, 0, 0) it is Z (0,
            // 0, 1), and up becomes -Y. Faces share no vertices, because each needs its own
            // normal.
            var side = new Vector3(normal.Y, normal.Z, normal.X);
            var up = Vector3.Cross(normal, side);
            int first = vertices.Count;
            foreach (var (x, y) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
                vertices.Add(new(at + (normal + side * x + up * y) * size / 2, normal, default, color.Packed, (ushort)bone, (ushort)bone, 1));
            foreach (int i in (int[])[0, 1, 2, 0, 2, 3]) indices.Add((ushort)(first + i));
        }
        return new("box", "flat", [.. vertices], [.. indices]);
    }

    public static ModelMesh Join(string name, params ModelMesh[] parts)
    {
        var indices = new List<ushort>();
        int first = 0;
        foreach (var part in parts)
        {
            // Moves the numbers past the vertices of earlier parts: after a ball with 231
            // vertices, index 0 of a box becomes 231.
            indices.AddRange(part.Indices.Select(i => (ushort)(i + first)));
            first += part.Vertices.Length;
        }
        return new(name, parts[0].Material, [.. parts.SelectMany(p => p.Vertices)], [.. indices]);
    }
}
