namespace Quorlane.Client.Ui.Widgets;

/// <summary>Tints each corner of a plain image in a colour of its own.</summary>
public sealed class QuadrangleColorArrange : Component, IMeshEffect
{
    public Color m_colorLeftTop { get; set; } = Color.White;
    public Color m_colorRightTop { get; set; } = Color.White;
    public Color m_colorLeftBottom { get; set; } = Color.White;
    public Color m_colorRightBottom { get; set; } = Color.White;

    /// <summary>After a change of the colours.</summary>
    public void Refresh() => Get<Graphic>()?.MarkDirty();

    public void ModifyMesh(UiMesh mesh)
    {
        if (mesh.Count != 4) return;
        ReadOnlySpan<Color> corners = [m_colorLeftTop, m_colorLeftBottom, m_colorRightBottom, m_colorRightTop];
        for (int i = 0; i < corners.Length; i++) mesh.Vertices[i].Color = Multiply(mesh.Vertices[i].Color, corners[i].Packed);
    }

    /// <summary>Each of the four bytes by itself.</summary>
    static uint Multiply(uint color, uint tint)
    {
        uint product = 0;
        for (int bit = 0; bit < 32; bit += 8) product |= (color >> bit & 0xFF) * (tint >> bit & 0xFF) / 0xFF << bit;
        return product;
    }
}
