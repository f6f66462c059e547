using Quorlane.Client.Assets;
using Quorlane.Client.Assets.Delivery;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Shell;

public sealed partial class GameSystem
{
    /// <summary>Loads the game core's data, and prepares slow libraries. The boot calls this on another thread.</summary>
    public static void InitializeNativeForGameMainMode()
    {
        InitializeGameMainMode();
        UiaPlayer.Prepare();
        LuaMachine.Prepare();
    }
    private static partial void InitializeGameMainMode();

    /// <summary>Starts everything that the game needs for playing, unless that has already happened.</summary>
    public async Routine SetupForGameMainMode()
    {
        if (bStartedGameMainMode_) return;
        try { await InitializeForGameMainMode(); }
        catch (Exception error) when (error is not RoutineStoppedException)
        {
            TellFailure(error);
            return;
        }
        bStartedGameMainMode_ = true;
    }

    public void ShutdownForGameMainMode()
    {
        if (!bStartedGameMainMode_) return;
        FinalizeForGameMainMode();
        TerminateGameMainMode();
        bStartedGameMainMode_ = false;
    }

    /// <summary>Starts the managers in several stages. Each stage has a frame of its own, so that the boot screen can show the progress.</summary>
    async Routine InitializeForGameMainMode()
    {
        lunet.SceneObjectManager.Instance.InitailizeForGameMainMode();
        MainCamera.CreateInstance(bDontSceneChangeDelete: true);
        SoundSystem.Instance.InitializeGameMainMode();
        // Only show the names of these two stages. Their work was already done when the game booted.
        await ShowStage(0.72f, "intializing rom files");
        await ShowStage(0.75f, "intializing singletons");
        ScenarioScriptManager.Startup();
        LoadingAnimationManager.CreateInstance(bDontSceneChangeDelete: true);
        timeScaleDefault_ = Clock.Scale;
        await ShowStage(0.8f, "intializing native");
        GameData.CreateInstance();
        await ShowStage(0.8f, "intializing other systems");
        GraphicsSystem.Instance.InitializeForGameMain();
        Fader.Startup();
        await Fader.Instance.SetupResource();
        await Wait.NextFrame;
        CreateGameMainManagers();
        GameOption.Instance.Refresh();
        PrepareCanvas();
        PrepareGraphics();
        GameOption.Instance.UpdateSoundVolueFromOptionParameter();
        await ShowStage(1, "now ready!");
        FinishBoot();
    }

    static async Routine ShowStage(float progress, string message)
    {
        BootstrapBase.Instance?.Progress(progress, message, log: true);
        await Wait.NextFrame;
    }

    static void FinishBoot()
    {
        GameData.Instance.Initialize();
        if (!GameBaseMain.bTestScene) GameData.Instance.WriteNativeBoot(BootstrapBase.nativeBootParameter);
        GraphicsSystem.Instance.AllGetCharacterMotionDataFromNativeDatabase();
        BootstrapBase.Instance?.Finish();
    }

    void CreateGameMainManagers()
    {
        // Some managers are part of a scene. Register them only if a loaded scene contains them.
        if (BackLogWindow.CheckAlreadyExistInstance()) BackLogWindow.CreateInstance(true);
        if (MessageWindow.CheckAlreadyExistInstance()) MessageWindow.CreateInstance(true);
        if (ParticleTop.CheckAlreadyExistInstance()) ParticleTop.CreateInstance(true);
        if (LongtapGauge.CheckAlreadyExistInstance()) LongtapGauge.CreateInstance(true);
        // Create the other managers. With the argument true, a manager stays when another scene is loaded.
        ScreenLocker.CreateInstance(true);
        SpriteObjectManager.CreateInstance();
        SpriteResourceManager.CreateInstance();
        DramaLogManager.CreateInstance(true);
        HintManager.CreateInstance();
        Banner.CreateInstance(true);
        SpotView.Startup();
        // HaraBeam colours the cells that an attack will hit.
        HaraBeam.CreateInstance(true);
        if (PopupValueController.CheckAlreadyExistInstance()) PopupValueController.CreateInstance(true);
        ToNativeController.CreateInstance();
        ToNativeController.Instance.Begin();
        CutsceneSystem.CreateInstance(true);
        // From now on, Update passes touches on to the game core.
        bTouched_ = true;
        GlobalDirectionalLight.CreateInstance(true);
        FontOffscreenSystem.CreateInstance(true);
        DramaBackLogCanvas.CreateInstance(true);
        DramaBackLogCanvas.Instance.Active = false;
        NotificationManager.CreateInstance(true);
        NotificationWindow.CreateInstance("System/NotificationWindow", true);
    }

    void PrepareCanvas()
    {
        commonCanvas_ = Scenes.FindObject("CommonCanvas");
        foreach (string name in (string[])["FpsText", "MemoryObj"])
            if (commonCanvas_?.FindPath(name) is { } debugText) debugText.Active = false;
    }

    void PrepareGraphics()
    {
        SetNormalShadowSetting(NormalShadowSetting.Ground, bForce: true);
        GraphicsSystem.Instance.LoadShader2d();
        GameData.Instance.SetQualityNo(GameOption.Instance.GeneralQuality, bForce: true);
    }

    void FinalizeForGameMainMode()
    {
        ResetPause();
        // Delete the managers from InitializeForGameMainMode. The argument true also destroys their objects.
        FontOffscreenSystem.DeleteInstance(true);
        NotificationWindow.DeleteInstance(true);
        NotificationManager.DeleteInstance(true);
        DramaBackLogCanvas.DeleteInstance(true);
        GlobalDirectionalLight.DeleteInstance(true);
        CutsceneSystem.DeleteInstance(true);
        ToNativeController.DeleteInstance();
        PopupValueController.DeleteInstance(true);
        SpotView.Shutdown();
        HaraBeam.DeleteInstance(true);
        DramaLogManager.DeleteInstance(true);
        Banner.DeleteInstance(true);
        ScenarioScriptManager.DeleteInstance();
        SpriteResourceManager.DeleteInstance();
        SpriteObjectManager.DeleteInstance();
        MessageWindow.DeleteInstance(true);
        BackLogWindow.DeleteInstance(true);
        ParticleTop.DeleteInstance(true);
        LongtapGauge.DeleteInstance(true);
        SoundSystem.Instance.AllStop();
        GameData.DeleteInstance();
        Fader.DestroyResource();
        Fader.Shutdown();
        LoadingAnimationManager.DeleteInstance(true);
        MainCamera.DeleteInstance(true);
        UiaData.Instance.ShutdownResources();
        SkAssetInfo.Instance.Reset();
        SkAssetPackInfo.Instance.Reset();
        ScreenLocker.DeleteInstance(true);
        lunet.SceneObjectManager.Instance.FinalizeForGameMainMode();
        GC.Collect();
    }
}
