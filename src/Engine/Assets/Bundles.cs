namespace Quorlane.Engine;

/// <summary>The loaded bundles by name. A bundle is unloaded when its last user releases it.</summary>
public static class Bundles
{
    public const string Extension = ".bundle";

    /// <summary>How often to try to read a file that another program has locked.</summary>
    const int MaxTries = 8;
    /// <summary>Milliseconds between two attempts to read a locked file.</summary>
    const int RetryDelay = 100;

    sealed class Loaded(Bundle bundle)
    {
        public Bundle Bundle => bundle;

        /// <summary>The downloaded file from which the bundle was last read; null if the bundle was read from the installed file.</summary>
        public string? DownloadedFile = DownloadedFileOf(bundle.Name);
        public DateTime ReadTime = DateTime.UtcNow;
        public int References;

        /// <summary>Whether the bundle is never unloaded, because some code uses its objects without being counted as a user.</summary>
        public bool StaysForGood;
    }

    static Dictionary<string, Loaded> loaded = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The folder with the packed content: beside an installed game, or where the build puts it.</summary>
    public static string Folder { get; set; } =
        Repository.Folder is { } sources ? Path.Combine(sources, "artifacts", "content") : Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Bundle files that the game got after its installation, by name in lower case. They replace those in <see cref="Folder"/>.</summary>
    public static IReadOnlyDictionary<string, string> Delivered { get; set; } = new Dictionary<string, string>();

    /// <summary>The names of bundles with pictures in high resolution. Small screens load them at half their size.</summary>
    public static ISet<string> HighResolution { get; } = new HashSet<string>(StringComparer.OrdinalIgnoreCase);

    public static IEnumerable<string> Available => (Directory.Exists(Folder) ? Directory.EnumerateFiles(Folder, "*" + Extension) : [])
        .Select(f => Path.GetFileNameWithoutExtension(f)).Union(Delivered.Keys).Order();

    /// <summary>Returns a bundle, and counts one more user of it. A missing or damaged bundle is reported once, and counts as empty.</summary>
    public static Bundle Load(string name)
    {
        var found = Get(name);
        found.References++;
        return found.Bundle;
    }

    /// <summary>Returns a bundle, and counts one more user of it. The file is read on another thread.</summary>
    public static async Routine<Bundle> LoadLater(string name)
    {
        if (!loaded.ContainsKey(name))
        {
            var read = await Task.Run(() => Read(name));
            // Keep the bundle that is in the list if other code has loaded it in the meantime.
            if (!loaded.ContainsKey(name)) loaded[name] = read;
        }
        // This also counts the caller as a user of the bundle.
        return Load(name);
    }

    /// <summary>Tells that a user no longer needs the bundle. When it has no users left, it is unloaded.</summary>
    public static void Release(string name)
    {
        if (!loaded.TryGetValue(name, out var found)) return;
        found.References--;
        if (found.References > 0 || found.StaysForGood) return;
        loaded.Remove(name);
        found.Bundle.Unload();
    }

    /// <summary>Frees the graphics memory of a bundle's pictures until they are drawn again.</summary>
    public static void FreePictures(string name)
    {
        if (loaded.TryGetValue(name, out var found)) found.Bundle.FreePictures();
    }

    public static bool IsLoaded(string name) => loaded.ContainsKey(name);

    /// <summary>Returns an object by its path "bundle/name"; null if there is none. Its bundle is never unloaded after this call.</summary>
    public static T? Find<T>(string path) where T : class => (T?)Find(path, typeof(T));

    /// <summary>Returns an object by its path "bundle/name"; null if there is none. Other code can unload the bundle later.</summary>
    public static T? Borrow<T>(string path) where T : class => (T?)Find(path, typeof(T), isBorrowed: true);

    public static object? Find(string path, Type kind, bool isBorrowed = false)
    {
        int slash = path.IndexOf('/');
        if (slash < 0) return null;
        var found = Get(path[..slash]);
        bool hasOtherUsers = found.References != 0;
        // Usually, keep the bundle loaded for ever, because the caller is not counted as a user of the bundle.
        // A borrowed object does not need that if the bundle has other users. The object may disappear when they release the bundle.
        bool mustStayLoaded = !isBorrowed || !hasOtherUsers;
        if (mustStayLoaded) found.StaysForGood = true;
        // A bundle finds its objects by their names alone, without the folders between.
        return found.Bundle.Find(path[(path.LastIndexOf('/') + 1)..], kind);
    }

