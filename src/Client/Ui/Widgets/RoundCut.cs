using System.Numerics;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Cuts an image to a circle, so that it fits into a ring.</summary>
public sealed class RoundCut : Component, IMeshEffect
{
    const int Corners = 32;

    public void ModifyMesh(UiMesh mesh)
    {
        if (mesh.Count == 0) return;
        // Two opposite corners of the image.
        var from = mesh.Vertices[0];
        var to = mesh.Vertices[2];
        mesh.Clear();
        // Fill the circle with quads. Each has one corner in the middle of the image, and three on the circle.
        var middle = PointAt(0.5f, 0.5f);
        for (int i = 0; i < Corners; i += 2) mesh.AddQuad(middle, PointOnCircle(i), PointOnCircle(i + 1), PointOnCircle(i + 2));

        QuadVertex PointOnCircle(int corner)
        {
            var (x, y) = MathF.SinCos(corner * MathF.Tau / Corners);
            return PointAt((1 + x) / 2, (1 + y) / 2);
        }

        // Returns the vertex at a point of the image, from 0 to 1 in both directions.
        QuadVertex PointAt(float x, float y) => new(
            float.Lerp(from.Position.X, to.Position.X, x), float.Lerp(from.Position.Y, to.Position.Y, y),
            new(float.Lerp(from.Uv.X, to.Uv.X, x), float.Lerp(from.Uv.Y, to.Uv.Y, y)), from.Color);
    }
}
