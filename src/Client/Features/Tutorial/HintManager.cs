using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Explains things when the player needs them for the first time. The game core decides which hints are due.</summary>
public sealed class HintManager : Singleton<HintManager>
{
    /// <summary>How many seconds after a lesson the player can touch the screen again.</summary>
    const float UnlockDelay = 0.2f;

    /// <summary>How many seconds pass between two notices in the hub, so that the player can first try out what he has read.</summary>
    const float SecondsBetweenNotices = 30;

    /// <summary>The names of lessons that unlock a part of the hub begin with this word. The name of the part follows.</summary>
    const string LessonMark = "guide_";

    /// <summary>The earliest time at which the hub may show the next notice.</summary>
    double nextNoticeTime;

    /// <summary>Forgets which hints the player has seen, so that all of them are shown again.</summary>
    public void AllClearFlag()
    {
        Bind.HintManager_AllClearFlag();
        nextNoticeTime = 0;
    }

    /// <summary>Marks all hints as seen, so that none is shown any more.</summary>
    public void AllOpenFlag() => Bind.HintManager_AllOpenFlag();

    /// <summary>Highlights what the player has to do in lessons in a dungeon; null outside of a dungeon.</summary>
    static UIGuideMaskManager? Mask => GameData.Current?.dungeon?.maskManager_;

    /// <summary>Shows the notices and lessons that are due at an event, such as the opening of a screen.</summary>
    public async Routine CheckAndExecuteDialogFromTrigger(string triggerSymbol)
    {
        bool isLessonRunning = Mask != null && (Mask.IsTouchRequired || Scenes.FindComponent<GuideDialog>() != null);
        if (isLessonRunning) return;
        var hints = PickupDataInfoFromTrigerSymbol(Crc32.Of(triggerSymbol));
        // Show the hints without a script, which are notices. Then play those with a script, which are lessons.
        await ShowNotices(hints.Where(hint => hint.scriptSymbol == ""), triggerSymbol);
        if (GroundMain.Instance is { } hub) await PlayDueLessons(hints.Where(hint => hint.scriptSymbol != ""), hub);
    }

    async Routine ShowNotices(IEnumerable<HintParameter> notices, string triggerSymbol)
    {
        bool isInHub = GroundMain.Instance != null;
        bool hasLesson = isInHub && HasLesson(triggerSymbol);
        foreach (var notice in notices)
        {
            // In the hub, skip a notice that comes too early or together with a lesson. It then appears another time.
            bool isTooEarly = Clock.Now < nextNoticeTime;
            bool isSkipped = isInHub && (hasLesson || isTooEarly);
            // This also sets nextNoticeTime if the notice is shown.
            if (!isSkipped) await CheckAndExecuteDialog(notice);
        }
    }

    /// <summary>Plays the lessons that are due, one after the other.</summary>
    async Routine PlayDueLessons(IEnumerable<HintParameter> lessons, GroundMain hub)
    {
        var screen = hub.CurrentFrame;
        foreach (var lesson in lessons)
        {
            // If a lesson leads to another screen, the remaining lessons wait for the next event of this kind.
            if (hub.CurrentFrame != screen || hub.MaskController.IsShowing) return;
            if (IsDue(lesson)) await hub.Run(PlayLesson(lesson));
        }
    }

    /// <summary>Returns whether a lesson is due at an event.</summary>
    public bool HasLesson(string triggerSymbol) => PickupDataInfoFromTrigerSymbol(Crc32.Of(triggerSymbol)).Any(hint => hint.scriptSymbol != "" && IsDue(hint));

    static bool IsDue(HintParameter lesson) => Bind.HintManager_CanExecute(lesson.hashSymbol, bNoneCountCheck: false) && !IsPartUnlocked(lesson.scriptSymbol);

    /// <summary>Shows a notice if it fits the player's progress. If he no longer needs it, only counts it as seen.</summary>
    async Routine CheckAndExecuteDialog(HintParameter param)
    {
        // With bNoneCountCheck, the game core only checks the player's progress, and not which hints he has already seen.
        bool suitsProgress = Bind.HintManager_CanExecute(param.hashSymbol, bNoneCountCheck: true);
        if (!suitsProgress) return;
        bool isStillNeeded = Bind.HintManager_CanExecute(param.hashSymbol, bNoneCountCheck: false);
        if (!isStillNeeded)
        {
            // Count the notice as seen, because the game core then also skips other hints that explain the same.
            CountAsSeen(param.hashSymbol);
            return;
        }
        // Let the player try out what he reads now before another notice appears.
        nextNoticeTime = Clock.Now + SecondsBetweenNotices;
        const int NoWaitingCommand = 0;
        await ExecuteDialog(param, nativeControlId: NoWaitingCommand);
    }

