using System.Numerics;
using System.Runtime.InteropServices;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet;

/// <summary>Reads the list of 2D graphics that the game core draws on the screen. The graphics are triangle strips.</summary>
sealed class DrawList2d
{
    /// <summary>The id of the shader for plain areas. All ids except this one and <see cref="DebugFont"/> stand for the shader that draws textures.</summary>
    public const int Fill = 0;
    /// <summary>The id of the shader for debug texts.</summary>
    public const int DebugFont = 1;

    /// <summary>The type of strip whose vertices have texture coordinates.</summary>
    public const int WithPicture = 10;

    /// <summary>Draws one triangle strip. Positions go from (0, 0) at the lower left of the screen to (1, 1) at the upper right.</summary>
    public delegate void DrawStrip(int shader, int texture, ReadOnlySpan<QuadVertex> corners);

    readonly DataExchangeByteMemoryStream records = new(), vertices = new();
    readonly List<QuadVertex> corners = [];

    /// <param name="size">The number of bytes in recordBytes that the core has written.</param>
    public void Read(byte[] recordBytes, int size, byte[] vertexBytes, DrawStrip draw)
    {
        records.Open(recordBytes);
        vertices.Open(vertexBytes);
        try
        {
            while (records.Position < size) ReadStrip(draw);
        }
        finally
        {
            records.Close();
            vertices.Close();
        }
    }

    void ReadStrip(DrawStrip draw)
    {
        int kind = records.ReadS32();
        int cornerCount = records.ReadS32();
        int shader = records.ReadS32();
        int texture = records.ReadS32();
        corners.Clear();
        for (int i = 0; i < cornerCount; i++) corners.Add(ReadCorner(kind == WithPicture));
        draw(shader, texture, CollectionsMarshal.AsSpan(corners));
    }

    QuadVertex ReadCorner(bool hasPicture)
    {
        var picturePosition = hasPicture ? new Vector2(vertices.ReadF32(), vertices.ReadF32()) : Vector2.Zero;
        var color = new Color(vertices.ReadF32(), vertices.ReadF32(), vertices.ReadF32(), vertices.ReadF32());
        // The core counts pixels from the upper left corner of the screen. Convert them to positions from 0 to 1, with Y upwards.
        var (x, y) = (vertices.ReadF32() / GraphicsSystem.BaseScreenW, 1 - vertices.ReadF32() / GraphicsSystem.BaseScreenH);
        // Skip the vertex's depth and weight, which have no meaning in 2D graphics.
        vertices.ReadF32();
        vertices.ReadF32();
        return new(x, y, picturePosition, color.Packed);
    }
}
