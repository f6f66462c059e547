using System.Text;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A file in a bundle, as it is given to the function that reads it.</summary>
public sealed record AssetFile(string Bundle, string Name, string Extension, ArraySegment<byte> Bytes)
{
    public string Text => Encoding.UTF8.GetString(Bytes);
    public Stream Stream => new MemoryStream(Bytes.Array!, Bytes.Offset, Bytes.Count, writable: false);
    public string Path => $"{Bundle}/{Name}{Extension}";
}

/// <summary>The content of a text file, which can be plain text, settings or a table.</summary>
public sealed record TextAsset(string Name, string Text);

/// <summary>Knows for each file extension which type of object the files contain, and how to read them.</summary>
public static class AssetReaders
{
    static readonly Dictionary<string, (Type Kind, Func<AssetFile, object> Read)> known = new()
    {
        [".txt"] = (typeof(TextAsset), file => new TextAsset(file.Name, file.Text)),
        [".json"] = (typeof(TextAsset), file => new TextAsset(file.Name, file.Text)),
        [".png"] = (typeof(Texture), ReadTexture),
        [".sound"] = (typeof(SoundClip), file => SoundClip.Read(file.Name, file.Stream)),
        [".model"] = (typeof(SceneObject), Models.Read),
        [".clip"] = (typeof(ClipFile), file => ClipFile.Read(file.Stream)),
    };

    public static void Add<T>(string extension, Func<AssetFile, T> read) where T : class => known[extension] = (typeof(T), read);

    internal static Type? KindOf(string extension) => known.TryGetValue(extension, out var found) ? found.Kind : null;
    internal static object Read(AssetFile file) => known[file.Extension].Read(file);

    static unsafe Texture ReadTexture(AssetFile file)
    {
        // At these bytes, a PNG file contains its size. The pixels are only unpacked when the picture is needed.
        const int WidthOffset = 16, HeightOffset = 20, HeaderLength = 24;
        var bytes = file.Bytes;
        bool isPng = bytes.Count >= HeaderLength && bytes[1] == 'P';
        if (!isPng) throw new InvalidDataException("not a PNG picture");
        int width = System.Buffers.Binary.BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(WidthOffset));
        int height = System.Buffers.Binary.BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(HeightOffset));
        return new Texture(file.Path, width, height, Unpack) { Mipmaps = true, IsHighResolution = Bundles.HighResolution.Contains(file.Bundle) };

        Raylib_cs.Image Unpack()
        {
            fixed (byte* extension = ".png\0"u8, packed = bytes.AsSpan()) return Raylib.LoadImageFromMemory((sbyte*)extension, packed, bytes.Count);
        }
    }
}