    public static void UnloadAll()
    {
        foreach (var each in loaded.Values) each.Bundle.Unload();
        loaded.Clear();
    }

    /// <summary>Runs a function as if these files had been downloaded. The bundles of the running game do not change.</summary>
    /// <param name="downloadedFiles">The paths of the files, by the names of their bundles in lower case.</param>
    internal static void RunAsIfDownloaded(IReadOnlyDictionary<string, string> downloadedFiles, Action work)
    {
        var bundlesOfGame = loaded;
        var downloadedFilesOfGame = Delivered;
        // Begin with an empty list of loaded bundles, so that the function in the parameter "work" reads each bundle again.
        loaded = new(StringComparer.OrdinalIgnoreCase);
        Delivered = downloadedFiles;
        try { work(); }
        finally
        {
            UnloadAll();
            loaded = bundlesOfGame;
            Delivered = downloadedFilesOfGame;
        }
    }

    /// <summary>Reads changed bundles and all layouts again. Returns the templates that were in use, with their paths.</summary>
    internal static List<(string Path, SceneObject Template)> Refresh()
    {
        var oldTemplates = new List<(string, SceneObject)>();
        foreach (var (name, entry) in loaded)
        {
            // Read all layouts again when they are next needed, because they depend on the theme and on each other.
            foreach (var template in entry.Bundle.RemoveLoaded<SceneObject>()) oldTemplates.Add(($"{name}/{template.Name}", template));
            // Read the file that was downloaded, if there is one, and otherwise the file that was installed with the game.
            string? downloadedFile = DownloadedFileOf(name);
            string fileToRead = downloadedFile ?? OriginalFileOf(name);
            bool isUnchanged = downloadedFile == entry.DownloadedFile && File.GetLastWriteTimeUtc(fileToRead) <= entry.ReadTime;
            if (isUnchanged) continue;
            entry.DownloadedFile = downloadedFile;
            entry.ReadTime = DateTime.UtcNow;
            entry.Bundle.Replace(File.Exists(fileToRead) ? File.ReadAllBytes(fileToRead) : EmptyArchive);
        }
        return oldTemplates;
    }

    static string FileOf(string name) => DownloadedFileOf(name) ?? OriginalFileOf(name);
    static string? DownloadedFileOf(string name) => Delivered.GetValueOrDefault(name.ToLowerInvariant());
    static string OriginalFileOf(string name) => Path.Combine(Folder, name.ToLowerInvariant() + Extension);

    static Loaded Get(string name)
    {
        if (loaded.TryGetValue(name, out var found)) return found;
        found = Read(name);
        loaded[name] = found;
        return found;
    }

    /// <summary>Reads a bundle. If the downloaded file is damaged, reads the file that was installed with the game.</summary>
    static Loaded Read(string name)
    {
        // Try the downloaded file first, if there is one, and then the file that was installed with the game.
        foreach (string file in new[] { FileOf(name), OriginalFileOf(name) }.Distinct())
            try { return new(new Bundle(name, ReadFile(file))); }
            catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
            {
                Log.Error($"The bundle \"{name}\" cannot be loaded: {error.Message}");
            }
        return new(new Bundle(name, EmptyArchive));
    }

    /// <summary>Reads a file. Tries again if another program holds the file for a moment, as a virus scanner does.</summary>
    static byte[] ReadFile(string path)
    {
        for (int tries = 1; ; tries++)
        {
            try { return File.ReadAllBytes(path); }
            catch (IOException) when (tries < MaxTries && File.Exists(path)) { Thread.Sleep(RetryDelay); }
        }
    }

    /// <summary>The bytes of a zip archive that contains no files.</summary>
    static byte[] EmptyArchive => [0x50, 0x4B, 5, 6, .. new byte[18]];
}
