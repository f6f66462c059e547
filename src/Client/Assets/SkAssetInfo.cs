using Quorlane.Client.Shell;

namespace Quorlane.Client.Assets;

/// <summary>Which downloaded files there are, and which there should be.</summary>
[Pending]
public sealed class SkAssetInfo : SingletonComponent<SkAssetInfo>
{
    /// <summary>Has the list read anew.</summary>
    public void Reset() { }
}
