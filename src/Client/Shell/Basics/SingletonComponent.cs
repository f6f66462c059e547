using Quorlane.Client.Assets;

namespace Quorlane.Client.Shell;

/// <summary>A manager that exists once and lives on a scene object: one that a loaded scene brings, or else one made for it.</summary>
public abstract class SingletonComponent<T> : Component where T : SingletonComponent<T>, new()
{
    static T? instance;
    static bool keepsAcrossScenes;

    /// <summary>There is one, and nobody has destroyed its object.</summary>
    public static bool IsValid => instance.IsAlive();
    /// <summary>None as long as <see cref="IsValid"/> says so.</summary>
    public static T? Current => instance.IsAlive() ? instance : null;
    public static T Instance => instance.IsAlive() ? instance : throw new InvalidOperationException($"{typeof(T).Name} has not been created.");

    public static void CreateInstance(bool bDontSceneChangeDelete) =>
        Create(bDontSceneChangeDelete, () => new SceneObject(typeof(T).Name).Add<T>());

    /// <summary>Makes it from a layout when no scene has one.</summary>
    public static void CreateInstance(string resourcesPath, bool bDontSceneChangeDelete) =>
        Create(bDontSceneChangeDelete, () => ResourceCache.LoadSync<SceneObject>(resourcesPath)?.Copy().Get<T>()
            ?? throw new InvalidOperationException($"The layout \"{resourcesPath}\" has no {typeof(T).Name}."));

    /// <param name="destroy">Ends its scene object too; otherwise a later creation finds it again.</param>
    public static void DeleteInstance(bool destroy)
    {
        if (destroy && instance.IsAlive()) instance.Object.DestroyNow();
        instance = null;
    }

    /// <summary>A scene has brought one that is not registered yet.</summary>
    public static bool CheckAlreadyExistInstance() => !IsValid && Scenes.FindComponent<T>() != null;

    protected override void OnCreate()
    {
        if (keepsAcrossScenes) Object.KeepAcrossScenes();
    }

    static void Create(bool keep, Func<T> make)
    {
        if (IsValid) return;
        instance = Scenes.FindComponent<T>();
        if (instance != null) return;
        keepsAcrossScenes = keep;
        instance = make();
        // One that a scene brings later goes with its scene.
        keepsAcrossScenes = false;
    }
}
