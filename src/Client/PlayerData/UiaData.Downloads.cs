using Quorlane.Client.Assets;
using Quorlane.Client.Assets.Delivery;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;

namespace Quorlane.Client.PlayerData;

// The files of the game: what the server has changed since it came, and whether all of it is whole.
public sealed partial class UiaData
{
    public Deliveries Deliveries => field ??= new(this);

    /// <summary>Nobody has looked at the files of this game yet.</summary>
    public static bool IsFirstDownload => SkAssetInfo.Instance.Revision == "";

    [NotAuthored] public bool SkipResourceDownload { get; set; }

    /// <param name="packIds">"0" for what everybody needs, "v0" for voices.</param>
    /// <param name="cb">Hears how far it is.</param>
    public Promise PackDownload(IReadOnlyList<string> packIds, Action<LoadingProgressInfo>? cb) => Show(cb, () => Deliveries.BringPacks(packIds));

    /// <param name="cb">Hears how far it is.</param>
    public Promise DownloadResources(Action<LoadingProgressInfo>? cb) => Show(cb, Deliveries.Bring);

    /// <summary>Has the next start look again.</summary>
    public static void SetNextForceCheckDownloadRescources() => SkAssetInfo.Distrust();

    /// <summary>
    /// Forgets what is known of the game's files, so that the next start looks at each of them. What was delivered goes, and those that came with the game stay
    /// where they lie.
    /// </summary>
    /// <param name="bDialog">Explains first what that means.</param>
    /// <returns>Rejects when the player would rather not.</returns>
    public Promise DeleteLocalCache(bool bDialog)
    {
        return Run(AskAndDelete()).AsPromise();

        async Routine AskAndDelete()
        {
            var explains = BootstrapCautionDialog.Option.CONFIRM;
            var asks = BootstrapCommonDialog.Option.REVERSE_CONFIRM_NO_YES;
            if (bDialog && await BootstrapCautionDialog.Open(explains, Words.Of(MESSAGE_MD_BOOTSTRAP.TITLE_MENU_CACHE_CLEAR__DIALOG)) != 0
                || await BootstrapCommonDialog.Open(asks, Words.Of(MESSAGE_MD_BOOTSTRAP.TITLE_MENU_CACHE_CLEAR__DIALOG_CONFIRMATION)) != 0)
                throw new OperationCanceledException("The player keeps the files.");
            while (!Lock(Words.Of(MESSAGE_MD_BOOTSTRAP.DELETING))) await Wait.NextFrame;
            string problem = "";
            try { await Deliveries.Delete(); }
            catch (Exception error) when (Storage.IsProblem(error)) { problem = error.Message; }
            finally { Unlock(); }
            if (problem == "") return;
            await DialogNotice(MESSAGE_MD_BOOTSTRAP.CACHE_CLEAR_FAILED, ("msg", problem));
            throw new IOException(problem);
        }
    }

    Promise Show(Action<LoadingProgressInfo>? cb, Func<Routine> work)
    {
        if (SkipResourceDownload || IsBrennikDummy) return Promise.Resolved();
        ProgressCb = cb;
        return Run(work()).AsPromise().Finally(() => { ProgressCb = null; ProcState = EProcState.SOMETHING; });
    }
}
