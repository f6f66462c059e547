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

// The loading screen between the title and the panel with the button that enters the game.
public sealed partial class Bootstrap
{
    const float PanelSeconds = 0.5f;

    /// <summary>The progress, from 0 to 1, after all bundles are loaded.</summary>
    const float ProgressAfterBundles = 0.6f;
    /// <summary>The progress, from 0 to 1, when the main scene of the game begins to load.</summary>
    const float ProgressBeforeScene = 0.7f;

    bool isGameReady, hasFailed;

    public SceneObject LoadingPanel { get; set; } = null!;

    /// <summary>The tips that the player can read during the first start. Later starts show the news instead.</summary>
    public BootstrapTips TipsPanel { get; set; } = null!;
    public PageView WebView { get; set; } = null!;

    public SceneObject Gauge { get; set; } = null!;
    public Image DownloadSlider { get; set; } = null!;
    public Label DownloadText { get; set; } = null!;
    public DialogEnquete EnqueteDialog { get; set; } = null!;
    public BootstrapGraphicLevelSelectDialog GraphicLevelSelectDialog { get; set; } = null!;

    /// <summary>Announces the music that plays during the first download.</summary>
    public SceneObject Musics { get; set; } = null!;

    /// <summary>The guide Divu, who stands beside the text about the music. Appears when loading is finished.</summary>
    public SceneObject MusicsDivu { get; set; } = null!;

    /// <summary>The musical notes that rise beside the text about the music. Disappear when loading is finished.</summary>
    public SceneObject MusicsAnim { get; set; } = null!;
    public Label MusicsText { get; set; } = null!;

    /// <summary>Called when all systems of the game have started. The loading screen then continues.</summary>
    public override void Finish()
    {
        Title.fireParticle.Active = false;
        isGameReady = true;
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
        LoadingPanel.FadeTo(1, PanelSeconds);
        Run(LoadResources());
    }

    async Routine LoadResources()
    {
        try
        {
            var coreLoading = Task.Run(GameSystem.InitializeNativeForGameMainMode);
            // Ask for the graphics quality first, so that the dialog does not cover the tips or the news later.
            if (BootstrapGraphicLevelSelectDialog.IsDue) await GraphicLevelSelectDialog.Open();
            await ShowTipsOrNews();
            await Download();
            await ShowQuestionnaire();
            await LoadSoundAndBundles();
            await coreLoading;
            await OpenMainScene();
            bool isPlayerLoaded = !hasFailed && await LoadPlayer();
            if (!isPlayerLoaded) return;
            ShowThatLoadingIsFinished();
            if (HasAccountFromOtherDevice) await EndRunsOfOtherDevice();
            await AskWhetherPlayerIsNew();
            await AskForMissingName();
            ShowStartButtonsOrEnterGame();
        }
        catch (Exception error) when (error is not RoutineStoppedException) { LeaveAfterError(error); }
    }

    async Routine LoadSoundAndBundles()
    {
        SoundAulo.Instance.SetNoVoice(!UiaData.IsVoiceDownload);
        var soundLoading = SoundAulo.Instance.StartGame();
        await LoadBundles();
        await soundLoading;
    }

    /// <summary>Opens the main scene, and waits until it is ready or has failed.</summary>
    async Routine OpenMainScene()
    {
        Progress(ProgressBeforeScene, "loading game system", log: true);
        // Read the layout in this frame. The scene opens in the next frame, so that neither frame takes too long.
        Bundles.Find<SceneObject>("main/GameMain");
        await Scenes.Load("GameMain");
        await Wait.For(() => isGameReady || hasFailed);
    }

    /// <summary>Shows the guide Divu instead of the rising musical notes.</summary>
    void ShowThatLoadingIsFinished()
    {
        MusicsDivu.Active = true;
        MusicsAnim.Active = false;
    }

    /// <summary>Asks for the player's name, but not during the opening, because the story itself asks for it.</summary>
    async Routine AskForMissingName()
    {
        bool isInStory = GameOption.Instance is { IsInOpening: true, OpeningState: not GameOption.OpeningIsSkipped };
        if (UiaData.Instance.Player.Name == "" && !isInStory) await AskForName();
    }

    /// <summary>Returns to the title if the player has already been told about the error. Otherwise shows the error.</summary>
    static void LeaveAfterError(Exception error)
    {
        if (error is SkError or OperationCanceledException) GameSceneManager.Instance.RestartApplication(bDungeonExited: false);
        else if (!GameSceneManager.Instance.IsRestarting) GameSystem.TellFailure(error);
    }

