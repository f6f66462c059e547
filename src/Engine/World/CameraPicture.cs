using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// The picture of one camera on its way to the screen. It always comes about in this order, and what is off costs nothing:
/// solid things with their outlines and shadows, <see cref="DepthOfField"/>, see-through things, <see cref="Bloom"/>, what others draw before the blur, <see cref="MotionBlur"/>.
/// Then it is laid onto the screen, with <see cref="Camera.SoftEdges"/>, and <see cref="ColorFilter"/> over it.
/// </summary>
sealed class CameraPicture(Camera camera) : IDisposable
{
    RenderTarget? target;

    public void Paint(Action? beforeRender, Action? beforeBlur)
    {
        var (width, height) = ((int)(Screen.Pixels.X * camera.Resolution), (int)(Screen.Pixels.Y * camera.Resolution));
        if (target?.Width != width || target.Height != height)
        {
            target?.Dispose();
            target = new RenderTarget("world", width, height, readableDepth: true);
        }
        // Shadows need the picture's opacity, which only a solid picture can spare.
        bool isSolid = camera.Background is { A: 1 };
        Painter.Use(target);
        Painter.Fill(camera.Background ?? Color.Clear);
        beforeRender?.Invoke();

        var world = WorldPainter.Shared;
        world.Look(camera);
        world.DrawSolid(shadows: isSolid);
        Apply<DepthOfField>();
        world.DrawSeeThrough();
        Apply<Bloom>();
        beforeBlur?.Invoke();
        Apply<MotionBlur>();

        Painter.Use(null);
        PostPass.SoftEdges.Values.Set("Point", Vector2.One / target.Texture.Size);
        PostPass.SoftEdges.Values.Set("Size", target.Texture.Size);
        ScreenQuad.Draw(!isSolid ? null : camera.SoftEdges ? PostPass.SoftEdges : PostPass.Solid, target.Sprite, Color.White);
        Apply<ColorFilter>();
    }

    public void Dispose()
    {
        target?.Dispose();
        target = null;
    }

    void Apply<T>() where T : PostPass
    {
        if (camera.Get<T>() is { IsRunning: true } pass) pass.Apply(camera, target!);
    }
}
