using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Boot;

/// <summary>The boot scene, which leads the player from the title into the game. Each step has a file of its own.</summary>
public sealed partial class Bootstrap : BootstrapBase, IUpdate
{
    /// <summary>The bundles that all screens need. They are loaded before the title opens.</summary>
    public static IReadOnlyList<string> ResidentBundles { get; } = ["ui", "uiground", "icon", "menu", "shader", "system", "anime_loading"];

    public SceneObject TitlePanel { get; set; } = null!;
    public SceneObject ErrorPanel { get; set; } = null!;
    public Label ErrorText { get; set; } = null!;

    /// <summary>The message that another copy of the game is already running.</summary>
    public SceneObject TakenPanel { get; set; } = null!;

    /// <summary>Displays web pages above everything else.</summary>
    public BootstrapTitleWebView TitleWebView { get; set; } = null!;

    BootstrapTitle Title => TitlePanel.Get<BootstrapTitle>()!;

    public static void LoadResidentBundles()
    {
        ResourceCache.CreateInstance(bDontSceneChangeDelete: true);
        foreach (string bundle in ResidentBundles)
            if (!ResourceCache.IsExistBundle(bundle))
                ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource(bundle, Bundles.Load(bundle)));
    }

    public void OnQuitClick() => Window.IsClosing = true;

    /// <summary>Returns to the title. If the game system could not start, creates a new one.</summary>
    public void OnRetryClick()
    {
        if (GameSystem.Instance.IsStarted)
        {
            GameSceneManager.Instance.RestartApplication(bDungeonExited: true);
            return;
        }
        // The game system did not start. Destroy it, so that the boot scene creates a new one when it is loaded again.
        GameSystem.Instance.Object.DestroyNow();
        Object.Destroy();
        Scenes.Load("BootstrapMain");
    }

    public override void Fail(string reason)
    {
        hasFailed = true;
        if (SkAssetInfo.RevertToInstalledFiles())
        {
            // The installed files now replace the downloaded ones, which may be broken. Try to start with them.
            Run(RetryInNextFrame());
            return;
        }
        TitlePanel.Active = false;
        LoadingPanel.Active = false;
        ErrorPanel.Active = true;
        ErrorText.Text = $"{Words.Of(MESSAGE_MD_BOOTSTRAP.START_FAILED)}\n\n{reason}";
    }

    async Routine RetryInNextFrame()
    {
        await Wait.NextFrame;
        OnRetryClick();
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
        if (Storage.IsLockedByOther)
        {
            TakenPanel.Active = true;
            return;
        }
        // Show the title immediately, but lock its buttons until everything is ready.
        LockBootstrapButtonFlag();
        TitlePanel.Active = !SkipTitle;
        try
        {
            if (!await StartGameSystem()) return;
            await SkAssetInfo.Instance.CopyStreamingAssetsInternal();
            bool wasClosedMeanwhile = !GameSystem.IsValid;
            if (wasClosedMeanwhile) return;
            await StartSound();
            isQuittingDisabled = false;
            await CheckPlayerStatus();
            if (!GameSystem.IsValid) return;
            OpenTitle();
        }
        catch (Exception error) when (error is not RoutineStoppedException) { GameSystem.TellFailure(error); }
    }

    async Routine StartSound()
    {
        await GameSystem.Instance.StartupForBootstrapModeCopyStreamingAssetsAfter();
        Title.PlayBgm();
    }

    /// <summary>Lets the player touch the title.</summary>
    void OpenTitle()
    {
        Title.UpdatePlayerId();
        // Show the badge with the number of unread answers from the support team.
        Title.SetInfomationBatch();
        // Unlock the buttons of the title, which were locked while the game started.
        UnlockBootstrapButtonFlag();
        if (SkipTitle) OnTitleClosed();
        else Title.ShowTouchPrompt();
        SkAssetInfo.ResetFailedStarts();
        DebugSystem.Print("The title can be touched.");
    }

    /// <summary>Creates the game system, which lives as long as the program. Returns false if it cannot start.</summary>
    static async Routine<bool> StartGameSystem()
    {
        if (!GameSystem.IsValid)
        {
            new SceneObject("GameSystem").Add<GameSystem>().Object.KeepAcrossScenes();
            // CreateInstance finds the component that was just added, and makes it the GameSystem.Instance.
            GameSystem.CreateInstance(bDontSceneChangeDelete: true);
            await GameSystem.Instance.StartupForBootstrapMode();
        }
        return GameSystem.Instance.IsStarted;
    }

    /// <summary>Asks the service for the player's status, unless the player's data could not be opened.</summary>
    async Routine CheckPlayerStatus()
    {
        if (await SkData.Opened == "") await UiaData.Instance.CheckPlayerStatusForTitle().Settled();
    }
}
