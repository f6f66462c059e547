using Quorlane.Client.Assets;

namespace Quorlane.Client.Shell;

/// <summary>A pool of copies of one template. <see cref="Release"/> leaves a copy visible, so the caller must hide or move it.</summary>
/// <param name="dontChangeParent">Whether <see cref="ReleaseAll"/> hides the copies, instead of moving them to another parent.</param>
public sealed class SceneObjectPool(SceneObject template, bool dontChangeParent) : IDisposable
{
    readonly Stack<SceneObject> freeCopies = [];
    readonly List<SceneObject> allCopies = [];
    bool disposed;

    /// <summary>Returns the copy that was released last, or creates a new one.</summary>
    public SceneObject Create()
    {
        ThrowIfDisposed();
        while (freeCopies.TryPop(out var free))
            if (free.IsAlive) return free;
        var copy = template.Copy();
        allCopies.Add(copy);
        return copy;
    }

    public void Release(SceneObject obj)
    {
        ThrowIfDisposed();
        obj.Get<ResourceCache.IRentBehaviour>()?.OnUnrent();
        freeCopies.Push(obj);
    }

    public void ReleaseAll(SceneObject? newParent)
    {
        ThrowIfDisposed();
        freeCopies.Clear();
        allCopies.RemoveAll(copy => !copy.IsAlive);
        foreach (var copy in allCopies)
        {
            // Hide the copy if it keeps its parent. Otherwise, the new parent is usually hidden, which also hides the copy.
            if (dontChangeParent) copy.Active = false;
            else copy.SetParent(newParent, keepWorld: false);
            Release(copy);
        }
    }

    public void Dispose()
    {
        if (disposed) return;
        foreach (var copy in allCopies) copy.Destroy();
        disposed = true;
    }

    void ThrowIfDisposed()
    {
        if (disposed) throw new InvalidOperationException("Already disposed");
    }
}
