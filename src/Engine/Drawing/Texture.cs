using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A picture for the graphics card, which gets it when it is first drawn. Its colours are multiplied by their opacity.</summary>
public sealed unsafe class Texture : IDisposable
{
    readonly Func<Raylib_cs.Image>? pixels;
    readonly bool smooth;
    Texture2D gpu;
    Lazy<Raylib_cs.Image>? prepared;
    bool isHalfSize;

    /// <summary>Up to this density of the screen, high-resolution pictures are loaded at half their size, which looks the same.</summary>
    const float MaxDensityForHalfSize = 1;

    /// <summary>Moves the choice between mipmaps, in hundredths of a level. Negative numbers look sharper.</summary>
    const int MipmapBias = -60;

    /// <param name="pixels">Creates the pixels of the picture when they are needed. The texture frees them.</param>
    public Texture(string name, int width, int height, Func<Raylib_cs.Image> pixels, bool smooth = true)
    {
        Name = name;
        Width = width;
        Height = height;
        this.pixels = pixels;
        this.smooth = smooth;
    }

    internal Texture(string name, Texture2D drawn)
    {
        Name = name;
        Width = drawn.Width;
        Height = drawn.Height;
        gpu = drawn;
    }

    /// <summary>Returns a texture whose pixels are set by code with <see cref="SetPixels"/>, row by row from the top.</summary>
    public static Texture CreateWritable(string name, int width, int height, bool smooth = false)
    {
        return new Texture(name, width, height, () => Raylib.GenImageColor(width, height, new(0, 0, 0, 0)), smooth);
    }

    /// <summary>A plain white texture, for graphics without a texture of their own.</summary>
    public static Texture White { get; } = new("white", 4, 4, () => Raylib.GenImageColor(4, 4, Raylib_cs.Color.White));

    /// <summary>Whether the texture has mipmaps, so that it looks clean when it is drawn small. Its pixels must then never change.</summary>
    public bool Mipmaps { get; init; }

    /// <summary>Whether the file has two pixels for each unit of the canvas. Also true on coarse screens, which load the picture at half its size.</summary>
    public bool IsHighResolution { get; init; }

    public string Name { get; }
    public int Width { get; }
    public int Height { get; }
    public Vector2 Size => new(Width, Height);

    /// <summary>The OpenGL id of the texture; 0 without a display.</summary>
    public uint Id => Gpu.Id;

    internal Texture2D Gpu
    {
        get
        {
            // Drop the half-size picture if the window has become larger. Upload then loads the picture in its full size.
            if (isHalfSize && Screen.Density > MaxDensityForHalfSize) Dispose();
            if (gpu.Id == 0 && Screen.HasDisplay && pixels != null) Upload();
            return gpu;
        }
    }

    /// <summary>Creates the pixels on another thread, so that the game does not wait for them when the picture is first drawn.</summary>
    public void Prepare()
    {
        if (gpu.Id != 0 || !Screen.HasDisplay || pixels == null || prepared != null) return;
        // Lazy creates the pixels only once, even if the picture is drawn before the task below has begun.
        var made = new Lazy<Raylib_cs.Image>(Make);
        prepared = made;
        Task.Run(() => made.Value);
    }

    /// <summary>Replaces all pixels. There must be a packed colour for each of them.</summary>
    public void SetPixels(ReadOnlySpan<uint> colors)
    {
        if (colors.Length < Width * Height) throw new ArgumentException($"{Name} needs {Width * Height} pixels, not {colors.Length}.");
        if (Gpu.Id == 0) return;
        fixed (uint* data = colors) Raylib.UpdateTexture(gpu, data);
    }

    /// <summary>Saves the picture to a file. Its extension decides the format, such as PNG or, much faster, BMP.</summary>
    public void Save(string path) => Save(path, upsideDown: false);

    internal void Save(string path, bool upsideDown)
    {
        if (Gpu.Id == 0) throw new InvalidOperationException("Without a display there is no picture to save.");
        var image = Raylib.LoadImageFromTexture(Gpu);
        if (upsideDown) Raylib.ImageFlipVertical(ref image);
        bool isWritten = path.EndsWith(".png", StringComparison.OrdinalIgnoreCase) ? WritePng(image, path) : Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
        if (!isWritten) throw new IOException($"The picture cannot be written to {path}.");
    }

    /// <summary>Writes a PNG file. Raylib only encodes it, because on Windows it cannot write to a path with Japanese letters.</summary>
    static unsafe bool WritePng(Raylib_cs.Image image, string path)
    {
        int size = 0;
        byte* png;
        fixed (byte* extension = ".png\0"u8) png = (byte*)Raylib.ExportImageToMemory(image, (sbyte*)extension, &size);
        if (png == null) return false;
        try
        {
            File.WriteAllBytes(path, new ReadOnlySpan<byte>(png, size));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return false; }
        finally { Raylib.MemFree(png); }
    }

    public void Dispose()
    {
        if (gpu.Id != 0 && Screen.HasDisplay) Raylib.UnloadTexture(gpu);
        gpu = default;
        isHalfSize = false;
        // Free prepared pixels that were never used. Another thread may still be creating them, so wait in the background.
        if (prepared is { } unusedPixels) Task.Run(() => Raylib.UnloadImage(unusedPixels.Value));
        prepared = null;
    }

    /// <summary>Creates the pixels of the picture, with mipmaps if it needs them.</summary>
    Raylib_cs.Image Make()
    {
        var image = pixels!();
        if (Mipmaps && image.Width > 0) MipmapMaker.AddMipmaps(ref image);
        if (IsHighResolution && image.Mipmaps > 1 && Screen.Density <= MaxDensityForHalfSize) MipmapMaker.ReplaceWithFirstMipmap(ref image);
        return image;
    }

    /// <summary>Sends the pixels to the graphics card.</summary>
    void Upload()
    {
        var image = TakePixels();
        // On small screens, high-resolution pictures are loaded at half their size.
        isHalfSize = image.Width < Width || image.Height < Height;
        gpu = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        if (Mipmaps) SetUpMipmaps();
        var filter = smooth ? TextureFilter.Bilinear : TextureFilter.Point;
        Raylib.SetTextureFilter(gpu, Mipmaps ? TextureFilter.Trilinear : filter);
        Raylib.SetTextureWrap(gpu, TextureWrap.Clamp);
    }

    /// <summary>Returns the pixels that another thread has prepared, or creates them now. A damaged picture becomes white.</summary>
    Raylib_cs.Image TakePixels()
    {
        var image = prepared?.Value ?? Make();
        prepared = null;
        bool isDamaged = image.Width == 0;
        if (!isDamaged) return image;
        Log.Error($"The picture {Name} is damaged.");
        return Raylib.GenImageColor(Width, Height, Raylib_cs.Color.White);
    }

    void SetUpMipmaps()
    {
        bool hasMipmaps = gpu.Mipmaps > 1;
        if (!hasMipmaps) Raylib.GenTextureMipmaps(ref gpu);
        Rlgl.TextureParameters(gpu.Id, Rlgl.TEXTURE_MIPMAP_BIAS_RATIO, MipmapBias);
    }
}