    /// <summary>Adds 1 to the number of times that the player has seen a hint. The game core stops showing the hint at a certain number.</summary>
    static void CountAsSeen(uint hint) => Bind.HintManager_UpdateFlag(hint);

    /// <summary>Returns whether a lesson is about a part of the hub that the player has already unlocked.</summary>
    static bool IsPartUnlocked(string lesson) => PartOf(lesson) is { } part && GameOption.Instance.GetUiUnlock(part);

    static GameOption.UiUnlock? PartOf(string lesson) =>
        lesson.StartsWith(LessonMark) && Enum.TryParse(lesson[LessonMark.Length..], ignoreCase: true, out GameOption.UiUnlock part) ? part : null;

    /// <summary>Shows a notice. It counts as read when the player closes it, but not if he leaves the screen instead.</summary>
    /// <param name="nativeControlId">The command of the game core that waits until the notice is closed; 0 if there is none.</param>
    public Promise ExecuteDialog(HintParameter param, int nativeControlId)
    {
        var option = OptionFor(param);
        bool isCoreWaiting = nativeControlId != 0;
        SoundSystem.Instance.PlaySe("SE_SYS_HINT");
        // Release all buttons of the run, so that the party does not walk on behind the notice.
        GameData.Instance.dungeon?.ResetTouchedEvent(keepsLockedAutoPlay: false);
        var dialog = ShowText(Words.Of((MESSAGE_MD_COMMON)param.eMessageId), option);
        return dialog.Finally(() =>
        {
            if (isCoreWaiting) ToNativeController.Current?.MakeCommand_FinishedHintDialog(nativeControlId);
            bool wasClosedByPlayer = dialog.IsResolved;
            if (!wasClosedByPlayer) return;
            CountAsSeen(param.hashSymbol);
            if (isCoreWaiting) UiaData.Instance.SaveDuringRun();
        });
    }

    static CommonDialog.Option OptionFor(HintParameter notice)
    {
        // With ComesUnasked, the dialog ignores touches for a moment. They may be meant for the screen behind it.
        var option = new CommonDialog.Option { ButtonOk = Words.Of(MESSAGE_MD_COMMON.HINT_COMMON_BUTTON), ComesUnasked = true };
        bool darkensScreen = notice.bFilter;
        if (!darkensScreen) option.ScreenLockerOption = new() { FullModal = true, FilterColor = Color.Clear };
        return option;
    }

    /// <summary>Shows a text. If it is divided into pages, a guide speaks it and can highlight things. Otherwise it appears in a dialog.</summary>
    static Promise<int> ShowText(string text, CommonDialog.Option option)
    {
        bool isSpeechOfGuide = text.Contains(GuideText.PageEnd);
        if (!isSpeechOfGuide)
        {
            // If a lesson is on the screen, hide it while this dialog is open, so that the player need not read two texts at once.
            var lesson = Mask?.Object;
            if (lesson != null) lesson.Active = false;
            return HintDialog.Open(Words.Of(MESSAGE_MD_COMMON.HINT_COMMON_TITLE), text, option).Finally(() =>
            {
                if (lesson is { IsAlive: true }) lesson.Active = true;
            });
        }
        ScreenLocker.LockForTutorial();
        return GuideDialog.Open(option, text, bWait: true).Finally(() => ScreenLocker.UnlockForTutorial(delay: 0));
    }

    /// <summary>Called when the game core wants to show a hint. The core waits until the player has read it.</summary>
    public void ExecuteDialogForNative(uint hash, int nativeControlId)
    {
        var hint = HintParameter.ReadFromNative(hash);
        // Do not interrupt a test that plays by itself, or a player who is just pressing a button.
        bool canShow = hint.hashSymbol != 0 && !GameData.Instance.IsAgingMode() && !AppButton.nowClickBtn.IsAlive();
        bool isNotice = hint.scriptSymbol == "";
        if (!canShow) ToNativeController.Instance.MakeCommand_FinishedHintDialog(nativeControlId);
        else if (isNotice) GameData.Instance.dungeon?.Run(ExecuteInTurn(hint, nativeControlId));
        else
        {
            // A lesson counts as seen when it begins. A notice only counts when the player closes it.
            CountAsSeen(hash);
            ScenarioEventManager.Current?.SetEventGuide(hint.scriptSymbol, nativeControlId, bFromHintSystem: true);
        }
    }

