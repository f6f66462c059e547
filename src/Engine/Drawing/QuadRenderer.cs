using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>Draws quads with the graphics card. All vertices of a canvas are sent at once. Then each batch needs one draw call.</summary>
static unsafe class QuadRenderer
{
    /// <summary>The most vertices that one call can draw, because their indexes have 16 bits.</summary>
    const int MaxVertices = 65536;
    const int VertexSize = 24;
    const int IndicesPerQuad = 6;
    // The OpenGL ids of the types float and unsigned byte.
    const int FloatType = 0x1406, ByteType = 0x1401;

    static uint vertexArray, vertexBuffer;
    static int capacity;
    static QuadVertex[] staging = [];

    /// <summary>Draws the batches of a canvas.</summary>
    /// <param name="area">The part of the canvas that fills the target.</param>
    /// <param name="target">The render target; null for the window.</param>
    public static void Draw(ReadOnlySpan<QuadBatch> batches, ScreenArea area, RenderTarget? target)
    {
        if (!Upload(batches)) return;
        if (target == null) UseWindow(area);
        Rlgl.DisableDepthTest();
        DrawAll(batches, Matrix4x4.CreateOrthographicOffCenter(area.Min.X, area.Max.X, area.Min.Y, area.Max.Y, -4000, 4000), target);
        if (target == null) UseWindow(Screen.Picture);
    }

    /// <summary>Draws quads among the objects of the world. They do not hide what is drawn later.</summary>
    public static void DrawInWorld(QuadBatch batch, Matrix4x4 viewProjection)
    {
        if (!Upload([batch])) return;
        Rlgl.DisableDepthMask();
        DrawAll([batch], viewProjection, null);
        Rlgl.EnableDepthMask();
    }

    static void DrawAll(ReadOnlySpan<QuadBatch> batches, Matrix4x4 projection, RenderTarget? target)
    {
        Rlgl.DisableBackfaceCulling();
        int offset = 0;
        foreach (var batch in batches)
        {
            SetClip(batch.Clip, target);
            UseMaterial(batch.Material, projection);
            Rlgl.EnableTexture(batch.Texture.Id);
            for (int from = 0; from < batch.Count; from += MaxVertices)
                DrawRange(offset + from, Math.Min(batch.Count - from, MaxVertices));
            offset += batch.Count;
        }
        Rlgl.DisableTexture();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableScissorTest();
        Rlgl.EnableBackfaceCulling();
        Painter.UseRaylibsBlend();
    }

    /// <summary>Sends the vertices of all batches to the graphics card. Returns false if there is nothing to draw.</summary>
    static bool Upload(ReadOnlySpan<QuadBatch> batches)
    {
        if (!Painter.Draws) return false;
        int count = CollectVertices(batches);
        if (count == 0) return false;
        Painter.FlushRaylib();
        ReserveVertices(count);
        fixed (QuadVertex* data = staging) Rlgl.UpdateVertexBuffer(vertexBuffer, data, count * VertexSize, 0);
        return true;
    }

    /// <summary>Sets the part of the window that is drawn into.</summary>
    static void UseWindow(ScreenArea area)
    {
        var (x, y, width, height) = PixelsOf(area.Min, area.Max, null);
        Rlgl.Viewport(x, y, width, height);
    }

    /// <summary>Converts a part of the canvas into pixels from the lower left of the target, or of the window if it is null.</summary>
    static (int X, int Y, int Width, int Height) PixelsOf(Vector2 min, Vector2 max, RenderTarget? target)
    {
        // Positions on the canvas are measured from its middle. The density is the number of pixels for each unit.
        var (density, middle) = target == null
            ? (Screen.Density, Screen.Corner + Screen.Pixels / 2)
            : (1, new Vector2(target.Width, target.Height) / 2);
        var from = middle + min * density;
        var to = middle + max * density;
        int x = (int)MathF.Round(from.X), y = (int)MathF.Round(from.Y);
        return (x, y, (int)MathF.Round(to.X) - x, (int)MathF.Round(to.Y) - y);
    }

