using Quorlane.Client.Assets;

namespace Quorlane.Client.Boot;

/// <summary>The first scene of the program. Shows the makers of the game while the bundles for the title are loaded.</summary>
public sealed class BootstrapPreloader : Component
{
    const string FirstBootKey = "FirstBootFinished", SplashState = "CorporationLogo";

    /// <summary>The seconds at which the pages of the splash screen begin. A touch on the last page jumps to 999, which ends the splash screen.</summary>
    static readonly float[] pageStarts = [0, 1.7f, 3.7f, 6, 999];

    /// <summary>The tolerance for rounding, in seconds. After a jump to a page of the splash screen, the animation can be just before this page.</summary>
    const float JumpTolerance = 0.01f;

    bool wasSplashTouched, areBundlesLoaded, isFirstStart;

    public Animator SplashLogo { get; set; } = null!;

    public void OnSplashClick() => wasSplashTouched = true;

    protected override void OnCreate()
    {
        // Tell the SceneInitJumper that the game was started normally, and not with a single scene that a developer tests.
        SceneInitJumper.Disable();
        BootstrapIniLoader.ReadIniFile();
        BootstrapIniLoader.LoadRevisionInfo();
        GameSystem.InitalizeGraphicsEnvironmentForBootstrap();
        GameSystem.SetFrameRate(GameData.GameFrameRate);
        StatusBarManager.Show(true);
        ResourceCache.CreateInstance(bDontSceneChangeDelete: true);
        isFirstStart = KeyValueStore.Shared.GetInt(FirstBootKey) == 0;
    }

    protected override void OnStart() => Run(ShowSplashAndOpenTitle());

    async Routine ShowSplashAndOpenTitle()
    {
        Run(LoadAssetBundles());
        // If another copy of the game is running, do not change the settings, because that copy is using them.
        if (!Storage.IsLockedByOther)
        {
            if (Bootstrap.ShowSplash) await PlaySplash();
            if (isFirstStart)
            {
                KeyValueStore.Shared.Set(FirstBootKey, 1);
                KeyValueStore.Shared.Save();
            }
        }
        while (!areBundlesLoaded) await NextFrame();
        if (Bundles.Find<Sprite>("ui/Valve") is { } icon) Window.SetIcon(icon);
        await Scenes.Load("BootstrapMain");
    }

    /// <summary>Shows the splash screen. A touch ends it, or only goes to the next page at the first start of the game.</summary>
    async Routine PlaySplash()
    {
        SplashLogo.Object.Active = true;
        while (SplashLogo.NormalizedTime < 1)
        {
            await NextFrame();
            if (!wasSplashTouched) continue;
            wasSplashTouched = false;
            if (!isFirstStart) break;
            float length = SplashLogo.Length, now = SplashLogo.NormalizedTime * length;
            float nextPage = pageStarts.First(start => start > now + JumpTolerance);
            SplashLogo.Play(SplashState, nextPage / length);
        }
        SplashLogo.Object.Active = false;
    }

    async Routine LoadAssetBundles()
    {
        foreach (string name in Bootstrap.ResidentBundles)
            if (!ResourceCache.IsExistBundle(name)) ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource(name, await Bundles.LoadLater(name)));
        areBundlesLoaded = true;
    }

    static async Routine NextFrame()
    {
        // Find out the refresh rate of the display, unless it is already known.
        MultipleVSyncUpdateCheckForIGZOPanel.DoUpdate();
        await Wait.NextFrame;
    }
}
