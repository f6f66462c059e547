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
    /// <summary>The lower one of the two frame rates, at which the game core runs two steps per frame.</summary>
    const int SlowRate = 30;

    /// <summary>The higher of the two frame rates, in frames per second. It is also the refresh rate of most displays, in Hz.</summary>
    const int UsualRate = 60;

    bool isResolutionUpdateRequested, bClearFlagUpdate_, bSaveWarned_;

    bool IsPlaying => bStarted_ && bStartedGameMainMode_;

    /// <summary>Whether touches are passed on to the game core.</summary>
    [NotAuthored] public bool bTouched_ { get; private set; } = true;
    public void SetTouchScreen(bool is_touch) => bTouched_ = is_touch;

    public void Update()
    {
        if (isResolutionUpdateRequested) UpdateResolution();
        if (!IsPlaying) return;
        // Find out the refresh rate of the display, if it is not known yet.
        MultipleVSyncUpdateCheckForIGZOPanel.DoUpdate();
        StepNative();
        // While the party walks by itself, a touch on the floor would give it another goal.
        if (GameData.Instance.dungeon?.IsAutoLocked() == true && !CutsceneSystem.Instance.IsPlaying()) bTouched_ = false;
        UpdatePause();
        InputSystem.Instance.UpdateTouchInfoForManaged(bTouched_);
        SendEvents();
        SpriteObjectManager.Instance.Update();
        ScenarioScriptManager.Current?.Update();
        lunet.SceneObjectManager.Instance.Update();
        CorrectFrameRate();
        UpdateGraphics();
        WarnOfLostSaves();
        // Without a finger on the screen, no button can be pressed any more.
        if (AppButton.nowClickBtn != null && Input.Touches.Count == 0) AppButton.nowClickBtn = null;
    }

    void UpdateResolution()
    {
        DirectUpdateResolution();
        // Delete the screenshot if it does not have the new size.
        MainCamera.Current?.RefleshDisplayCaptureAll(false);
        isResolutionUpdateRequested = false;
    }

    /// <summary>Applies the frame rate that the game has chosen. Does nothing if the refresh rate of the display is not 60 Hz.</summary>
    static void CorrectFrameRate()
    {
        bool isUsualDisplay = MultipleVSyncUpdateCheckForIGZOPanel.mode == UsualRate;
        if (isUsualDisplay && GameData.GameFrameRate != GetFrameRate()) SetFrameRate(GameData.GameFrameRate);
    }

    public void LateUpdate()
    {
        if (!IsPlaying) return;
        GraphicsSystem.Instance.UpdateFromGameSystem();
        lunet.SceneObjectManager.Instance.LateUpdate();
    }

    public static int GetFrameRate() => Clock.TargetRate;

    /// <param name="rate">60 or 30 frames per second. 0 means 60 as well, but animations then advance by the real time.</param>
    public static void SetFrameRate(int rate)
    {
        Clock.TargetRate = rate is UsualRate or 0 ? UsualRate : SlowRate;
        lunet.graphics.AnimationController.FIXED_MODE_FRAME_RATE = rate == 0 ? 0 : Clock.TargetRate;
    }

    void StepNative()
    {
        bool needsSecondStep = GetFrameRate() == SlowRate;
        FixedStep(Clock.FixedDelta, Clock.Delta);
        if (needsSecondStep) FixedStep(fFixDeltaTime: 0, fDeltaTime: 0);
    }

    void FixedStep(float fFixDeltaTime, float fDeltaTime)
    {
        if (IsPlaying) MainCamera.Current?.UpdateNativeData(fFixDeltaTime, fDeltaTime);
    }

    /// <summary>Sends all events of this frame, such as finished animations, to the game core.</summary>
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

    /// <summary>Tells the player in the hub if the settings could not be saved. The message appears only once.</summary>
    void WarnOfLostSaves()
    {
        if (bSaveWarned_ || !KeyValueStore.Shared.HasFailedToSave) return;
        bool isInHub = GroundMain.Instance.IsAlive() && !GameSceneManager.Instance.IsChanging;
        if (!isInHub || ScreenLocker.IsLockedOrModal || !Fader.Instance.IsFadeined(FadeConst.Pattern.TOP)) return;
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
            // Find out the refresh rate again, because the game may be on another display now.
            MultipleVSyncUpdateCheckForIGZOPanel.Reset();
        }
        // Release all buttons that the player holds in the dungeon, both when the game is minimised and when it comes back.
        GameData.Current?.dungeon?.OnAppPause(true);
    }

    void OnApplicationFocus(bool focus)
    {
        if (bStarted_ && !focus) Bind.OnApplicationPause();
    }
}
