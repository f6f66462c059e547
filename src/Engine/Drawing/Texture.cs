using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A picture on the graphics card. It is sent there when first drawn, so everything works without a display too. Colours are already weakened by their opacity.</summary>
public sealed unsafe class Texture : IDisposable
{
    readonly Func<Raylib_cs.Image>? pixels;
    readonly bool smooth;
    Texture2D gpu;
    Lazy<Raylib_cs.Image>? prepared;
    bool isHalf;

    /// <summary>Up to how many pixels the screen has for a unit, half of a picture made for two shows as much as all of it.</summary>
    const float EnoughForHalf = 1;

    /// <summary>When the next smaller copy is taken, in hundredths of a step; negative is later, which keeps pictures crisp.</summary>
    const int MipmapBias = -60;

    /// <param name="pixels">Makes the picture's pixels when they are needed; the texture frees them.</param>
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

    /// <summary>A texture that code paints itself, row by row from the top.</summary>
    public static Texture Paintable(string name, int width, int height, bool smooth = false)
    {
        return new Texture(name, width, height, () => Raylib.GenImageColor(width, height, new(0, 0, 0, 0)), smooth);
    }

    /// <summary>One white pixel, for graphics without a picture.</summary>
    public static Texture White { get; } = new("white", 4, 4, () => Raylib.GenImageColor(4, 4, Raylib_cs.Color.White));

    /// <summary>Keeps smaller copies of itself, so that it looks clean when it is drawn small. For pictures that never change.</summary>
    public bool Mipmaps { get; init; }

    /// <summary>Has two pixels for each unit that it is drawn at. A screen with fewer gets it at half its size, which takes a quarter of the memory.</summary>
    public bool IsFine { get; init; }

    public string Name { get; }
    public int Width { get; }
    public int Height { get; }
    public Vector2 Size => new(Width, Height);

    /// <summary>The number the graphics card knows it by; 0 without a display.</summary>
    public uint Id => Gpu.Id;

    internal Texture2D Gpu
    {
        get
        {
            // The window has grown.
            if (isHalf && Screen.Density > EnoughForHalf) Dispose();
            if (gpu.Id == 0 && Screen.HasDisplay && pixels != null) Send();
            return gpu;
        }
    }

    /// <summary>Has another thread make the pixels, so that nobody waits for them when it is first drawn.</summary>
    public void Prepare()
    {
        if (gpu.Id != 0 || !Screen.HasDisplay || pixels == null || prepared != null) return;
        // Whoever needs them before the thread has come to it makes them at once.
        var made = prepared = new(Make);
        Task.Run(() => made.Value);
    }

    /// <summary>Replaces all pixels with (width × height) packed colours.</summary>
    public void Paint(ReadOnlySpan<uint> colors)
    {
        if (colors.Length < Width * Height) throw new ArgumentException($"{Name} needs {Width * Height} pixels, not {colors.Length}.");
        if (Gpu.Id == 0) return;
        fixed (uint* data = colors) Raylib.UpdateTexture(gpu, data);
    }

    /// <summary>Writes it as a file of the kind that its name tells, such as PNG or, much faster, BMP.</summary>
    /// <exception cref="IOException">There is no such folder, or it takes no file.</exception>
    public void Save(string path) => Save(path, upsideDown: false);

    internal void Save(string path, bool upsideDown)
    {
        if (Gpu.Id == 0) throw new InvalidOperationException("Without a display there is no picture to save.");
        var image = Raylib.LoadImageFromTexture(gpu);
        if (upsideDown) Raylib.ImageFlipVertical(ref image);
        bool isWritten = path.EndsWith(".png", StringComparison.OrdinalIgnoreCase) ? WritePng(image, path) : Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
        if (!isWritten) throw new IOException($"The picture cannot be written to {path}.");
    }

    /// <summary>Raylib opens no file on Windows whose path has other than Latin letters, as the folder of an account may have.</summary>
    static unsafe bool WritePng(Raylib_cs.Image image, string path)
    {
        int size = 0;
        byte* png;
        fixed (byte* kind = ".png\0"u8) png = (byte*)Raylib.ExportImageToMemory(image, (sbyte*)kind, &size);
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
        isHalf = false;
        if (prepared is { } unused) Task.Run(() => Raylib.UnloadImage(unused.Value));
        prepared = null;
    }

    Raylib_cs.Image Make()
    {
        var image = pixels!();
        if (Mipmaps && image.Width > 0) SmallerCopies.Add(ref image);
        if (IsFine && image.Mipmaps > 1 && Screen.Density <= EnoughForHalf) SmallerCopies.TakeFirst(ref image);
        return image;
    }

    void Send()
    {
        var image = prepared?.Value ?? Make();
        prepared = null;
        if (image.Width == 0)
        {
            Log.Error($"The picture {Name} is damaged.");
            image = Raylib.GenImageColor(Width, Height, Raylib_cs.Color.White);
        }
        isHalf = image.Width < Width || image.Height < Height;
        gpu = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        if (Mipmaps)
        {
            if (gpu.Mipmaps == 1) Raylib.GenTextureMipmaps(ref gpu);
            Rlgl.TextureParameters(gpu.Id, Rlgl.TEXTURE_MIPMAP_BIAS_RATIO, MipmapBias);
        }
        Raylib.SetTextureFilter(gpu, Mipmaps ? TextureFilter.Trilinear : smooth ? TextureFilter.Bilinear : TextureFilter.Point);
        Raylib.SetTextureWrap(gpu, TextureWrap.Clamp);
    }
}
