using System.Numerics;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>
/// Draws an outline around a text. It consists of copies of the text, which are shifted in all directions and drawn behind the text.
/// </summary>
public sealed class AppOutline : Component, IMeshEffect
{
    public Color m_EffectColor { get; set; } = new(0, 0, 0, 0.5f);

    /// <summary>The width of the outline.</summary>
    public float m_EffectDistance { get; set; } = 1;
    public int m_nEffectNumber { get; set; } = 8;

    /// <summary>Whether the outline fades together with the text.</summary>
    public bool m_UseGraphicAlpha { get; set; } = true;

    public void ModifyMesh(UiMesh mesh)
    {
        int count = mesh.Count, copies = Math.Max(0, m_nEffectNumber);
        var all = new QuadVertex[count * (copies + 1)];
        for (int i = 0; i < copies; i++)
        {
            var (y, x) = MathF.SinCos(i * MathF.Tau / copies);
            var offset = new Vector3(x, y, 0) * m_EffectDistance;
            for (int j = 0; j < count; j++)
            {
                var vertex = mesh.Vertices[j];
                all[i * count + j] = new(vertex.Position + offset, vertex.Uv, ColorFor(vertex.Color));
            }
        }
        mesh.Vertices.CopyTo(all.AsSpan(copies * count));
        mesh.Replace(all);
    }

    uint ColorFor(uint glyph) => (m_UseGraphicAlpha ? m_EffectColor.WithAlpha(m_EffectColor.A * (glyph >> 24) / 255) : m_EffectColor).Packed;
}
