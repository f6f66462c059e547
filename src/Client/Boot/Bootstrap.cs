using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Boot;

/// <summary>
/// Leads from the start of the program, or from a return to the title, to the first scene of the game: the title, the checks once it is touched, the loading,
/// and a last panel from which the player enters. Each has a file of its own here.
/// </summary>
public sealed partial class Bootstrap : BootstrapBase, IUpdate
{
    /// <summary>What every screen may use at once.</summary>
    public static IReadOnlyList<string> ResidentBundles { get; } = ["ui", "uiground", "icon", "menu", "shader", "system", "anime_loading"];

    public SceneObject TitlePanel { get; set; } = null!;
    public SceneObject ErrorPanel { get; set; } = null!;
    public Label ErrorText { get; set; } = null!;

    /// <summary>Another copy of the game is open.</summary>
    public SceneObject TakenPanel { get; set; } = null!;

    /// <summary>Pages over everything else.</summary>
    public BootstrapTitleWebView TitleWebView { get; set; } = null!;

    BootstrapTitle Title => TitlePanel.Get<BootstrapTitle>()!;

    public static void LoadResidentBundles()
    {
        ResourceCache.CreateInstance(true);
        foreach (string bundle in ResidentBundles)
            if (!ResourceCache.IsExistBundle(bundle))
                ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource(bundle, Bundles.Load(bundle)));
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

    public override void Fail(string reason)
    {
        failed = true;
        if (SkAssetInfo.GiveBack())
        {
            // Newer files can be at fault, and the game's own are there.
            Run(BeginAgain());
            return;
        }
        TitlePanel.Active = LoadingPanel.Active = false;
        ErrorPanel.Active = true;
        ErrorText.Text = $"{Words.Of(MESSAGE_MD_BOOTSTRAP.START_FAILED)}\n\n{reason}";
    }

    async Routine BeginAgain()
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
        if (Storage.IsTaken)
        {
            TakenPanel.Active = true;
            return;
        }
        // It can be seen at once, and touched when all is well.
        LockBootstrapButtonFlag();
        TitlePanel.Active = !SkipTitle;
        try
        {
            if (!await StartShell()) return;
            await SkAssetInfo.Instance.CopyStreamingAssetsInternal();
            // Whoever closes the game waits neither for the files nor for the service.
            if (!GameSystem.IsValid) return;
            await GameSystem.Instance.StartupForBootstrapModeCopyStreamingAssetsAfter();
            Title.PlayBgm();
            _backKeyGameQuitDisabled = false;
            await _PlayerStatusCheckBeforeTitle();
            if (!GameSystem.IsValid) return;
            Title.UpdatePlayerId();
            Title.SetInfomationBatch();
            UnlockBootstrapButtonFlag();
            if (SkipTitle) OnTitleClosed();
            else Title.Welcome();
            SkAssetInfo.Trust();
            DebugSystem.Print("The title can be touched.");
        }
        catch (Exception error) when (error is not RoutineStoppedException) { GameSystem.TellFailure(error); }
    }

    /// <summary>The shell lives as long as the program. False when it cannot stand, which the player knows then.</summary>
    static async Routine<bool> StartShell()
    {
        if (!GameSystem.IsValid)
        {
            new SceneObject("GameSystem").Add<GameSystem>().Object.KeepAcrossScenes();
            GameSystem.CreateInstance(true);
            await GameSystem.Instance.StartupForBootstrapMode();
        }
        return GameSystem.Instance.IsStarted;
    }

    /// <summary>Whose data cannot be opened hears of it when they want to play.</summary>
    async Routine _PlayerStatusCheckBeforeTitle()
    {
        if (await SkData.Opened == "") await UiaData.Instance.CheckPlayerStatusForTitle().Settled();
    }
}