    /// <summary>Shows a notice after the player has closed all other dialogs.</summary>
    async Routine ExecuteInTurn(HintParameter hint, int nativeControlId)
    {
        while (ScreenLocker.IsModaled) await Wait.NextFrame;
        ExecuteDialog(hint, nativeControlId);
    }

    static HintParameter[] PickupDataInfoFromTrigerSymbol(uint triggerSymbol)
    {
        var list = new DataExchangeByteMemoryStream();
        list.Open(GraphicsSystem.DataExchangeShareBuffer);
        Bind.HintDatabase_GetHashSymbolListFromTrigger(list.Buffer, list.BufferSize, triggerSymbol);
        uint[] symbols = [.. Enumerable.Range(0, list.ReadS32()).Select(_ => list.ReadU32())];
        return Array.ConvertAll(symbols, HintParameter.ReadFromNative);
    }

    /// <summary>Plays a lesson of the hub, and then unlocks the part that it explains.</summary>
    async Routine PlayLesson(HintParameter hint)
    {
        var data = GameData.Instance;
        BlockPlayer(true);
        // Save nothing during the lesson. If the player closes the game before its end, he gets the whole lesson again, with its gifts.
        UiaData.Instance.DoNotSavePlayerData = true;
        try
        {
            await ScenarioScriptManager.Instance.ExecuteSimpleScene(hint.scriptSymbol);
            CompleteLesson(hint);
            UiaData.Instance.DoNotSavePlayerData = false;
            // The lesson sets IsTutorialFlag if the next screen continues it. Do not save in the middle of a lesson.
            bool continuesOnNextScreen = data.IsTutorialFlag;
            if (!continuesOnNextScreen) await UiaData.Instance.SaveGameDataJSONtoServer().Settled();
            data.IsTutorialFlag = false;
            bool hasChosenNextScreen = data.TutorialSetFrameLast != "";
            if (hasChosenNextScreen) ShowLastFrame("/menu/" + data.TutorialSetFrameLast);
            data.TutorialSetFrameLast = "";
        }
        finally { ReleasePlayer(); }
    }

    static void CompleteLesson(HintParameter lesson)
    {
        GroundMain.Instance?.MaskController.EndLesson();
        if (PartOf(lesson.scriptSymbol) is { } part) GameOption.Instance.SetUiUnlock(part, true);
        CountAsSeen(lesson.hashSymbol);
    }

    /// <summary>Lets the player go on after a lesson, whether it was completed or aborted.</summary>
    void ReleasePlayer()
    {
        // Let the player try out what he has learnt before a notice appears.
        nextNoticeTime = Clock.Now + SecondsBetweenNotices;
        bool isGameClosing = !ScreenLocker.IsValid || !GameData.IsValid;
        if (isGameClosing) return;
        BlockPlayer(false);
        // The lesson was aborted if saving is still forbidden, because a completed lesson has allowed it again.
        bool wasAborted = UiaData.Instance.DoNotSavePlayerData;
        if (wasAborted) AllowSavingInNextFrame();
    }

    /// <summary>Allows saving again, but only in the next frame. If the game is closing, this frame never comes, and the aborted lesson is not saved.</summary>
    static void AllowSavingInNextFrame() => PromiseFactory.StartDelay(0).Done(() => UiaData.Instance.DoNotSavePlayerData = false);

    static void BlockPlayer(bool isBlocked)
    {
        if (isBlocked) ScreenLocker.LockForTutorial();
        else ScreenLocker.UnlockForTutorial(UnlockDelay);
        GameData.Instance.IsTutorial = isBlocked;
        ScreenLocker.Instance.BackKeyDisabled = isBlocked;
    }

    /// <summary>Opens the screen that follows the lesson, and blocks touches until it is visible.</summary>
    static void ShowLastFrame(string path)
    {
        ScreenLocker.LockForTutorial();
        GroundMain.SetFrameAndWait(path, new() { ClearHistory = true }).Finally(() =>
            PromiseFactory.StartDelay(0.3f).Done(() => ScreenLocker.UnlockForTutorial(UnlockDelay)));
    }
}
