using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using static Quorlane.Client.Backend.SkMasterData.CONFIG_KEYS;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// What players hear of the server. The promises resolve with the number of the button: 0 for close, yes and OK.
public sealed partial class UiaData
{
    /// <summary>What comes when a dialog has been closed.</summary>
    public enum EDialogNextAction { NONE, TO_BOOTSTRAP, TO_APPLI_DL_PAGE }

    /// <summary>It can be answered while the screen is locked.</summary>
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

    /// <summary>Tells the player what went wrong, and then goes back to the title.</summary>
    public Promise<int> ToBootstrap(MESSAGE_MD_BOOTSTRAP message, params KorvoXStringTag[] tags) => ToBootstrap(Words.Of(message, tags));
    public Promise<int> ToBootstrap(SkError error) => ToBootstrap(TextOf(error));

    public Promise<int> ToBootstrap(string text)
    {
        DebugSystem.PrintError($"The game goes back to the title: {text}");
        return _Dialog(text, EDialogNextAction.TO_BOOTSTRAP);
    }

    /// <summary>This game is too old: the way to a newer one.</summary>
    public Promise<int> ToAppDlPage(SkError error)
    {
        var extra = error.ResponseBody.AsObject?["error_detail"] as System.Text.Json.Nodes.JsonObject;
        string address = new SkJsonNode(extra?["extra"]?["app_url"]).AsString ?? "";
        return _Dialog(Words.Of(BRENNIK_DIALOG_MSG_OLDER_REQUIREMENT_CLIENT_VERSION), EDialogNextAction.TO_APPLI_DL_PAGE, address: address);
    }

    public Promise<int> DialogAccountBan(SkError error) => !IsBootstrap ? ToBootstrap(error) : BootstrapAccountBanDialog.Open().Then(button =>
    {
        GameSceneManager.Instance.RestartApplication(false);
        return Promise.Resolved(button);
    });

    /// <summary>A trial of the game ends with notices, and when the whole game is there, with the way to it.</summary>
    public async Routine DialogCbtFinish()
    {
        const int Ends = 1, IsOver = 2;
        switch (SkMasterData.Instance.GetConfigInt(CBT_STATE))
        {
            case Ends:
                await _CbtFinishDialog(CBT_STATE_MESSAGE);
                if (IsBootstrap) await BootstrapBetaFinishDialog.Open(SkMasterData.Instance.GetConfig(CBT_STATE_MESSAGE2) ?? "");
                break;
            case IsOver:
                await _CbtFinishDialog(CBT_STATE_MESSAGE3, SkMasterData.Instance.GetConfig(URL_APP_DL_PAGE_ANDROID) ?? "");
                break;
        }
    }

    Promise<int> _CbtFinishDialog(string message, string address = "") =>
        _Dialog($"{Words.Of(BRENNIK_TITLE_BETA_FINISH)}\n{SkMasterData.Instance.GetConfig(message)}", EDialogNextAction.TO_APPLI_DL_PAGE, address: address);

    /// <summary>Asks whether to give up all runs that rest in dungeons, and does it. The wait lets nobody do so in passing.</summary>
    /// <returns>Rejects when the player keeps them.</returns>
    public Promise DeleteDungeonLocalStorageFile()
    {
        const float Moment = 3;
        return Run(GiveUp()).AsPromise();

        async Routine GiveUp()
        {
            if (await DialogConfirm(TITLE_INFO__DIALOG_REVOCATION) != 0) throw new OperationCanceledException("The player keeps the runs.");
            await _waitUntilUnlock(async () =>
            {
                BootstrapBase.Instance?.ShowConnecting(true, Words.Of(DELETING));
                await Wait.Seconds(Moment);
                GameData.DeleteDungeonLocalStorageFile();
            });
        }
    }

    /// <param name="address">The page to open afterwards, if that is what comes next.</param>
    public Promise<int> _Dialog(string text, EDialogNextAction nextAction = EDialogNextAction.NONE, CommonDialog.Option? option = null, string address = "")
    {
        // Whoever has no screen yet finds it in the log.
        if (!IsBootstrap && !ScreenLocker.IsValid) return Promise.Resolved(0);
        option ??= ErrorNotice;
        option.UnlockForTutorial = true;
        return Run(Ask()).AsPromise();

        async Routine<int> Ask()
        {
            int button = await (IsBootstrap ? BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.Like(option), text) : CommonDialog.Open(option, text));
            if (nextAction == EDialogNextAction.TO_APPLI_DL_PAGE && address != "") WebAddress.Open(address);
            else if (nextAction == EDialogNextAction.TO_BOOTSTRAP && IsBootstrap) GameSceneManager.Instance.RestartApplication(false);
            else if (nextAction == EDialogNextAction.TO_BOOTSTRAP) await GameSceneManager.Instance.RestartApplicationForPromise(0, false);
            return button;
        }
    }

    /// <summary>An error has a text of its own, or else one with its name.</summary>
    static string TextOf(SkError error) => Enum.TryParse($"BRENNIK_DIALOG_MSG_{error.GetErrorId()}", out MESSAGE_MD_BOOTSTRAP message)
        ? Words.Of(message, ("msg", "")) : Words.Of(BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"{error.GetErrorId()}:{error.ResponseCode}"));
}
