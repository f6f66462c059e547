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
    internal bool IsReadingAutomatically { get; private set; }
    /// <summary>Whether the settings are open, or the question whether to skip the story.</summary>
    internal bool isDialogOpen { get; private set; }
    bool isSkipButtonFading;

    /// <summary>Called by <see cref="DramaLogTouch"/> when the player touches the log. Shows a ripple under the finger.</summary>
    internal void OnPointerDown(Vector2 at) => AnimeTap(at);

    /// <summary>Called when the player lifts the finger. Goes on to the next entry, or ends the scene after the last entry.</summary>
    internal void OnPointerUp()
    {
        bool isTapIgnored = framesToIgnoreTaps > 0 || Entry == null || backlogMode || IsReadingAutomatically || isDialogOpen;
        if (isTapIgnored) return;
        switch (phase)
        {
            case ReadingPhase.EndingLastEntry:
                // End the voice and the reading time of the last entry at once. The next tap then ends the scene.
                CancelTalkVoice();
                readingFramesLeft = 0;
                break;
            case ReadingPhase.TapEndsScene: EndScene(); break;
            default:
                if (IsLogMoving || !CanLogMove) break;
                StartMovingLogUp(fadesNarration: true);
                framesToIgnoreTaps = TapGuard;
                break;
        }
    }

    /// <summary>Called for the play button. It starts or stops automatic reading, closes the log, or ends the scene.</summary>
    public void OnClickPlayButton()
    {
        ScrollRect2.StopMovement();
        // In "backlog mode", the log is open, and the story waits.
        if (backlogMode) SetBacklogMode(false);
        else if (phase == ReadingPhase.TapEndsScene) EndScene();
        else if (IsReadingAutomatically) EndAutomaticReading();
        else if (CanStartAutoPlay) BeginAutomaticReading();
    }

    void EndAutomaticReading()
    {
        SoundSystem.Instance.PlaySe("SE_SYS_CANCEL");
        SetAutoPlay(false);
        LogButton.Active = IsBackLogModeValid();
        NotificationWindow.Current?.CloseMessage();
    }

    void BeginAutomaticReading()
    {
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        SetAutoPlay(true);
        StartAutoPlay();
    }

    /// <summary>Whether automatic reading can start now: the current entry is complete, and the log stands still.</summary>
    bool CanStartAutoPlay => CanLogMove && !IsLogMoving;

    void StartAutoPlay()
    {
        AdvanceArrow.Active = false;
        LogButton.Active = false;
        if (!HasEntryToMoveUp) ContinueScript(isFast: false);
        else if (Voices.IsBusy) MoveUpAfterVoice();
        else StartMovingLogUp(fadesNarration: true);
    }

    /// <summary>Lets the log move up when the voice of the current entry has ended.</summary>
    void MoveUpAfterVoice()
    {
        // In this state, UpdateReading checks in each frame whether the voice has ended.
        phase = ReadingPhase.ShowingEntry;
        isReadingTimeRunning = true;
    }

    public void OnClickSkipButton()
    {
        if (!dramaFinishing) Run(ConfirmSkip());
    }

    /// <summary>Called for the back key. Asks whether to skip the story, or tells the player that it cannot be skipped.</summary>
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
        bool isAtEnd = phase is ReadingPhase.EndingLastEntry or ReadingPhase.TapEndsScene;
        if (mayOpenLog || isAtEnd) SetBacklogMode(true);
    }

    /// <summary>Opens the settings. The story pauses while they are open.</summary>
    public void OnClickSettingButton()
    {
        if (dramaFinishing || isDialogOpen) return;
        isDialogOpen = true;
        GameConfig.Open(GameConfig.Mode.MODE_DRAMA, null).Finally(() =>
        {
            isDialogOpen = false;
            // Play the sound for the end of the scene again if the next tap ends the scene. It reminds the player after he has closed the settings.
            if (showsEndOfScene && !backlogMode) SoundSystem.Instance.PlaySe("SE_EVE_TALK_END");
        });
    }

    /// <summary>Shows or hides the buttons for automatic reading, for skipping and for the settings.</summary>
    public void OpeButtonVisible(bool visible)
    {
        SettingButton.Active = visible;
        PlayButton.Active = visible;
        SkipButton.Active = visible && CanSkip;
    }

    bool CanSkip => !IsReadingAutomatically && phase is (ReadingPhase.CanGoOn or ReadingPhase.ShowingEntry);

    /// <summary>Shows the label "already read" if the mode is <see cref="OldPagesMode"/>. Hides it in all other modes.</summary>
    internal void SetModeDisplay(int mode) => ModeVHLog.Active = mode == OldPagesMode;

    /// <summary>Makes the scrollable area as high as the entries in it.</summary>
    internal void UpdateScrollRectHeight()
    {
        const float SpaceAbove = 420, SpaceBelow = 240;
        var oldestEntry = backlogMode ? Backlog.Children.FirstOrDefault() : logbuffer.FirstOrDefault();
        Content.Rect!.Size = Content.Rect.Size with { Y = (oldestEntry?.Position.Y ?? 0) + SpaceAbove + SpaceBelow };
    }

    void ResetButtons()
    {
        SkipButton.StopTweens();
        SkipButton.Get<Image>()!.Color = Color.White;
        isDialogOpen = false;
        isSkipButtonFading = false;
        SetAutoPlay(false);
        // Hide the buttons for automatic reading, for skipping and for the settings.
        OpeButtonVisible(false);
        BackButton.Active = false;
        VoiceButton.Active = false;
        LogButton.Active = false;
        SetPlayButtonMode();
        // Hide what is only visible while the log is open: a mark on the progress bar, and the label "already read".
        SetProgressNewMark(false);
        SetModeDisplay(StoryMode);
    }

    /// <summary>Starts or stops automatic reading.</summary>
    void SetAutoPlay(bool on)
    {
        // Keep the screen of the device on while the player only watches.
        if (IsReadingAutomatically != on) GameData.Instance.SetSleepDisable(on);
        PlayButtonImage.Active = on;
        IsReadingAutomatically = on;
        PlayButtonOffImage.Active = !on;
        SkipButton.Active = !on && PlayButton.Active;
        SetPlayButtonMode();
    }

    void TurnPlayButton() => PlayButtonImage.Angles += new Vector3(0, 0, ValveSpeed * Clock.Delta);

    bool IsSkipButtonUsable => !ScrollRect2.isDrag && !IsReadingAutomatically && !isSkipButtonFading && !IsSkipped;

    /// <summary>Asks whether to skip the story, and skips it.</summary>
    async Routine ConfirmSkip()
    {
        if (!IsSkipButtonUsable || isDialogOpen) return;
        isDialogOpen = true;
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        var question = isWatchedAgain ? MESSAGE_MD_COMMON.STORY__SKIP_AGAIN : MESSAGE_MD_COMMON.STORY__SKIP;
        int answer;
        try { answer = await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(question)); }
        finally { isDialogOpen = false; }
        if (answer != CommonDialog.PositiveButton || !IsDramaStarted || dramaFinishing) return;
        await SkipStory();
    }

    /// <summary>Skips the story behind a black screen, so that the player does not see how everything disappears.</summary>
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

    void FadeOutSkipButton()
    {
        isSkipButtonFading = true;
        SkipButton.FadeTo(0, SkipFadeTime).From(1).AtEnd(() =>
        {
            SkipButton.Get<Image>()!.Color = Color.White;
            isSkipButtonFading = false;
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
