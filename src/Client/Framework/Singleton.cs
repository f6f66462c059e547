namespace Quorlane.Client.Framework;

/// <summary>A component that exists only once. It is created on first use, and stays when the scene changes.</summary>
public abstract class Singleton<T> : GameBehaviour where T : Singleton<T>, new()
{
    static T? instance;

    public static bool IsInstanceExist => instance.IsAlive();

    public static T Instance
    {
        get
        {
            if (!instance.IsAlive()) instance = Scenes.FindComponent<T>() ?? new SceneObject(typeof(T).Name).Add<T>();
            return instance;
        }
    }

    protected override void OnCreate()
    {
        SingletonManager.Adopt(Object);
        // T must be the class itself, as in "class Foo : Singleton<Foo>".
        if (this is not T) throw new InvalidOperationException($"{GetType().FullName}はSingleton<T>を不正な形で継承しています");
        bool hasOtherComponents = Object.GetBelow<Component>(includeInactive: false).Count() > 1;
        if (hasOtherComponents) throw new InvalidOperationException($"{Object.Name}に{GetType().FullName}以外のコンポーネントがアタッチされています");
        // Keep only the first instance.
        if (Instance != this) Object.Destroy();
    }
}
