using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Shell;

public sealed partial class GameSystem
{
    /// <summary>With so few pictures a second the game core steps twice for each, so that it runs as it does with twice as many.</summary>
    const int SlowRate = 30;

    bool bResolutionLevel_, bClearFlagUpdate_, bSaveWarned_;

    bool Plays => bStarted_ && bStartedGameMainMode_;

    /// <summary>Touches reach the game core.</summary>
    [NotAuthored] public bool bTouched_ { get; private set; } = true;
    public void SetTouchScreen(bool is_touch) => bTouched_ = is_touch;

    public void Update()
    {
        if (bResolutionLevel_)
        {
            DirectUpdateResolution();
            MainCamera.Current?.RefleshDisplayCaptureAll(false);
            bResolutionLevel_ = false;
        }
        if (!Plays) return;
        MultipleVSyncUpdateCheckForIGZOPanel.DoUpdate();
        StepNative();
        if (GameData.Instance.dungeon?.IsAutoLocked() == true && !CutsceneSystem.Instance.IsPlaying()) bTouched_ = false;
        UpdatePause();
        InputSystem.Instance.UpdateTouchInfoForManaged(bTouched_);
        SendEvents();
        SpriteObjectManager.Instance.Update();
        ScenarioScriptManager.Current?.Update();
        lunet.SceneObjectManager.Instance.Update();
        if (MultipleVSyncUpdateCheckForIGZOPanel.mode == 60 && GameData.GameFrameRate != GetFrameRate()) SetFrameRate(GameData.GameFrameRate);
        UpdateGraphics();
        WarnOfLostSaves();
        if (AppButton.nowClickBtn != null && Input.Touches.Count == 0) AppButton.nowClickBtn = null;
    }

    public void LateUpdate()
    {
        if (!Plays) return;
        GraphicsSystem.Instance.UpdateFromGameSystem();
        lunet.SceneObjectManager.Instance.LateUpdate();
    }

    public static int GetFrameRate() => Clock.TargetRate;

    /// <param name="rate">60, or 0 for as many as the engine makes by itself; anything else is 30.</param>
    public static void SetFrameRate(int rate)
    {
        Clock.TargetRate = rate is 60 or 0 ? 60 : SlowRate;
        lunet.graphics.AnimationController.FIXED_MODE_FRAME_RATE = rate == 0 ? 0 : Clock.TargetRate;
    }

    void StepNative()
    {
        bool twice = GetFrameRate() == SlowRate;
        FixedStep(Clock.FixedDelta, Clock.Delta);
        if (twice) FixedStep(0, 0);
    }

    void FixedStep(float fFixDeltaTime, float fDeltaTime)
    {
        if (Plays) MainCamera.Current?.UpdateNativeData(fFixDeltaTime, fDeltaTime);
    }

    /// <summary>Hands over what has happened on the client's side in this frame.</summary>
    static void SendEvents()
    {
        var events = ToNativeController.Instance;
        events.End();
        events.Execute();
        events.Begin();
    }

    void UpdateGraphics()
    {
        if (MainCamera.Current is not { } camera) return;
        camera.UpdatePostEffectForGameSystem();
        UpdateShadows(camera);
        if (bClearFlagUpdate_) camera.FillBackground();
        bClearFlagUpdate_ = false;
    }

    /// <summary>Whoever plays on although nothing can be saved should know, but once is enough. In a dungeon the game core tells it.</summary>
    void WarnOfLostSaves()
    {
        if (bSaveWarned_ || !KeyValueStore.Shared.HasFailedToSave || !GroundMain.Instance.IsAlive() || GameSceneManager.Instance.IsChanging
            || ScreenLocker.IsLockedOrModal || !Fader.Instance.IsFadeined(FadeConst.Pattern.TOP)) return;
        bSaveWarned_ = true;
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MESSAGE_MD_COMMON.SAVE_FAILED));
    }

    void OnApplicationPause(bool pause)
    {
        if (bStarted_ && pause)
        {
            KeyValueStore.Shared.Save();
            Bind.OnApplicationPause();
        }
        else if (bStarted_)
        {
            UrlSchemeReceiver.RefreshUrlScheme();
            UiaData.Instance.OnApplicationResumed();
            MultipleVSyncUpdateCheckForIGZOPanel.Reset();
        }
        GameData.Current?.dungeon?.OnAppPause(true);
    }

    void OnApplicationFocus(bool focus)
    {
        if (bStarted_ && !focus) Bind.OnApplicationPause();
    }
}
