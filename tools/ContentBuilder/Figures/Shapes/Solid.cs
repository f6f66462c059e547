using System.Numerics;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Shapes;

/// <summary>A corner of a triangle.</summary>
record struct Corner(Vector3 At, Vector3 Normal, SKColor Color, Vector2 Uv = default);

/// <summary>
/// A surface that consists of triangles. Every three corners are a triangle, counter-clockwise when seen from outside. Each method returns a new surface, so
/// that shapes can be combined and used again.
/// </summary>
sealed record Solid(Corner[] Corners)
{
    public static readonly Solid Nothing = new([]);

    public static Solid operator +(Solid a, Solid b) => new([.. a.Corners, .. b.Corners]);
    public static Solid Of(IEnumerable<Solid> parts) => new([.. parts.SelectMany(p => p.Corners)]);

    public Solid In(SKColor color) => Each(c => c with { Color = color });
    public Solid In(Func<Vector3, SKColor> color) => Each(c => c with { Color = color(c.At) });
    public Solid Mapped(Func<Vector3, Vector2> uv) => Each(c => c with { Uv = uv(c.At) });

    public Solid At(float x, float y, float z) => At(new(x, y, z));
    public Solid At(Vector3 offset) => Each(c => c with { At = c.At + offset });

    /// <summary>Returns the surface turned by degrees, first around z, then around x, then around y.</summary>
    public Solid Turned(float x, float y, float z) => Turned(Engine.Turn.Degrees(new(x, y, z)));
    public Solid Turned(Quaternion by) => Each(c => c with { At = Vector3.Transform(c.At, by), Normal = Vector3.Transform(c.Normal, by) });

    public Solid Sized(float rate) => Each(c => c with { At = c.At * rate });
    public Solid Sized(float x, float y, float z)
    {
        var size = new Vector3(x, y, z);
        return Each(c => c with { At = c.At * size, Normal = Vector3.Normalize(c.Normal / size) });
    }

    /// <summary>Returns the mirror image on the other side of the body.</summary>
    public Solid Mirrored()
    {
        // Reverse the corners of each triangle. Otherwise the mirror image would be inside out.
        var corners = new Corner[Corners.Length];
        for (int i = 0; i < corners.Length; i += 3)
            for (int k = 0; k < 3; k++)
            {
                var c = Corners[i + 2 - k];
                corners[i + k] = c with { At = c.At with { X = -c.At.X }, Normal = c.Normal with { X = -c.Normal.X } };
            }
        return new(corners);
    }

    /// <summary>
    /// Returns a shape on the right (-1) or left (1) side of a figure. The shape must have been made for the right side, where x is positive.
    /// </summary>
    public Solid OnSide(int side) => side < 0 ? this : Mirrored();

    public Solid WithMirrored() => this + Mirrored();

    /// <summary>Returns the surface with normals that point more in one direction. This keeps faces free of shade.</summary>
    public Solid LitTowards(Vector3 towards) => Each(c => c with { Normal = Vector3.Normalize(c.Normal + towards) });

    /// <summary>Returns only the triangles whose middle fulfils the condition.</summary>
    public Solid Where(Func<Vector3, bool> keep) => new([.. Corners.Chunk(3).Where(t => keep((t[0].At + t[1].At + t[2].At) / 3)).SelectMany(t => t)]);

    /// <summary>Returns the surface with flat triangles, without smooth shading. Used for stone, crystal and metal.</summary>
    public Solid Faceted()
    {
        var corners = (Corner[])Corners.Clone();
        for (int i = 0; i < corners.Length; i += 3)
        {
            var normal = FaceNormal(corners[i].At, corners[i + 1].At, corners[i + 2].At);
            for (int k = 0; k < 3; k++) corners[i + k].Normal = normal;
        }
        return new(corners);
    }

    /// <summary>Moves each point with a function. The normals are calculated again, and stay as smooth as they were.</summary>
    public Solid Shaped(Func<Vector3, Vector3> shape)
    {
        const float Step = 1e-3f;
        return Each(c =>
        {
            // Move two points close to this one as well. Together they show in which direction the surface faces after the change.
            var side = Vector3.Normalize(Vector3.Cross(c.Normal, MathF.Abs(c.Normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
            var up = Vector3.Cross(c.Normal, side);
            var at = shape(c.At);
            var normal = Vector3.Cross(shape(c.At + side * Step) - at, shape(c.At + up * Step) - at);
            return c with { At = at, Normal = normal.LengthSquared() > 0 ? Vector3.Normalize(normal) : c.Normal };
        });
    }

    static Vector3 FaceNormal(Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Vector3.Cross(b - a, c - a);
        return normal.LengthSquared() > 0 ? Vector3.Normalize(normal) : Vector3.UnitY;
    }

    Solid Each(Func<Corner, Corner> change) => new(Array.ConvertAll(Corners, c => change(c)));
}
