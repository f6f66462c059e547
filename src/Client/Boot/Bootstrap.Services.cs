using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Boot;

// What all steps of the boot scene use: the back key, the notice that the game waits for the server, and sounds.
public sealed partial class Bootstrap
{
    /// <summary>Seconds until the player is told that the game waits for the server. Most requests end earlier.</summary>
    const float NoticeDelay = 0.6f;

    /// <summary>The handlers of the back key. Only the newest one is called, because its dialog is on top.</summary>
    readonly List<Action> backKeyHandlers = [];

    /// <summary>Whether the back key cannot quit the game, because the game is starting or loading.</summary>
    bool isQuittingDisabled = true;

    bool isConnecting;
    float secondsWaited;

    /// <summary>The notice that the game waits for the server.</summary>
    public SceneObject ConnectingUI { get; set; } = null!;
    public Label ConnectingText { get; set; } = null!;

    public void AddBackKeyListener(Action a) => backKeyHandlers.Add(a);
    public void RemoveBackKeyListener(Action a) => backKeyHandlers.Remove(a);

    public void PlaySe_SE_SYS_DECIDE() => SoundSystem.Current?.PlaySe("SE_SYS_DECIDE");
    public void PlaySe_SE_SYS_START() => SoundSystem.Current?.PlaySe("SE_SYS_START");
    public void PlaySe_SE_SYS_CANCEL() => SoundSystem.Current?.PlaySe("SE_SYS_CANCEL");

    public override void ShowConnecting(bool isConnecting, string caption)
    {
        this.isConnecting = isConnecting;
        secondsWaited = 0;
        ConnectingText.Text = caption != "" ? caption : Words.Of(MESSAGE_MD_BOOTSTRAP.CONNECTING);
    }

    public void Update()
    {
        // Each open dialog of the boot scene has a handler for the back key in this list.
        bool isBootDialogOpen = backKeyHandlers.Count > 0;
        bool isPlayerWaiting = isConnecting && !isBootDialogOpen;
        secondsWaited = isPlayerWaiting ? secondsWaited + Clock.Delta : 0;
        ConnectingUI.Active = secondsWaited > NoticeDelay;
        // A CommonDialog, which is a dialog of the running game, handles the back key itself.
        bool isCommonDialogOpen = ScreenLocker.IsValid && ScreenLocker.IsModaled;
        if (Input.BackPressed && !isCommonDialogOpen) AnswerBackKey();
    }

    /// <summary>Called when the player taps a link on a page. Links to screens of the game have no effect here.</summary>
    public void OnWebViewReceivedMessage(string address)
    {
        if (WebAddress.IsAllowed(address)) WebAddress.Open(address);
        else UiaData.Instance.OpenFromWebViewMessage(address, allowSetFrame: false);
    }

    void AnswerBackKey()
    {
        if (backKeyHandlers is [.., var newestHandler])
        {
            newestHandler();
            return;
        }
        if (WebView is { CanGoBack: true, Object.ActiveInTree: true })
        {
            WebView.GoBack();
            return;
        }
        // The TakenPanel says that another copy of the game is running. This panel and the ErrorPanel have a button to quit.
        bool showsQuitButton = TakenPanel.Active || ErrorPanel.Active;
        if (!isQuittingDisabled && !showsQuitButton) AskToQuit();
    }

    void AskToQuit() =>
        BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.CONFIRM_YES_NO, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_BACKKEY)).Done(answer =>
        {
            if (answer != 0) return;
            SoundSystem.Current?.AllStop();
            OnQuitClick();
        });
}
