using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>The shapes of a graphic: quads with their corners in the order upper left, lower left, lower right, upper right.</summary>
public sealed class UiMesh
{
    readonly List<QuadVertex> vertices = [];

    public int Count => vertices.Count;
    public Span<QuadVertex> Vertices => CollectionsMarshal.AsSpan(vertices);
    public void Clear() => vertices.Clear();

    public void AddQuad(QuadVertex a, QuadVertex b, QuadVertex c, QuadVertex d)
    {
        vertices.Add(a);
        vertices.Add(b);
        vertices.Add(c);
        vertices.Add(d);
    }

    public void AddQuad(Vector2 min, Vector2 max, Vector2 uvFrom, Vector2 uvTo, uint color) => AddQuad(
        new(min.X, max.Y, uvFrom, color), new(min.X, min.Y, new(uvFrom.X, uvTo.Y), color),
        new(max.X, min.Y, uvTo, color), new(max.X, max.Y, new(uvTo.X, uvFrom.Y), color));

    /// <summary>Adds a sprite around a point, in its natural size multiplied by the scale.</summary>
    public void AddSprite(Sprite sprite, Vector2 middle, Color color, float scale = 1)
    {
        var half = sprite.Size / 2;
        var over = sprite.Overhang;
        var uv = sprite.Uv;
        AddQuad(middle - (half + new Vector2(over.Left, over.Bottom)) * scale, middle + (half + new Vector2(over.Right, over.Top)) * scale,
            uv.From, uv.To, color.Packed);
    }

    /// <summary>Replaces all vertices with the given ones.</summary>
    public void Replace(ReadOnlySpan<QuadVertex> newVertices)
    {
        vertices.Clear();
        vertices.AddRange(newVertices);
    }
}

/// <summary>A component that changes the mesh of the graphic on the same object each time the mesh is built.</summary>
public interface IMeshEffect { void ModifyMesh(UiMesh mesh); }
