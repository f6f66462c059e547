using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Shell;

/// <summary>Asks the player to write a review of the game. After the player has agreed or refused, the game does not ask again.</summary>
public static class ReviewRequest
{
    /// <summary>The indexes of the dialog's buttons: write a review now, be asked again later, or never be asked again.</summary>
    const int Now = 0, Later = 1, Never = 2;

    /// <summary>The URL of the page for reviews, without the id of the game. If it is empty, the player is not asked.</summary>
    public static string StorePage
    {
        get => field ?? Words.Of(MESSAGE_MD_COMMON.STORE_PAGE);
        set;
    }

    public static bool CanRequestReview() => true;

    /// <param name="force">Has no effect.</param>
    /// <param name="forceUnlock">Whether to release the screen lock of the tutorial while the dialog is open.</param>
    public static Promise RequestReview(bool force, bool forceUnlock)
    {
        // The parameter "force" has no effect: a player who has already answered is never asked again.
        if (GameOption.Instance.ReviewRequestFinished || StorePage == "") return Promise.Resolved();
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.PrefabName = "system/ReviewDialog";
        option.Mode = CommonDialog.Mode.CUSTOM;
        option.backKeyCloseType = Later;
        option.UnlockForTutorial = forceUnlock;
        return CommonDialog.Open(option, Words.Of(MESSAGE_MD_COMMON.HOME_TOP__DIALOG_REVIEW)).Then(Answer);
    }

    static void Answer(int button)
    {
        if (button is not (Now or Never)) return;
        GameOption.Instance.ReviewRequestFinished = true;
        UiaData.Instance.SaveGameDataJSONtoServer();
        if (button == Now) WebAddress.Open($"{StorePage}?id={Words.Of(MESSAGE_MD_COMMON.ANDROID_APP_ID)}");
    }
}
