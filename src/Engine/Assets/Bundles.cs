namespace Quorlane.Engine;

/// <summary>The loaded bundles by name, whatever its case. Each load counts one reference; a bundle goes when the last is released.</summary>
public static class Bundles
{
    public const string Extension = ".bundle";

    const int MaxTries = 8, TryAgainAfter = 100;

    sealed class Loaded(Bundle bundle)
    {
        public Bundle Bundle => bundle;

        /// <summary>The file that takes the place of its own, if there was one when it was read.</summary>
        public string? Later = LaterFileOf(bundle.Name);
        public DateTime ReadTime = DateTime.UtcNow;
        public int References;

        /// <summary>Something outside refers to its objects without counting.</summary>
        public bool StaysForGood;
    }

    static Dictionary<string, Loaded> loaded = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The folder with the packed content: beside the program, or where the build puts it.</summary>
    public static string Folder { get; set; } =
        Repository.Folder is { } sources ? Path.Combine(sources, "artifacts", "content") : Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Files of bundles that came later, by names in small letters. They take the place of those in the folder, or are new.</summary>
    public static IReadOnlyDictionary<string, string> Delivered { get; set; } = new Dictionary<string, string>();

    /// <summary>Bundles whose pictures have two pixels for each unit that they are drawn at. Others may be stretched.</summary>
    public static ISet<string> Fine { get; } = new HashSet<string>(StringComparer.OrdinalIgnoreCase);

    public static IEnumerable<string> Available => (Directory.Exists(Folder) ? Directory.EnumerateFiles(Folder, "*" + Extension) : [])
        .Select(f => Path.GetFileNameWithoutExtension(f)).Union(Delivered.Keys).Order();

    /// <summary>Loads a bundle or counts one more user of it. A missing or broken one is reported once and counts as empty.</summary>
    public static Bundle Load(string name)
    {
        var found = Get(name);
        found.References++;
        return found.Bundle;
    }

    /// <summary>Reads the file on another thread.</summary>
    public static async Routine<Bundle> LoadLater(string name)
    {
        if (!loaded.ContainsKey(name))
        {
            var read = await Task.Run(() => Read(name));
            if (!loaded.ContainsKey(name)) loaded[name] = read;
        }
        return Load(name);
    }

    public static void Release(string name)
    {
        if (!loaded.TryGetValue(name, out var found) || --found.References > 0 || found.StaysForGood) return;
        loaded.Remove(name);
        found.Bundle.Unload();
    }

    /// <summary>For large pictures that are not needed again soon: gives back what they take on the graphics card, until they are next drawn.</summary>
    public static void FreePictures(string name)
    {
        if (loaded.TryGetValue(name, out var found)) found.Bundle.FreePictures();
    }

    public static bool IsLoaded(string name) => loaded.ContainsKey(name);

    /// <summary>Finds an object by "bundle/name". From then on the bundle stays loaded for good.</summary>
    public static T? Find<T>(string path) where T : class => (T?)Find(path, typeof(T));

    /// <summary>The same for big things that come and go: whoever has loaded the bundle also decides when it goes.</summary>
    public static T? Borrow<T>(string path) where T : class => (T?)Find(path, typeof(T), isBorrowed: true);

    public static object? Find(string path, Type kind, bool isBorrowed = false)
    {
        int slash = path.IndexOf('/');
        if (slash < 0) return null;
        var found = Get(path[..slash]);
        found.StaysForGood |= !isBorrowed || found.References == 0;
        return found.Bundle.Find(path[(path.LastIndexOf('/') + 1)..], kind);
    }

    public static void UnloadAll()
    {
        foreach (var each in loaded.Values) each.Bundle.Unload();
        loaded.Clear();
    }

    /// <summary>Does something as if these had come later, while nothing that is loaded changes.</summary>
    internal static void Pretend(IReadOnlyDictionary<string, string> delivered, Action work)
    {
        var inUse = loaded;
        var before = Delivered;
        loaded = new(StringComparer.OrdinalIgnoreCase);
        Delivered = delivered;
        try { work(); }
        finally
        {
            UnloadAll();
            loaded = inUse;
            Delivered = before;
        }
    }

    /// <summary>
    /// Takes over bundles whose files have changed, and has every layout read anew, because they rest on the theme and on each other.
    /// Gives the templates that were in use, with their paths.
    /// </summary>
    internal static List<(string Path, SceneObject Template)> Refresh()
    {
        var templates = new List<(string, SceneObject)>();
        foreach (var (name, found) in loaded)
        {
            templates.AddRange(found.Bundle.Forget<SceneObject>().Select(t => ($"{name}/{t.Name}", t)));
            string file = FileOf(name);
            string? later = LaterFileOf(name);
            if (later == found.Later && File.GetLastWriteTimeUtc(file) <= found.ReadTime) continue;
            found.Later = later;
            found.ReadTime = DateTime.UtcNow;
            found.Bundle.Replace(File.Exists(file) ? File.ReadAllBytes(file) : EmptyArchive);
        }
        return templates;
    }

    static string FileOf(string name) => LaterFileOf(name) ?? OwnFileOf(name);
    static string? LaterFileOf(string name) => Delivered.GetValueOrDefault(name.ToLowerInvariant());
    static string OwnFileOf(string name) => Path.Combine(Folder, name.ToLowerInvariant() + Extension);

    static Loaded Get(string name)
    {
        if (!loaded.TryGetValue(name, out var found)) loaded[name] = found = Read(name);
        return found;
    }

    /// <summary>What has suffered since it came is read as it was before.</summary>
    static Loaded Read(string name)
    {
        foreach (string file in new[] { FileOf(name), OwnFileOf(name) }.Distinct())
            try { return new(new Bundle(name, ReadFile(file))); }
            catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
            {
                Log.Error($"The bundle \"{name}\" cannot be loaded: {error.Message}");
            }
        return new(new Bundle(name, EmptyArchive));
    }

    /// <summary>Another program may hold a file for a moment, such as one that looks for viruses.</summary>
    static byte[] ReadFile(string path)
    {
        for (int tries = 1; ; tries++)
        {
            try { return File.ReadAllBytes(path); }
            catch (IOException) when (tries < MaxTries && File.Exists(path)) { Thread.Sleep(TryAgainAfter); }
        }
    }

    /// <summary>The closing record of a zip archive without files.</summary>
    static byte[] EmptyArchive => [0x50, 0x4B, 5, 6, .. new byte[18]];
}
