namespace Quorlane.Client.Assets;

public sealed partial class ResourceCache
{
    /// <summary>A bundle in the cache, with the number of references to it.</summary>
    public abstract class Resource(string name)
    {
        public string Name => name;

        /// <summary>The number of references to the bundle. At 0, the bundle may be released.</summary>
        public int RefCount { get; private set; }

        /// <summary>Whether the bundle stays loaded for ever. The cache then no longer counts references to the bundle.</summary>
        public bool Resident { get; private set; }

        /// <summary>Whether <see cref="ClearAllCache"/> keeps the bundle's pictures on the graphics card.</summary>
        public bool CacheResident { get; private set; }
        public bool IsLoaded { get; protected set; }

        /// <summary>The time of the last request for this bundle, in seconds of game time.</summary>
        public double LastLoadTime { get; internal set; }
        public Promise<Resource> OnLoaded { get; } = new();

        public void IncRef()
        {
            if (!Resident) RefCount++;
        }

        public void DecRef()
        {
            if (!Resident) RefCount--;
        }

        public void EnableResident()
        {
            Resident = true;
            RefCount = 1;
        }

        public void EnableCacheResident() => CacheResident = true;

        public T? FindObject<T>(string obj) where T : class => (T?)FindObject(obj, typeof(T));

        /// <summary>Returns the object with this name and type; null if the bundle has none. The bundle must be loaded.</summary>
        public abstract object? FindObject(string obj, Type type);

        /// <summary>Reads all objects of the bundle now, so that <see cref="FindObject"/> is fast later.</summary>
        public virtual void LoadAllAssets() { }

        /// <summary>Decodes the bundle's pictures on another thread, so that drawing them for the first time does not delay the game.</summary>
        public virtual void PreparePictures() { }

        /// <summary>Frees the graphics memory of the bundle's pictures. Pictures still in use return when they are next drawn.</summary>
        public abstract void ClearCache();

        public abstract void Dispose();
    }

    /// <summary>A resource whose objects come from a bundle file.</summary>
    public sealed class AssetBundleResource : Resource
    {
        Bundle? bundle;
        bool isDisposed;

        public AssetBundleResource(string name) : base(name)
        {
            // Count a reference while the bundle is loading, so that the cache does not release it.
            IncRef();
            Load();
        }

        /// <summary>Takes over a bundle that was loaded at the start of the program. <see cref="ReleaseAll"/> never releases it.</summary>
        public AssetBundleResource(string name, Bundle bundle) : base(name)
        {
            IncRef();
            this.bundle = bundle;
            Bootstraped = true;
            OnLoaded.Resolve(this);
        }

        public bool Bootstraped { get; }

        /// <param name="obj">The object's name. To get a sprite from a larger picture, the name is "picture$sprite".</param>
        public override object? FindObject(string obj, Type type)
        {
            LastLoadTime = Clock.Now;
            if (Instance.LoadPreloadedSync(Name, obj) is { IsAlive: true } preloaded && type.IsInstanceOfType(preloaded)) return preloaded;
            string nameInBundle = obj.Split('$') is [_, var part, ..] ? part : obj;
            return bundle?.Find(nameInBundle, type);
        }

        public override void LoadAllAssets()
        {
            foreach (var (name, kind) in bundle?.Contents ?? []) bundle!.Find(name, kind);
        }

        public override void PreparePictures() => bundle?.PreparePictures();
        public override void ClearCache() => bundle?.FreePictures();

        public override void Dispose()
        {
            isDisposed = true;
            if (bundle != null) Bundles.Release(Name);
            bundle = null;
        }

        async Routine Load()
        {
            var loaded = await Bundles.LoadLater(Name);
            // If the cache has disposed of this resource while the bundle was loading, the bundle is not needed any more.
            if (isDisposed) Bundles.Release(Name);
            else bundle = loaded;
            IsLoaded = true;
            // Remove the reference that the constructor has counted, so that the cache may release the bundle.
            DecRef();
            OnLoaded.Resolve(this);
        }
    }
}
