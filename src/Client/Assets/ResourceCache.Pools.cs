using System.Numerics;

namespace Quorlane.Client.Assets;

public sealed partial class ResourceCache
{
    readonly Dictionary<string, Queue<SceneObject>> pools = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>A component that resets itself when its object returns to the pool.</summary>
    public interface IRentBehaviour { void OnUnrent(); }

    /// <summary>Returns a copy of a layout: an inactive one from the pool, or a new one. The copy does not keep the layout's bundle loaded.</summary>
    public static SceneObject Rent(string name)
    {
        var (bundle, obj) = SplitResourceName(name);
        return Rent(bundle, obj);
    }

    public static SceneObject Rent(string assetBundleName, string name) =>
        PoolOf($"{assetBundleName}/{name}").TryDequeue(out var parked) ? parked : Copy(assetBundleName, name);

    /// <summary>Returns a rented copy to its pool. Destroys objects that do not belong to a pool.</summary>
    public static void Unrent(SceneObject obj)
    {
        if (!obj.IsAlive) return;
        obj.Active = false;
        // Only rented copies have a tag, which names their pool.
        if (obj.Get<RentalTag>() is not { } tag)
        {
            obj.Destroy();
            return;
        }
        obj.Get<IRentBehaviour>()?.OnUnrent();
        Park(obj, tag.RentKey);
    }

    /// <summary>Creates copies in advance, until the pool contains n unused copies.</summary>
    public static void Prerent(string name, int n)
    {
        var (bundle, obj) = SplitResourceName(name);
        Prerent(bundle, obj, n);
    }

    public static void Prerent(string assetBundleName, string name, int n)
    {
        for (int held = PoolOf($"{assetBundleName}/{name}").Count; held < n; held++) Unrent(Copy(assetBundleName, name));
    }

    /// <summary>Destroys all unused copies in all pools.</summary>
    public void ClearRent()
    {
        foreach (var parked in pools.Values.SelectMany(pool => pool)) parked.DestroyNow();
        pools.Clear();
    }

    static Queue<SceneObject> PoolOf(string key)
    {
        if (!Instance.pools.TryGetValue(key, out var pool)) Instance.pools[key] = pool = [];
        return pool;
    }

    static SceneObject Copy(string assetBundleName, string name)
    {
        var template = LoadSync<SceneObject>(assetBundleName, name);
        if (template == null) Log.WarnOnce($"There is no layout \"{assetBundleName}/{name}\" to rent.");
        var copy = template?.Copy() ?? new SceneObject(name);
        copy.Add<RentalTag>().RentKey = $"{assetBundleName}/{name}";
        return copy;
    }

    static void Park(SceneObject obj, string key)
    {
        obj.SetParent(Instance.Object, keepWorld: false);
        obj.Position = Vector3.Zero;
        PoolOf(key).Enqueue(obj);
    }
}

/// <summary>Stores the name of the pool to which a rented copy returns.</summary>
public sealed class RentalTag : Component
{
    public string RentKey { get; set; } = "";
}
