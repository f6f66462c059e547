namespace Quorlane.Client.Assets;

/// <summary>Registers objects of a scene that replace the objects with the same names in a bundle.</summary>
public sealed class ResourceCachePreloader : Component
{
    public string AssetBundleName { get; set; } = "";
    public SceneObject Container { get; set; } = null!;

    public void Preload()
    {
        foreach (var prepared in Container.Children) ResourceCache.Instance.PreloadAsset(AssetBundleName, prepared);
    }
}
