namespace Quorlane.Client.Assets;

/// <summary>Loads objects from bundles by names such as "bundle/object", and releases bundles that have no more references.</summary>
public sealed partial class ResourceCache : SingletonComponent<ResourceCache>
{
    /// <summary>Seconds after the last request until an unused bundle may be released.</summary>
    const float UnusedSeconds = 120;

    readonly Dictionary<string, Resource> bundles = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Destroys all unused copies in the pools, because a download may have replaced the layouts from which they were made.</summary>
    public static void Setup() => Instance.ClearRent();

    /// <summary>Returns a hash of a name as 16 hexadecimal digits.</summary>
    public static string GetStringHash(string p) => (GetStringHash64fn(p) & ulong.MaxValue >> 2).ToString("x16");

    /// <summary>Returns a 63-bit hash of a name. Upper-case and lower-case letters give the same hash.</summary>
    public static ulong GetStringHash64fn(string p)
    {
        ulong hash = 0;
        foreach (char c in p.ToUpperInvariant().Replace('.', '_').Reverse()) hash = hash * 131 + c;
        return (hash << 8 | (byte)p.Length) & ulong.MaxValue >> 1;
    }

    /// <summary>Returns the bundle with this name. If it is not in the cache yet, starts to load it.</summary>
    public static Resource GetBundle(string name)
    {
        var known = Instance.bundles;
        if (!known.TryGetValue(name, out var resource)) known[name] = resource = new AssetBundleResource(name.ToLowerInvariant());
        resource.LastLoadTime = Clock.Now;
        return resource;
    }

    public static Resource LoadResource(string filename) => GetBundle(filename);
    public static Promise<Resource> LoadBundle(string name) => GetBundle(name).OnLoaded;
    public static bool IsExistBundle(string name) => Instance.bundles.TryGetValue(name, out var found) && found.IsLoaded;

    public static void AddLoadedResource(Resource res)
    {
        Instance.bundles[res.Name] = res;
        res.LastLoadTime = Clock.Now;
    }

    /// <summary>Releases a bundle if it has no references.</summary>
    public static void Release(string filename)
    {
        if (Instance.bundles.TryGetValue(filename, out var found) && found.RefCount <= 0) ReleaseForce(filename);
    }

    public static void ReleaseForce(string filename)
    {
        if (Instance.bundles.Remove(filename, out var found)) found.Dispose();
    }

    /// <summary>Releases bundles that have no references and were not used recently, except those loaded at the start.</summary>
    /// <param name="forceDelay">How long a bundle must have been unused, in seconds of game time; below 0 for the usual time.</param>
    public static void ReleaseAll(float forceDelay)
    {
        float minUnusedSeconds = forceDelay >= 0 ? forceDelay : UnusedSeconds;
        foreach (var resource in Instance.bundles.Values.ToArray())
        {
            bool isPermanent = resource is AssetBundleResource { Bootstraped: true };
            bool wasUsedRecently = resource.LastLoadTime > Clock.Now - minUnusedSeconds;
            // Release keeps bundles to which objects still refer.
            if (!isPermanent && !wasUsedRecently) Release(resource.Name);
        }
    }

    public static void ReleaseAllForce()
    {
        foreach (var resource in Instance.bundles.Values) resource.Dispose();
        Instance.bundles.Clear();
    }

    public static void ClearAllCache()
    {
        foreach (var resource in Instance.bundles.Values)
            if (!resource.CacheResident) resource.ClearCache();
    }

    protected override void OnDestroy()
    {
        foreach (var resource in bundles.Values) resource.Dispose();
    }
}
