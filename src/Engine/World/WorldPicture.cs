using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>The picture that cameras draw the world into before it comes onto the screen, below the interface.</summary>
static class WorldPicture
{
    static RenderTarget? target;

    public static void Begin()
    {
        int width = (int)Screen.Pixels.X, height = (int)Screen.Pixels.Y;
        if (target?.Width != width || target.Height != height)
        {
            target?.Dispose();
            target = new RenderTarget("world", width, height);
        }
        Painter.Use(target);
        Painter.Fill(Color.Clear);
    }

    /// <summary>Lays the picture over the screen. A solid one needs no mixing with what is there.</summary>
    public static void Finish(bool solid)
    {
        Painter.Use(null);
        if (solid) Rlgl.DisableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        // Raylib counts in pixels of the whole window, which are stretched over the part in use.
        Raylib.DrawTexturePro(target!.Texture.Gpu, new(0, 0, target.Width, -target.Height),
            new(0, 0, Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), default, 0, Raylib_cs.Color.White);
        Painter.FlushRaylib();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableColorBlend();
    }
}
