using Quorlane.Client.Assets;
using Quorlane.Client.Assets.Delivery;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Pages;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Boot;

// From the closed title to the panel from which the player enters the game. The game core gets ready on a thread of its own meanwhile.
public sealed partial class Bootstrap
{
    const float PanelTime = 0.5f;

    /// <summary>Where the bundles have all come, and where the game's own scene begins.</summary>
    const float BundlesLoaded = 0.6f, SceneLoads = 0.7f;

    bool finished, failed;

    public SceneObject LoadingPanel { get; set; } = null!;

    /// <summary>What there is to read meanwhile: tips at the first start, later the news.</summary>
    public BootstrapTips TipsPanel { get; set; } = null!;
    public PageView WebView { get; set; } = null!;

    public SceneObject Gauge { get; set; } = null!;
    public Image DownloadSlider { get; set; } = null!;
    public Label DownloadText { get; set; } = null!;
    public DialogEnquete EnqueteDialog { get; set; } = null!;
    public BootstrapGraphicLevelSelectDialog GraphicLevelSelectDialog { get; set; } = null!;

    /// <summary>At the first start: which music plays. Notes rise beside the words, and once everything is there, the guide looks out.</summary>
    public SceneObject Musics { get; set; } = null!;
    public SceneObject MusicsDivu { get; set; } = null!;
    public SceneObject MusicsAnim { get; set; } = null!;
    public Label MusicsText { get; set; } = null!;

    /// <summary>The playing game stands.</summary>
    public override void Finish()
    {
        Title.fireParticle.Active = false;
        finished = true;
    }

    public override void Progress(float v, string msg, bool log)
    {
        if (log) DebugSystem.Log(msg);
        DownloadSlider.Fill = v;
    }

    void StartLoading()
    {
        LoadingPanel.Active = true;
        LoadingPanel.GetOrAdd<AlphaGroup>().Alpha = 0;
        LoadingPanel.FadeTo(1, PanelTime);
        Run(LoadResources());
    }

    async Routine LoadResources()
    {
        try
        {
            var core = Task.Run(GameSystem.InitializeNativeForGameMainMode);
            // Nothing covers what the player has begun to read.
            if (BootstrapGraphicLevelSelectDialog.IsDue) await GraphicLevelSelectDialog.Open();
            await ShowSomethingToRead();
            await Download();
            await AskTheRest();
            SoundAulo.Instance.SetNoVoice(!UiaData.IsVoiceDownload);
            var sounds = SoundAulo.Instance.StartGame();
            await LoadBundles();
            await sounds;
            await core;
            Progress(SceneLoads, "loading game system", log: true);
            // It opens in the next frame, and neither should take long.
            Bundles.Find<SceneObject>("main/GameMain");
            await Scenes.Load("GameMain");
            await Wait.For(() => finished || failed);
            if (failed || !await LoadPlayer()) return;
            MusicsDivu.Active = true;
            MusicsAnim.Active = false;
            if (IsDungeonReset) await LeaveDungeonsOfOtherDevice();
            await AskIfNew();
            // The story asks by itself, once there is something to write the name into.
            bool isInStory = GameOption.Instance is { IsInOpening: true, OpeningState: not GameOption.OpeningIsSkipped };
            if (UiaData.Instance.Player.Name == "" && !isInStory) await NamePlayer();
            Welcome();
        }
        catch (Exception error) when (error is not RoutineStoppedException) { GiveUp(error); }
    }

    /// <summary>Whoever has heard why there is no way in finds the title again.</summary>
    static void GiveUp(Exception error)
    {
        if (error is SkError or OperationCanceledException) GameSceneManager.Instance.RestartApplication(false);
        else if (!GameSceneManager.Instance.IsRestarting) GameSystem.TellFailure(error);
    }

    async Routine ShowSomethingToRead()
    {
        if (UiaData.IsFirstDownload)
        {
            TipsPanel.Open();
            MusicsText.Text = Words.Of(BRENNIK_MSG__TEXT_MUSICS_TEXT);
            Musics.Active = true;
            return;
        }
        var news = UiaData.Instance.GetInformationURL();
        await news.Settled();
        if (!news.IsResolved) return;
        WebView.Object.Active = true;
        WebView.LinkOpened += OnWebViewReceivedMessage;
        WebView.Open(news.Value);
    }

