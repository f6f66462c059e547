namespace Quorlane.Client.Assets;

/// <summary>Lets objects of a scene stand in for those of a bundle, so that copies of them come without delay.</summary>
public sealed class ResourceCachePreloader : Component
{
    public string AssetBundleName { get; set; } = "";
    public SceneObject Container { get; set; } = null!;

    public void Preload()
    {
        foreach (var prepared in Container.Children) ResourceCache.Instance.PreloadAsset(AssetBundleName, prepared);
    }
}
