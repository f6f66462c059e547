using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using static Quorlane.Client.Backend.SkMasterData.CONFIG_KEYS;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// Dialogs about the server. Their promises resolve with the index of the pressed button: 0 for "close", "yes" and "OK".
public sealed partial class UiaData
{
    /// <summary>The index of the button with which the player agrees in a dialog.</summary>
    const int YesButton = 0;

    /// <summary>What happens after the player has closed a dialog.</summary>
    public enum EDialogNextAction { NONE, TO_BOOTSTRAP, TO_APPLI_DL_PAGE }

    /// <summary>The options for dialogs about errors. The player can close such a dialog while the screen is locked.</summary>
    public static CommonDialog.Option ErrorNotice
    {
        get
        {
            var option = CommonDialog.Option.SYSTEM_NOTICE_CLOSE;
            option.UnlockForErrorDialog = true;
            return option;
        }
    }

    public Promise<int> DialogNotice(MESSAGE_MD_COMMON message, params KorvoXStringTag[] tags) =>
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(message, tags));
    public Promise<int> DialogConfirm(MESSAGE_MD_COMMON message, params KorvoXStringTag[] tags) =>
        CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(message, tags));

    public Promise<int> DialogNotice(MESSAGE_MD_BOOTSTRAP message, params KorvoXStringTag[] tags) => _Dialog(Words.Of(message, tags));
    public Promise<int> DialogConfirm(MESSAGE_MD_BOOTSTRAP message, params KorvoXStringTag[] tags) =>
        _Dialog(Words.Of(message, tags), option: CommonDialog.Option.CONFIRM_YES_NO);
    public Promise<int> DialogNotice(SkError error) => _Dialog(TextOf(error));

    /// <summary>Shows an error to the player, and then returns to the title.</summary>
    public Promise<int> ToBootstrap(MESSAGE_MD_BOOTSTRAP message, params KorvoXStringTag[] tags) => ToBootstrap(Words.Of(message, tags));
    public Promise<int> ToBootstrap(SkError error) => ToBootstrap(TextOf(error));

    public Promise<int> ToBootstrap(string text)
    {
        DebugSystem.PrintError($"The game goes back to the title: {text}");
        return _Dialog(text, EDialogNextAction.TO_BOOTSTRAP);
    }

    /// <summary>Tells the player that this game is too old, and then opens the web page with the newer version.</summary>
    public Promise<int> ToAppDlPage(SkError error)
    {
        var extra = error.ResponseBody.AsObject?["error_detail"] as System.Text.Json.Nodes.JsonObject;
        string address = new SkJsonNode(extra?["extra"]?["app_url"]).AsString ?? "";
        return _Dialog(Words.Of(BRENNIK_DIALOG_MSG_OLDER_REQUIREMENT_CLIENT_VERSION), EDialogNextAction.TO_APPLI_DL_PAGE, address: address);
    }

    public Promise<int> DialogAccountBan(SkError error)
    {
        // Only the title has a dialog for banned accounts.
        if (!IsBootstrap) return ToBootstrap(error);
        return BootstrapAccountBanDialog.Open().Then(button =>
        {
            GameSceneManager.Instance.RestartApplication(bDungeonExited: false);
            return Promise.Resolved(button);
        });
    }

    /// <summary>Tells the player that the trial version ends or has ended. After its end, also opens the web page with the full game.</summary>
    public async Routine DialogCbtFinish()
    {
        // The states of the trial version.
        const int EndsSoon = 1, HasEnded = 2;
        const string EndsSoonText = CBT_STATE_MESSAGE, ThanksText = CBT_STATE_MESSAGE2, HasEndedText = CBT_STATE_MESSAGE3;
        switch (SkMasterData.Instance.GetConfigInt(CBT_STATE))
        {
            case EndsSoon:
                await _CbtFinishDialog(EndsSoonText);
                // Thank the player for playing the trial version. This dialog can only open at the title ("bootstrap").
                if (IsBootstrap) await BootstrapBetaFinishDialog.Open(SkMasterData.Instance.GetConfig(ThanksText) ?? "");
                break;
            case HasEnded:
                string pageOfFullGame = SkMasterData.Instance.GetConfig(URL_APP_DL_PAGE_ANDROID) ?? "";
                await _CbtFinishDialog(HasEndedText, pageOfFullGame);
                break;
        }
    }

    Promise<int> _CbtFinishDialog(string message, string address = "") =>
        _Dialog($"{Words.Of(BRENNIK_TITLE_BETA_FINISH)}\n{SkMasterData.Instance.GetConfig(message)}", EDialogNextAction.TO_APPLI_DL_PAGE, address: address);

    /// <summary>Gives up all suspended runs, if the player agrees.</summary>
    /// <returns>A promise that is rejected if the player keeps the runs.</returns>
    public Promise DeleteDungeonLocalStorageFile()
    {
        const float PauseSeconds = 3;
        return Run(GiveUp()).AsPromise();

        async Routine GiveUp()
        {
            if (await DialogConfirm(TITLE_INFO__DIALOG_REVOCATION) != YesButton) throw new OperationCanceledException("The player keeps the runs.");
            // Wait until no server calls are running, and keep new calls waiting during the following steps.
            await _waitUntilUnlock(async () =>
            {
                BootstrapBase.Instance?.ShowConnecting(true, Words.Of(DELETING));
                // Keep the message for some seconds, so that the player notices that the runs are lost.
                await Wait.Seconds(PauseSeconds);
                // Give up the runs of all parties.
                GameData.DeleteDungeonLocalStorageFile();
            });
        }
    }

    /// <summary>Shows a dialog. Resolves with the index of the pressed button.</summary>
    /// <param name="address">The URL of the page to open after the dialog, for TO_APPLI_DL_PAGE.</param>
    public Promise<int> _Dialog(string text, EDialogNextAction nextAction = EDialogNextAction.NONE, CommonDialog.Option? option = null, string address = "")
    {
        // Skip the dialog while there is no screen that could show it.
        if (!IsBootstrap && !ScreenLocker.IsValid) return Promise.Resolved(0);
        option ??= ErrorNotice;
        // The player can close the dialog even while a tutorial has locked the screen.
        option.UnlockForTutorial = true;
        return Run(Ask()).AsPromise();

        async Routine<int> Ask()
        {
            int button = IsBootstrap
                ? await BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.Like(option), text)
                : await CommonDialog.Open(option, text);
            switch (nextAction)
            {
                case EDialogNextAction.TO_APPLI_DL_PAGE when address != "":
                    WebAddress.Open(address);
                    break;
                // The title restarts at once. Any other screen fades to black first.
                case EDialogNextAction.TO_BOOTSTRAP when IsBootstrap:
                    GameSceneManager.Instance.RestartApplication(bDungeonExited: false);
                    break;
                case EDialogNextAction.TO_BOOTSTRAP:
                    await GameSceneManager.Instance.RestartApplicationForPromise(fDelay: 0, is_dungeon: false);
                    break;
            }
            return button;
        }
    }

    /// <summary>Returns the text for an error. Errors without a text of their own share a general one that contains the error's name.</summary>
    static string TextOf(SkError error)
    {
        bool hasOwnText = Enum.TryParse($"BRENNIK_DIALOG_MSG_{error.GetErrorId()}", out MESSAGE_MD_BOOTSTRAP message);
        if (hasOwnText) return Words.Of(message, ("msg", ""));
        return Words.Of(BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"{error.GetErrorId()}:{error.ResponseCode}"));
    }
}