    async Routine Download()
    {
        bool isFirst = UiaData.IsFirstDownload;
        if (isFirst) UiaData.Instance.SendLogTutotiralStep(UiaUtilPlayLog.TUTORIAL_STEP.DOWNLOAD_ASSETS_START);
        await UiaData.Instance.PackDownload(UiaData.IsVoiceDownload ? [SkAssetPackInfo.PACK0, SkAssetPackInfo.PACK_VOICE0] : [SkAssetPackInfo.PACK0], ShowDownload);
        await UiaData.Instance.DownloadResources(ShowDownload);
        if (isFirst) UiaData.Instance.SendLogTutotiralStep(UiaUtilPlayLog.TUTORIAL_STEP.DOWNLOAD_ASSETS_END);
    }

    void ShowDownload(LoadingProgressInfo info)
    {
        Progress(info.Total > 0 ? (float)info.Current / info.Total : 1, info.Message, log: false);
        DownloadText.Text = info.Message;
    }

    /// <summary>What each player is asked once, and has time for now.</summary>
    async Routine AskTheRest()
    {
        if (SkipEnquete || UiaData.Instance.Player.PlayerEnquete.IsAnswered) return;
        var answered = new Promise();
        EnqueteDialog.Open(answered.Resolve);
        await answered;
    }

    async Routine LoadBundles()
    {
        DownloadText.Text = Words.Of(NOW_LOADING);
        ResourceCache.Setup();
        // Whoever opens the first list does not wait for them.
        ResourceCache.GetBundle("icon").PreparePictures();
        foreach (var (done, name) in BootstrapAssetBundleWhiteList.AssetBundleWhiteList.Index())
        {
            Progress(BundlesLoaded * done / BootstrapAssetBundleWhiteList.AssetBundleWhiteList.Count, $"loading {name}", log: false);
            (await ResourceCache.LoadBundle(name)).EnableResident();
        }
        foreach (string name in BootstrapAssetBundleWhiteList.CacheAssetBundleWhiteList) ResourceCache.GetBundle(name).EnableCacheResident();
    }

    /// <summary>Whoever knows the game need not be led into it.</summary>
    static async Routine AskIfNew()
    {
        if (GameOption.Instance.OpeningState != 0) return;
        BootstrapCommonDialog.Option newOrNot = new()
        {
            Mode = BootstrapCommonDialog.Mode.CONFIRM, ButtonOk = Words.Of(NEW_HERE__BUTTON_NEW), ButtonCancel = Words.Of(NEW_HERE__BUTTON_KNOWS), BackAnswer = 0,
        };
        bool isNew = EnableOpening && await BootstrapCommonDialog.Open(newOrNot, Words.Of(NEW_HERE__DIALOG)) == 0;
        GameOption.Instance.OpeningState = isNew ? GameOption.OpeningHasBegun : GameOption.OpeningIsSkipped;
    }

    /// <summary>A new player. The name stays for good, so that nobody gets one in passing.</summary>
    static async Routine NamePlayer()
    {
        while (UiaData.Instance.Player.Name == "") await UiaData.Instance.UpdatePlayerName().Settled();
    }

    /// <summary>The way into the game.</summary>
    void Welcome()
    {
        _backKeyGameQuitDisabled = false;
        Gauge.Active = false;
        RevocationText.Text = Words.Of(TITLE_INFO__BUTTON_REVOCATION);
        UrlSchemeReceiver.LondonBridge(SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.CUSTOM_SCHEMA_REGEX) ?? "");
        // Where a run was cut off, the player decides about it first. A link waits meanwhile.
        if (SkipTitle || !isResuming && UrlSchemeReceiver.HasUrlScheme()) gotoGame(isResuming);
        else Present(isResuming ? ResumePanel : StartPanel);
    }

    static void Present(SceneObject panel)
    {
        panel.Active = true;
        panel.GetOrAdd<AlphaGroup>().Alpha = 0;
        panel.FadeTo(1, PanelTime);
        panel.Scale = new(1.5f);
        panel.ScaleTo(1, PanelTime);
    }
}
