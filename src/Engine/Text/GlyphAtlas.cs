using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A drawn character: its texture coordinates in the atlas, and its position on the line in pixels.</summary>
readonly record struct Glyph(Vector2 UvFrom, Vector2 UvTo, float Left, float Top, int Width, int Height);

/// <summary>A texture with all characters in use, once for each size. When it is full, it is emptied and filled again.</summary>
static unsafe class GlyphAtlas
{
    const int Size = 2048;
    /// <summary>The number of empty pixels between two characters.</summary>
    const int Gap = 1;

    static readonly Dictionary<(FontFile, int Character, int Size), Glyph> glyphs = [];
    /// <summary>The pixel at which the next character begins in the atlas.</summary>
    static int nextX = Gap, nextY = Gap;
    /// <summary>The height in pixels of the highest character in the current row.</summary>
    static int rowHeight;

    public static Texture Texture { get; } = new("glyphs", Size, Size, Blank);

    /// <summary>How often the atlas was emptied because it was full. A text that was built before that has to be built again.</summary>
    public static int Version { get; private set; }

    /// <summary>Returns a character of the atlas. If it is missing, it is drawn and added.</summary>
    public static Glyph Get(FontFile font, int character, int size)
    {
        var key = (font, character, size);
        if (glyphs.TryGetValue(key, out var glyph)) return glyph;
        using var raw = font.Rasterise(character, size);
        return glyphs[key] = AddToAtlas(raw);
    }

    /// <summary>Adds a character to the atlas.</summary>
    static Glyph AddToAtlas(RawGlyph raw)
    {
        bool isEmpty = raw.Width == 0 || raw.Height == 0;
        bool isTooLarge = raw.Width + 2 * Gap > Size || raw.Height + 2 * Gap > Size;
        if (isEmpty || isTooLarge) return default;
        MakeRoomFor(raw);
        Upload(raw);
        var from = new Vector2(nextX, nextY) / Size;
        var to = new Vector2(nextX + raw.Width, nextY + raw.Height) / Size;
        nextX += raw.Width + Gap;
        rowHeight = Math.Max(rowHeight, raw.Height);
        return new(from, to, raw.Left, raw.Top, raw.Width, raw.Height);
    }

    static void MakeRoomFor(RawGlyph raw)
    {
        bool isRowFull = nextX + raw.Width + Gap > Size;
        if (isRowFull)
        {
            nextX = Gap;
            nextY += rowHeight + Gap;
            rowHeight = 0;
        }
        bool isAtlasFull = nextY + raw.Height + Gap > Size;
        if (isAtlasFull) Clear();
    }

    /// <summary>Sends the pixels of a character to the texture on the graphics card.</summary>
    static void Upload(RawGlyph raw)
    {
        if (Texture.Id == 0) return;
        // Also send transparent pixels around the character, because they overwrite the remains of earlier characters.
        int width = raw.Width + 2 * Gap, height = raw.Height + 2 * Gap;
        var pixels = new ushort[width * height];
        for (int row = 0; row < raw.Height; row++)
        {
            var source = raw.Row(row);
            // Each pixel needs two bytes of the same value, for its brightness and its opacity.
            for (int column = 0; column < source.Length; column++) pixels[(row + Gap) * width + column + Gap] = (ushort)(source[column] * 0x101);
        }
        fixed (ushort* data = pixels)
            Rlgl.UpdateTexture(Texture.Id, nextX - Gap, nextY - Gap, width, height, PixelFormat.UncompressedGrayAlpha, data);
    }

    static void Clear()
    {
        glyphs.Clear();
        nextX = Gap;
        nextY = Gap;
        rowHeight = 0;
        Version++;
    }

    /// <summary>Returns a picture without pixel data, because sending empty pixels would delay the first frame.</summary>
    static Raylib_cs.Image Blank() => new() { Width = Size, Height = Size, Mipmaps = 1, Format = PixelFormat.UncompressedGrayAlpha };
}
