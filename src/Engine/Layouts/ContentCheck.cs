namespace Quorlane.Engine;

/// <summary>Reads packed content at once, so that its authors hear of every mistake before a player does, and no player gets what this program cannot use.</summary>
public static class ContentCheck
{
    /// <param name="prepare">Does what the game does before it reads its first layout.</param>
    /// <returns>What the engine and the game reported meanwhile, most of it with file and line.</returns>
    public static IReadOnlyList<string> Run(Action prepare) => Hear(level => level != LogLevel.Info, () =>
    {
        Bundles.UnloadAll();
        prepare();
        foreach (string name in Bundles.Available.ToArray()) ReadAll(name, _ => true);
    });

    /// <summary>Reads whatever speaks of parts of the program, as it would be with these files. The running game does not change.</summary>
    /// <param name="delivered">Files of bundles that have come, by names in small letters.</param>
    /// <returns>The first mistakes; none when the game can go on with all of them.</returns>
    public static IReadOnlyList<string> Try(IReadOnlyDictionary<string, string> delivered)
    {
        // Others go on meanwhile, and may have something to say about the game.
        int reader = Environment.CurrentManagedThreadId;
        var needed = new List<(string Path, Type[] Parts)>();
        Bundles.Pretend(new Dictionary<string, string>(), () =>
        {
            Layouts.Prepare();
            foreach (string name in Bundles.Available.Where(delivered.ContainsKey).ToArray())
                foreach (var (layout, kind) in Bundles.Load(name).Contents.ToArray())
                    if (kind == typeof(SceneObject)) needed.Add(($"{name}/{layout}", PartsOf($"{name}/{layout}")));
        });
        try
        {
            return Hear(level => level == LogLevel.Error && Environment.CurrentManagedThreadId == reader, () => Bundles.Pretend(delivered, () =>
            {
                Layouts.Prepare();
                foreach (string name in delivered.Keys) ReadAll(name, kind => kind != typeof(Texture) && kind != typeof(SoundClip));
                // The program opens them by their names, and works with what they are.
                foreach (var (path, parts) in needed)
                    if (Bundles.Find<SceneObject>(path) is not { } layout) Log.Error($"The new content has no layout \"{path}\", which the game needs.");
                    else if (Array.Find(parts, part => !layout.Components.Any(part.IsInstanceOfType)) is { } lost) Log.Error($"The layout \"{path}\" of the new content has no {lost.Name}, which the game needs.");
            }));
        }
        finally { Layouts.Prepare(); }
    }

    /// <summary>What the game itself has made of a layout, and not the engine.</summary>
    static Type[] PartsOf(string path) =>
        [.. Bundles.Find<SceneObject>(path)?.Components.Select(component => component.GetType()).Where(type => type.Assembly != typeof(Component).Assembly) ?? []];

    static List<string> Hear(Predicate<LogLevel> counts, Action read)
    {
        var problems = new List<string>();
        void Note(LogLevel level, string text) { if (counts(level)) problems.Add(text); }
        Log.Written += Note;
        try { read(); }
        finally { Log.Written -= Note; }
        return problems;
    }

    static void ReadAll(string name, Predicate<Type> isWanted)
    {
        var bundle = Bundles.Load(name);
        foreach (var (asset, kind) in bundle.Contents.ToArray())
            if (isWanted(kind)) bundle.Find(asset, kind);
    }
}
