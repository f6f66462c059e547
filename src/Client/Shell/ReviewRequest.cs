using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Shell;

/// <summary>Asks the player at a good moment whether they would write a review, until they have answered.</summary>
public static class ReviewRequest
{
    /// <summary>The buttons of the dialog. The one between them is for later.</summary>
    const int Now = 0, Never = 2;

    /// <summary>Where reviews are written, as those who publish the game say it in the texts; the game's own name is added. While there is no such page, nobody is asked.</summary>
    public static string StorePage
    {
        get => field ?? Words.Of(MESSAGE_MD_COMMON.STORE_PAGE);
        set;
    }

    public static bool CanRequestReview() => true;

    /// <param name="forceUnlock">The tutorial holds the screen, and gives it back for the dialog.</param>
    public static Promise RequestReview(bool force, bool forceUnlock)
    {
        if (GameOption.Instance.ReviewRequestFinished || StorePage == "") return Promise.Resolved();
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.PrefabName = "system/ReviewDialog";
        option.Mode = CommonDialog.Mode.CUSTOM;
        option.backKeyCloseType = 1;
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