    /// <summary>Copies the vertices of all batches into one array, and returns how many there are.</summary>
    static int CollectVertices(ReadOnlySpan<QuadBatch> batches)
    {
        int count = 0;
        foreach (var batch in batches) count += batch.Count;
        if (staging.Length < count) staging = new QuadVertex[Math.Max(count, 4096)];
        int offset = 0;
        foreach (var batch in batches)
        {
            batch.Vertices.AsSpan(0, batch.Count).CopyTo(staging.AsSpan(offset));
            offset += batch.Count;
        }
        return count;
    }

    /// <summary>Creates the vertex buffer, or replaces it with a larger one if it has no room for this many vertices.</summary>
    static void ReserveVertices(int count)
    {
        if (vertexArray == 0)
        {
            vertexArray = Rlgl.LoadVertexArray();
            Rlgl.EnableVertexArray(vertexArray);
            LoadIndices();
        }
        else Rlgl.EnableVertexArray(vertexArray);
        if (count <= capacity) return;
        if (vertexBuffer != 0) Rlgl.UnloadVertexBuffer(vertexBuffer);
        capacity = Math.Max(count, 16384);
        // Only reserve the memory. The vertices are sent again in each frame.
        vertexBuffer = Rlgl.LoadVertexBuffer(null, capacity * VertexSize, true);
    }

    /// <summary>Creates the index buffer, which divides each quad into two triangles.</summary>
    static void LoadIndices()
    {
        var indices = new ushort[MaxVertices / 4 * IndicesPerQuad];
        for (int quad = 0; quad < MaxVertices / 4; quad++)
        {
            ReadOnlySpan<int> corners = [0, 1, 2, 2, 3, 0];
            for (int i = 0; i < IndicesPerQuad; i++) indices[quad * IndicesPerQuad + i] = (ushort)(quad * 4 + corners[i]);
        }
        fixed (ushort* data = indices) Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
    }

    /// <summary>Draws some of the quads whose vertices were sent to the graphics card.</summary>
    static void DrawRange(int firstVertex, int vertexCount)
    {
        // Select the vertex array again for each call, because Raylib deselects it whenever it draws something itself.
        Rlgl.EnableVertexArray(vertexArray);
        int offset = firstVertex * VertexSize;
        Rlgl.EnableVertexBuffer(vertexBuffer);
        // The ids of the inputs of the vertex shader. The calls below tell OpenGL at which byte of a vertex each input begins.
        const uint Position = 0, TextureCoordinates = 1, Color = 3;
        SetAttribute(Position, parts: 3, FloatType, normalised: false, offset);
        SetAttribute(TextureCoordinates, parts: 2, FloatType, normalised: false, offset + 12);
        SetAttribute(Color, parts: 4, ByteType, normalised: true, offset + 20);
        int quadCount = vertexCount / 4;
        Rlgl.DrawVertexArrayElements(0, quadCount * IndicesPerQuad, null);
    }

    static void SetAttribute(uint index, int parts, int type, bool normalised, int offset)
    {
        Rlgl.SetVertexAttribute(index, parts, type, normalised, VertexSize, offset);
        Rlgl.EnableVertexAttribute(index);
    }

    /// <summary>Sets the shader, its uniforms and the blend mode. Without a material, these are the standard ones.</summary>
    static void UseMaterial(Material? material, Matrix4x4 projection)
    {
        Painter.SetBlend(material?.Blend ?? Blend.Normal);
        var shader = material?.Shader?.Gpu ?? new Raylib_cs.Shader { Id = Rlgl.GetShaderIdDefault(), Locs = Rlgl.GetShaderLocsDefault() };
        Rlgl.EnableShader(shader.Id);
        if (material?.Shader is { } own)
        {
            material.Values.SetUniforms(own);
            material.Values.BindTextures(own);
        }
        Rlgl.SetUniformMatrix(shader.Locs[(int)ShaderLocationIndex.MatrixMvp], Matrix4x4.Transpose(projection));
        // Raylib's standard shader multiplies all colours with this one.
        var white = Vector4.One;
        Rlgl.SetUniform(shader.Locs[(int)ShaderLocationIndex.ColorDiffuse], &white, (int)ShaderUniformDataType.Vec4, 1);
    }

    static void SetClip(Vector4? clip, RenderTarget? target)
    {
        if (clip is not { } area)
        {
            Rlgl.DisableScissorTest();
            return;
        }
        var (x, y, width, height) = PixelsOf(new(area.X, area.Y), new(area.Z, area.W), target);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, width, height);
    }
}
