namespace Quorlane.Client.Ui.Lists;

/// <summary>Hands out copies of one template and takes them back, so that nothing is created or destroyed while a list scrolls.</summary>
public sealed class PoolBehaviour : Component
{
    SceneObjectPool? pool;

    /// <summary>The template; the pool's own object when not set.</summary>
    public SceneObject? PoolObject { get; set; }

    /// <summary>Hides the pool's own object.</summary>
    public bool disableOnAwake { get; set; } = true;

    /// <summary>Copies that come back stay where they are, switched off.</summary>
    public bool DontChangeParent { get; set; }

    /// <summary>A copy under a parent. Without one it is given as it was left, most often inactive.</summary>
    public SceneObject Create(SceneObject? parent, bool active)
    {
        var copy = Pool.Create();
        if (parent == null) return copy;
        if (copy.Parent != parent) copy.SetParent(parent, keepWorld: false);
        if (active) copy.Active = true;
        return copy;
    }

    public void Release(SceneObject obj)
    {
        if (DontChangeParent) obj.Active = false;
        // Keeping the place in the world would leave a copy smaller that comes back while its screen is still growing.
        else obj.SetParent(Object, keepWorld: false);
        Pool.Release(obj);
    }

    public void ReleaseAll() => Pool.ReleaseAll(Object);

    /// <summary>Destroys every copy. The next use begins with a fresh pool.</summary>
    public void ClearAll()
    {
        pool?.Dispose();
        pool = null;
    }

    protected override void OnCreate() => _ = Pool;
    protected override void OnDestroy() => ClearAll();

    SceneObjectPool Pool
    {
        get
        {
            if (pool != null) return pool;
            pool = new(PoolObject ?? Object, DontChangeParent);
            if (disableOnAwake)
            {
                disableOnAwake = false;
                Object.Active = false;
            }
            return pool;
        }
    }
}
