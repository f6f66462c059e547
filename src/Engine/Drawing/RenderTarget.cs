using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A render texture. Cameras and canvases draw into it, and images and materials can show it.</summary>
public sealed unsafe class RenderTarget : IDisposable
{
    RenderTexture2D gpu;
    uint colorBuffer;

    /// <param name="readableDepth">Whether shaders can read the depth buffer.</param>
    public RenderTarget(string name, int width, int height, bool readableDepth = false)
    {
        Width = width;
        Height = height;
        if (Screen.HasDisplay)
        {
            gpu = Load(width, height, readableDepth);
            Texture = new Texture(name, gpu.Texture);
            if (readableDepth) Depth = new Texture(name + " depths", gpu.Depth);
        }
        else Texture = Texture.CreateWritable(name, width, height);
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The texture with the colours. It stores the lowest row first, so use <see cref="Sprite"/> to show it upright.</summary>
    public Texture Texture { get; }
    public Sprite Sprite => new(Texture.Name, Texture, new(0, Height, Width, -Height));

    /// <summary>The depth buffer as a texture; null if shaders cannot read it.</summary>
    internal Texture? Depth { get; }
    /// <summary>The OpenGL id of the framebuffer with colours and depth buffer; 0 without a display.</summary>
    internal uint FrameBuffer => gpu.Id;

    /// <summary>The OpenGL id of a second framebuffer, which has the same colours but no depth buffer.</summary>
    internal uint ColorBuffer
    {
        get
        {
            if (colorBuffer != 0) return colorBuffer;
            colorBuffer = Rlgl.LoadFramebuffer();
            Rlgl.FramebufferAttach(colorBuffer, gpu.Texture.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
            return colorBuffer;
        }
    }

    /// <summary>Saves the picture to a file. The file extension decides the format, such as PNG.</summary>
    public void Save(string path) => Texture.Save(path, upsideDown: true);

    public void Dispose()
    {
        if (gpu.Id == 0 || !Screen.HasDisplay) return;
        if (colorBuffer != 0) Rlgl.UnloadFramebuffer(colorBuffer);
        Raylib.UnloadRenderTexture(gpu);
        gpu = default;
        colorBuffer = 0;
    }

    static RenderTexture2D Load(int width, int height, bool readableDepth)
    {
        var made = new RenderTexture2D
        {
            Id = Rlgl.LoadFramebuffer(),
            Texture = new() { Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 },
            // A shader can read a depth texture, but not a render buffer. The last argument asks for a render buffer.
            Depth = new() { Id = Rlgl.LoadTextureDepth(width, height, !readableDepth), Width = width, Height = height, Mipmaps = 1 },
        };
        made.Texture.Id = Rlgl.LoadTexture(null, width, height, made.Texture.Format, 1);
        Raylib.SetTextureFilter(made.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(made.Texture, TextureWrap.Clamp);
        Rlgl.FramebufferAttach(made.Id, made.Texture.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(made.Id, made.Depth.Id, FramebufferAttachType.Depth,
            readableDepth ? FramebufferAttachTextureType.Texture2D : FramebufferAttachTextureType.Renderbuffer, 0);
        return made;
    }
}
