namespace Quorlane.Client.Framework;

/// <summary>A service that is made when somebody first asks for it, and then stays across scenes, below the <see cref="SingletonManager"/>.</summary>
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
        if (this is not T) throw new InvalidOperationException($"{GetType().FullName}はSingleton<T>を不正な形で継承しています");
        if (Object.GetBelow<Component>(includeInactive: false).Count() > 1)
            throw new InvalidOperationException($"{Object.Name}に{GetType().FullName}以外のコンポーネントがアタッチされています");
        // Whoever comes second has to go.
        if (Instance != this) Object.Destroy();
    }
}
