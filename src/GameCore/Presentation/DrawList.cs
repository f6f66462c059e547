using System.Numerics;

namespace Quorlane.GameCore.Presentation;

/// <summary>A corner of a shape on the screen. The screen has 720 x 1280 units, and (0, 0) is its upper left corner.</summary>
/// <param name="InPicture">The point of the texture that belongs to this corner, from (0, 0) at the texture's upper left to (1, 1).</param>
readonly record struct Corner(Vector2 Place, Vector4 Color, Vector2 InPicture = default);

/// <summary>The shapes that the core itself draws over the 3D world. They stay on the screen until the list is cleared.</summary>
sealed class DrawList
{
    const int WithPicture = 10, Fill = 0, Picture = 2;

    readonly DataExchangeByteMemoryStream records = new(), vertices = new();

    /// <param name="recordRoom">The size of the client's buffer for records, in bytes.</param>
    public DrawList(int recordRoom = 0x20000, int vertexRoom = 0x100000)
    {
        records.Open(recordRoom);
        vertices.Open(vertexRoom);
    }

    public int Words => records.Position / sizeof(int);

    public void Clear()
    {
        records.Open(records.Buffer);
        vertices.Open(vertices.Buffer);
    }

    /// <summary>Adds a strip of triangles. Each corner forms a triangle with the two corners before it.</summary>
    /// <param name="texture">The number of a texture that the core has created; null to fill the shape with plain colours.</param>
    public void AddStrip(int? texture, params ReadOnlySpan<Corner> corners)
    {
        foreach (int value in (ReadOnlySpan<int>)[texture == null ? 0 : WithPicture, corners.Length, texture == null ? Fill : Picture, texture ?? 0])
            records.WriteS32(value);
        foreach (var (place, color, inPicture) in corners)
        {
            if (texture != null) Write(inPicture.X, inPicture.Y);
            Write(color.X, color.Y, color.Z, color.W);
            Write(place.X, place.Y, 0, 1);
        }
    }

    public void CopyTo(byte[] recordBytes, byte[] vertexBytes)
    {
        records.Buffer.AsSpan(0, records.Position).CopyTo(recordBytes);
        vertices.Buffer.AsSpan(0, vertices.Position).CopyTo(vertexBytes);
    }

    void Write(params ReadOnlySpan<float> values)
    {
        foreach (float value in values) vertices.WriteF32(value);
    }
}
