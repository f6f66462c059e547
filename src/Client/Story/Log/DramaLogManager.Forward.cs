using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

// How the log goes on: by a tap, by itself, or by a drag.
public sealed partial class DramaLogManager
{
    /// <summary>The player may go on; words appear; the last of them are there; a tap ends the scene.</summary>
    public enum UpdateForwardSeq { Idle, WaitTalk, Finish, Exit }

    /// <summary>Per frame, unless a finger moves it.</summary>
    const float PLAY_BUTTON_SPEED = 30;
    /// <summary>Frames in which a tap may still belong to what was there before.</summary>
    const int TapGuard = 10;
    /// <summary>Frames that each letter takes to read, and letters that take the same time however few they are.</summary>
    const float FramesPerLetter = 2.4f;
    const int FewestLetters = 10;
    const char LastNarrowLetter = '\u00FF';

    internal UpdateForwardSeq forwardSeq { get; private set; }
    /// <summary>How far the log shall move, and how far it has.</summary>
    internal float moveDistance { get; set; }
    float moveTotal;
    /// <summary>There is a window that has not moved up yet.</summary>
    internal bool windowCreated { get; set; }
    /// <summary>The words of the window all stand there.</summary>
    bool talkTrigger;
    /// <summary>Frames until the log goes on by itself; below 0 they are still to be counted.</summary>
    int waitTimer;
    /// <summary>Frames until taps count.</summary>
    int firstDelayFrame;
    int agingTimingCounter;
    internal bool endFilterState { get; private set; }

    /// <summary>Words stand there, so the player may go on.</summary>
    public void SetTalkEndTrigger() => talkTrigger = true;

    public void Update()
    {
        Get<Canvas>()!.CoversScreen = IsDramaStarted && HidesGame;
        if (!IsDramaStarted || settingBusy) return;
        if (Entry != null && firstDelayFrame > 0) firstDelayFrame--;
        Voices.Update();
        if (backlogMode)
        {
            UpdateBackLogProgressPointer();
            return;
        }
        float delta = TakeStep();
        switch (forwardSeq)
        {
            case UpdateForwardSeq.Idle when delta != 0: Advance(delta); break;
            case UpdateForwardSeq.Idle when moveTotal == 0: Offer(); break;
            case UpdateForwardSeq.WaitTalk when talkTrigger: FollowWords(); break;
            case UpdateForwardSeq.Finish: FollowEnd(); break;
        }
        if (pushPlayButton) TurnPlayButton();
        if (GameData.Instance.IsAgingMode() && --agingTimingCounter < 0)
        {
            agingTimingCounter = 5;
            OnPointerUp();
        }
    }

    void ResetForward()
    {
        forwardSeq = UpdateForwardSeq.Idle;
        moveDistance = 0;
        moveTotal = 0;
        windowCreated = false;
        talkTrigger = false;
        waitTimer = 0;
        firstDelayFrame = 0;
        agingTimingCounter = 0;
        EndFilter.StopTweens();
        EndFilter.Active = endFilterState = false;
        AdvanceArrow.Active = false;
    }

    /// <summary>Nothing is on its way, so the log can move.</summary>
    bool isPlayReady
    {
        get
        {
            if (Entry is not { } entry || backlogMode || motionAppear || motionMoveing || illustFadeBusy || wipeBusy) return false;
            if (GameData.Instance.IsAgingMode() && (motionBacklog || motionBacklog1)) return false;
            return forwardSeq is UpdateForwardSeq.Idle or UpdateForwardSeq.WaitTalk && entry.IsReady;
        }
    }

    /// <summary>How far the finger has pulled the log up since the last frame, or how far it moves by itself.</summary>
    float TakeStep()
    {
        float pulled = ScrollRect2.upSwipeDelta.Y;
        ScrollRect2.upSwipeDelta = default;
        if (!isPlayReady) return 0;
        return !ScrollRect2.isDrag && moveTotal < moveDistance ? MathF.Min(moveDistance - moveTotal, PLAY_BUTTON_SPEED) : pulled;
    }

    void Advance(float delta)
    {
        if (moveTotal == 0 && !BeginAdvance()) return;
        ScrollOrNewTalk(delta);
    }

