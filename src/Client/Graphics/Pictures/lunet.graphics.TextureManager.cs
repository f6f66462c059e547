using Quorlane.Client.Native;
using Quorlane.Client.img;

namespace Quorlane.Client.lunet.graphics;

/// <summary>Holds the textures of the game core: those that it paints itself, and those that it loads from its archive.</summary>
public sealed class TextureManager : Singleton<TextureManager>
{
    const int MaxPixels = 4096 * 4096;

    readonly Dictionary<int, (Texture Image, uint[] Pixels)> textures = [];

    public bool IsExistNativeTexture(int nativeControlId) => textures.ContainsKey(nativeControlId);
    public Texture? GetNativeTexture(int nativeControlId) => textures.GetValueOrDefault(nativeControlId).Image;

    /// <param name="pixelByte">The number of bytes per pixel: 1 for only opacity, 3 for a colour, 4 for a colour with opacity.</param>
    public void CreateNativeTexture(int nativeControlId, int w, int h, int pixelByte)
    {
        if (w < 1 || h < 1 || (long)w * h > MaxPixels || pixelByte is not (1 or 3 or 4))
            throw new InvalidDataException($"There is no picture of {w} x {h} pixels with {pixelByte} bytes.");
        var bytes = new byte[w * h * pixelByte];
        Bind.LunetGraphics_CopyTextureImage(nativeControlId, bytes);
        var pixels = new uint[w * h];
        // Reverse the order of the rows: the game core sends the lowest row first, but textures begin with the highest.
        for (int i = 0; i < pixels.Length; i++)
        {
            int row = h - 1 - i / w;
            int column = i % w;
            pixels[row * w + column] = ReadPixel(bytes.AsSpan(i * pixelByte, pixelByte));
        }
        Add(nativeControlId, w, h, pixels);
    }

    /// <summary>Creates a texture from an image file in the archive of the game core. Throws an exception if the file cannot be read.</summary>
    public void CreateNativeTextureForFILES(int nativeControlId, ulong file)
    {
        Bind.PremiumRF_Load(out byte[]? bytes, file);
        var image = PackedImage.Read(bytes ?? throw new InvalidDataException($"There is no packed picture 0x{file:X16}."));
        Add(nativeControlId, image.Width, image.Height, image.Pixels);
    }

    void Add(int nativeControlId, int w, int h, uint[] pixels)
    {
        DestroyNativeTexture(nativeControlId);
        textures[nativeControlId] = (Texture.CreateWritable($"native{nativeControlId}", w, h, smooth: true), pixels);
        Apply(nativeControlId);
    }

    public void DestroyNativeTexture(int nativeControlId)
    {
        if (textures.Remove(nativeControlId, out var found)) found.Image.Dispose();
    }

    /// <summary>Sets the colour of a pixel. Row 0 is the lowest. The change becomes visible with the next <see cref="Apply"/>.</summary>
    public void SetPixelNativeTexture(int nativeControlId, int x, int y, float r, float g, float b, float a)
    {
        if (!textures.TryGetValue(nativeControlId, out var found)) return;
        var (image, pixels) = found;
        if ((uint)x >= (uint)image.Width || (uint)y >= (uint)image.Height) return;
        int rowFromTop = image.Height - 1 - y;
        pixels[rowFromTop * image.Width + x] = new Color(r, g, b, a).Packed;
    }

    public void Apply(int nativeControlId)
    {
        if (textures.TryGetValue(nativeControlId, out var found)) found.Image.SetPixels(found.Pixels);
    }

    protected override void Shutdown()
    {
        foreach (var (image, _) in textures.Values) image.Dispose();
    }

    static uint ReadPixel(ReadOnlySpan<byte> pixel) => pixel.Length switch
    {
        1 => new Color(1, 1, 1, pixel[0] / 255f).Packed,
        3 => new Color(pixel[0] / 255f, pixel[1] / 255f, pixel[2] / 255f).Packed,
        _ => new Color(pixel[0] / 255f, pixel[1] / 255f, pixel[2] / 255f, pixel[3] / 255f).Packed,
    };
}
