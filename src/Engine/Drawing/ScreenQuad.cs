using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// Draws a picture or a colour over what has been drawn so far. Its corners are given as parts of the screen or the target, from (0, 0) at the lower
/// left to (1, 1) at the upper right. Only call this while something is being drawn, such as in a handler of <see cref="Camera.AfterRender"/>.
/// </summary>
public static class ScreenQuad
{
    static readonly QuadBatch[] batch = [new() { Count = 4 }];

    public static void Draw(Material? material, Sprite? picture, Color color) => Draw(material, picture, color, Vector2.Zero, Vector2.One);

    /// <param name="picture">The picture; null for a plain colour.</param>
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

    /// <summary>
    /// Draws a strip of triangles. Each corner forms a triangle with the two corners before it. The positions of the corners go from (0, 0) at the lower left
    /// to (1, 1) at the upper right of the screen or the target.
    /// </summary>
    public static void DrawStrip(Material? material, Texture? picture, ReadOnlySpan<QuadVertex> corners)
    {
        if (corners.Length < 3) return;
        var target = Painter.Target;
        var area = target == null ? Screen.Picture : new(Vector2.Zero, new(target.Width, target.Height));
        int quadCount = (corners.Length - 1) / 2;
        var strip = new QuadBatch { Material = material, Texture = picture ?? Texture.White, Count = quadCount * 4 };
        strip.Vertices = new QuadVertex[strip.Count];
        for (int i = 0; i < strip.Count; i++)
        {
            // Each quad consists of two triangles of the strip. If a single triangle is left at the end, two corners of its quad are in the same place.
            // The corners of a quad go around it, but those of a strip change from side to side. So the last two corners change places.
            int firstCornerOfQuad = i / 4 * 2;
            int corner = firstCornerOfQuad + (i % 4) switch { 0 => 0, 1 => 1, 2 => 3, _ => 2 };
            var vertex = corners[Math.Min(corner, corners.Length - 1)];
            var position = area.Min + area.Size * new Vector2(vertex.Position.X, vertex.Position.Y);
            strip.Vertices[i] = vertex with { Position = new(position, 0) };
        }
        QuadRenderer.Draw([strip], area, target);
    }
}