    /// <summary>Puts the window into the log and empties it for the next one.</summary>
    /// <returns>False if there is none to move, and only the script goes on.</returns>
    bool BeginAdvance()
    {
        AdvanceArrow.Active = false;
        if (!windowCreated || progress >= sectionCount)
        {
            if (windowCreated) moveDistance = 0;
            windowCreated = false;
            ReleaseScript(fast: false);
            return false;
        }
        if (moveDistance == 0) SetMoveDistance(false);
        windowCreated = false;
        SoundSystem.Instance.PlaySe("SE_EVE_TALK_SLIDE");
        CreateTalkLog();
        UpdateProgressBar(true, false);
        if (mainObject == talk.Object)
        {
            TalkBaseOff();
            talk.SetVoice(null, true);
        }
        else if (Entry is { } entry)
        {
            entry.SetText("", true);
            entry.SetVisible(false);
        }
        return true;
    }

    /// <summary>A picture goes on when it has been seen. Otherwise an arrow says that it is the player's turn.</summary>
    void Offer()
    {
        if (Entry is not { } entry) return;
        if (entry.GoesOnByItself && entry.IsReady && windowCreated) SetMoveDistance(true);
        else if (!pushPlayButton && !AdvanceArrow.Active && windowCreated && isPlayReady) AdvanceArrow.Active = logEnable = true;
    }

    /// <summary>The words stand there: now it is the player's turn, or the log waits as long as it takes to read them.</summary>
    void FollowWords()
    {
        if (waitTimer < 0) waitTimer = ReadingTime;
        LogButton.Active = IsBackLogModeValid();
        if (pushPlayButton)
        {
            if (waitTimer > 0) waitTimer--;
            if (Voices.IsBusy || waitTimer > 0) return;
        }
        talkTrigger = false;
        forwardSeq = UpdateForwardSeq.Idle;
        if (progress < sectionCount)
        {
            if (pushPlayButton) SetMoveDistance(true);
            waitTimer = 0;
            return;
        }
        forwardSeq = UpdateForwardSeq.Finish;
        SetAutoPlay(false);
        LogButton.Active = IsBackLogModeValid();
        fadeoutSkipButton();
    }

    int ReadingTime => Entry is { } entry ? (int)(Math.Max(entry.GetText().Count(letter => letter > LastNarrowLetter), FewestLetters) * FramesPerLetter) : 0;

    void FollowEnd()
    {
        if (waitTimer > 0) waitTimer--;
        if (Voices.IsBusy || waitTimer > 0) return;
        endFilterState = EndFilter.Active = true;
        EndFilter.FadeTo(1, 1).From(0);
        forwardSeq = UpdateForwardSeq.Exit;
        SetPlayButtonMode();
        SoundSystem.Instance.PlaySe("SE_EVE_TALK_END");
    }

    /// <param name="fo">A narration fades on the way.</param>
    void SetMoveDistance(bool fo)
    {
        if (Entry is not { } entry) return;
        moveDistance = entry.Way;
        if (fo && entry is NarrationBase told) told.SetFO();
        logEnable = false;
    }

    /// <summary>Moves the log. When it has arrived the script goes on, at once and without movements if a finger moves it.</summary>
    void ScrollOrNewTalk(float delta)
    {
        delta = MathF.Min(delta, moveDistance - moveTotal);
        moveTotal += delta;
        foreach (var window in logbuffer.Prepend(Previous?.Object).OfType<SceneObject>()) window.Position += new System.Numerics.Vector3(0, delta, 0);
        if (moveTotal < moveDistance) return;
        moveTotal = 0;
        moveDistance = 0;
        talkTrigger = false;
        waitTimer = -1;
        ReleaseScript(ScrollRect2.isDrag);
        forwardSeq = UpdateForwardSeq.WaitTalk;
    }

    /// <summary>Whoever comes next may be the same, and then stays.</summary>
    void TalkBaseOff()
    {
        talk.SetText("", true);
        talk.SetTextAlpha(0);
        if (talkActor?.GetSymbol() == nextAppearChara) return;
        talk.SetVisible(false);
        talk.ClearNameAndText();
    }

    static void ReleaseScript(bool fast)
    {
        ScenarioScriptManager.Instance.SetFastMode(fast);
        MessageWindow.Instance.OnButtonClick(0);
    }

    void Finish()
    {
        dramaFinishing = true;
        ReleaseScript(fast: false);
    }
}
