using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Client.Boot;

/// <summary>Leads from the start of the program, or from a return to the title, to the first scene of the game.</summary>
[Pending]
public sealed partial class Bootstrap : BootstrapBase
{
    /// <summary>What every screen may use at once.</summary>
    public static IReadOnlyList<string> ResidentBundles { get; } = ["ui", "icon", "menu", "shader", "system", "anime_loading"];

    /// <summary>Answers to questions about the player's data.</summary>
    const int Quit = 0, BeginAnew = 2;

    bool finished, failed;

    public SceneObject TitlePanel { get; set; } = null!;
    public SceneObject LoadingPanel { get; set; } = null!;
    public Image DownloadSlider { get; set; } = null!;
    public SceneObject ErrorPanel { get; set; } = null!;
    public Label ErrorText { get; set; } = null!;

    /// <summary>Another copy of the game is open.</summary>
    public SceneObject TakenPanel { get; set; } = null!;

    /// <summary>The page with news on the title would lie over every dialog.</summary>
    public void HideWebview() { }
    public void ShowWebview() { }

    public static void LoadResidentBundles()
    {
        ResourceCache.CreateInstance(true);
        foreach (string bundle in ResidentBundles)
            if (!ResourceCache.IsExistBundle(bundle))
                ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource(bundle, Bundles.Load(bundle)));
    }

    public void OnGameStartClick()
    {
        TitlePanel.Active = false;
        LoadingPanel.Active = true;
        SoundSystem.Instance.PlaySe("SE_SYS_START");
        Run(EnterGame());
    }

    public void OnQuitClick() => Window.IsClosing = true;

    /// <summary>Begins again from the title, and with a new game core if the old one never stood.</summary>
    public void OnRetryClick()
    {
        if (GameSystem.Instance.IsStarted)
        {
            GameSceneManager.Instance.RestartApplication(true);
            return;
        }
        GameSystem.Instance.Object.DestroyNow();
        Object.Destroy();
        Scenes.Load("BootstrapMain");
    }

    public override void Progress(float v, string msg, bool log)
    {
        if (log) DebugSystem.Log(msg);
        DownloadSlider.Fill = v;
    }

    public override void Finish() => finished = true;

    public override void Fail(string reason)
    {
        failed = true;
        TitlePanel.Active = LoadingPanel.Active = false;
        ErrorPanel.Active = true;
        ErrorText.Text = $"{Words.Of(MESSAGE_MD_BOOTSTRAP.START_FAILED)}\n\n{reason}";
    }

    protected override void OnCreate()
    {
        Instance = this;
        Object.KeepAcrossScenes();
        SceneInitJumper.Disable();
        GameSystem.SetFrameRate(GameData.GameFrameRate);
        LoadResidentBundles();
    }

    protected override void OnStart() => Run(Initialize());

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }

    async Routine Initialize()
    {
        if (Storage.IsTaken)
        {
            TakenPanel.Active = true;
            return;
        }
        if (!GameSystem.IsValid)
        {
            new SceneObject("GameSystem").Add<GameSystem>().Object.KeepAcrossScenes();
            GameSystem.CreateInstance(true);
            await GameSystem.Instance.StartupForBootstrapMode();
        }
        if (!GameSystem.Instance.IsStarted) return;
        await GameSystem.Instance.StartupForBootstrapModeCopyStreamingAssetsAfter();
        SoundSystem.Instance.PlayBgm("BGM_TITLE", 0, 0);
        SoundSystem.Instance.PlayEnv("ENV_SYS_TITLE_FIRE_LP", 0, 0);
        TitlePanel.Active = true;
    }

    async Routine EnterGame()
    {
        try
        {
            await UiaData.Instance.ConfirmAndSetVoiceDownload();
            SoundAulo.Instance.SetNoVoice(!UiaData.IsVoiceDownload);
            await SoundAulo.Instance.StartGame();
            await Task.Run(GameSystem.InitializeNativeForGameMainMode);
            await Scenes.Load("GameMain");
            await Wait.For(() => finished || failed);
            if (failed || !await LoadPlayer()) return;
            Fader.Instance.Fadeout(Fader.ColorType.BLACK, 0.5f, FadeConst.Pattern.TOP);
            await Fader.Instance.WaitAll();
            GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.GROUND);
            Object.Destroy();
        }
        catch (Exception error) when (error is not RoutineStoppedException) { GameSystem.TellFailure(error); }
    }

    /// <summary>Nobody begins anew without having been asked. False when the player leaves instead.</summary>
    async Routine<bool> LoadPlayer()
    {
        while (await UiaData.Instance.Enter() is { } problem)
            switch (await AskAbout(problem))
            {
                case Quit:
                    OnQuitClick();
                    return false;
                case BeginAnew when problem == MESSAGE_MD_COMMON.SAVE_READ_ONLY:
                    SkData.OpenUnkept();
                    break;
                case BeginAnew:
                    UiaData.Instance.BeginAnew();
                    break;
                default:
                    UiaData.Instance.LookAgain();
                    break;
            }
        return true;
    }

    /// <summary>Tells what is the matter with the player's data, and asks what to do. Where nothing can be written, one can still play for a while.</summary>
    public static Promise<int> AskAbout(MESSAGE_MD_COMMON problem)
    {
        var last = problem == MESSAGE_MD_COMMON.SAVE_READ_ONLY ? MESSAGE_MD_COMMON.SAVE_READ_ONLY_PLAY : MESSAGE_MD_COMMON.SAVE_UNREADABLE_NEW;
        return CommonDialog.Open(new()
        {
            PrefabName = "System/CommonDialogMulti", Mode = CommonDialog.Mode.CUSTOM, backKeyCloseType = Quit,
            ButtonTexts = [Words.Of(MESSAGE_MD_COMMON.SAVE_UNREADABLE_QUIT), Words.Of(MESSAGE_MD_COMMON.SAVE_UNREADABLE_AGAIN), Words.Of(last)],
        }, Words.Of(problem));
    }
}
