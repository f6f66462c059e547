using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Coloured quads in the world, such as the tiles of a map. They are visible from both sides and cast no shadow.</summary>
public sealed class QuadSurface : WorldRenderer
{
    readonly QuadBatch batch = new();

    public Sprite? Sprite { get; set; }

    /// <summary>The space that the quads take up. The code that adds the quads has to set it.</summary>
    [NotAuthored] public Box Room { get; set; }

    public override Box Bounds => Room;
    internal override bool IsTransparent => true;

    public void Clear() => batch.Count = 0;

    /// <summary>Adds a quad.</summary>
    /// <param name="uvs">The point of the sprite at each corner: (0, 0) is its upper left and (1, 1) its lower right corner.</param>
    public void Add(ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector2> uvs, Color color)
    {
        if (batch.Count + 4 > batch.Vertices.Length) Array.Resize(ref batch.Vertices, batch.Vertices.Length * 2);
        var (from, to) = Sprite?.Uv ?? (Vector2.Zero, Vector2.One);
        for (int i = 0; i < 4; i++) batch.Vertices[batch.Count++] = new(corners[i], from + uvs[i] * (to - from), color.Packed);
    }

    internal override void Draw(WorldPass pass)
    {
        batch.Texture = Sprite?.Texture ?? Texture.White;
        batch.Material = Material;
        pass.DrawQuads(batch);
    }
}
