using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.lunet;

// The 2D graphics that the game core draws itself. They lie above the 3D world and below the user interface.
public sealed partial class NativeController
{
    const int MAX_UPADATE_GL_BUFFER = 0x20000, MAX_UPADATE_GL_VERTEX_BUFFER = 0x100000, MAX_UPADATE_GL_INDEX_BUFFER = 0x20000;

    readonly byte[] aUpdateGLBuffer_ = new byte[MAX_UPADATE_GL_BUFFER], aUpdateGLVertexBuffer_ = new byte[MAX_UPADATE_GL_VERTEX_BUFFER],
        aUpdateGLIndexBuffer_ = new byte[MAX_UPADATE_GL_INDEX_BUFFER];
    readonly DrawList2d drawList = new();

    /// <summary>Gives the game core the buffers for its 2D graphics.</summary>
    public void FeedbackToNaitve() => Bind.GL_SendBuffer(aUpdateGLBuffer_, MAX_UPADATE_GL_BUFFER, aUpdateGLVertexBuffer_, MAX_UPADATE_GL_VERTEX_BUFFER,
        aUpdateGLIndexBuffer_, MAX_UPADATE_GL_INDEX_BUFFER);

    /// <summary>Draws the 2D graphics of the game core, after the camera has drawn the 3D world.</summary>
    public void UpdateGLFromNaitve()
    {
        int words = Bind.GL_RecvSetCommandNum();
        if (words < 1) return;
        try { drawList.Read(aUpdateGLBuffer_, words * sizeof(int), aUpdateGLVertexBuffer_, Draw); }
        catch (ArgumentOutOfRangeException) { DebugSystem.Assert(false, "The game core's 2D list needs more vertices than there is room for."); }
    }

    static void Draw(int shader, int texture, ReadOnlySpan<QuadVertex> corners)
    {
        var graphics = GraphicsSystem.Instance;
        var material = shader switch
        {
            DrawList2d.Fill => graphics.GetFill2dShader(),
            DrawList2d.DebugFont => graphics.GetDebugFontShader(),
            _ => graphics.GetTexture2dShader(),
        };
        ScreenQuad.DrawStrip(material, shader == DrawList2d.Fill ? null : TextureManager.Instance.GetNativeTexture(texture), corners);
    }
}
