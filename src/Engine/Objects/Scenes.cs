namespace Quorlane.Engine;

/// <summary>A set of objects that come and go together.</summary>
public sealed class Scene(string name)
{
    internal List<SceneObject> RootList { get; } = [];
    public string Name { get; } = name;
    public IReadOnlyList<SceneObject> Roots => RootList;
}

/// <summary>The loaded scenes. Loading happens between two frames; a load asked for during a load waits its turn.</summary>
public static class Scenes
{
    static readonly List<Scene> loaded = [];
    static readonly Queue<Action> changes = new();

    /// <summary>Makes the objects of a scene, and gives one of them; none when there is no scene of that name.</summary>
    public static Func<string, SceneObject?> Source { get; set; } = _ => null;

    /// <summary>Objects here stay when other scenes go.</summary>
    public static Scene Persistent { get; private set; } = new("Persistent");
    public static Scene Current { get; private set; } = Persistent;
    public static IReadOnlyList<Scene> Loaded => loaded;

    /// <summary>Opens a scene in place of all others, or beside them. Resolves when its objects are there.</summary>
    public static Promise<Scene> Load(string name, bool beside = false)
    {
        var done = new Promise<Scene>();
        changes.Enqueue(() =>
        {
            if (!beside)
                foreach (var old in loaded.ToArray()) Close(old);
            done.Resolve(Open(name));
        });
        return done;
    }

    /// <summary>Ends a scene with all its objects. Resolves when they are gone.</summary>
    public static Promise Unload(string name)
    {
        var done = new Promise();
        changes.Enqueue(() =>
        {
            if (loaded.Find(s => s.Name == name) is { } scene) Close(scene);
            done.Resolve();
        });
        return done;
    }

    public static Scene? Find(string name) => loaded.Find(s => s.Name == name);

    /// <summary>The first object of that name in any scene, inactive ones included.</summary>
    public static SceneObject? FindObject(string name) => AllObjects().FirstOrDefault(o => o.IsAlive && o.Name == name);

    /// <summary>The first live component of a type in any scene.</summary>
    public static T? FindComponent<T>() where T : class
    {
        foreach (var at in AllObjects())
            if (at.IsAlive && at.Get<T>() is { } found) return found;
        return null;
    }

    public static IEnumerable<SceneObject> AllObjects()
    {
        foreach (var scene in loaded.Prepend(Persistent))
            foreach (var root in scene.Roots.ToArray())
                foreach (var at in root.Tree())
                    yield return at;
    }

    internal static void ApplyChanges()
    {
        for (int i = changes.Count; i > 0; i--) changes.Dequeue()();
    }

    internal static void Reset()
    {
        foreach (var scene in loaded.ToArray()) Close(scene);
        Empty(Persistent);
        changes.Clear();
        Current = Persistent;
    }

    static Scene Open(string name)
    {
        var scene = new Scene(name);
        loaded.Add(scene);
        Current = scene;
        try
        {
            // New objects land in the current scene by themselves, unless they are to stay when it goes.
            if (Source(name) == null) Log.Error($"There is no scene \"{name}\".");
        }
        catch (Exception error) { Log.Error($"The scene \"{name}\" cannot be created, and stays empty", error); }
        return scene;
    }

    static void Close(Scene scene)
    {
        loaded.Remove(scene);
        if (Current == scene) Current = loaded.LastOrDefault(Persistent);
        Empty(scene);
    }

    static void Empty(Scene scene)
    {
        foreach (var root in scene.Roots.ToArray()) root.DestroyNow();
    }
}
