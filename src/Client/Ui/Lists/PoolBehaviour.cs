namespace Quorlane.Client.Ui.Lists;

/// <summary>Creates copies of a template and reuses them, so that a scrolling list need not create and destroy objects.</summary>
public sealed class PoolBehaviour : Component
{
    SceneObjectPool? pool;

    /// <summary>The template for the copies; null if the pool's own object is the template.</summary>
    public SceneObject? PoolObject { get; set; }

    /// <summary>Whether the pool's own object is hidden at the start.</summary>
    public bool disableOnAwake { get; set; } = true;

    /// <summary>Whether a released copy is hidden and keeps its parent. Otherwise, it becomes a child of this object.</summary>
    public bool DontChangeParent { get; set; }

    /// <summary>Returns a copy from the pool as a child of the parent. If the parent is null, the copy keeps its last parent.</summary>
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
        // Keep the local size. A screen that is still growing would otherwise leave the copy too small.
        else obj.SetParent(Object, keepWorld: false);
        Pool.Release(obj);
    }

    public void ReleaseAll() => Pool.ReleaseAll(Object);

    /// <summary>Destroys all copies. The next use starts with a new pool.</summary>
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
