namespace Quorlane.Client.Assets;

public sealed partial class ResourceCache
{
    /// <summary>One bundle as the cache knows it, with the count of those who need it.</summary>
    public abstract class Resource(string name)
    {
        public string Name => name;

        /// <summary>0 or less when nobody needs it.</summary>
        public int RefCount { get; private set; }

        /// <summary>Stays for good; references no longer count.</summary>
        public bool Resident { get; private set; }

        /// <summary>Its objects survive <see cref="ClearAllCache"/>.</summary>
        public bool CacheResident { get; private set; }
        public bool IsLoaded { get; protected set; }

        /// <summary>Game time at which somebody last asked for it.</summary>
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

        /// <summary>The object of that name and type, or none. The bundle must have loaded.</summary>
        public abstract object? FindObject(string obj, Type type);

        /// <summary>Reads everything now, so that later look-ups take no time.</summary>
        public virtual void LoadAllAssets() { }

        /// <summary>Makes its pictures ready to be drawn, beside the game.</summary>
        public virtual void PreparePictures() { }

        /// <summary>Gives back memory that its objects take again when they are next used.</summary>
        public abstract void ClearCache();

        public abstract void Dispose();
    }

    /// <summary>A bundle of the engine.</summary>
    public sealed class AssetBundleResource : Resource
    {
        Bundle? bundle;
        bool disposed;

        public AssetBundleResource(string name) : base(name)
        {
            // Held while it loads, so that nobody releases it half-way.
            IncRef();
            Load();
        }

        /// <summary>Takes over a bundle that was loaded before the cache existed; it is never released.</summary>
        public AssetBundleResource(string name, Bundle bundle) : base(name)
        {
            IncRef();
            this.bundle = bundle;
            Bootstraped = true;
            OnLoaded.Resolve(this);
        }

        public bool Bootstraped { get; }

        /// <param name="obj">A name, or "picture$part" for a part of a picture.</param>
        public override object? FindObject(string obj, Type type)
        {
            LastLoadTime = Clock.Now;
            if (Instance.LoadPreloadedSync(Name, obj) is { IsAlive: true } preloaded && type.IsInstanceOfType(preloaded)) return preloaded;
            return bundle?.Find(obj.Split('$') is [_, var part, ..] ? part : obj, type);
        }

        public override void LoadAllAssets()
        {
            foreach (var (name, kind) in bundle?.Contents ?? []) bundle!.Find(name, kind);
        }

        public override void PreparePictures() => bundle?.PreparePictures();
        public override void ClearCache() => bundle?.FreePictures();

        public override void Dispose()
        {
            disposed = true;
            if (bundle != null) Bundles.Release(Name);
            bundle = null;
        }

        async Routine Load()
        {
            var loaded = await Bundles.LoadLater(Name);
            if (disposed) Bundles.Release(Name);
            else bundle = loaded;
            IsLoaded = true;
            DecRef();
            OnLoaded.Resolve(this);
        }
    }
}
