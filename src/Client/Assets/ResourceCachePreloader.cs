namespace Quorlane.Client.Assets;

/// <summary>Makes objects of a scene replace the objects of a bundle, so that copies of them are available without loading the bundle.</summary>
public sealed class ResourceCachePreloader : Component
{
    public string AssetBundleName { get; set; } = "";
    public SceneObject Container { get; set; } = null!;

    public void Preload()
    {
        foreach (var prepared in Container.Children) ResourceCache.Instance.PreloadAsset(AssetBundleName, prepared);
    }
}
