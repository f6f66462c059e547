using System.Numerics;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Draws an outline around a text: copies of the text, which are shifted in all directions and lie behind it.</summary>
public sealed class AppOutline : Component, IMeshEffect
{
    public Color m_EffectColor { get; set; } = new(0, 0, 0, 0.5f);

    /// <summary>The width of the outline: how far the copies of the text that form it are shifted.</summary>
    public float m_EffectDistance { get; set; } = 1;
    public int m_nEffectNumber { get; set; } = 8;

    /// <summary>Whether the outline fades together with the text.</summary>
    public bool m_UseGraphicAlpha { get; set; } = true;

    public void ModifyMesh(UiMesh mesh)
    {
        int vertexCount = mesh.Count;
        int copies = Math.Max(0, m_nEffectNumber);
        var vertices = new QuadVertex[vertexCount * (copies + 1)];
        for (int copy = 0; copy < copies; copy++)
        {
            var (y, x) = MathF.SinCos(copy * MathF.Tau / copies);
            var offset = new Vector3(x, y, 0) * m_EffectDistance;
            for (int i = 0; i < vertexCount; i++)
            {
                var vertex = mesh.Vertices[i];
                vertices[copy * vertexCount + i] = new(vertex.Position + offset, vertex.Uv, ColorFor(vertex.Color));
            }
        }
        // The text itself comes last, so that it is drawn over its copies.
        mesh.Vertices.CopyTo(vertices.AsSpan(copies * vertexCount));
        mesh.Replace(vertices);
    }

    /// <param name="textColor">The packed colour of the text. Its highest byte is the opacity.</param>
    uint ColorFor(uint textColor)
    {
        if (!m_UseGraphicAlpha) return m_EffectColor.Packed;
        uint opacity = textColor >> 24;
        return m_EffectColor.WithAlpha(m_EffectColor.A * opacity / 255).Packed;
    }
}
