using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A surface of triangles. It is sent to the graphics card when it is first drawn, so it can also be used without a display.</summary>
/// <param name="levels">Simpler versions with fewer triangles, for when the surface is far away.</param>
public sealed unsafe class Mesh(string name, ModelVertex[] vertices, ushort[] indices, params ModelLevel[] levels) : IDisposable
{
    const int FloatType = 0x1406, ByteType = 0x1401, ShortType = 0x1403;

    /// <summary>
    /// A vertex as it is sent to the graphics card. The outline is drawn in the average direction of all normals at the same place, so that it has no
    /// gaps at sharp edges.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    record struct SentVertex(ModelVertex Vertex, Vector3 OutlineNormal);

    uint array, vertexBuffer, indexBuffer;

    public string Name => name;

    /// <summary>
    /// Whether the triangles are drawn in reverse order. In a model, clothes come after the body below them. If they are drawn first, the graphics card can
    /// skip the hidden parts of the body.
    /// </summary>
    public bool LastFirst { get; init; }

    public ReadOnlySpan<ModelVertex> Vertices => vertices;
    public ReadOnlySpan<ushort> Indices => indices;
    public Box Extent { get; } = Box.Around(Array.ConvertAll(vertices, v => v.Position));

    /// <summary>Draws the simplest version of the surface that is still similar enough to the full one.</summary>
    /// <param name="distance">How far the version may differ from the full surface, in metres.</param>
    internal void Draw(float distance)
    {
        if (array == 0) Send();
        int first = 0;
        int count = indices.Length;
        foreach (var level in levels)
        {
            if (level.Distance > distance) break;
            first += count;
            count = level.Indices.Length;
        }
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElements(first, count, null);
    }

    public void Dispose()
    {
        if (array == 0 || !Screen.HasDisplay) return;
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
        array = 0;
    }

    /// <summary>Sends the vertices and the triangles of all versions to the graphics card.</summary>
    void Send()
    {
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        var sent = WithOutline();
        fixed (SentVertex* data = sent) vertexBuffer = Rlgl.LoadVertexBuffer(data, sent.Length * sizeof(SentVertex), false);
        // Describe a vertex to OpenGL: position, texture coordinates, normal, colour, bones, weight and outline normal. The last argument is the position of
        // the value in bytes.
        SetAttribute(0, 3, FloatType, false, 0);
        SetAttribute(1, 2, FloatType, false, 24);
        SetAttribute(2, 3, FloatType, false, 12);
        SetAttribute(3, 4, ByteType, true, 32);
        SetAttribute(4, 2, ShortType, false, 36);
        SetAttribute(5, 1, FloatType, false, 40);
        SetAttribute(6, 3, FloatType, false, 44);
        ushort[] all = [.. OrderTriangles(indices), .. levels.SelectMany(level => OrderTriangles(level.Indices))];
        fixed (ushort* data = all) indexBuffer = Rlgl.LoadVertexBufferElement(data, all.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    /// <summary>Returns the triangles in the order in which they are drawn.</summary>
    ushort[] OrderTriangles(ushort[] triangles)
    {
        if (!LastFirst) return triangles;
        var reversed = new ushort[triangles.Length];
        for (int i = 0; i < reversed.Length; i += 3) triangles.AsSpan(i, 3).CopyTo(reversed.AsSpan(reversed.Length - i - 3));
        return reversed;
    }

    static void SetAttribute(uint index, int parts, int type, bool normalised, int offset)
    {
        Rlgl.SetVertexAttribute(index, parts, type, normalised, sizeof(SentVertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }

    /// <summary>Returns the vertices, each with the direction in which its outline is drawn.</summary>
    SentVertex[] WithOutline()
    {
        var normals = new Dictionary<Vector3, Vector3>();
        foreach (var vertex in vertices) normals[vertex.Position] = normals.GetValueOrDefault(vertex.Position) + vertex.Normal;
        return Array.ConvertAll(vertices, v => new SentVertex(v, normals[v.Position]));
    }
}
