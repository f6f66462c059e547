using Quorlane.Client.Assets;

namespace Quorlane.Client.Shell;

/// <summary>The base class of managers with a single instance. If no loaded scene contains the instance, it is created.</summary>
public abstract class SingletonComponent<T> : Component where T : SingletonComponent<T>, new()
{
    static T? instance;
    /// <summary>Whether the manager that is being created now stays when another scene is loaded. Read by <see cref="OnCreate"/>.</summary>
    static bool isNewManagerPermanent;

    /// <summary>Whether the only instance of T exists and its object has not been destroyed.</summary>
    public static bool IsValid => instance.IsAlive();
    /// <summary>The only instance of T; null while <see cref="IsValid"/> is false.</summary>
    public static T? Current => instance.IsAlive() ? instance : null;
    public static T Instance => instance.IsAlive() ? instance : throw new InvalidOperationException($"{typeof(T).Name} has not been created.");

    public static void CreateInstance(bool bDontSceneChangeDelete) =>
        Create(bDontSceneChangeDelete, () => new SceneObject(typeof(T).Name).Add<T>());

    /// <summary>Creates the manager from a layout, unless a loaded scene already contains one.</summary>
    public static void CreateInstance(string resourcesPath, bool bDontSceneChangeDelete) =>
        Create(bDontSceneChangeDelete, () => ResourceCache.LoadSync<SceneObject>(resourcesPath)?.Copy().Get<T>()
            ?? throw new InvalidOperationException($"The layout \"{resourcesPath}\" has no {typeof(T).Name}."));

    /// <param name="destroy">Whether to destroy the manager's object too. If not, the next call of CreateInstance uses the same manager again.</param>
    public static void DeleteInstance(bool destroy)
    {
        if (destroy && instance.IsAlive()) instance.Object.DestroyNow();
        instance = null;
    }

    /// <summary>Returns whether a loaded scene contains a manager that is not registered yet.</summary>
    public static bool CheckAlreadyExistInstance() => !IsValid && Scenes.FindComponent<T>() != null;

    protected override void OnCreate()
    {
        if (isNewManagerPermanent) Object.KeepAcrossScenes();
    }

    static void Create(bool isPermanent, Func<T> createObject)
    {
        if (IsValid) return;
        instance = Scenes.FindComponent<T>();
        if (instance != null) return;
        // Set this flag for OnCreate, which runs within createObject. Reset the flag afterwards, so that OnCreate makes no other manager permanent.
        isNewManagerPermanent = isPermanent;
        instance = createObject();
        isNewManagerPermanent = false;
    }
}
