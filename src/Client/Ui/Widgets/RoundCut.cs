using System.Numerics;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Cuts a picture to a circle, so that a ring fits around it.</summary>
public sealed class RoundCut : Component, IMeshEffect
{
    const int Corners = 32;

    public void ModifyMesh(UiMesh mesh)
    {
        if (mesh.Count == 0) return;
        var (from, to) = (mesh.Vertices[0], mesh.Vertices[2]);
        mesh.Clear();
        for (int i = 0; i < Corners; i += 2) mesh.AddQuad(At(0.5f, 0.5f), Rim(i), Rim(i + 1), Rim(i + 2));

        QuadVertex Rim(int corner)
        {
            var (x, y) = MathF.SinCos(corner * MathF.Tau / Corners);
            return At((1 + x) / 2, (1 + y) / 2);
        }

        QuadVertex At(float x, float y) => new(
            float.Lerp(from.Position.X, to.Position.X, x), float.Lerp(from.Position.Y, to.Position.Y, y),
            new(float.Lerp(from.Uv.X, to.Uv.X, x), float.Lerp(from.Uv.Y, to.Uv.Y, y)), from.Color);
    }
}
