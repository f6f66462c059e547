using System.Numerics;
using Quorlane.Engine;
using Raylib_cs;

namespace Quorlane.Bench;

/// <summary>Draws frames into the game's window with Raylib alone. The game's own drawing is compared with these frames.</summary>
static class PlainFrame
{
    public static void Show(Action draw)
    {
        var size = Screen.Window;
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
        Rlgl.ClearColor(20, 27, 52, 255);
        Rlgl.ClearScreenBuffers();
        SetMatrices(Flat, Matrix4x4.Identity);
        draw();
        Window.Present();
    }

    /// <summary>Draws in 3D, as the camera sees it, and then switches back to 2D.</summary>
    public static void InWorld(Camera3D camera, Action draw)
    {
        float aspect = Screen.Window.X / Screen.Window.Y;
        SetMatrices(
            Matrix4x4.CreatePerspectiveFieldOfView(float.DegreesToRadians(camera.FovY), aspect, 0.01f, 1000),
            Matrix4x4.CreateLookAt(camera.Position, camera.Target, camera.Up));
        Rlgl.EnableDepthTest();
        draw();
        SetMatrices(Flat, Matrix4x4.Identity);
        Rlgl.DisableDepthTest();
    }

    static Matrix4x4 Flat => Matrix4x4.CreateOrthographicOffCenter(0, Screen.Window.X, Screen.Window.Y, 0, -1, 1);

    static unsafe void SetMatrices(Matrix4x4 projection, Matrix4x4 view)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.MatrixMode(MatrixMode.Projection);
        Rlgl.LoadIdentity();
        Rlgl.MultMatrixf((float*)&projection);
        Rlgl.MatrixMode(MatrixMode.ModelView);
        Rlgl.LoadIdentity();
        Rlgl.MultMatrixf((float*)&view);
    }
}
