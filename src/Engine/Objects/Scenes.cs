namespace Quorlane.Engine;

/// <summary>A set of objects that are loaded and unloaded together.</summary>
public sealed class Scene(string name)
{
    internal List<SceneObject> RootList { get; } = [];
    public string Name { get; } = name;
    public IReadOnlyList<SceneObject> Roots => RootList;
}

/// <summary>The loaded scenes. Requests to load or unload a scene are carried out at the start of the next frame.</summary>
public static class Scenes
{
    static readonly List<Scene> loaded = [];
    static readonly Queue<Action> changes = new();

    /// <summary>Creates the objects of the scene with this name, and returns their root; null if there is no such scene.</summary>
    public static Func<string, SceneObject?> CreateObjects { get; set; } = _ => null;

    /// <summary>The scene of objects that stay alive when other scenes are unloaded.</summary>
    public static Scene Persistent { get; private set; } = new("Persistent");
    public static Scene Current { get; private set; } = Persistent;
    public static IReadOnlyList<Scene> Loaded => loaded;

    /// <summary>Opens a scene at the start of the next frame. The promise is resolved when its objects exist.</summary>
    /// <param name="beside">Whether the other scenes stay open.</param>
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

    /// <summary>Ends a scene with all its objects at the start of the next frame. The promise is resolved when they are gone.</summary>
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

    /// <summary>Returns the first object of that name in all scenes, even if it is inactive; null if there is none.</summary>
    public static SceneObject? FindObject(string name) => AllObjects().FirstOrDefault(o => o.IsAlive && o.Name == name);

    /// <summary>Returns the first component of type T in all scenes; null if there is none.</summary>
    public static T? FindComponent<T>() where T : class
    {
        foreach (var current in AllObjects())
            if (current.IsAlive && current.Get<T>() is { } found) return found;
        return null;
    }

    public static IEnumerable<SceneObject> AllObjects()
    {
        foreach (var scene in loaded.Prepend(Persistent))
            foreach (var root in scene.Roots.ToArray())
                foreach (var sceneObject in root.Tree())
                    yield return sceneObject;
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
            // The new objects add themselves to the current scene, so the returned object is not needed.
            bool exists = CreateObjects(name) != null;
            if (!exists) Log.Error($"There is no scene \"{name}\".");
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
