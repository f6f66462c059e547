using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;

namespace Quorlane.Client.PlayerData;

// All files come with the game. For each revision of the server's list it is found out once whether they are whole.
public sealed partial class UiaData
{
    /// <summary>Milliseconds for which another program may hold a file, such as one that looks for viruses.</summary>
    const int HoldTime = 500;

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

    /// <summary>Forgets what is known of the game's files, so that the next start looks at each of them. Those that came with the game stay where they lie.</summary>
    /// <param name="bDialog">Explains first what that means.</param>
    /// <returns>Rejects when the player would rather not.</returns>
    public Promise DeleteLocalCache(bool bDialog)
    {
        return Run(AskAndDelete()).AsPromise();

        async Routine AskAndDelete()
        {
            var (explains, asks) = (BootstrapCautionDialog.Option.CONFIRM, BootstrapCommonDialog.Option.REVERSE_CONFIRM_NO_YES);
            if (bDialog && await BootstrapCautionDialog.Open(explains, Words.Of(MESSAGE_MD_BOOTSTRAP.TITLE_MENU_CACHE_CLEAR__DIALOG)) != 0
                || await BootstrapCommonDialog.Open(asks, Words.Of(MESSAGE_MD_BOOTSTRAP.TITLE_MENU_CACHE_CLEAR__DIALOG_CONFIRMATION)) != 0)
                throw new OperationCanceledException("The player keeps the files.");
            while (!Lock(Words.Of(MESSAGE_MD_BOOTSTRAP.DELETING))) await Wait.NextFrame;
            string problem = "";
            try { SkAssetInfo.Instance.ResetForOsAssetDelete(); }
            catch (Exception error) when (Storage.IsProblem(error)) { problem = error.Message; }
            finally { Unlock(); }
            if (problem == "") return;
            await DialogNotice(MESSAGE_MD_BOOTSTRAP.CACHE_CLEAR_FAILED, ("msg", problem));
            throw new IOException(problem);
        }
    }

    async Routine _DownloadAsset()
    {
        var info = SkAssetInfo.Instance;
        if (SkipResourceDownload || IsBrennikDummy || !info.IsCheckNecessary) return;
        var list = await sk.GetAssetList(SkAssetInfo.GetBrennikAssetName(SkAssetInfo.EAssetID.BASIC));
        var files = list["files"].AsList2;
        int done = 0, tries = 1 + SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.BOOT_LOADING_ERROR_RETRY_COUNT);
        int threads = SkMasterData.Instance.IsRestrictDeviceHashCalcThread ? 1 : Environment.ProcessorCount;
        var check = Task.Run(() => files.AsParallel().WithDegreeOfParallelism(threads).Where(IsDamaged).Select(entry => entry["file"].AsString!).ToArray());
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
            bool isWhole = file.Exists && file.Length == entry["size"].AsLong && HashOf(file) == entry["hash_value"].AsString;
            Interlocked.Increment(ref done);
            return !isWhole;
        }

        string? HashOf(FileInfo file)
        {
            for (int left = tries; left > 0; left--)
                try { return SkUtil.GetMD5String(file); }
                catch (IOException) when (file.Exists) { Thread.Sleep(HoldTime); }
            return null;
        }
    }
}
