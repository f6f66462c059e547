using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

// What the player can press while a story plays.
public sealed partial class DramaLogManager
{
    const float TapMarkTime = 0.5f, SkipFadeTime = 0.2f, ValveSpeed = -60;

    /// <summary>The log goes on by itself.</summary>
    internal bool pushPlayButton { get; private set; }
    internal bool settingBusy { get; private set; }
    bool IsFadeoutSkipButton;

    /// <summary>Taps on the log itself, told by <see cref="DramaLogTouch"/>.</summary>
    internal void OnPointerDown(Vector2 at) => AnimeTap(at);

    internal void OnPointerUp()
    {
        if (firstDelayFrame > 0 || Entry == null || backlogMode || pushPlayButton || settingBusy) return;
        switch (forwardSeq)
        {
            case UpdateForwardSeq.Finish:
                CancelTalkVoice();
                waitTimer = 0;
                break;
            case UpdateForwardSeq.Exit: Finish(); break;
            default:
                if (moveDistance != 0 || !isPlayReady) break;
                SetMoveDistance(true);
                firstDelayFrame = TapGuard;
                break;
        }
    }

    /// <summary>The large valve: goes on by itself or stops doing so, leaves the log, or ends the scene.</summary>
    public void OnClickPlayButton()
    {
        ScrollRect2.StopMovement();
        if (backlogMode) SetBacklogMode(false);
        else if (forwardSeq == UpdateForwardSeq.Exit) Finish();
        else if (pushPlayButton)
        {
            SoundSystem.Instance.PlaySe("SE_SYS_CANCEL");
            SetAutoPlay(false);
            LogButton.Active = IsBackLogModeValid();
            NotificationWindow.Current?.CloseMessage();
        }
        else if (isPlayReady && moveDistance == 0)
        {
            SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
            SetAutoPlay(true);
            LogButton.Active = AdvanceArrow.Active = false;
            if (!windowCreated) ReleaseScript(fast: false);
            else if (!Voices.IsBusy) SetMoveDistance(true);
            else
            {
                talkTrigger = true;
                forwardSeq = UpdateForwardSeq.WaitTalk;
            }
        }
    }

    public void OnClickSkipButton()
    {
        if (!dramaFinishing) Run(ConfirmSkip());
    }

    /// <summary>The back key asks whether to skip, too. When there is nothing to skip it says so.</summary>
    public void OnClickReturnButton()
    {
        if (!dramaFinishing && SkipButton.Active) Run(ConfirmSkip());
        else NotificationWindow.Current?.ShowMessage(Words.Of(MESSAGE_MD_COMMON.STORY__CANNOT_SKIP));
    }

    public void OnClickVoiceButton()
    {
        if (!dramaFinishing) PlayTalkVoice();
    }

    public void OnClickLogButton()
    {
        if (logEnable || forwardSeq is UpdateForwardSeq.Finish or UpdateForwardSeq.Exit) SetBacklogMode(true);
    }

    /// <summary>The story stands still meanwhile.</summary>
    public void OnClickSettingButton()
    {
        if (dramaFinishing || settingBusy) return;
        settingBusy = true;
        GameConfig.Open(GameConfig.Mode.MODE_DRAMA, null).Finally(() =>
        {
            settingBusy = false;
            if (endFilterState && !backlogMode) SoundSystem.Instance.PlaySe("SE_EVE_TALK_END");
        });
    }

    /// <summary>Shows the buttons to go on by itself, to skip and for settings.</summary>
    public void OpeButtonVisible(bool visible)
    {
        PlayButton.Active = SettingButton.Active = visible;
        SkipButton.Active = visible && !pushPlayButton && forwardSeq is UpdateForwardSeq.Idle or UpdateForwardSeq.WaitTalk;
    }

    /// <summary>What stands above the log: nothing (0), what a scene has there (1, 2), or that these are its old pages (3).</summary>
    internal void SetModeDisplay(int mode) => ModeVHLog.Active = mode == 3;

    /// <summary>The log is as long as what stands in it.</summary>
    internal void UpdateScrollRectHeight()
    {
        const float Above = 420, Below = 240;
        var top = backlogMode ? Backlog.Children.FirstOrDefault() : logbuffer.FirstOrDefault();
        if (top == Before) top = Previous?.Object;
        Content.Rect!.Size = Content.Rect.Size with { Y = (top?.Position.Y ?? 0) + Above + Below };
    }

    void ResetButtons()
    {
        SkipButton.StopTweens();
        SkipButton.Get<Image>()!.Color = Color.White;
        IsFadeoutSkipButton = settingBusy = false;
        SetAutoPlay(false);
        OpeButtonVisible(false);
        LogButton.Active = VoiceButton.Active = BackButton.Active = false;
        SetPlayButtonMode();
        SetProgressNewMark(false);
        SetModeDisplay(1);
    }

    /// <summary>Nobody touches the screen while the log goes on by itself, so it must not go dark.</summary>
    void SetAutoPlay(bool on)
    {
        if (pushPlayButton != on) GameData.Instance.SetSleepDisable(on);
        pushPlayButton = PlayButtonImage.Active = on;
        PlayButtonOffImage.Active = !on;
        SkipButton.Active = !on && PlayButton.Active;
        SetPlayButtonMode();
    }

    void TurnPlayButton() => PlayButtonImage.Angles += new Vector3(0, 0, ValveSpeed * Clock.Delta);

    bool isModeChangeOK => !ScrollRect2.isDrag && !pushPlayButton && !IsFadeoutSkipButton && !ScenarioScriptManager.Instance.DebugCancel;

    /// <summary>The curtain closes before the script ends, so that nobody sees how the stage is cleared.</summary>
    async Routine ConfirmSkip()
    {
        if (!isModeChangeOK || settingBusy) return;
        settingBusy = true;
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        int answer;
        try
        {
            answer = await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(episodeMode ? MESSAGE_MD_COMMON.STORY__SKIP_AGAIN : MESSAGE_MD_COMMON.STORY__SKIP));
        }
        finally { settingBusy = false; }
        if (answer != 0 || !IsDramaStarted || dramaFinishing) return;
        dramaFinishing = true;
        var unlock = ScreenLocker.Hold();
        try
        {
            Fader.Instance.Fadeout(Fader.ColorType.BLACK, Fader.DefaultSec, FadeConst.Pattern.TOP);
            await Fader.Instance.WaitAll();
        }
        finally { unlock(); }
        if (movie.bPlaying) MoviePlayer.Skip();
        ScenarioScriptManager.Instance.DebugCancel = true;
        UiaData.Instance.SendLogEventSkip(entrySymbol_);
    }

    void fadeoutSkipButton()
    {
        IsFadeoutSkipButton = true;
        SkipButton.FadeTo(0, SkipFadeTime).From(1).AtEnd(() =>
        {
            SkipButton.Get<Image>()!.Color = Color.White;
            SkipButton.Active = IsFadeoutSkipButton = false;
        });
    }

    void AnimeTap(Vector2 at)
    {
        if (Input.Touches.Count > 1) return;
        var mark = Layouts.Create("dungeon/TouchRipple", Object);
        mark.WorldPosition = new(at, 0);
        mark.Active = true;
        PromiseFactory.StartDelay(TapMarkTime).Done(mark.Destroy);
    }
}
