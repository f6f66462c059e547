using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

// This part of the class moves the story on to the next entry: after a tap, by itself, or when the player drags the log.
public sealed partial class DramaLogManager
{
    /// <summary>EndingLastEntry: the last entry is complete, but its voice may still be playing.</summary>
    public enum ReadingPhase { CanGoOn, ShowingEntry, EndingLastEntry, TapEndsScene }

    /// <summary>How far the log moves in one frame, unless the player drags it.</summary>
    const float PLAY_BUTTON_SPEED = 30;
    /// <summary>After a tap, further taps are ignored for this many frames. They may be meant for the entry before.</summary>
    const int TapGuard = 10;
    /// <summary>The number of frames that the player needs to read one letter.</summary>
    const float FramesPerLetter = 2.4f;
    /// <summary>Shorter texts take as much time as a text with this number of letters.</summary>
    const int FewestLetters = 10;
    const float EndFilterFadeTime = 1;
    /// <summary>The last character of Latin-1. Only characters with a higher code, such as kana and kanji, count for the reading time.</summary>
    const char LastNarrowLetter = '\u00FF';

    internal ReadingPhase phase { get; private set; }
    /// <summary>How far the log has to move up before the next entry can appear; 0 while the log stands still.</summary>
    internal float moveDistance { get; set; }
    bool IsLogMoving => moveDistance != 0;
    /// <summary>How much of <see cref="moveDistance"/> the log has already moved.</summary>
    float moveTotal;
    /// <summary>Whether the log has moved a part of the way to the next entry. The player may be dragging the log, or have stopped half-way.</summary>
    bool IsLogHalfwayToNextEntry => moveTotal != 0;
    /// <summary>Whether there is a current entry that has not moved up into the log yet.</summary>
    internal bool HasEntryToMoveUp { get; set; }
    /// <summary>Whether all words of the current entry are visible, and <see cref="EndReadingTimeIfOver"/> has not let the story go on yet.</summary>
    bool isReadingTimeRunning;
    /// <summary>The number of frames that automatic reading still waits, or ReadingTimeUnknown.</summary>
    int readingFramesLeft;
    const int ReadingTimeUnknown = -1;
    /// <summary>The number of frames for which taps are still ignored.</summary>
    int framesToIgnoreTaps;
    int agingTimingCounter;
    internal bool showsEndOfScene { get; private set; }

    /// <summary>Called when all words of an entry are visible, so that the player may go on.</summary>
    public void SetTalkEndTrigger() => isReadingTimeRunning = true;

    public void Update()
    {
        Get<Canvas>()!.CoversScreen = IsDramaStarted && HidesGame;
        if (!IsDramaStarted || isDialogOpen) return;
        if (Entry != null && framesToIgnoreTaps > 0) framesToIgnoreTaps--;
        Voices.Update();
        // In "backlog mode", the log is open, and the story waits.
        if (backlogMode)
        {
            UpdateBackLogProgressPointer();
            return;
        }
        UpdateReading();
        if (IsReadingAutomatically) TurnPlayButton();
        // In aging mode, the game plays automatically, as an endurance test.
        if (GameData.Instance.IsAgingMode()) TapForTest();
    }

    /// <summary>Moves the log up after a tap or while the player drags it. Otherwise, checks whether the current entry is finished.</summary>
    void UpdateReading()
    {
        float distanceInThisFrame = TakeMovement();
        switch (phase)
        {
            case ReadingPhase.CanGoOn when distanceInThisFrame != 0: MoveLog(distanceInThisFrame); break;
            case ReadingPhase.CanGoOn when !IsLogHalfwayToNextEntry: GoOnOrShowArrow(); break;
            case ReadingPhase.ShowingEntry when isReadingTimeRunning: EndReadingTimeIfOver(); break;
            case ReadingPhase.EndingLastEntry: OfferEndIfLastEntryIsOver(); break;
        }
    }

    /// <summary>Simulates a tap every few frames, while the game plays by itself for a test.</summary>
    void TapForTest()
    {
        agingTimingCounter--;
        if (agingTimingCounter >= 0) return;
        agingTimingCounter = 5;
        OnPointerUp();
    }

    void ResetReadingState()
    {
        phase = ReadingPhase.CanGoOn;
        moveDistance = 0;
        moveTotal = 0;
        HasEntryToMoveUp = false;
        isReadingTimeRunning = false;
        readingFramesLeft = 0;
        framesToIgnoreTaps = 0;
        // In an endurance test ("aging"), this counts the frames until the next simulated tap.
        agingTimingCounter = 0;
        EndFilter.StopTweens();
        showsEndOfScene = false;
        EndFilter.Active = false;
        AdvanceArrow.Active = false;
    }

