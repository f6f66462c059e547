using System.Numerics;
using Quorlane.Engine;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Shapes;

/// <summary>Joins solids and a skeleton to a 3D model. Each material gets a mesh of its own.</summary>
sealed class Sculpture(Skeleton skeleton)
{
    /// <summary>The name of the material that only shows the colours of the corners.</summary>
    public const string Flat = "flat";

    /// <summary>The name of the material that glows.</summary>
    public const string Glow = "glow";

    /// <summary>The name of the material for a plain shadow on the ground.</summary>
    public const string Shade = "shade";

    /// <summary>The name of the material for calm water.</summary>
    public const string Water = "water";
    /// <summary>The name of the material for deep water, which is not transparent.</summary>
    public const string Lake = "lake";

    /// <summary>The name of the material for faces. It also shows the texture "(model)_face", which has four expressions, one below the other.</summary>
    public const string Face = "face";

    readonly Dictionary<string, (Dictionary<ModelVertex, ushort> Known, List<ModelVertex> Vertices, List<ushort> Indices)> meshes = [];

    public Skeleton Skeleton => skeleton;

    public Sculpture Add(Solid solid, string bone, string material = Flat) => Add(solid, skeleton.Follow(bone), material);

    /// <summary>Adds an object. The part of it that glows gets a mesh of its own. A surface of water is left out.</summary>
    public Sculpture Add(Piece piece, string bone, string material = Flat) =>
        piece.Glow == null ? Add(piece.Lit, bone, material) : Add(piece.Lit, bone, material).Add(piece.Glow, bone, Glow);

    public Sculpture Add(Solid solid, Func<Vector3, Hold> hold, string material = Flat)
    {
        if (!meshes.TryGetValue(material, out var mesh)) meshes[material] = mesh = ([], [], []);
        foreach (var corner in solid.Corners)
        {
            var (a, b, weight) = hold(corner.At);
            var vertex = new ModelVertex(Round(corner.At), Round(corner.Normal), corner.Uv, PackColor(corner.Color), (ushort)a, (ushort)b, weight);
            if (!mesh.Known.TryGetValue(vertex, out ushort index))
            {
                mesh.Known[vertex] = index = checked((ushort)mesh.Vertices.Count);
                mesh.Vertices.Add(vertex);
            }
            mesh.Indices.Add(index);
        }
        return this;
    }

    /// <param name="size">The size of the whole figure. Its topmost bone also has this size, so that figures of all sizes can share clips.</param>
    public ModelFile ToModel(float size = 1)
    {
        ModelBone[] bones = [.. skeleton.Bones];
        if (bones.Length > 0) bones[0] = bones[0] with { Rest = bones[0].Rest with { Scale = new(size) } };
        return new(bones, [.. meshes.OrderBy(m => m.Key, StringComparer.Ordinal).Select(m =>
        {
            ModelVertex[] vertices = [.. m.Value.Vertices.Select(v => v with { Position = v.Position * size })];
            ushort[] indices = [.. m.Value.Indices];
            // Do not simplify faces, because each of their corners holds a part of the texture in place.
            return new ModelMesh(m.Key, m.Key, vertices, indices) { Levels = m.Key == Face ? [] : Reducer.Levels(vertices, indices, 0.005f, 0.008f, 0.016f, 0.03f) };
        })]);
    }

    /// <summary>Rounds a vector, so that corners that only differ by rounding errors become one.</summary>
    static Vector3 Round(Vector3 v) => new(MathF.Round(v.X, 4), MathF.Round(v.Y, 4), MathF.Round(v.Z, 4));
    static uint PackColor(SKColor c) => c.Red | (uint)c.Green << 8 | (uint)c.Blue << 16 | (uint)c.Alpha << 24;
}
