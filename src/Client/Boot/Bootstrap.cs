using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Engine;

namespace Quorlane.Client.Boot;

/// <summary>Leads from the start of the program, or from a return to the title, to the first scene of the game.</summary>
[Pending]
public sealed class Bootstrap : BootstrapBase
{
    /// <summary>What every screen may use at once.</summary>
    static readonly string[] residentBundles = ["ui", "icon", "menu", "shader", "system", "anime_loading"];

    bool finished, failed;

    public SceneObject? TitlePanel { get; set; }
    public SceneObject? LoadingPanel { get; set; }
    public Image? DownloadSlider { get; set; }
    public SceneObject? ErrorPanel { get; set; }
    public Label? ErrorText { get; set; }

    /// <summary>The page with news on the title would lie over every dialog.</summary>
    public void HideWebview() { }
    public void ShowWebview() { }

    public static void LoadResidentBundles()
    {
        ResourceCache.CreateInstance(true);
        foreach (string bundle in residentBundles)
            if (!ResourceCache.IsExistBundle(bundle))
                ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource(bundle, Bundles.Load(bundle)));
    }

    public void OnGameStartClick()
    {
        TitlePanel!.Active = false;
        LoadingPanel!.Active = true;
        SoundSystem.Instance.PlaySe("SE_SYS_START");
        SoundAulo.Instance.SetNoVoice(!UiaData.IsVoiceDownload);
        Run(EnterGame());
    }

    public void OnQuitClick() => Window.IsClosing = true;

    public override void Progress(float v, string msg, bool log)
    {
        if (log) DebugSystem.Log(msg);
        DownloadSlider!.Fill = v;
    }

    public override void Finish() => finished = true;

    public override void Fail(string reason)
    {
        failed = true;
        TitlePanel!.Active = LoadingPanel!.Active = false;
        ErrorPanel!.Active = true;
        ErrorText!.Text = $"{Words.Of(MESSAGE_MD_BOOTSTRAP.START_FAILED)}\n\n{reason}";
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
        TitlePanel!.Active = true;
    }

    async Routine EnterGame()
    {
        await SoundAulo.Instance.StartGame();
        try { await Task.Run(GameSystem.InitializeNativeForGameMainMode); }
        catch (Exception error)
        {
            GameSystem.TellFailure(error);
            return;
        }
        await Scenes.Load("GameMain");
        await Wait.For(() => finished || failed);
        if (failed) return;
        UiaData.Instance.LoadGameData();
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, 0.5f, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.GROUND);
        Object.Destroy();
    }
}
