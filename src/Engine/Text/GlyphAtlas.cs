using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>Where a drawn character lies in the atlas, and where it goes on the line, in pixels of its size.</summary>
readonly record struct Glyph(Vector2 UvFrom, Vector2 UvTo, float Left, float Top, int Width, int Height);

/// <summary>One texture that holds the characters in use, each at the sizes drawn. It fills as texts are drawn; when full it starts anew and all texts are built again.</summary>
static unsafe class GlyphAtlas
{
    const int Size = 2048;
    const int Gap = 1;

    static readonly Dictionary<(FontFile, int Character, int Size), Glyph> glyphs = [];
    static int x = Gap, y = Gap, rowHeight;

    public static Texture Texture { get; } = new("glyphs", Size, Size, Blank);

    /// <summary>Grows when the atlas starts anew.</summary>
    public static int Version { get; private set; }

    public static Glyph Get(FontFile font, int character, int size)
    {
        var key = (font, character, size);
        if (glyphs.TryGetValue(key, out var glyph)) return glyph;
        using var raw = font.Rasterise(character, size);
        return glyphs[key] = Place(raw);
    }

    static Glyph Place(RawGlyph raw)
    {
        if (raw.Width == 0 || raw.Height == 0 || raw.Width + 2 * Gap > Size || raw.Height + 2 * Gap > Size) return default;
        if (x + raw.Width + Gap > Size)
        {
            x = Gap;
            y += rowHeight + Gap;
            rowHeight = 0;
        }
        if (y + raw.Height + Gap > Size) Restart();
        Send(raw);
        var from = new Vector2(x, y) / Size;
        var to = new Vector2(x + raw.Width, y + raw.Height) / Size;
        x += raw.Width + Gap;
        rowHeight = Math.Max(rowHeight, raw.Height);
        return new(from, to, raw.Left, raw.Top, raw.Width, raw.Height);
    }

    static void Send(RawGlyph raw)
    {
        if (Texture.Id == 0) return;
        // A frame of clear pixels goes along, so that nothing of an earlier character shows at the edges.
        int width = raw.Width + 2 * Gap, height = raw.Height + 2 * Gap;
        var pixels = new ushort[width * height];
        for (int row = 0; row < raw.Height; row++)
        {
            var source = raw.Row(row);
            for (int i = 0; i < source.Length; i++) pixels[(row + Gap) * width + i + Gap] = (ushort)(source[i] * 0x101);
        }
        fixed (ushort* data = pixels)
            Rlgl.UpdateTexture(Texture.Id, x - Gap, y - Gap, width, height, PixelFormat.UncompressedGrayAlpha, data);
    }

    static void Restart()
    {
        glyphs.Clear();
        x = Gap;
        y = Gap;
        rowHeight = 0;
        Version++;
    }

    /// <summary>Without pixels, which would hold up the first picture: nothing is drawn from here before its own pixels are there.</summary>
    static Raylib_cs.Image Blank() => new() { Width = Size, Height = Size, Mipmaps = 1, Format = PixelFormat.UncompressedGrayAlpha };
}
