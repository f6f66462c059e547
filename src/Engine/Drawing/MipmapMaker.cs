using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>Creates mipmaps: smaller copies of a picture. Without a graphics card, OpenGL would take many times longer.</summary>
static unsafe class MipmapMaker
{
    /// <summary>A mask that selects every second byte of a colour.</summary>
    const uint EvenBytes = 0x00FF00FF;
    /// <summary>The number 2 in both 16-bit halves of a uint. Each half holds a sum, and adding 2 before the division by four rounds the result.</summary>
    const uint Rounding = 0x00020002;

    /// <summary>Appends the mipmaps to the pixels of the picture. Pictures without four bytes for each pixel stay as they are.</summary>
    public static void AddMipmaps(ref Raylib_cs.Image image)
    {
        if (image.Format != PixelFormat.UncompressedR8G8B8A8) return;
        int count = BitOperations.Log2((uint)Math.Max(image.Width, image.Height)) + 1;
        int pixels = 0;
        for (int level = 0; level < count; level++) pixels += PixelCount(image, level);
        image.Data = Raylib.MemRealloc(image.Data, (uint)pixels * sizeof(uint));
        image.Mipmaps = count;
        var from = (uint*)image.Data;
        for (int level = 1, width = image.Width, height = image.Height; level < count; level++)
        {
            var to = from + width * height;
            Shrink(from, width, height, to);
            from = to;
            width = Half(width);
            height = Half(height);
        }
    }

    static int Half(int length) => Math.Max(length / 2, 1);

    /// <summary>Copies a picture with half its width and height. Each new pixel is the average of four old ones.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Shrink(uint* from, int width, int height, uint* to)
    {
        int newWidth = Half(width);
        int newHeight = Half(height);
        // In a picture that is only one pixel wide or high, the distance to the next pixel is 0, so that the same pixel is used again.
        int right = width > 1 ? 1 : 0, below = height > 1 ? width : 0;
        for (int y = 0; y < newHeight; y++)
            for (int x = 0; x < newWidth; x++)
            {
                var block = from + y * 2 * width + x * 2;
                to[y * newWidth + x] = Average(block[0], block[right], block[below], block[below + right]);
            }
    }

    /// <summary>Replaces the picture with its first mipmap, which has half the width and height.</summary>
    public static void ReplaceWithFirstMipmap(ref Raylib_cs.Image image)
    {
        int fullSizePixels = image.Width * image.Height;
        int mipmapPixels = 0;
        for (int level = 1; level < image.Mipmaps; level++) mipmapPixels += PixelCount(image, level);
        var pixels = new Span<uint>(image.Data, fullSizePixels + mipmapPixels);
        // The mipmaps follow the full picture, which is no longer needed. Move them over it.
        pixels[fullSizePixels..].CopyTo(pixels);
        image.Data = Raylib.MemRealloc(image.Data, (uint)mipmapPixels * sizeof(uint));
        image.Width = Half(image.Width);
        image.Height = Half(image.Height);
        image.Mipmaps--;
    }

    /// <summary>Returns the number of pixels in a mipmap. Level 0 is the picture itself.</summary>
    static int PixelCount(Raylib_cs.Image image, int level) => Math.Max(image.Width >> level, 1) * Math.Max(image.Height >> level, 1);

    /// <summary>Returns the average of four colours. It calculates two bytes of each colour at a time.</summary>
    static uint Average(uint a, uint b, uint c, uint d)
    {
        uint even = ((a & EvenBytes) + (b & EvenBytes) + (c & EvenBytes) + (d & EvenBytes) + Rounding) >> 2 & EvenBytes;
        uint odd = ((a >> 8 & EvenBytes) + (b >> 8 & EvenBytes) + (c >> 8 & EvenBytes) + (d >> 8 & EvenBytes) + Rounding) >> 2 & EvenBytes;
        return even | odd << 8;
    }
}
