using System.Globalization;
using System.IO.Compression;
using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A packed file of content, such as layouts and pictures: a zip archive that is loaded and unloaded as a whole.</summary>
public sealed class Bundle
{
    const string AtlasList = ".atlas";

    /// <summary>The most bytes that an archive may have after unpacking, so that a damaged one cannot fill the whole memory.</summary>
    const double MaxUnpacked = 256e6;

    readonly Dictionary<string, List<Entry>> entries = new(StringComparer.OrdinalIgnoreCase);
    byte[] data = [];
    MemoryStream packed = null!;
    ZipArchive archive = null!;

    sealed class Entry(string name, Type kind, Func<object> read)
    {
        object? loadedObject;
        public string Name => name;
        public Type Kind => kind;
        public object Object => loadedObject ??= read();
        public bool IsLoaded => loadedObject != null;
        public void Forget() => loadedObject = null;
    }

    public Bundle(string name, byte[] data)
    {
        Name = name;
        Open(data);
    }

    void Open(byte[] data)
    {
        this.data = data;
        packed = new MemoryStream(data);
        archive = new ZipArchive(packed);
        double unpackedSize = archive.Entries.Sum(file => (double)file.Length);
        if (unpackedSize > MaxUnpacked) throw new InvalidDataException("Its contents are larger than a bundle may be.");
        foreach (var file in archive.Entries)
        {
            string extension = Path.GetExtension(file.Name);
            if (extension == AtlasList) AddSprites(ReadText(file));
            else if (AssetReaders.KindOf(extension) is { } kind) Add(Path.GetFileNameWithoutExtension(file.Name), kind, () => Read(file, extension));
        }
    }

    public string Name { get; }

    /// <summary>The size of the archive in bytes.</summary>
    public int Size => data.Length;

    /// <summary>Returns the object with that name and of type T; null if there is none, or if it cannot be read.</summary>
    public T? Find<T>(string name) where T : class => (T?)Find(name, typeof(T));

    public object? Find(string name, Type kind)
    {
        if (!entries.TryGetValue(name, out var entriesWithName)) return null;
        var entry = entriesWithName.Find(e => kind.IsAssignableFrom(e.Kind));
        try { return entry?.Object; }
        catch (Exception error)
        {
            Log.Error($"{Name}/{name} cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>The name and the type of each object in the bundle. Reading this list loads none of them.</summary>
    public IEnumerable<(string Name, Type Kind)> Contents => entries.Values.SelectMany(named => named.Select(e => (e.Name, e.Kind)));

    /// <summary>Adds an object that was made by code. It replaces an object with the same name and type.</summary>
    public void Put(string name, object asset)
    {
        if (entries.TryGetValue(name, out var named)) named.RemoveAll(e => e.Kind == asset.GetType());
        Add(name, asset.GetType(), () => asset);
    }

    /// <summary>Replaces the archive with a new version. Objects that were made from the old version stay as they are.</summary>
    internal void Replace(byte[] data)
    {
        entries.Clear();
        archive.Dispose();
        Open(data);
    }

    /// <summary>Removes all loaded objects of type T from the bundle, and returns them. They are read again when needed.</summary>
    internal List<T> RemoveLoaded<T>() where T : class
    {
        var made = entries.Values.SelectMany(named => named).Where(e => e.IsLoaded && e.Kind == typeof(T)).ToList();
        var objects = made.ConvertAll(e => (T)e.Object);
        made.ForEach(e => e.Forget());
        return objects;
    }

    /// <summary>Starts to unpack all pictures on other threads, so that they are ready when they are drawn.</summary>
    public void PreparePictures()
    {
        foreach (var (name, kind) in Contents)
            if (kind == typeof(Texture)) Find<Texture>(name)?.Prepare();
    }

    /// <summary>Frees the graphics memory of all textures. A texture that is drawn again gets new memory.</summary>
    public void FreePictures()
    {
        foreach (var entry in entries.Values.SelectMany(named => named))
            if (entry is { IsLoaded: true, Object: Texture picture }) picture.Dispose();
    }

    /// <summary>Closes the archive, and frees the memory of all objects that were made from it.</summary>
    public void Unload()
    {
        foreach (var entry in entries.Values.SelectMany(named => named))
        {
            if (!entry.IsLoaded) continue;
            if (entry.Object is IDisposable disposable) disposable.Dispose();
            else if (entry.Object is SceneObject model) FreeMeshes(model);
        }
        entries.Clear();
        archive.Dispose();
    }

    /// <summary>Frees the graphics memory of a model's meshes. A mesh that is drawn again gets new memory.</summary>
    static void FreeMeshes(SceneObject model)
    {
        foreach (var renderer in model.GetBelow<MeshRenderer>()) renderer.Mesh?.Dispose();
    }

    void Add(string name, Type kind, Func<object> read)
    {
        // Objects of different types can have the same name.
        if (!entries.TryGetValue(name, out var entriesWithName))
        {
            entriesWithName = [];
            entries[name] = entriesWithName;
        }
        entriesWithName.Add(new(name, kind, read));
    }

    object Read(ZipArchiveEntry file, string extension) =>
        AssetReaders.Read(new(Name, Path.GetFileNameWithoutExtension(file.Name), extension, ReadBytes(file)));

    /// <summary>Adds the sprites of an atlas. Each line of the list is one sprite, with its values separated by tabs.</summary>
    void AddSprites(string list)
    {
        foreach (string line in list.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            // The columns: name, texture, left, top, width, height, pixels per unit, four border widths, and how far the picture
            // goes beyond the rectangle of its object on each of the four sides.
            string[] columns = line.Split('\t');
            string name = columns[0];
            Add(name, typeof(Sprite), ReadSprite);

            Sprite ReadSprite()
            {
                var texture = Find<Texture>(columns[1]) ?? Texture.White;
                var area = new Vector4(Number(2), Number(3), Number(4), Number(5));
                return new(name, texture, area, Density: Number(6), Border: FourWidths(7), Overhang: FourWidths(11));
            }

            float Number(int column) => float.Parse(columns[column], CultureInfo.InvariantCulture);
            Edges FourWidths(int column) => new(Number(column), Number(column + 1), Number(column + 2), Number(column + 3));
        }
    }

    /// <summary>Returns the unpacked bytes of a file. If it is stored without compression, they are not copied.</summary>
    ArraySegment<byte> ReadBytes(ZipArchiveEntry file)
    {
        using var stream = file.Open();
        bool isStoredUncompressed = stream is not DeflateStream;
        if (isStoredUncompressed)
        {
            // Read one byte, because only this moves the stream "packed" to the file. The file then begins one byte before the stream's position.
            int firstByte = stream.ReadByte();
            bool isEmpty = firstByte < 0;
            int start = (int)packed.Position - 1;
            if (!isEmpty) return new(data, start, (int)file.CompressedLength);
        }
        var bytes = new byte[file.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    string ReadText(ZipArchiveEntry file) => System.Text.Encoding.UTF8.GetString(ReadBytes(file));
}
