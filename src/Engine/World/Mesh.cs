using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A surface of triangles, which is sent to the graphics card when it is first drawn.</summary>
/// <param name="levels">Simpler versions with fewer triangles, for when the surface is far away.</param>
public sealed unsafe class Mesh(string name, ModelVertex[] vertices, ushort[] indices, params ModelLevel[] levels) : IDisposable
{
    const int FloatType = 0x1406, ByteType = 0x1401, ShortType = 0x1403;

    /// <summary>A vertex for the graphics card. OutlineNormal adds up all normals at its position, so that outlines have no gaps at sharp edges.</summary>
    [StructLayout(LayoutKind.Sequential)]
    record struct SentVertex(ModelVertex Vertex, Vector3 OutlineNormal);

    uint vertexArray, vertexBuffer, indexBuffer;

    public string Name => name;

    /// <summary>Whether the triangles are drawn from the last to the first. Clothes come last, so the body below them need not be drawn.</summary>
    public bool DrawsInReverse { get; init; }

    public ReadOnlySpan<ModelVertex> Vertices => vertices;
    public ReadOnlySpan<ushort> Indices => indices;
    public Box Bounds { get; } = Box.Around(Array.ConvertAll(vertices, v => v.Position));

    /// <summary>Draws the simplest version of the surface that is still similar enough to the full one.</summary>
    /// <param name="maxDifference">How far the version may differ from the full surface, in metres.</param>
    internal void Draw(float maxDifference)
    {
        if (vertexArray == 0) Upload();
        // The index buffer contains all versions, one after another, from the full one to the simplest one.
        int firstIndex = 0;
        int indexCount = indices.Length;
        foreach (var simplerVersion in levels)
        {
            if (simplerVersion.Difference > maxDifference) break;
            firstIndex += indexCount;
            indexCount = simplerVersion.Indices.Length;
        }
        Rlgl.EnableVertexArray(vertexArray);
        Rlgl.DrawVertexArrayElements(firstIndex, indexCount, null);
    }

    public void Dispose()
    {
        if (vertexArray == 0 || !Screen.HasDisplay) return;
        Rlgl.UnloadVertexArray(vertexArray);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
        vertexArray = 0;
    }

    /// <summary>Sends the vertices to the graphics card, and the triangles of the full surface and of all its simpler versions.</summary>
    void Upload()
    {
        const bool ChangesOften = false;
        vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);
        // Each vertex also gets the direction in which it moves outwards when the outline of the mesh is drawn.
        var sent = AddOutlineNormals();
        fixed (SentVertex* data = sent) vertexBuffer = Rlgl.LoadVertexBuffer(data, sent.Length * sizeof(SentVertex), ChangesOften);
        DescribeVertices();
        // The triangles of the full surface, and those of its simpler versions for a larger distance (levels).
        ushort[] allTriangles = [.. PutInDrawingOrder(indices), .. levels.SelectMany(level => PutInDrawingOrder(level.Indices))];
        fixed (ushort* data = allTriangles) indexBuffer = Rlgl.LoadVertexBufferElement(data, allTriangles.Length * sizeof(ushort), ChangesOften);
        Rlgl.DisableVertexArray();
    }

    /// <summary>Tells OpenGL at which byte of a vertex each input of the vertex shader begins.</summary>
    static void DescribeVertices()
    {
        const uint Position = 0, TextureCoordinates = 1, Normal = 2, Color = 3, Bones = 4, Weight = 5, OutlineNormal = 6;
        SetAttribute(Position, parts: 3, FloatType, normalised: false, offset: 0);
        SetAttribute(Normal, parts: 3, FloatType, normalised: false, offset: 12);
        SetAttribute(TextureCoordinates, parts: 2, FloatType, normalised: false, offset: 24);
        SetAttribute(Color, parts: 4, ByteType, normalised: true, offset: 32);
        SetAttribute(Bones, parts: 2, ShortType, normalised: false, offset: 36);
        SetAttribute(Weight, parts: 1, FloatType, normalised: false, offset: 40);
        SetAttribute(OutlineNormal, parts: 3, FloatType, normalised: false, offset: 44);
    }

    /// <summary>Returns the triangles in the order in which they are drawn: from the last to the first if <see cref="DrawsInReverse"/> is true.</summary>
    ushort[] PutInDrawingOrder(ushort[] triangles)
    {
        if (!DrawsInReverse) return triangles;
        var reversed = new ushort[triangles.Length];
        for (int i = 0; i < reversed.Length; i += 3) triangles.AsSpan(i, 3).CopyTo(reversed.AsSpan(reversed.Length - i - 3));
        return reversed;
    }

    static void SetAttribute(uint index, int parts, int type, bool normalised, int offset)
    {
        Rlgl.SetVertexAttribute(index, parts, type, normalised, sizeof(SentVertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }

    /// <summary>Returns the vertices, each with the direction in which it moves outwards when the outline of the mesh is drawn.</summary>
    SentVertex[] AddOutlineNormals()
    {
        var normals = new Dictionary<Vector3, Vector3>();
        foreach (var vertex in vertices) normals[vertex.Position] = normals.GetValueOrDefault(vertex.Position) + vertex.Normal;
        return Array.ConvertAll(vertices, v => new SentVertex(v, normals[v.Position]));
    }
}
