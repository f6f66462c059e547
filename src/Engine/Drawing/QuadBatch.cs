using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>A vertex of a quad: its position, its texture coordinates and its packed colour.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct QuadVertex(Vector3 Position, Vector2 Uv, uint Color)
{
    public QuadVertex(float x, float y, Vector2 uv, uint color) : this(new(x, y, 0), uv, color) { }
}

/// <summary>Quads that are drawn in one call, because they have the same texture, the same material and the same clip area.</summary>
sealed class QuadBatch
{
    public Texture Texture = null!;
    public Material? Material;
    /// <summary>The area outside of which nothing is drawn: left, bottom, right and top; null if there is none.</summary>
    public Vector4? Clip;
    /// <summary>The lower left and the upper right corner of the area that all quads together cover.</summary>
    public Vector2 Min, Max;
    public QuadVertex[] Vertices = new QuadVertex[256];
    public int Count;

    public bool Overlaps(Vector2 min, Vector2 max) => min.X < Max.X && max.X > Min.X && min.Y < Max.Y && max.Y > Min.Y;
}
