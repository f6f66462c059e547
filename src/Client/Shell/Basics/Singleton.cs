namespace Quorlane.Client.Shell;

/// <summary>A manager that exists once. Somebody creates and deletes it at a fixed place in the order of start and shutdown.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    static T? instance;

    public static bool IsValid => instance != null;
    /// <summary>None before it is created, and after its end.</summary>
    public static T? Current => instance;
    public static T Instance => instance ?? throw new InvalidOperationException($"{typeof(T).Name} has not been created.");

    public static void CreateInstance()
    {
        if (instance != null) return;
        // Kept first, so that whatever its start-up calls already finds it.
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
