namespace Quorlane.Client.Assets;

public sealed partial class ResourceCache
{
    readonly Dictionary<string, SceneObject> preloaded = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Returns the object with the name "bundle/object". If its bundle must stay loaded, use <see cref="LoadAndRefCount{T}"/> instead.</summary>
    public static Promise<T?> Load<T>(string name) where T : class => Load<T>(name, null);

    /// <summary>Returns the object with the name "bundle/object". Its bundle stays loaded as long as the owner exists.</summary>
    public static Promise<T?> LoadAndRefCount<T>(string name, SceneObject? refCountOwner) where T : class =>
        Load<T>(name, resource => KeepLoaded<ResourceRefcountBehaviour>(refCountOwner, resource, replacesOtherBundle: false));

    /// <summary>Returns an object. Its bundle stays loaded until the owner is destroyed or gets an object from another bundle.</summary>
    public static Promise<T?> LoadAndRefCountEx<T>(string name, SceneObject? refCountOwner) where T : class =>
        Load<T>(name, resource => KeepLoaded<ResourceRefcountBehaviourEx>(refCountOwner, resource, replacesOtherBundle: true));

    /// <summary>Returns a component of a template, without copying the template. The bundle stays loaded as long as the owner exists.</summary>
    public static Promise<T?> LoadAndRefCountAsComponent<T>(string name, SceneObject? refCountOwner) where T : class =>
        LoadAndRefCount<SceneObject>(name, refCountOwner).Then(template => template?.Get<T>());

    /// <summary>
    /// Returns a new copy of a template. The template's bundle stays loaded as long as the copy exists. If T is not SceneObject, returns the object itself.
    /// </summary>
    public static Promise<T?> Create<T>(string name) where T : class
    {
        if (typeof(T) != typeof(SceneObject)) return Load<T>(name);
        // Remembers the bundle of the template, so that the copy can keep this bundle loaded.
        Resource? bundle = null;
        return Load<SceneObject>(name, onFound: resource => bundle = resource).Then(template =>
        {
            var copy = template?.Copy();
            // Add a component (ResourceRefcountBehaviour) that keeps the bundle loaded as long as the copy exists.
            if (copy != null) KeepLoaded<ResourceRefcountBehaviour>(copy, bundle!, replacesOtherBundle: false);
            return copy as T;
        });
    }

    /// <summary>Returns a component of a new copy of a template. Rejects the promise if there is no such component.</summary>
    public static Promise<T> CreateAsComponent<T>(string name) where T : class => Create<SceneObject>(name).Then(copy =>
    {
        if (copy?.Get<T>() is { } component) return component;
        copy?.Destroy();
        throw new InvalidDataException($"There is no layout \"{name}\" with a {typeof(T).Name}.");
    });

    /// <summary>Returns the object with the name "bundle/object" immediately. Its bundle must be loaded.</summary>
    public static T? LoadSync<T>(string name) where T : class
    {
        var (bundle, obj) = SplitResourceName(name);
        return LoadSync<T>(bundle, obj);
    }

    public static T? LoadSync<T>(string assetBundleName, string name) where T : class => GetBundle(assetBundleName).FindObject<T>(name);

    /// <summary>Registers an object of a scene, which replaces the object with the same name in a bundle.</summary>
    public void PreloadAsset(string assetbundleName, SceneObject obj) => preloaded[$"{assetbundleName}/{obj.Name}"] = obj;
    public SceneObject? LoadPreloadedSync(string assetbundleName, string assetName) => preloaded.GetValueOrDefault($"{assetbundleName}/{assetName}");

    /// <summary>Splits a name such as "bundle/folder/object" into its first and its last part.</summary>
    public static (string Bundle, string Object) SplitResourceName(string name) =>
        (name.Split('/')[0], name[(name.LastIndexOf('/') + 1)..]);

    /// <param name="onFound">Called with the bundle if the bundle contains the object.</param>
    static Promise<T?> Load<T>(string name, Action<Resource>? onFound) where T : class
    {
        var (bundle, obj) = SplitResourceName(name);
        return LoadBundle(bundle).Then(resource =>
        {
            var asset = resource.FindObject<T>(obj);
            if (asset != null) onFound?.Invoke(resource);
            else Log.WarnOnce($"There is no {typeof(T).Name} \"{name}\".");
            return asset;
        });
    }

    /// <summary>Keeps a bundle loaded as long as the owner exists.</summary>
    /// <param name="replacesOtherBundle">Whether the owner then no longer keeps its previous bundle loaded.</param>
    static void KeepLoaded<T>(SceneObject? owner, Resource resource, bool replacesOtherBundle) where T : ResourceRefcountBehaviour, new()
    {
        if (!owner.IsAlive()) return;
        var reference = replacesOtherBundle ? owner.GetOrAdd<T>() : owner.Add<T>();
        reference.targetResource = resource;
    }
}
