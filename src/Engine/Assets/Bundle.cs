using System.Globalization;
using System.IO.Compression;
using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// Things that are loaded and let go together: a zip archive whose files become objects when they are first asked for.
/// Files ending in ".atlas" list the sprites cut from the archive's pictures.
/// </summary>
public sealed class Bundle
{
    const string AtlasList = ".atlas";

    /// <summary>Bytes that all files of an archive may have once they are unpacked. What came from elsewhere could else take all memory.</summary>
    const double MaxUnpacked = 256e6;

    readonly Dictionary<string, List<Entry>> entries = new(StringComparer.OrdinalIgnoreCase);
    byte[] data = [];
    MemoryStream packed = null!;
    ZipArchive archive = null!;

    sealed class Entry(string name, Type kind, Func<object> read)
    {
        object? made;
        public string Name => name;
        public Type Kind => kind;
        public object Object => made ??= read();
        public bool IsMade => made != null;
        public void Forget() => made = null;
    }

    public Bundle(string name, byte[] data)
    {
        Name = name;
        Open(data);
    }

    void Open(byte[] data)
    {
        this.data = data;
        archive = new ZipArchive(packed = new MemoryStream(data));
        if (archive.Entries.Sum(file => (double)file.Length) > MaxUnpacked) throw new InvalidDataException("Its contents are larger than a bundle may be.");
        foreach (var file in archive.Entries)
        {
            string extension = Path.GetExtension(file.Name);
            if (extension == AtlasList) AddSprites(ReadText(file));
            else if (AssetReaders.KindOf(extension) is { } kind) Add(Path.GetFileNameWithoutExtension(file.Name), kind, () => Read(file, extension));
        }
    }

    public string Name { get; }

    /// <summary>Bytes that the archive takes in memory.</summary>
    public int Size => data.Length;

    /// <summary>The object of that name that is a T, or none.</summary>
    public T? Find<T>(string name) where T : class => (T?)Find(name, typeof(T));

    public object? Find(string name, Type kind)
    {
        if (!entries.TryGetValue(name, out var named)) return null;
        var entry = named.Find(e => kind.IsAssignableFrom(e.Kind));
        try { return entry?.Object; }
        catch (Exception error)
        {
            Log.Error($"{Name}/{name} cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Every object's name and kind, without reading any.</summary>
    public IEnumerable<(string Name, Type Kind)> Contents => entries.Values.SelectMany(named => named.Select(e => (e.Name, e.Kind)));

    /// <summary>Adds an object made by code, or puts it in place of the one with its name.</summary>
    public void Put(string name, object asset)
    {
        if (entries.TryGetValue(name, out var named)) named.RemoveAll(e => e.Kind == asset.GetType());
        Add(name, asset.GetType(), () => asset);
    }

    /// <summary>Takes over changed content. What was made from the old one stays with whoever has it.</summary>
    internal void Replace(byte[] data)
    {
        entries.Clear();
        archive.Dispose();
        Open(data);
    }

    /// <summary>Has everything of a kind read anew when it is next asked for, and gives what there was of it.</summary>
    internal List<T> Forget<T>() where T : class
    {
        var made = entries.Values.SelectMany(named => named).Where(e => e.IsMade && e.Kind == typeof(T)).ToList();
        var objects = made.ConvertAll(e => (T)e.Object);
        made.ForEach(e => e.Forget());
        return objects;
    }

    /// <summary>Makes its pictures ready to be drawn, beside the game.</summary>
    public void PreparePictures()
    {
        foreach (var (name, kind) in Contents)
            if (kind == typeof(Texture)) Find<Texture>(name)?.Prepare();
    }

    /// <summary>Gives back the graphics memory of its pictures. Those still in use take it again when they are next drawn.</summary>
    public void FreePictures()
    {
        foreach (var entry in entries.Values.SelectMany(named => named))
            if (entry is { IsMade: true, Object: Texture picture }) picture.Dispose();
    }

    /// <summary>Lets go of the archive and of every object made from it.</summary>
    public void Unload()
    {
        foreach (var entry in entries.Values.SelectMany(named => named))
        {
            if (!entry.IsMade) continue;
            if (entry.Object is IDisposable used) used.Dispose();
            else if (entry.Object is SceneObject model) FreeMeshes(model);
        }
        entries.Clear();
        archive.Dispose();
    }

    /// <summary>A surface that is still in use takes its memory again when it is next drawn, as pictures do.</summary>
    static void FreeMeshes(SceneObject model)
    {
        foreach (var renderer in model.GetBelow<MeshRenderer>()) renderer.Mesh?.Dispose();
    }

    void Add(string name, Type kind, Func<object> read)
    {
        if (!entries.TryGetValue(name, out var named)) entries[name] = named = [];
        named.Add(new(name, kind, read));
    }

    object Read(ZipArchiveEntry file, string extension) =>
        AssetReaders.Read(new(Name, Path.GetFileNameWithoutExtension(file.Name), extension, ReadBytes(file)));

    /// <summary>Each line: name, picture, left, top, width, height, density, and the widths of the four borders and overhangs, parted by tabs.</summary>
    void AddSprites(string list)
    {
        foreach (string line in list.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] part = line.Split('\t');
            float Number(int at) => float.Parse(part[at], CultureInfo.InvariantCulture);
            Edges Widths(int at) => new(Number(at), Number(at + 1), Number(at + 2), Number(at + 3));
            Add(part[0], typeof(Sprite), () => new Sprite(part[0], Find<Texture>(part[1]) ?? Texture.White,
                new Vector4(Number(2), Number(3), Number(4), Number(5)), Number(6), Widths(7), Widths(11)));
        }
    }

    /// <summary>What is stored as it is, such as pictures, stays where it lies in the archive.</summary>
    ArraySegment<byte> ReadBytes(ZipArchiveEntry file)
    {
        using var stream = file.Open();
        // One byte read tells where it begins.
        if (stream is not DeflateStream && stream.ReadByte() >= 0) return new(data, (int)packed.Position - 1, (int)file.CompressedLength);
        var bytes = new byte[file.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    string ReadText(ZipArchiveEntry file) => System.Text.Encoding.UTF8.GetString(ReadBytes(file));
}
