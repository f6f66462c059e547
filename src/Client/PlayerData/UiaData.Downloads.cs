using Quorlane.Client.Assets;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// The way to the files that the server has and this game lacks.
public sealed partial class UiaData
{
    /// <summary>Nobody has looked at the files of this game yet.</summary>
    public static bool IsFirstDownload => SkAssetInfo.Revision == "";

    /// <param name="cb">Hears how far it is.</param>
    [Pending]
    public Promise DownloadResources(Action<LoadingProgressInfo>? cb) => Promise.Resolved();

    /// <summary>The same for the archives that come as a whole: "0" with what everybody needs, "v0" with voices.</summary>
    [Pending]
    public Promise PackDownload(IReadOnlyList<string> packIds, Action<LoadingProgressInfo>? cb) => Promise.Resolved();

    /// <summary>Has the next start look again for what is to be downloaded.</summary>
    [Pending]
    public static void SetNextForceCheckDownloadRescources() { }
}
