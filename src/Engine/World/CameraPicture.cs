using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Draws the image of a camera that draws on the screen, with all its effects in a fixed order.</summary>
sealed class CameraPicture(Camera camera) : IDisposable
{
    static readonly Shader shader = new("Picture", null, WorldPass.ReadCode("Picture.frag"));
    static readonly Material material = new("picture");

    RenderTarget? target;

    public void Paint(Action? beforeRender, Action? beforeMotionBlur)
    {
        PrepareTarget();
        // Shadows need the render target's alpha channel, so they are only possible with an opaque background.
        bool isSolid = camera.Background is { A: 1 };
        Painter.SetTarget(target);
        Painter.Fill(camera.Background ?? Color.Clear);
        beforeRender?.Invoke();
        DrawWorld(hasShadows: isSolid, beforeMotionBlur);
        // Calculate the glow of bright parts. CopyToScreen then adds it to the image.
        var bloom = Apply<Bloom>();
        // From now on, draw on the screen.
        Painter.SetTarget(null);
        CopyToScreen(isSolid, bloom);
        Apply<ColorFilter>();
    }

    void PrepareTarget()
    {
        int width = (int)(Screen.Pixels.X * camera.Resolution);
        int height = (int)(Screen.Pixels.Y * camera.Resolution);
        if (target?.Width == width && target.Height == height) return;
        target?.Dispose();
        target = new RenderTarget("world", width, height, readableDepth: true);
    }

    void DrawWorld(bool hasShadows, Action? beforeMotionBlur)
    {
        var world = WorldPainter.Shared;
        world.Prepare(camera);
        world.DrawOpaque(hasShadows);
        Apply<DepthOfField>();
        world.DrawTransparent();
        beforeMotionBlur?.Invoke();
        Apply<MotionBlur>();
    }

    public void Dispose()
    {
        target?.Dispose();
        target = null;
    }

    /// <summary>Applies an effect if the camera has it. Returns the effect; null if there is none.</summary>
    T? Apply<T>() where T : PostPass
    {
        if (camera.Get<T>() is not { IsRunning: true } pass) return null;
        pass.Apply(camera, target!);
        return pass;
    }

    /// <summary>Copies the image to the screen, and adds the glow and soft edges in the same step. This is faster without a graphics card.</summary>
    void CopyToScreen(bool isSolid, Bloom? bloom)
    {
        var features = ShaderFeatures.None;
        if (bloom != null) features |= ShaderFeatures.GLOW;
        if (isSolid) features |= ShaderFeatures.SOLID;
        if (isSolid && camera.SoftEdges) features |= ShaderFeatures.SOFT_EDGES;
        material.Shader = shader.With(features);
        material.Blend = isSolid ? Blend.Replace : Blend.Normal;
        // "Size" is the size of the picture in pixels. "Point" is the size of a pixel as a share of the picture.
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
