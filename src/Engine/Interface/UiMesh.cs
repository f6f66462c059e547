using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>The quads that draw one graphic, four vertices each, from the upper left against the clock.</summary>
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

    /// <summary>A picture at its own size around a point.</summary>
    public void AddSprite(Sprite sprite, Vector2 middle, Color color, float scale = 1)
    {
        var half = sprite.Size / 2;
        var over = sprite.Overhang;
        var uv = sprite.Uv;
        AddQuad(middle - (half + new Vector2(over.Left, over.Bottom)) * scale, middle + (half + new Vector2(over.Right, over.Top)) * scale,
            uv.From, uv.To, color.Packed);
    }

    /// <summary>Puts these vertices in place of all.</summary>
    public void Replace(ReadOnlySpan<QuadVertex> all)
    {
        vertices.Clear();
        vertices.AddRange(all);
    }
}

/// <summary>Changes the mesh of the graphic on the same object each time it is built.</summary>
public interface IMeshEffect { void ModifyMesh(UiMesh mesh); }
