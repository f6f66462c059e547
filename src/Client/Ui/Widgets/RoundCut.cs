using System.Numerics;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Cuts an image to a circle, so that it fits into a ring.</summary>
public sealed class RoundCut : Component, IMeshEffect
{
    const int Corners = 32;

    public void ModifyMesh(UiMesh mesh)
    {
        if (mesh.Count == 0) return;
        var corner = mesh.Vertices[0];
        var oppositeCorner = mesh.Vertices[2];
        mesh.Clear();
        // Fill the circle with quads. Each has one corner in the middle of the image, and three on the circle.
        var middle = PointAt(0.5f, 0.5f);
        for (int i = 0; i < Corners; i += 2) mesh.AddQuad(middle, PointOnCircle(i), PointOnCircle(i + 1), PointOnCircle(i + 2));

        QuadVertex PointOnCircle(int index)
        {
            var (x, y) = MathF.SinCos(index * MathF.Tau / Corners);
            return PointAt((1 + x) / 2, (1 + y) / 2);
        }

        // Returns a vertex of the image. (0, 0) is at one corner of the image, and (1, 1) at the opposite corner.
        QuadVertex PointAt(float x, float y) => new(
            float.Lerp(corner.Position.X, oppositeCorner.Position.X, x), float.Lerp(corner.Position.Y, oppositeCorner.Position.Y, y),
            new(float.Lerp(corner.Uv.X, oppositeCorner.Uv.X, x), float.Lerp(corner.Uv.Y, oppositeCorner.Uv.Y, y)), corner.Color);
    }
}
