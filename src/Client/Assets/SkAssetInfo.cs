using Quorlane.Client.Shell;

namespace Quorlane.Client.Assets;

/// <summary>Which downloaded files there are, and which there should be.</summary>
[Pending]
public sealed class SkAssetInfo : SingletonComponent<SkAssetInfo>
{
    /// <summary>The files that this game has. The server tells another one when there are new files.</summary>
    public static string Revision => "1";

    /// <summary>The files that the server had last.</summary>
    public static string ServerRevision { get; set; } = "";

    /// <summary>Has the list read anew.</summary>
    public void Reset() { }
}
