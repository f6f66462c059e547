using Quorlane.Client.Assets;

namespace Quorlane.Client.Story;

/// <summary>Handles a bundle with images for a story as soon as the bundle has loaded.</summary>
public interface ISpriteResourceBundle
{
    void OnLoadedAfter(ResourceCache.Resource resource, string bundleName);

    /// <summary>Returns the group of the bundle. All bundles of a group are released together.</summary>
    SpriteResourceManager.GroupId GetGroupId();
}

/// <summary>Loads the bundles with images for stories. When a story is over, all of them are released.</summary>
public sealed class SpriteResourceManager : Singleton<SpriteResourceManager>
{
    public enum GroupId { NONE, DRAMA }

    /// <summary>A bundle that is in use. It has one reference for each call of <see cref="LoadBundle"/>.</summary>
    sealed record LoadedBundle(GroupId Group)
    {
        public List<ResourceCache.Resource> References { get; } = [];
    }

    readonly Dictionary<string, LoadedBundle> bundleDic_ = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, Sprite?> generalSprites_ = [], faceSprites_ = [], mapIconSprites_ = [];
    int loading;

    /// <summary>Loads a bundle in the background.</summary>
    /// <param name="loader">Receives the bundle when it has loaded. Also tells to which group the bundle belongs.</param>
    public void LoadBundle(string bundleFile, ISpriteResourceBundle loader)
    {
        if (!bundleDic_.TryGetValue(bundleFile, out var bundle))
        {
            bundle = new(loader.GetGroupId());
            bundleDic_[bundleFile] = bundle;
        }
        loading++;
        ResourceCache.LoadBundle(bundleFile).Then(resource => KeepIfNeeded(resource)).Catch(LogError).Finally(() => loading--);

        void KeepIfNeeded(ResourceCache.Resource resource)
        {
            // Ignore the bundle if DestroyGroupBundle has removed it while it was loading, because the story has ended.
            bool isStillNeeded = bundleDic_.GetValueOrDefault(bundleFile) == bundle;
            if (!isStillNeeded) return;
            resource.IncRef();
            resource.PreparePictures();
            bundle.References.Add(resource);
            loader.OnLoadedAfter(resource, bundleFile);
        }

        void LogError(Exception error) => Log.Error($"The story pictures in the bundle \"{bundleFile}\" cannot be loaded", error);
    }

    public void DestroyGroupBundle(GroupId groupId)
    {
        foreach (var (name, bundle) in bundleDic_.Where(entry => entry.Value.Group == groupId).ToArray())
        {
            bundleDic_.Remove(name);
            foreach (var resource in bundle.References) resource.DecRef();
            // A bundle gets its first reference when it has loaded.
            bool hasLoaded = bundle.References.Count > 0;
            if (hasLoaded) ResourceCache.Release(name);
        }
    }

    public bool IsBusyLoadBundle() => loading > 0;

    public async Routine AllWaitLoadBundle()
    {
        while (IsBusyLoadBundle()) await Wait.NextFrame;
    }

    public Sprite? LoadFaceSprite(string filename) => LoadSprite(faceSprites_, filename);
    public Sprite? LoadWindowSprite(string filename) => LoadSprite(faceSprites_, filename);
    public Sprite? LoadMapIconSprite(string filename) => LoadSprite(mapIconSprites_, filename);
    public Sprite? LoadGeneralSprite(string filename) => LoadSprite(generalSprites_, filename);

    /// <summary>Returns a sprite from the cache. If it is not there, loads it from the bundle "ui" or else from "icon".</summary>
    static Sprite? LoadSprite(Dictionary<string, Sprite?> cache, string filename)
    {
        if (cache.TryGetValue(filename, out var cached)) return cached;
        var sprite = IconManager.GetIcon("ui", filename) ?? IconManager.GetIcon("icon", filename);
        cache[filename] = sprite;
        return sprite;
    }
}