    /// <summary>Whether the log can move now: the current entry is complete, and nothing else is moving or fading.</summary>
    bool CanLogMove
    {
        get
        {
            if (Entry is not { } entry || backlogMode) return false;
            bool isSomethingMoving = isEntryAppearing || isScreenshotMoving || illustFadeBusy || wipeBusy;
            if (isSomethingMoving) return false;
            // In an endurance test, wait until the old figure has moved aside. Players need not wait for this.
            if (isFigureMovingAside && GameData.Instance.IsAgingMode()) return false;
            return phase is ReadingPhase.CanGoOn or ReadingPhase.ShowingEntry && entry.IsReady;
        }
    }

    /// <summary>Returns how far the log moves in this frame, by itself or because the player drags it.</summary>
    float TakeMovement()
    {
        float pulled = ScrollRect2.upSwipeDelta.Y;
        ScrollRect2.upSwipeDelta = default;
        if (!CanLogMove) return 0;
        bool movesByItself = !ScrollRect2.isDrag && moveTotal < moveDistance;
        return movesByItself ? MathF.Min(moveDistance - moveTotal, PLAY_BUTTON_SPEED) : pulled;
    }

    void MoveLog(float distance)
    {
        if (!IsLogHalfwayToNextEntry && !TryMoveEntryIntoLog()) return;
        MoveUpOrContinue(distance);
    }

    /// <summary>Copies the current entry into the log, and clears it for the next one.</summary>
    /// <returns>False if there is no entry to move, or it is the last one of the scene. The log then does not move, and the script continues.</returns>
    bool TryMoveEntryIntoLog()
    {
        AdvanceArrow.Active = false;
        if (HasEntryToMoveUp && !IsLastEntry)
        {
            MoveEntryIntoLog();
            return true;
        }
        // Do not move the last entry of the scene up into the log, because this entry stays on the screen.
        bool isLastEntryOnScreen = HasEntryToMoveUp && IsLastEntry;
        if (isLastEntryOnScreen) moveDistance = 0;
        HasEntryToMoveUp = false;
        ContinueScript(isFast: false);
        return false;
    }

    void MoveEntryIntoLog()
    {
        // After a tap, the log is already moving. If the player drags the log instead, the movement begins here.
        if (!IsLogMoving) StartMovingLogUp(fadesNarration: false);
        HasEntryToMoveUp = false;
        SoundSystem.Instance.PlaySe("SE_EVE_TALK_SLIDE");
        CreateTalkLog();
        CountEntryInProgressBar();
        ClearCurrentEntry();
    }

    void ClearCurrentEntry()
    {
        // The current entry (mainObject) is a speech if it is the object "talk", which all speeches use.
        bool isSpeech = mainObject == talk.Object;
        if (isSpeech)
        {
            ClearLastSpeech();
            talk.SetVoice(voiceName: null, start: false);
        }
        else if (Entry is { } currentEntry)
        {
            currentEntry.SetText("", noEffect: true);
            currentEntry.SetVisible(false);
        }
    }

    /// <summary>Goes on to the next entry after a picture or film. For all other entries, shows the arrow that asks the player to go on.</summary>
    void GoOnOrShowArrow()
    {
        if (Entry is not { } currentEntry || !HasEntryToMoveUp) return;
        bool goesOnNow = currentEntry.GoesOnByItself && currentEntry.IsReady;
        if (goesOnNow)
        {
            StartMovingLogUp(fadesNarration: true);
            return;
        }
        // Show the arrow when the entry is complete, and nothing is moving or fading any more (CanLogMove).
        bool isArrowDue = !IsReadingAutomatically && !AdvanceArrow.Active && CanLogMove;
        if (!isArrowDue) return;
        mayOpenLog = true;
        AdvanceArrow.Active = true;
    }

