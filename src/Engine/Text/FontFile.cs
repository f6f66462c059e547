using System.Buffers.Binary;
using System.Text;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>An outline font: how wide its characters are, and their pixels at any size. Works without a display.</summary>
sealed unsafe class FontFile
{
    /// <summary>Widths are read once at this size, so that lines break alike at every window size.</summary>
    const int MeasuringSize = 96;

    readonly byte[] data;
    readonly Dictionary<int, float> advances = [];
    readonly float heightPerEm;
    readonly float ascent;

    public FontFile(string path)
    {
        data = File.ReadAllBytes(path);
        if (Tag(0) == "ttcf") UnwrapCollection();
        int head = FindTable("head"), hhea = FindTable("hhea");
        float unitsPerEm = BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(head + 18));
        float descent = BinaryPrimitives.ReadInt16BigEndian(data.AsSpan(hhea + 6)) / unitsPerEm;
        ascent = BinaryPrimitives.ReadInt16BigEndian(data.AsSpan(hhea + 4)) / unitsPerEm;
        heightPerEm = ascent - descent;
    }

    public bool Has(int character) => Advance(character) > 0;

    /// <summary>Width of a character, as a part of the font size; 0 when the file lacks it.</summary>
    public float Advance(int character)
    {
        if (!advances.TryGetValue(character, out float advance))
        {
            using var glyph = Rasterise(character, MeasuringSize);
            advances[character] = advance = glyph.Advance / (float)MeasuringSize;
        }
        return advance;
    }

    public RawGlyph Rasterise(int character, int size)
    {
        int height = (int)MathF.Round(size * heightPerEm);
        fixed (byte* file = data)
        {
            var info = Raylib.LoadFontData(file, data.Length, height, &character, 1, FontType.Default);
            // The offset is measured from the top of the line; what is wanted is the way up from the baseline.
            return new(info, (int)MathF.Round(ascent * size) - (info == null ? 0 : info->OffsetY));
        }
    }

    string Tag(int at) => Encoding.ASCII.GetString(data, at, 4);

    int FindTable(string tag)
    {
        int count = BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(4));
        for (int i = 0; i < count; i++)
            if (Tag(12 + i * 16) == tag) return BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(12 + i * 16 + 8));
        throw new InvalidDataException($"The font has no table \"{tag}\".");
    }

    /// <summary>A collection's tables lie at fixed places in the file, so its first font becomes readable when its directory moves to the front.</summary>
    void UnwrapCollection()
    {
        int directory = BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(12));
        int count = BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(directory + 4));
        data.AsSpan(directory, 12 + count * 16).CopyTo(data);
    }
}

/// <summary>The pixels of one character, one byte each, with its place on the line.</summary>
readonly unsafe struct RawGlyph(GlyphInfo* info, int top) : IDisposable
{
    public int Width => info == null || info->Image.Data == null ? 0 : info->Image.Width;
    public int Height => info == null || info->Image.Data == null ? 0 : info->Image.Height;
    public int Left => info == null ? 0 : info->OffsetX;

    /// <summary>Pixels from the baseline up to the glyph's top.</summary>
    public int Top => top;
    public int Advance => info == null ? 0 : info->AdvanceX;
    public ReadOnlySpan<byte> Row(int y) => new((byte*)info->Image.Data + y * Width, Width);
    public void Dispose() { if (info != null) Raylib.UnloadFontData(info, 1); }
}