    async Routine ShowTipsOrNews()
    {
        if (UiaData.IsFirstDownload)
        {
            TipsPanel.Open();
            // MusicsText announces the music, because the game plays a special piece until the first download is complete.
            MusicsText.Text = Words.Of(BRENNIK_MSG__TEXT_MUSICS_TEXT);
            Musics.Active = true;
            return;
        }
        var newsAddress = UiaData.Instance.GetInformationURL();
        await newsAddress.Settled();
        bool hasNews = newsAddress.IsResolved;
        if (!hasNews) return;
        WebView.Object.Active = true;
        WebView.LinkOpened += OnWebViewReceivedMessage;
        WebView.Open(newsAddress.Value);
    }

    async Routine Download()
    {
        bool isFirst = UiaData.IsFirstDownload;
        if (isFirst) UiaData.Instance.SendLogTutotiralStep(UiaUtilPlayLog.TUTORIAL_STEP.DOWNLOAD_ASSETS_START);
        string[] packs = UiaData.IsVoiceDownload ? [SkAssetPackInfo.PACK0, SkAssetPackInfo.PACK_VOICE0] : [SkAssetPackInfo.PACK0];
        await UiaData.Instance.PackDownload(packs, ShowDownload);
        await UiaData.Instance.DownloadResources(ShowDownload);
        if (isFirst) UiaData.Instance.SendLogTutotiralStep(UiaUtilPlayLog.TUTORIAL_STEP.DOWNLOAD_ASSETS_END);
    }

    void ShowDownload(LoadingProgressInfo info)
    {
        Progress(info.Total > 0 ? (float)info.Current / info.Total : 1, info.Message, log: false);
        DownloadText.Text = info.Message;
    }

    /// <summary>Shows the questionnaire during the loading time to players who have not answered it yet.</summary>
    async Routine ShowQuestionnaire()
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
        // Decode the icons now, so that the player does not wait for them when the first list opens.
        ResourceCache.GetBundle("icon").PreparePictures();
        var residentBundles = BootstrapAssetBundleWhiteList.AssetBundleWhiteList;
        foreach (var (loadedCount, name) in residentBundles.Index())
        {
            Progress(ProgressAfterBundles * loadedCount / residentBundles.Count, $"loading {name}", log: false);
            (await ResourceCache.LoadBundle(name)).EnableResident();
        }
        // Keep the pictures of these bundles in the graphics memory, even when it is cleared.
        foreach (string name in BootstrapAssetBundleWhiteList.CacheAssetBundleWhiteList) ResourceCache.GetBundle(name).EnableCacheResident();
    }

    /// <summary>Asks whether the player is new to the game. Players who know the game can skip the opening.</summary>
    static async Routine AskWhetherPlayerIsNew()
    {
        bool wasAsked = GameOption.Instance.OpeningState != 0;
        if (wasAsked) return;
        BootstrapCommonDialog.Option option = new()
        {
            Mode = BootstrapCommonDialog.Mode.CONFIRM, ButtonOk = Words.Of(NEW_HERE__BUTTON_NEW), ButtonCancel = Words.Of(NEW_HERE__BUTTON_KNOWS), BackAnswer = 0,
        };
        // Button 0 says that the player is new. If developers have turned the opening off, do not ask.
        bool isNew = EnableOpening && await BootstrapCommonDialog.Open(option, Words.Of(NEW_HERE__DIALOG)) == 0;
        GameOption.Instance.OpeningState = isNew ? GameOption.OpeningHasBegun : GameOption.OpeningIsSkipped;
    }

    /// <summary>Asks a new player for a name, again and again until there is one. The name is permanent, so the game never chooses it.</summary>
    static async Routine AskForName()
    {
        while (UiaData.Instance.Player.Name == "") await UiaData.Instance.UpdatePlayerName().Settled();
    }

    /// <summary>Hides the progress bar and shows the buttons that enter the game.</summary>
    void ShowStartButtonsOrEnterGame()
    {
        isQuittingDisabled = false;
        Gauge.Active = false;
        RevocationText.Text = Words.Of(TITLE_INFO__BUTTON_REVOCATION);
        string allowedLinks = SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.CUSTOM_SCHEMA_REGEX) ?? "";
        // LondonBridge drops the link with which the game was opened, unless it matches this pattern.
        UrlSchemeReceiver.LondonBridge(allowedLinks);
        // A link to a screen enters the game immediately, unless the player must first decide about an interrupted run.
        bool opensLink = !HasInterruptedRun && UrlSchemeReceiver.HasUrlScheme();
        if (SkipTitle || opensLink) EnterGame(HasInterruptedRun);
        else ShowPanel(HasInterruptedRun ? ResumePanel : StartPanel);
    }

    static void ShowPanel(SceneObject panel)
    {
        panel.Active = true;
        panel.GetOrAdd<AlphaGroup>().Alpha = 0;
        panel.FadeTo(1, PanelSeconds);
        panel.Scale = new(1.5f);
        panel.ScaleTo(1, PanelSeconds);
    }
}
