using System.Buffers.Binary;
using System.Text;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A font file. It tells how wide the characters are, and draws them at any size. It works without a display.</summary>
sealed unsafe class FontFile
{
    /// <summary>Widths are always measured at this size, so that lines break at the same places in every window.</summary>
    const int MeasuringSize = 96;

    /// <summary>The number of bytes before the first entry in the directory of tables.</summary>
    const int DirectoryHead = 12;
    /// <summary>The number of bytes in each entry of the directory.</summary>
    const int DirectoryEntry = 16;

    readonly byte[] data;
    readonly Dictionary<int, float> advances = [];
    readonly float heightPerEm;
    readonly float ascent;

    public FontFile(string path)
    {
        data = File.ReadAllBytes(path);
        if (Tag(0) == "ttcf") UnwrapCollection();
        int head = FindTable("head"), hhea = FindTable("hhea");
        // The positions of the fields in bytes. The first field is in the table "head", and the other two are in the table "hhea".
        const int UnitsPerEmOffset = 18, AscenderOffset = 4, DescenderOffset = 6;
        float unitsPerEm = BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(head + UnitsPerEmOffset));
        float descent = BinaryPrimitives.ReadInt16BigEndian(data.AsSpan(hhea + DescenderOffset)) / unitsPerEm;
        ascent = BinaryPrimitives.ReadInt16BigEndian(data.AsSpan(hhea + AscenderOffset)) / unitsPerEm;
        heightPerEm = ascent - descent;
    }

    public bool Has(int character) => Advance(character) > 0;

    /// <summary>Returns the width of a character, relative to the font size; 0 if the file does not contain it.</summary>
    public float Advance(int character)
    {
        if (advances.TryGetValue(character, out float advance)) return advance;
        using var glyph = Rasterise(character, MeasuringSize);
        advance = glyph.Advance / (float)MeasuringSize;
        advances[character] = advance;
        return advance;
    }

    /// <summary>Draws a character at a font size in pixels. The caller has to dispose of the result.</summary>
    public RawGlyph Rasterise(int character, int size)
    {
        int height = (int)MathF.Round(size * heightPerEm);
        fixed (byte* file = data)
        {
            var info = Raylib.LoadFontData(file, data.Length, height, &character, 1, FontType.Default);
            // Raylib measures the offset from the top of the line. Convert it into the distance from the baseline.
            int offset = info == null ? 0 : info->OffsetY;
            return new(info, (int)MathF.Round(ascent * size) - offset);
        }
    }

    string Tag(int index) => Encoding.ASCII.GetString(data, index, 4);

    /// <summary>Returns the index in the file at which a table begins.</summary>
    int FindTable(string tag)
    {
        // At this position, the file contains the number of its tables.
        const int CountOffset = 4;
        // At this position, the directory entry of a table tells where the table begins.
        const int BeginningOffset = 8;
        int count = BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(CountOffset));
        for (int i = 0; i < count; i++)
        {
            int entry = DirectoryHead + i * DirectoryEntry;
            if (Tag(entry) == tag) return BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(entry + BeginningOffset));
        }
        throw new InvalidDataException($"The font has no table \"{tag}\".");
    }

    /// <summary>Makes the first font of a collection readable, by moving the directory of its tables to the beginning.</summary>
    void UnwrapCollection()
    {
        int directory = BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(12));
        int count = BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(directory + 4));
        data.AsSpan(directory, DirectoryHead + count * DirectoryEntry).CopyTo(data);
    }
}

/// <summary>The pixels of one character, one byte for each, and its place on the line.</summary>
readonly unsafe struct RawGlyph(GlyphInfo* info, int top) : IDisposable
{
    public int Width => info == null || info->Image.Data == null ? 0 : info->Image.Width;
    public int Height => info == null || info->Image.Data == null ? 0 : info->Image.Height;
    public int Left => info == null ? 0 : info->OffsetX;

    /// <summary>The distance in pixels from the baseline up to the top of the character.</summary>
    public int Top => top;
    public int Advance => info == null ? 0 : info->AdvanceX;
    public ReadOnlySpan<byte> Row(int y) => new((byte*)info->Image.Data + y * Width, Width);
    public void Dispose() { if (info != null) Raylib.UnloadFontData(info, 1); }
}
