using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorlane.Engine;

[StructLayout(LayoutKind.Sequential)]
public record struct QuadVertex(Vector3 Position, Vector2 Uv, uint Color)
{
    public QuadVertex(float x, float y, Vector2 uv, uint color) : this(new(x, y, 0), uv, color) { }
}

/// <summary>Quads that are drawn at once, as they share a texture, a material and what cuts them off.</summary>
sealed class QuadBatch
{
    public Texture Texture = null!;
    public Material? Material;
    public Vector4? Clip;
    public Vector2 Min, Max;
    public QuadVertex[] Vertices = new QuadVertex[256];
    public int Count;

    public bool Overlaps(Vector2 min, Vector2 max) => min.X < Max.X && max.X > Min.X && min.Y < Max.Y && max.Y > Min.Y;
}
