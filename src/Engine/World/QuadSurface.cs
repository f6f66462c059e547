using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Coloured quads that lie in the world where they are put, such as the tiles of a map. They are seen from both sides and cast no shadow.</summary>
public sealed class QuadSurface : WorldRenderer
{
    readonly QuadBatch batch = new();

    public Sprite? Sprite { get; set; }

    /// <summary>To be told when the quads lie elsewhere.</summary>
    [NotAuthored] public Box Room { get; set; }

    public override Box Extent => Room;
    internal override bool IsSeeThrough => true;

    public void Clear() => batch.Count = 0;

    /// <param name="uvs">From 0 to 1 over the sprite, from its upper left corner.</param>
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
