using Quorlane.Client.Assets;

namespace Quorlane.Client.Boot;

/// <summary>The first scene: shows who made the game while what the title needs is loaded.</summary>
public sealed class BootstrapPreloader : Component
{
    const string FirstBootKey = "FirstBootFinished", SplashState = "CorporationLogo";

    /// <summary>Seconds at which the pages of the splash begin; a touch goes on to the next one. The last one lies behind its end.</summary>
    static readonly float[] stops = [0, 1.7f, 3.7f, 6, 999];

    /// <summary>A jump does not land quite where it should.</summary>
    const float Tolerance = 0.01f;

    bool splashClicked_, assetBundleLoaded_, firstBoot;

    public Animator SplashLogo { get; set; } = null!;

    public void OnSplashClick() => splashClicked_ = true;

    protected override void OnCreate()
    {
        SceneInitJumper.Disable();
        BootstrapIniLoader.ReadIniFile();
        BootstrapIniLoader.LoadRevisionInfo();
        GameSystem.InitalizeGraphicsEnvironmentForBootstrap();
        GameSystem.SetFrameRate(GameData.GameFrameRate);
        StatusBarManager.Show(true);
        ResourceCache.CreateInstance(true);
        firstBoot = KeyValueStore.Shared.GetInt(FirstBootKey) == 0;
    }

    protected override void OnStart() => Run(Lead());

    async Routine Lead()
    {
        Run(LoadAssetBundles());
        // Another copy of the game has the player's settings, and the title says so at once.
        if (!Storage.IsTaken)
        {
            if (Bootstrap.ShowSplash) await PlaySplash();
            if (firstBoot)
            {
                KeyValueStore.Shared.Set(FirstBootKey, 1);
                KeyValueStore.Shared.Save();
            }
        }
        while (!assetBundleLoaded_) await NextFrame();
        if (Bundles.Find<Sprite>("ui/Valve") is { } icon) Window.SetIcon(icon);
        await Scenes.Load("BootstrapMain");
    }

    /// <summary>Whoever has seen it before leaves it with one touch.</summary>
    async Routine PlaySplash()
    {
        SplashLogo.Object.Active = true;
        while (SplashLogo.NormalizedTime < 1)
        {
            await NextFrame();
            if (!splashClicked_) continue;
            splashClicked_ = false;
            if (!firstBoot) break;
            float length = SplashLogo.Length, now = SplashLogo.NormalizedTime * length;
            SplashLogo.Play(SplashState, stops.First(stop => stop > now + Tolerance) / length);
        }
        SplashLogo.Object.Active = false;
    }

    async Routine LoadAssetBundles()
    {
        foreach (string name in Bootstrap.ResidentBundles)
            if (!ResourceCache.IsExistBundle(name)) ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource(name, await Bundles.LoadLater(name)));
        assetBundleLoaded_ = true;
    }

    static async Routine NextFrame()
    {
        MultipleVSyncUpdateCheckForIGZOPanel.DoUpdate();
        await Wait.NextFrame;
    }
}
