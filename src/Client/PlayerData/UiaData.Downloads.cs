using Quorlane.Client.Assets;
using Quorlane.Client.Assets.Delivery;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;

namespace Quorlane.Client.PlayerData;

// The game's content files: downloads of new versions, and checks of the existing files.
public sealed partial class UiaData
{
    public Deliveries Deliveries => field ??= new(this);

    /// <summary>Whether the game's content files have never been checked on this device.</summary>
    public static bool IsFirstDownload => SkAssetInfo.Instance.Revision == "";

    [NotAuthored] public bool SkipResourceDownload { get; set; }

    /// <summary>Downloads groups of files.</summary>
    /// <param name="packIds">"0" stands for the files that all players need, "v0" for the voices.</param>
    /// <param name="cb">Called with the progress.</param>
    public Promise PackDownload(IReadOnlyList<string> packIds, Action<LoadingProgressInfo>? cb) => Show(cb, () => Deliveries.DownloadPacks(packIds));

    /// <summary>Downloads all files that have changed on the server.</summary>
    /// <param name="cb">Called with the progress.</param>
    public Promise DownloadResources(Action<LoadingProgressInfo>? cb) => Show(cb, Deliveries.DownloadChanges);

    /// <summary>Makes the next start of the game check all files again.</summary>
    public static void SetNextForceCheckDownloadRescources() => SkAssetInfo.RequireFullCheck();

    /// <summary>Deletes all downloaded files. Files that were installed with the game stay.</summary>
    /// <param name="bDialog">Whether to explain to the player first what will happen.</param>
    /// <returns>A promise that is rejected if the player declines, or if files cannot be deleted.</returns>
    public Promise DeleteLocalCache(bool bDialog)
    {
        return Run(AskAndDelete()).AsPromise();

        async Routine AskAndDelete()
        {
            if (!await IsAgreed()) throw new OperationCanceledException("The player keeps the files.");
            while (!Lock(Words.Of(MESSAGE_MD_BOOTSTRAP.DELETING))) await Wait.NextFrame;
            string problem = "";
            try { await Deliveries.Delete(); }
            catch (Exception error) when (Storage.IsProblem(error)) { problem = error.Message; }
            finally { Unlock(); }
            if (problem == "") return;
            await DialogNotice(MESSAGE_MD_BOOTSTRAP.CACHE_CLEAR_FAILED, ("msg", problem));
            throw new IOException(problem);
        }

        async Routine<bool> IsAgreed()
        {
            bool explainsFirst = bDialog;
            string explanation = Words.Of(MESSAGE_MD_BOOTSTRAP.TITLE_MENU_CACHE_CLEAR__DIALOG);
            if (explainsFirst && await BootstrapCautionDialog.Open(BootstrapCautionDialog.Option.CONFIRM, explanation) != YesButton) return false;
            string question = Words.Of(MESSAGE_MD_BOOTSTRAP.TITLE_MENU_CACHE_CLEAR__DIALOG_CONFIRMATION);
            return await BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.REVERSE_CONFIRM_NO_YES, question) == YesButton;
        }
    }

    Promise Show(Action<LoadingProgressInfo>? cb, Func<Routine> work)
    {
        if (SkipResourceDownload || IsBrennikDummy) return Promise.Resolved();
        ProgressCb = cb;
        return Run(work()).AsPromise().Finally(() => { ProgressCb = null; ProcState = EProcState.SOMETHING; });
    }
}
