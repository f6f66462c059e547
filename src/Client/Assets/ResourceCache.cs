namespace Quorlane.Client.Assets;

/// <summary>
/// Gives the game what its bundles hold, by "bundle/object". A bundle is loaded when it is first asked for and released when nobody needs it
/// any more: objects hold references on it through <see cref="ResourceRefcountBehaviour"/>.
/// </summary>
public sealed partial class ResourceCache : SingletonComponent<ResourceCache>
{
    /// <summary>Seconds that an unused bundle stays when the caller sets no time.</summary>
    const float LastingTime = 120;

    readonly Dictionary<string, Resource> bundles = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Begins anew with the files that are there now.</summary>
    public static void Setup() => Instance.ClearRent();

    /// <summary>A name for a file that does not tell what is in it. On desktops all files keep their own.</summary>
    public static string GetStringHash(string p) => (GetStringHash64fn(p) & ulong.MaxValue >> 2).ToString("x16");

    /// <summary>Upper and lower case do not matter.</summary>
    public static ulong GetStringHash64fn(string p)
    {
        ulong hash = 0;
        foreach (char c in p.ToUpperInvariant().Replace('.', '_').Reverse()) hash = hash * 131 + c;
        return (hash << 8 | (byte)p.Length) & ulong.MaxValue >> 1;
    }

    /// <summary>The bundle of that name; it may still be loading.</summary>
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

    /// <summary>Lets a bundle go when nobody needs it.</summary>
    public static void Release(string filename)
    {
        if (Instance.bundles.TryGetValue(filename, out var found) && found.RefCount <= 0) ReleaseForce(filename);
    }

    public static void ReleaseForce(string filename)
    {
        if (Instance.bundles.Remove(filename, out var found)) found.Dispose();
    }

    /// <summary>Lets go of every bundle that nobody needs and nobody has asked for lately.</summary>
    /// <param name="forceDelay">How many seconds of game time "lately" is; below 0 for the usual two minutes.</param>
    public static void ReleaseAll(float forceDelay)
    {
        double since = Clock.Now - (forceDelay >= 0 ? forceDelay : LastingTime);
        foreach (var resource in Instance.bundles.Values.ToArray())
            if (resource is not AssetBundleResource { Bootstraped: true } && resource.LastLoadTime <= since) Release(resource.Name);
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
