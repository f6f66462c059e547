using System.Numerics;
using System.Runtime.InteropServices;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.lunet;

/// <summary>Reads the strips of triangles that the game core draws on the screen.</summary>
sealed class DrawList2d
{
    /// <summary>How a strip is drawn; any other number stands for a picture.</summary>
    public const int Fill = 0, DebugFont = 1;

    /// <summary>Corners have their place in a picture.</summary>
    public const int WithPicture = 10;

    /// <summary>Corners stand in a square from (0, 0) at the lower left to (1, 1).</summary>
    public delegate void DrawStrip(int shader, int texture, ReadOnlySpan<QuadVertex> corners);

    readonly DataExchangeByteMemoryStream records = new(), vertices = new();
    readonly List<QuadVertex> corners = [];

    /// <param name="size">How many bytes of records there are.</param>
    public void Read(byte[] recordBytes, int size, byte[] vertexBytes, DrawStrip draw)
    {
        records.Open(recordBytes);
        vertices.Open(vertexBytes);
        try
        {
            while (records.Position < size)
            {
                int kind = records.ReadS32(), count = records.ReadS32(), shader = records.ReadS32(), texture = records.ReadS32();
                corners.Clear();
                for (int i = 0; i < count; i++) corners.Add(ReadCorner(kind == WithPicture));
                draw(shader, texture, CollectionsMarshal.AsSpan(corners));
            }
        }
        finally
        {
            records.Close();
            vertices.Close();
        }
    }

    QuadVertex ReadCorner(bool withPicture)
    {
        var inPicture = withPicture ? new Vector2(vertices.ReadF32(), vertices.ReadF32()) : Vector2.Zero;
        var color = new Color(vertices.ReadF32(), vertices.ReadF32(), vertices.ReadF32(), vertices.ReadF32());
        var (x, y) = (vertices.ReadF32() / GraphicsSystem.BaseScreenW, 1 - vertices.ReadF32() / GraphicsSystem.BaseScreenH);
        // Depth and weight say nothing on a flat screen.
        vertices.ReadF32();
        vertices.ReadF32();
        return new(x, y, inPicture, color.Packed);
    }
}
