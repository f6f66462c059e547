namespace Quorlane.Client.Assets;

/// <summary>The same for the archives that come as a whole.</summary>
[Pending]
public sealed class SkAssetPackInfo : SingletonComponent<SkAssetPackInfo>
{
    public void Reset() { }
}
