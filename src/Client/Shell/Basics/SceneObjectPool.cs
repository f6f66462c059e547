using Quorlane.Client.Assets;

namespace Quorlane.Client.Shell;

/// <summary>Copies of one template that are used again and again. Who releases a copy also hides or moves it.</summary>
/// <param name="dontChangeParent">Copies stay where they are when all are released at once, and are only switched off.</param>
public sealed class SceneObjectPool(SceneObject template, bool dontChangeParent) : IDisposable
{
    readonly Stack<SceneObject> pool = [];
    readonly List<SceneObject> all = [];
    bool disposed;

    /// <summary>The copy released last, or a new one.</summary>
    public SceneObject Create()
    {
        ThrowIfDisposed();
        while (pool.TryPop(out var free))
            if (free.IsAlive) return free;
        var copy = template.Copy();
        all.Add(copy);
        return copy;
    }

    public void Release(SceneObject obj)
    {
        ThrowIfDisposed();
        obj.Get<ResourceCache.IRentBehaviour>()?.OnUnrent();
        pool.Push(obj);
    }

    public void ReleaseAll(SceneObject? parent)
    {
        ThrowIfDisposed();
        pool.Clear();
        all.RemoveAll(copy => !copy.IsAlive);
        foreach (var copy in all)
        {
            if (dontChangeParent) copy.Active = false;
            else copy.SetParent(parent, keepWorld: false);
            Release(copy);
        }
    }

    public void Dispose()
    {
        if (disposed) return;
        foreach (var copy in all) copy.Destroy();
        disposed = true;
    }

    void ThrowIfDisposed()
    {
        if (disposed) throw new InvalidOperationException("Already disposed");
    }
}
