using System.Numerics;

namespace Quorlane.GameCore.Presentation;

/// <summary>A corner of a shape on the screen. The screen has 720 x 1280 units, and (0, 0) is its upper left corner.</summary>
/// <param name="InPicture">The point of the texture for this corner, from (0, 0) at the upper left to (1, 1) at the lower right.</param>
readonly record struct Corner(Vector2 Place, Vector4 Color, Vector2 InPicture = default);

/// <summary>The shapes that the core itself draws over the 3D world. They stay on the screen until the list is cleared.</summary>
sealed class DrawList
{
    /// <summary>The client's id for the vertex format with only a position and a colour.</summary>
    const int PlainCorners = 0;
    /// <summary>The client's id for the vertex format that also has texture coordinates.</summary>
    const int TexturedCorners = 10;
    /// <summary>The client's value for a shape that is filled with the colours of its corners.</summary>
    const int FilledByColors = 0;
    /// <summary>The client's value for a shape that is filled with a texture.</summary>
    const int FilledByTexture = 2;

    readonly DataExchangeByteMemoryStream records = new(), vertices = new();

    /// <summary>Creates buffers of the same size as those of the client.</summary>
    /// <param name="recordRoom">The size of the client's buffer for records, in bytes.</param>
    public DrawList(int recordRoom = 0x20000, int vertexRoom = 0x100000)
    {
        records.Open(recordRoom);
        vertices.Open(vertexRoom);
    }

    /// <summary>The length of all records in words of 32 bits.</summary>
    public int Words => records.Position / sizeof(int);

    public void Clear()
    {
        records.Open(records.Buffer);
        vertices.Open(vertices.Buffer);
    }

    /// <summary>Adds a strip of triangles. From the third corner on, each corner forms a triangle with the two before it.</summary>
    /// <param name="texture">The id of a texture that the core has created; null to fill the shape with the colours of its corners.</param>
    public void AddStrip(int? texture, params ReadOnlySpan<Corner> corners)
    {
        bool hasTexture = texture != null;
        int cornerFormat = hasTexture ? TexturedCorners : PlainCorners;
        int filling = hasTexture ? FilledByTexture : FilledByColors;
        int textureId = texture ?? 0;
        records.WriteS32(cornerFormat);
        records.WriteS32(corners.Length);
        records.WriteS32(filling);
        records.WriteS32(textureId);
        foreach (var (place, color, inPicture) in corners)
        {
            if (hasTexture) Write(inPicture.X, inPicture.Y);
            Write(color.X, color.Y, color.Z, color.W);
            // The client expects a position with four coordinates.
            const float Z = 0, W = 1;
            Write(place.X, place.Y, Z, W);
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
