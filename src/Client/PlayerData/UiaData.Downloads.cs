using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// All files come with the game. For each revision of the server's list it is found out once whether they are whole.
public sealed partial class UiaData
{
    /// <summary>Nobody has looked at the files of this game yet.</summary>
    public static bool IsFirstDownload => SkAssetInfo.Instance.Revision == "";

    [NotAuthored] public bool SkipResourceDownload { get; set; }

    /// <summary>Nothing of this game comes in archives.</summary>
    /// <param name="packIds">"0" for what everybody needs, "v0" for voices.</param>
    [Pending]
    public Promise PackDownload(IReadOnlyList<string> packIds, Action<LoadingProgressInfo>? cb) => Promise.Resolved();

    /// <param name="cb">Hears how far it is.</param>
    public Promise DownloadResources(Action<LoadingProgressInfo>? cb)
    {
        ProgressCb = cb;
        return Run(_DownloadAsset()).AsPromise().Finally(() => ProgressCb = null);
    }

    /// <summary>Has the next start look again.</summary>
    public static void SetNextForceCheckDownloadRescources() => SkUtil.DeleteFile(SkAssetInfo.GetAssetListFileName());

    async Routine _DownloadAsset()
    {
        var info = SkAssetInfo.Instance;
        if (SkipResourceDownload || !info.IsCheckNecessary) return;
        var list = await sk.GetAssetList(SkAssetInfo.GetBrennikAssetName(SkAssetInfo.EAssetID.BASIC));
        var files = list["files"].AsList2;
        int done = 0;
        var check = Task.Run(() => files.AsParallel().Where(IsDamaged).Select(entry => entry["file"].AsString!).ToArray());
        while (!check.IsCompleted)
        {
            UpdateProgress(files.Count, done, Words.Of(MESSAGE_MD_BOOTSTRAP.CHECKING_FILES));
            await Wait.NextFrame;
        }
        string[] damaged = await check;
        // A list that names none would declare everything superfluous.
        if (damaged.Length == 0 && files.Count > 0) info.Store(list);
        else await DialogNotice(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_ASSET_LOCAL_ERROR, ("msg", damaged.FirstOrDefault("0")));

        bool IsDamaged(SkJsonNode entry)
        {
            var file = new FileInfo(Path.Combine(SkAssetInfo.GetLocalCacheDir(), entry["file"].AsString!));
            bool isWhole = file.Exists && file.Length == entry["size"].AsLong && SkUtil.GetMD5String(file) == entry["hash_value"].AsString;
            Interlocked.Increment(ref done);
            return !isWhole;
        }
    }
}
