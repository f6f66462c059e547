using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Draws over the screen or the current render target. Only call this while a camera or a canvas is painted.</summary>
public static class ScreenQuad
{
    static readonly QuadBatch[] batch = [new() { Count = 4 }];

    public static void Draw(Material? material, Sprite? picture, Color color) => Draw(material, picture, color, Vector2.Zero, Vector2.One);

    /// <param name="picture">The picture; null for a plain colour.</param>
    /// <param name="from">The lower left corner of the picture. The whole screen or target reaches from (0, 0) to (1, 1).</param>
    /// <param name="to">The upper right corner of the picture.</param>
    public static void Draw(Material? material, Sprite? picture, Color color, Vector2 from, Vector2 to)
    {
        var target = Painter.Target;
        var area = target == null ? Screen.Picture : new(Vector2.Zero, new(target.Width, target.Height));
        var (min, max) = (area.Min + area.Size * from, area.Min + area.Size * to);
        var (uvFrom, uvTo) = picture?.Uv ?? (Vector2.Zero, Vector2.One);
        uint packed = color.Packed;
        var quad = batch[0];
        quad.Material = material;
        quad.Texture = picture?.Texture ?? Texture.White;
        quad.Vertices[0] = new(min.X, max.Y, uvFrom, packed);
        quad.Vertices[1] = new(min.X, min.Y, new(uvFrom.X, uvTo.Y), packed);
        quad.Vertices[2] = new(max.X, min.Y, uvTo, packed);
        quad.Vertices[3] = new(max.X, max.Y, new(uvTo.X, uvFrom.Y), packed);
        QuadRenderer.Draw(batch, area, target);
    }

    /// <summary>Draws a strip of triangles. Each corner forms a triangle with the two corners before it.</summary>
    public static void DrawStrip(Material? material, Texture? picture, ReadOnlySpan<QuadVertex> corners)
    {
        if (corners.Length < 3) return;
        var target = Painter.Target;
        var area = target == null ? Screen.Picture : new(Vector2.Zero, new(target.Width, target.Height));
        // The first three corners form a triangle, and each further corner adds one. A quad consists of two triangles.
        int triangleCount = corners.Length - 2;
        int quadCount = (triangleCount + 1) / 2;
        var strip = new QuadBatch { Material = material, Texture = picture ?? Texture.White, Count = quadCount * 4 };
        strip.Vertices = new QuadVertex[strip.Count];
        // Each quad begins with the last two corners of the one before.
        for (int quad = 0; quad < quadCount; quad++) FillQuad(strip.Vertices.AsSpan(quad * 4, 4), area, corners[(quad * 2)..]);
        QuadRenderer.Draw([strip], area, target);
    }

    /// <param name="corners">The corners of the strip from this quad on. If only three are left, the quad becomes a triangle.</param>
    static void FillQuad(Span<QuadVertex> vertices, ScreenArea area, ReadOnlySpan<QuadVertex> corners)
    {
        // If only one triangle is left for the last quad, use the third corner as the fourth as well.
        int fourthCorner = Math.Min(3, corners.Length - 1);
        // The strip lists its corners in a zigzag, but a quad needs them in a circle. So the third and the fourth change places.
        vertices[0] = PlaceIn(area, corners[0]);
        vertices[1] = PlaceIn(area, corners[1]);
        vertices[2] = PlaceIn(area, corners[fourthCorner]);
        vertices[3] = PlaceIn(area, corners[2]);
    }

    /// <summary>Converts a relative position, with x and y from 0 to 1, into a position in the area.</summary>
    static QuadVertex PlaceIn(ScreenArea area, QuadVertex corner)
    {
        var position = area.Min + area.Size * new Vector2(corner.Position.X, corner.Position.Y);
        return corner with { Position = new(position, 0) };
    }
}
