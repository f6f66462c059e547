namespace Quorlane.Client.Assets;

public sealed partial class ResourceCache
{
    readonly Dictionary<string, SceneObject> preloaded = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The object itself. Nothing keeps its bundle loaded.</summary>
    public static Promise<T?> Load<T>(string name) where T : class => Load<T>(name, null);

    /// <summary>The object itself; its bundle stays loaded as long as the owner lives.</summary>
    public static Promise<T?> LoadAndRefCount<T>(string name, SceneObject? refCountOwner) where T : class =>
        Load<T>(name, resource => Hold<ResourceRefcountBehaviour>(refCountOwner, resource, shared: false));

    /// <summary>The same for an owner that changes what it shows: with the first object from another bundle it lets go of the one before.</summary>
    public static Promise<T?> LoadAndRefCountEx<T>(string name, SceneObject? refCountOwner) where T : class =>
        Load<T>(name, resource => Hold<ResourceRefcountBehaviourEx>(refCountOwner, resource, shared: true));

    /// <summary>A component of the template itself, not of a copy.</summary>
    public static Promise<T?> LoadAndRefCountAsComponent<T>(string name, SceneObject? refCountOwner) where T : class =>
        LoadAndRefCount<SceneObject>(name, refCountOwner).Then(template => template?.Get<T>());

    /// <summary>A new copy of a template, which keeps the bundle loaded while it lives; anything but a template is given as it is.</summary>
    public static Promise<T?> Create<T>(string name) where T : class
    {
        if (typeof(T) != typeof(SceneObject)) return Load<T>(name);
        Resource? from = null;
        return Load<SceneObject>(name, resource => from = resource).Then(template =>
        {
            var copy = template?.Copy();
            if (copy != null) Hold<ResourceRefcountBehaviour>(copy, from!, shared: false);
            return copy as T;
        });
    }

    /// <summary>A component of a new copy. Rejects when there is no such template or the template lacks the component.</summary>
    public static Promise<T> CreateAsComponent<T>(string name) where T : class => Create<SceneObject>(name).Then(copy =>
    {
        if (copy?.Get<T>() is { } component) return component;
        copy?.Destroy();
        throw new InvalidDataException($"There is no layout \"{name}\" with a {typeof(T).Name}.");
    });

    /// <summary>The object at once. Its bundle must have loaded.</summary>
    public static T? LoadSync<T>(string name) where T : class
    {
        var (bundle, obj) = SplitResourceName(name);
        return LoadSync<T>(bundle, obj);
    }

    public static T? LoadSync<T>(string assetBundleName, string name) where T : class => GetBundle(assetBundleName).FindObject<T>(name);

    /// <summary>Lets an object of a scene stand in for the one of that name in a bundle.</summary>
    public void PreloadAsset(string assetbundleName, SceneObject obj) => preloaded[$"{assetbundleName}/{obj.Name}"] = obj;
    public SceneObject? LoadPreloadedSync(string assetbundleName, string assetName) => preloaded.GetValueOrDefault($"{assetbundleName}/{assetName}");

    /// <summary>The bundle is what comes before the first slash, the object what follows the last; without a slash both have the same name.</summary>
    public static (string Bundle, string Object) SplitResourceName(string name) =>
        (name.Split('/')[0], name[(name.LastIndexOf('/') + 1)..]);

    static Promise<T?> Load<T>(string name, Action<Resource>? found) where T : class
    {
        var (bundle, obj) = SplitResourceName(name);
        return LoadBundle(bundle).Then(resource =>
        {
            var asset = resource.FindObject<T>(obj);
            if (asset != null) found?.Invoke(resource);
            else Log.WarnOnce($"There is no {typeof(T).Name} \"{name}\".");
            return asset;
        });
    }

    static void Hold<T>(SceneObject? owner, Resource resource, bool shared) where T : ResourceRefcountBehaviour, new()
    {
        if (owner.IsAlive()) (shared ? owner.GetOrAdd<T>() : owner.Add<T>()).targetResource = resource;
    }
}
