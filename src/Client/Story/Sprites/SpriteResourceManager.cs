using Quorlane.Client.Assets;

namespace Quorlane.Client.Story;

/// <summary>Somebody who needs a bundle of pictures.</summary>
public interface ISpriteResourceBundle
{
    void OnLoadedAfter(ResourceCache.Resource resource, string bundleName);

    /// <summary>With whom the bundle goes again.</summary>
    SpriteResourceManager.GroupId GetGroupId();
}

/// <summary>Loads the pictures of stories, and lets go of all that a story needed when it is over.</summary>
public sealed class SpriteResourceManager : Singleton<SpriteResourceManager>
{
    public enum GroupId { NONE, DRAMA }

    /// <summary>A bundle, with one reference for each who took it.</summary>
    sealed record Taken(GroupId Group)
    {
        public List<ResourceCache.Resource> References { get; } = [];
    }

    readonly Dictionary<string, Taken> bundleDic_ = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, Sprite?> generalSprites_ = [], faceSprites_ = [], mapIconSprites_ = [];
    int loading;

    public void LoadBundle(string bundleFile, ISpriteResourceBundle infa)
    {
        if (!bundleDic_.TryGetValue(bundleFile, out var taken)) bundleDic_[bundleFile] = taken = new(infa.GetGroupId());
        loading++;
        ResourceCache.LoadBundle(bundleFile).Then(resource =>
        {
            // The story may be over by now.
            if (bundleDic_.GetValueOrDefault(bundleFile) != taken) return;
            resource.IncRef();
            resource.PreparePictures();
            taken.References.Add(resource);
            infa.OnLoadedAfter(resource, bundleFile);
        }).Catch(error => Log.Error($"The story pictures in the bundle \"{bundleFile}\" cannot be loaded", error)).Finally(() => loading--);
    }

    public void DestroyGroupBundle(GroupId groupId)
    {
        foreach (var (name, taken) in bundleDic_.Where(bundle => bundle.Value.Group == groupId).ToArray())
        {
            bundleDic_.Remove(name);
            foreach (var resource in taken.References) resource.DecRef();
            if (taken.References.Count > 0) ResourceCache.Release(name);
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

    /// <summary>The faces of characters lie among the icons.</summary>
    static Sprite? LoadSprite(Dictionary<string, Sprite?> cache, string filename) => cache.TryGetValue(filename, out var known) ? known
        : cache[filename] = IconManager.GetIcon("ui", filename) ?? IconManager.GetIcon("icon", filename);
}
