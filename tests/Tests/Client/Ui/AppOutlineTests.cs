/*
 * Applies the outline effect to a mesh with a single quad and checks the vertices that come out.
 * With a number of 4, the mesh grows from 4 to 20 vertices, and with 0 it stays as it was.
 */
using System.Numerics;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class AppOutlineTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(4, 2, 0, 0, 2, -2, 0, 0, -2)]
    public void Copies_lie_around_and_below_the_text(int number, params int[] offsets)
    {
        var mesh = new UiMesh();
        mesh.AddQuad(Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.One, Color.White.WithAlpha(0.5f).Packed);
        var glyph = mesh.Vertices.ToArray();

        new AppOutline { m_nEffectNumber = number, m_EffectDistance = 2, m_EffectColor = Color.Black }.ModifyMesh(mesh);

        Assert.Equal((number + 1) * 4, mesh.Count);
        // The glyph itself must come last, so that it is drawn over its copies.
        Assert.Equal(glyph, mesh.Vertices[^4..].ToArray());
        for (int i = 0; i < number; i++)
        {
            var copy = mesh.Vertices[i * 4];
            Assert.True(Vector3.Distance(new(offsets[i * 2], offsets[i * 2 + 1], 0), copy.Position - glyph[0].Position) < 0.001f);
            // The copies take the black of the effect but keep the half alpha of the glyph, which
            // is 0x80 in the top byte.
            Assert.Equal(0x80000000, copy.Color);
        }
    }
}
