namespace Quorlane.Engine;

/// <summary>Reads packed content in order to find mistakes, before a player meets them.</summary>
public static class ContentCheck
{
    /// <summary>Reads all packed content.</summary>
    /// <param name="prepare">Does what the game does before it reads its first layout.</param>
    /// <returns>All warnings and errors that were logged meanwhile.</returns>
    public static IReadOnlyList<string> Run(Action prepare) => CollectMessages(level => level != LogLevel.Info, () =>
    {
        Bundles.UnloadAll();
        prepare();
        foreach (string name in Bundles.Available.ToArray()) ReadAll(name, _ => true);
    });

    /// <summary>Checks whether this program can use downloaded bundles, which are newer than those that were installed with it.</summary>
    /// <param name="downloadedBundles">The files of the downloaded bundles, by the names of the bundles in lower case.</param>
    /// <returns>The errors that were found; none if the game can use all of the bundles.</returns>
    public static IReadOnlyList<string> FindErrors(IReadOnlyDictionary<string, string> downloadedBundles)
    {
        // A downloaded bundle replaces an installed one. So it must contain the same layouts, because the game needs them.
        var neededLayouts = ListInstalledLayouts(downloadedBundles.ContainsKey);
        // Only count the errors of this thread. The game goes on meanwhile on another thread, and can log errors that do not matter here.
        int thisThread = Environment.CurrentManagedThreadId;
        try { return CollectMessages(isCounted: IsErrorOfThisThread, read: ReadDownloadedBundles); }
        // Load the theme of the game again, because CheckDownloadedBundles has replaced it.
        finally { Layouts.Prepare(); }

        bool IsErrorOfThisThread(LogLevel level) => level == LogLevel.Error && Environment.CurrentManagedThreadId == thisThread;

        void ReadDownloadedBundles() => Bundles.RunAsIfDownloaded(downloadedBundles, CheckDownloadedBundles);

        // Logs an error for each mistake in the downloaded bundles.
        void CheckDownloadedBundles()
        {
            // Load the theme of the downloaded bundles.
            Layouts.Prepare();
            foreach (string name in downloadedBundles.Keys) ReadAll(name, IsNeitherPictureNorSound);
            CheckLayouts(neededLayouts);
        }
    }

    static bool IsNeitherPictureNorSound(Type kind) => kind != typeof(Texture) && kind != typeof(SoundClip);

    /// <summary>Returns the layouts in certain bundles that were installed with the game, each with the types of its components from the game.</summary>
    static List<(string Path, Type[] Components)> ListInstalledLayouts(Func<string, bool> isBundleWanted)
    {
        var layouts = new List<(string Path, Type[] Components)>();
        // Without downloaded bundles, the game reads the installed ones.
        var noDownloadedBundles = new Dictionary<string, string>();
        Bundles.RunAsIfDownloaded(noDownloadedBundles, ReadInstalledBundles);
        return layouts;

        void ReadInstalledBundles()
        {
            Layouts.Prepare();
            foreach (string bundle in Bundles.Available.Where(isBundleWanted).ToArray())
                foreach (var (name, kind) in Bundles.Load(bundle).Contents.ToArray())
                {
                    string path = $"{bundle}/{name}";
                    if (kind == typeof(SceneObject)) layouts.Add((path, TypesOf(path)));
                }
        }
    }

    /// <summary>Logs an error for each layout that the game needs and that is missing in the downloaded bundles, or lacks a component.</summary>
    static void CheckLayouts(List<(string Path, Type[] Components)> needed)
    {
        foreach (var (path, components) in needed)
        {
            if (Bundles.Find<SceneObject>(path) is not { } layout)
            {
                Log.Error($"The new content has no layout \"{path}\", which the game needs.");
                continue;
            }
            var missing = Array.Find(components, type => !layout.Components.Any(type.IsInstanceOfType));
            if (missing != null) Log.Error($"The layout \"{path}\" of the new content has no {missing.Name}, which the game needs.");
        }
    }

    /// <summary>Returns the types of the components in the root of a layout that belong to the game, and not to the engine.</summary>
    static Type[] TypesOf(string path)
    {
        var types = Bundles.Find<SceneObject>(path)?.Components.Select(component => component.GetType());
        return [.. types?.Where(type => type.Assembly != typeof(Component).Assembly) ?? []];
    }

    /// <summary>Returns the messages of certain levels that are logged while content is read.</summary>
    static List<string> CollectMessages(Predicate<LogLevel> isCounted, Action read)
    {
        var problems = new List<string>();
        void AddProblem(LogLevel level, string text) { if (isCounted(level)) problems.Add(text); }
        Log.Written += AddProblem;
        try { read(); }
        finally { Log.Written -= AddProblem; }
        return problems;
    }

    static void ReadAll(string name, Predicate<Type> isWanted)
    {
        var bundle = Bundles.Load(name);
        foreach (var (asset, kind) in bundle.Contents.ToArray())
            if (isWanted(kind)) bundle.Find(asset, kind);
    }
}
