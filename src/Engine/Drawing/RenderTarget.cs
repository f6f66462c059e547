using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A picture that cameras and canvases can draw into, and that graphics and materials can show.</summary>
public sealed class RenderTarget : IDisposable
{
    RenderTexture2D gpu;

    public RenderTarget(string name, int width, int height)
    {
        (Width, Height) = (width, height);
        if (Screen.HasDisplay)
        {
            gpu = Raylib.LoadRenderTexture(width, height);
            Raylib.SetTextureFilter(gpu.Texture, TextureFilter.Bilinear);
            Texture = new Texture(name, gpu.Texture);
        }
        else Texture = Texture.Paintable(name, width, height);
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The graphics card stores it bottom row first; <see cref="Sprite"/> turns it upright.</summary>
    public Texture Texture { get; }
    public Sprite Sprite => new(Texture.Name, Texture, new(0, Height, Width, -Height));

    internal uint FrameBuffer => gpu.Id;

    /// <summary>Writes what was drawn as a PNG file.</summary>
    public void Save(string path) => Texture.Save(path, upsideDown: true);

    public void Dispose()
    {
        if (gpu.Id != 0 && Screen.HasDisplay) Raylib.UnloadRenderTexture(gpu);
        gpu = default;
    }
}
