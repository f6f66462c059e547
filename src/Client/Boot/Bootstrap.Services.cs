using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Boot;

// What all parts of the boot scene share: the back key, the sign that the game waits, and sounds.
public sealed partial class Bootstrap
{
    /// <summary>Most calls are over before anybody would read that the game waits.</summary>
    const float Patience = 0.6f;

    /// <summary>Those who answer the back key; the newest one lies on top.</summary>
    readonly List<Action> _backKeyEvent = [];

    /// <summary>The game cannot ask yet, or the way into it has begun and should not end by one key too many.</summary>
    bool _backKeyGameQuitDisabled = true;

    bool isConnecting;
    float waited;

    /// <summary>Shows that the game waits for the server.</summary>
    public SceneObject ConnectingUI { get; set; } = null!;
    public Label ConnectingText { get; set; } = null!;

    public void AddBackKeyListener(Action a) => _backKeyEvent.Add(a);
    public void RemoveBackKeyListener(Action a) => _backKeyEvent.Remove(a);

    public void PlaySe_SE_SYS_DECIDE() => SoundSystem.Current?.PlaySe("SE_SYS_DECIDE");
    public void PlaySe_SE_SYS_START() => SoundSystem.Current?.PlaySe("SE_SYS_START");
    public void PlaySe_SE_SYS_CANCEL() => SoundSystem.Current?.PlaySe("SE_SYS_CANCEL");

    public override void ShowConnecting(bool isConnecting, string caption)
    {
        this.isConnecting = isConnecting;
        waited = 0;
        ConnectingText.Text = caption != "" ? caption : Words.Of(MESSAGE_MD_BOOTSTRAP.CONNECTING);
    }

    public void Update()
    {
        // A question to the player holds calls up, too.
        waited = isConnecting && _backKeyEvent.Count == 0 ? waited + Clock.Delta : 0;
        ConnectingUI.Active = waited > Patience;
        // The playing game's own dialogs hear the key by themselves.
        if (Input.BackPressed && !(ScreenLocker.IsValid && ScreenLocker.IsModaled)) AnswerBackKey();
    }

    /// <summary>A page leads somewhere else. There is no screen of the game yet to which it could lead.</summary>
    public void OnWebViewReceivedMessage(string address)
    {
        if (WebAddress.IsAllowed(address)) WebAddress.Open(address);
        else UiaData.Instance.OpenFromWebViewMessage(address, allowSetFrame: false);
    }

    void AnswerBackKey()
    {
        if (_backKeyEvent is [.., var newest]) newest();
        else if (WebView is { CanGoBack: true, Object.ActiveInTree: true }) WebView.GoBack();
        else if (!_backKeyGameQuitDisabled && !TakenPanel.Active && !ErrorPanel.Active) AskToQuit();
    }

    void AskToQuit() =>
        BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.CONFIRM_YES_NO, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_BACKKEY)).Done(answer =>
        {
            if (answer != 0) return;
            SoundSystem.Current?.AllStop();
            OnQuitClick();
        });
}
