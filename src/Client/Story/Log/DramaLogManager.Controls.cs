using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

// This part of the class handles the buttons that the player can press while a story plays.
public sealed partial class DramaLogManager
{
    /// <summary>The mode for <see cref="SetModeDisplay"/> while the story is running.</summary>
    const int StoryMode = 1;
    /// <summary>The mode for <see cref="SetModeDisplay"/> while the log is open, so that the player can read old entries.</summary>
    const int OldPagesMode = 3;
    const float TapMarkTime = 0.5f, SkipFadeTime = 0.2f, ValveSpeed = -60;

    /// <summary>Whether automatic reading is on, so that the story goes on without taps.</summary>
    internal bool pushPlayButton { get; private set; }
    bool IsReadingAutomatically => pushPlayButton;
    internal bool settingBusy { get; private set; }
    bool IsFadeoutSkipButton;

    /// <summary>Called by <see cref="DramaLogTouch"/> when the player touches the log. Shows a ripple under the finger.</summary>
    internal void OnPointerDown(Vector2 at) => AnimeTap(at);

    /// <summary>Called when the player lifts the finger. Goes on to the next entry, or ends the scene after the last entry.</summary>
    internal void OnPointerUp()
    {
        bool isTapIgnored = firstDelayFrame > 0 || Entry == null || backlogMode || IsReadingAutomatically || settingBusy;
        if (isTapIgnored) return;
        switch (forwardSeq)
        {
            case UpdateForwardSeq.Finish:
                // End the voice and the reading time of the last entry at once. The next tap then ends the scene.
                CancelTalkVoice();
                waitTimer = 0;
                break;
            case UpdateForwardSeq.Exit: EndScene(); break;
            default:
                if (IsLogMoving || !isPlayReady) break;
                SetMoveDistance(fadesNarration: true);
                firstDelayFrame = TapGuard;
                break;
        }
    }

    /// <summary>
    /// Called when the player presses the play button, which looks like a large valve. It starts or stops automatic reading, closes the log, or ends the scene.
    /// </summary>
    public void OnClickPlayButton()
    {
        ScrollRect2.StopMovement();
        if (backlogMode) SetBacklogMode(false);
        else if (forwardSeq == UpdateForwardSeq.Exit) EndScene();
        else if (IsReadingAutomatically)
        {
            SoundSystem.Instance.PlaySe("SE_SYS_CANCEL");
            SetAutoPlay(false);
            LogButton.Active = IsBackLogModeValid();
            NotificationWindow.Current?.CloseMessage();
        }
        else if (isPlayReady && !IsLogMoving)
        {
            SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
            SetAutoPlay(true);
            StartAutoPlay();
        }
    }

    void StartAutoPlay()
    {
        AdvanceArrow.Active = false;
        LogButton.Active = false;
        if (!HasEntryToMoveUp) ContinueScript(isFast: false);
        else if (!Voices.IsBusy) SetMoveDistance(fadesNarration: true);
        else
        {
            // Let WaitForReader go on when the voice has ended.
            talkTrigger = true;
            forwardSeq = UpdateForwardSeq.WaitTalk;
        }
    }

    public void OnClickSkipButton()
    {
        if (!dramaFinishing) Run(ConfirmSkip());
    }

    /// <summary>Called when the player presses the back key. Asks whether to skip the story, or tells the player that it cannot be skipped.</summary>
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
        bool isAtEnd = forwardSeq is UpdateForwardSeq.Finish or UpdateForwardSeq.Exit;
        if (logEnable || isAtEnd) SetBacklogMode(true);
    }

    /// <summary>Opens the settings. The story pauses while they are open.</summary>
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

    /// <summary>Shows or hides the buttons for automatic reading, for skipping and for the settings.</summary>
    public void OpeButtonVisible(bool visible)
    {
        SettingButton.Active = visible;
        PlayButton.Active = visible;
        SkipButton.Active = visible && CanSkip;
    }

    bool CanSkip => !IsReadingAutomatically && forwardSeq is (UpdateForwardSeq.Idle or UpdateForwardSeq.WaitTalk);

    /// <summary>Shows the label for the open log if the mode is <see cref="OldPagesMode"/>, and hides it otherwise.</summary>
    internal void SetModeDisplay(int mode) => ModeVHLog.Active = mode == OldPagesMode;

    /// <summary>Makes the scrollable area as high as the entries in it.</summary>
    internal void UpdateScrollRectHeight()
    {
        const float SpaceAbove = 420, SpaceBelow = 240;
        var oldestEntry = backlogMode ? Backlog.Children.FirstOrDefault() : logbuffer.FirstOrDefault();
        if (oldestEntry == Before) oldestEntry = Previous?.Object;
        Content.Rect!.Size = Content.Rect.Size with { Y = (oldestEntry?.Position.Y ?? 0) + SpaceAbove + SpaceBelow };
    }

    void ResetButtons()
    {
        SkipButton.StopTweens();
        SkipButton.Get<Image>()!.Color = Color.White;
        settingBusy = false;
        IsFadeoutSkipButton = false;
        SetAutoPlay(false);
        OpeButtonVisible(false);
        BackButton.Active = false;
        VoiceButton.Active = false;
        LogButton.Active = false;
        SetPlayButtonMode();
        SetProgressNewMark(false);
        SetModeDisplay(StoryMode);
    }

    /// <summary>
    /// Starts or stops automatic reading. While it is on, the display of the device does not turn off, although the player does not touch it.
    /// </summary>
    void SetAutoPlay(bool on)
    {
        if (pushPlayButton != on) GameData.Instance.SetSleepDisable(on);
        PlayButtonImage.Active = on;
        pushPlayButton = on;
        PlayButtonOffImage.Active = !on;
        SkipButton.Active = !on && PlayButton.Active;
        SetPlayButtonMode();
    }

    void TurnPlayButton() => PlayButtonImage.Angles += new Vector3(0, 0, ValveSpeed * Clock.Delta);

    bool isModeChangeOK => !ScrollRect2.isDrag && !IsReadingAutomatically && !IsFadeoutSkipButton && !IsSkipped;

    /// <summary>
    /// Asks whether to skip the story. The screen turns black before the script ends, so that the player does not see how everything disappears.
    /// </summary>
    async Routine ConfirmSkip()
    {
        if (!isModeChangeOK || settingBusy) return;
        settingBusy = true;
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        var question = episodeMode ? MESSAGE_MD_COMMON.STORY__SKIP_AGAIN : MESSAGE_MD_COMMON.STORY__SKIP;
        int answer;
        try { answer = await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(question)); }
        finally { settingBusy = false; }
        if (answer != 0 || !IsDramaStarted || dramaFinishing) return;
        await SkipStory();
    }

    async Routine SkipStory()
    {
        dramaFinishing = true;
        var unlock = ScreenLocker.Hold();
        try
        {
            Fader.Instance.Fadeout(Fader.ColorType.BLACK, Fader.DefaultSec, FadeConst.Pattern.TOP);
            await Fader.Instance.WaitAll();
        }
        finally { unlock(); }
        if (movie.bPlaying) MoviePlayer.Skip();
        // Despite its name, this property makes the script skip the rest of the story.
        ScenarioScriptManager.Instance.DebugCancel = true;
        UiaData.Instance.SendLogEventSkip(entrySymbol_);
    }

    void fadeoutSkipButton()
    {
        IsFadeoutSkipButton = true;
        SkipButton.FadeTo(0, SkipFadeTime).From(1).AtEnd(() =>
        {
            SkipButton.Get<Image>()!.Color = Color.White;
            IsFadeoutSkipButton = false;
            SkipButton.Active = false;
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