    /// <summary>Called in each frame after all words are visible. Lets the story go on, or begins to end the scene.</summary>
    void EndReadingTimeIfOver()
    {
        bool isFirstFrame = readingFramesLeft == ReadingTimeUnknown;
        if (isFirstFrame) readingFramesLeft = ReadingTime;
        LogButton.Active = IsBackLogModeValid();
        // Only automatic reading waits here, until the voice and the reading time are over. Otherwise, the player decides when to go on.
        if (IsReadingAutomatically)
        {
            bool isReadingTimeOver = CountDownReadingTime();
            if (!isReadingTimeOver) return;
        }
        isReadingTimeRunning = false;
        if (IsLastEntry)
        {
            BeginToEndScene();
            return;
        }
        phase = ReadingPhase.CanGoOn;
        if (IsReadingAutomatically) StartMovingLogUp(fadesNarration: true);
        // If the player turns on automatic reading later, it does not wait for the reading time of this entry again.
        readingFramesLeft = 0;
    }

    /// <summary>Whether the current entry is the last one of the scene, because all entries have appeared.</summary>
    bool IsLastEntry => progress >= sectionCount;

    /// <summary>Called when all words of the last entry are visible. Its voice may still be playing.</summary>
    void BeginToEndScene()
    {
        phase = ReadingPhase.EndingLastEntry;
        SetAutoPlay(false);
        // Without automatic reading, the player may open the log.
        LogButton.Active = IsBackLogModeValid();
        FadeOutSkipButton();
    }

    /// <summary>Counts down the reading time by one frame. Returns whether it is over, and no voice is playing.</summary>
    bool CountDownReadingTime()
    {
        if (readingFramesLeft > 0) readingFramesLeft--;
        return !Voices.IsBusy && readingFramesLeft <= 0;
    }

    /// <summary>How many frames the player needs to read the current entry. Latin letters are not counted, but each text gets a minimum time.</summary>
    int ReadingTime
    {
        get
        {
            if (Entry is not { } entry) return 0;
            int letters = entry.GetText().Count(letter => letter > LastNarrowLetter);
            return (int)(Math.Max(letters, FewestLetters) * FramesPerLetter);
        }
    }

    /// <summary>Called in each frame after the last entry. When its voice is over, shows that a tap ends the scene.</summary>
    void OfferEndIfLastEntryIsOver()
    {
        bool isEntryOver = CountDownReadingTime();
        if (!isEntryOver) return;
        EndFilter.Active = true;
        showsEndOfScene = true;
        EndFilter.FadeTo(1, EndFilterFadeTime).From(0);
        phase = ReadingPhase.TapEndsScene;
        SetPlayButtonMode();
        SoundSystem.Instance.PlaySe("SE_EVE_TALK_END");
    }

    /// <summary>Lets the log move up in the next frames, so that the next entry can appear.</summary>
    /// <param name="fadesNarration">Whether to fade out the current entry if it is a narration.</param>
    void StartMovingLogUp(bool fadesNarration)
    {
        if (Entry is not { } entry) return;
        moveDistance = entry.AdvanceDistance;
        if (fadesNarration && entry is NarrationBase playingNarration) playingNarration.StartFadeOut();
        mayOpenLog = false;
    }

    /// <summary>Moves the log up. When it has moved far enough, the next entry appears.</summary>
    void MoveUpOrContinue(float delta)
    {
        float remainingDistance = moveDistance - moveTotal;
        delta = MathF.Min(delta, remainingDistance);
        moveTotal += delta;
        foreach (var entry in ReadEntries) entry.Position += new System.Numerics.Vector3(0, delta, 0);
        if (moveTotal < moveDistance) return;
        moveTotal = 0;
        moveDistance = 0;
        ShowNextEntry();
    }

    void ShowNextEntry()
    {
        isReadingTimeRunning = false;
        readingFramesLeft = ReadingTimeUnknown;
        // Let the next entry appear without effects if the player drags the log, because he wants to go on quickly.
        ContinueScript(isFast: ScrollRect2.isDrag);
        phase = ReadingPhase.ShowingEntry;
    }

    /// <summary>Clears the last speech. Its figure stays if the same character speaks next.</summary>
    void ClearLastSpeech()
    {
        talk.SetText("", noEffect: true);
        talk.SetTextAlpha(0);
        bool isSameSpeakerNext = talkActor?.GetSymbol() == nextAppearChara;
        if (isSameSpeakerNext) return;
        talk.SetVisible(false);
        talk.ClearNameAndText();
    }

    /// <summary>Lets the script go on, which has waited for the player.</summary>
    /// <param name="isFast">Whether the next entry appears without effects.</param>
    static void ContinueScript(bool isFast)
    {
        ScenarioScriptManager.Instance.SetFastMode(isFast);
        MessageWindow.Instance.OnButtonClick(0);
    }

    void EndScene()
    {
        dramaFinishing = true;
        ContinueScript(isFast: false);
    }
}
