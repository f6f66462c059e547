using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Client.Hub;

/// <summary>The hub, which opens its screens by their paths.</summary>
[Pending]
public sealed partial class GroundMain : GameBaseMain
{
    /// <summary>The option that tells whether the opening movie is due, and its values.</summary>
    const int OpeningOption = 2, IsDue = 1, IsSeen = 2;

    /// <summary>None while the player is not in the hub.</summary>
    public static GroundMain? Instance { get; private set; }

    /// <summary>The layer over the hub's frames.</summary>
    public SceneObject frameTop_ { get; set; } = null!;

    /// <summary>The player leaves the hub.</summary>
    public static void FinishGroundMain() { }

    /// <summary>Opens one of the hub's screens by its path.</summary>
    [Pending] public static void SetFrame(string path, FrameOption? option = null) { }

    [Pending] public SceneObject? CurrentFrame => null;
    [Pending] public static void Back(object? result) { }
    [Pending] public void OnOtherMenu() => SetFrame("menu/OtherTop");

    public void OpenGate() => Gate.Open();

    public void OpenConfig(GameConfig.Mode mode) => GameConfig.Open(mode, null);

    public void OpenHelp() => DialogHelpMenu.Open("");

    public void AskForTitle() => CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(MESSAGE_MD_COMMON.HOME_TOP__DIALOG_TITLE)).Done(answer =>
    {
        if (answer == 0) GameSceneManager.Instance.RestartApplicationForPromise(0, false);
    });

    protected override void OnBackKeyPushed() => AskForTitle();

    protected override void OnCreate()
    {
        Instance = this;
        base.OnCreate();
    }

    protected override async Routine MainLoop()
    {
        if (GameData.Instance.ReadExOptionData(OpeningOption) == IsDue) await PlayOpening();
        MainCamera.Instance.SetMainCameraDefaultParameter();
        header.SetType(new() { HeaderType = GroundMainHeader.HeaderType.Full, InfoButtonEntry = "LIST_DUNGEON" });
        SetHeader(new XString.ID(MESSAGE_MD_COMMON.HOME_TOP__CAPTION).Get(), noBackButton: true);
        SoundSystem.Instance.PlayBgm("BGM_HOME", 0, 1);
        Fader.Instance.Fadein(Fader.ColorType.BLACK, 0.5f, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
        for (; GameData.Current != null; await Wait.NextFrame) RefreshHeader();
    }

    async Routine PlayOpening()
    {
        Fader.Instance.Fadein(Fader.ColorType.BLACK, 3, FadeConst.Pattern.TOP);
        await MoviePlayer.PlayFullScreen(Object, "mov_opening.mp4");
        MoviePlayer.Close();
        GameData.Instance.WriteExOptionData(OpeningOption, IsSeen);
        await UiaData.Instance.SaveGameDataJSONtoServer();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Instance == this) Instance = null;
    }
}
