namespace Quorlane.Client.Ui.Widgets;

/// <summary>Gives each corner of an image its own colour.</summary>
public sealed class QuadrangleColorArrange : Component, IMeshEffect
{
    public Color m_colorLeftTop { get; set; } = Color.White;
    public Color m_colorRightTop { get; set; } = Color.White;
    public Color m_colorLeftBottom { get; set; } = Color.White;
    public Color m_colorRightBottom { get; set; } = Color.White;

    /// <summary>Redraws the image. Must be called after the colours have changed.</summary>
    public void Refresh() => Get<Graphic>()?.MarkDirty();

    public void ModifyMesh(UiMesh mesh)
    {
        if (mesh.Count != 4) return;
        ReadOnlySpan<Color> corners = [m_colorLeftTop, m_colorLeftBottom, m_colorRightBottom, m_colorRightTop];
        for (int i = 0; i < corners.Length; i++) mesh.Vertices[i].Color = Multiply(mesh.Vertices[i].Color, corners[i].Packed);
    }

    /// <summary>Multiplies two packed colours, separately for each of their four channels.</summary>
    static uint Multiply(uint color, uint tint)
    {
        uint product = 0;
        for (int shift = 0; shift < 32; shift += 8)
        {
            uint colorByte = color >> shift & 0xFF;
            uint tintByte = tint >> shift & 0xFF;
            product |= colorByte * tintByte / 0xFF << shift;
        }
        return product;
    }
}
