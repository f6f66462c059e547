using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// The picture of one camera on its way to the screen. It always comes about in this order, and what is off costs nothing:
/// solid things with their outlines and shadows, <see cref="DepthOfField"/>, see-through things, what others draw before the blur, <see cref="MotionBlur"/>.
/// Then it is laid onto the screen, with <see cref="Camera.SoftEdges"/> and <see cref="Bloom"/>, and <see cref="ColorFilter"/> over it.
/// </summary>
sealed class CameraPicture(Camera camera) : IDisposable
{
    static readonly Shader shader = new("Picture", null, WorldPass.Code("Picture.frag"));
    static readonly Material material = new("picture");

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
        beforeBlur?.Invoke();
        Apply<MotionBlur>();
        var bloom = Apply<Bloom>();

        Painter.Use(null);
        Lay(isSolid, bloom);
        Apply<ColorFilter>();
    }

    public void Dispose()
    {
        target?.Dispose();
        target = null;
    }

    /// <summary>Gives the pass that was applied, if there is one.</summary>
    T? Apply<T>() where T : PostPass
    {
        if (camera.Get<T>() is not { IsRunning: true } pass) return null;
        pass.Apply(camera, target!);
        return pass;
    }

    /// <summary>Does in one go what concerns every point of the screen, as software drawing takes long for each of them.</summary>
    void Lay(bool isSolid, Bloom? bloom)
    {
        var words = bloom != null ? ShaderWords.GLOW : ShaderWords.None;
        if (isSolid) words |= camera.SoftEdges ? ShaderWords.SOLID | ShaderWords.SOFT_EDGES : ShaderWords.SOLID;
        material.Shader = shader.With(words);
        material.Blend = isSolid ? Blend.Replace : Blend.Normal;
        material.Values.Set("Size", target!.Texture.Size);
        material.Values.Set("Point", Vector2.One / target.Texture.Size);
        if (bloom != null)
        {
            material.Values.Set("Glow", bloom.Glow!);
            material.Values.Set("Strength", bloom.Intensity);
        }
        ScreenQuad.Draw(material, target.Sprite, Color.White);
    }
}
