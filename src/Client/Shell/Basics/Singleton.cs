namespace Quorlane.Client.Shell;

/// <summary>The base class of managers that exist only once. The game creates and deletes each of them explicitly, in a fixed order.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    static T? instance;

    public static bool IsValid => instance != null;
    /// <summary>The manager; null before it is created and after it is deleted.</summary>
    public static T? Current => instance;
    public static T Instance => instance ?? throw new InvalidOperationException($"{typeof(T).Name} has not been created.");

    public static void CreateInstance()
    {
        if (instance != null) return;
        // Store the manager before its start-up, because the start-up may call code that already needs the manager.
        instance = new T();
        instance.Startup();
    }

    public static void DeleteInstance()
    {
        if (instance == null) return;
        instance.Shutdown();
        instance = null;
    }

    protected virtual void Startup() { }
    protected virtual void Shutdown() { }
}
