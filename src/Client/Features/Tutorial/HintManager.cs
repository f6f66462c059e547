using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Explains things when they first matter. The game core knows what there is to say, and counts how often somebody has heard it.</summary>
public sealed class HintManager : Singleton<HintManager>
{
    /// <summary>Touches come back so long after a lesson.</summary>
    const float UnlockDelay = 0.2f;

    /// <summary>Whoever has read something in the hub tries it for so many seconds before the next notice. What is left waits for a later visit.</summary>
    const float TimeToTry = 30;

    /// <summary>What a lesson is called that opens a part of the hub: this, and the name of the part.</summary>
    const string LessonMark = "guide_";

    /// <summary>Until then there is no other notice in the hub.</summary>
    double nextNotice;

    /// <summary>All hints come once more.</summary>
    public void AllClearFlag()
    {
        Bind.HintManager_AllClearFlag();
        nextNotice = 0;
    }

    /// <summary>No hint comes any more.</summary>
    public void AllOpenFlag() => Bind.HintManager_AllOpenFlag();

    /// <summary>What a lesson of the run points with.</summary>
    static UIGuideMaskManager? Mask => GameData.Current?.dungeon?.maskManager_;

    /// <summary>
    /// Gives the hints that are due at an event. In the hub lessons come first, and only one notice at a
    /// time. While a lesson of the run is on there are none. Those that are not given stay due.
    /// </summary>
    public async Routine CheckAndExecuteDialogFromTrigger(string triggerSymbol)
    {
        if (Mask != null && (Mask.IsMasked || Scenes.FindComponent<GuideDialog>() != null)) return;
        var hints = PickupDataInfoFromTrigerSymbol(Crc32.Of(triggerSymbol));
        bool isInHub = GroundMain.Instance != null, hasLesson = isInHub && HasLesson(triggerSymbol);
        foreach (var hint in hints.Where(hint => hint.scriptSymbol == ""))
            if (!isInHub || !hasLesson && Clock.Now >= nextNotice) await CheckAndExecuteDialog(hint);
        // A lesson can lead to another screen, or show the way there. Those that are left then come the next time.
        if (GroundMain.Instance is { CurrentFrame: var screen } hub)
            foreach (var hint in hints.Where(hint => hint.scriptSymbol != ""))
                if (hub.CurrentFrame == screen && !hub.MaskController.IsShowing && IsDue(hint)) await hub.Run(PlayLesson(hint));
    }

    /// <summary>Somebody waits at this event to show the player something new.</summary>
    public bool HasLesson(string triggerSymbol) => PickupDataInfoFromTrigerSymbol(Crc32.Of(triggerSymbol)).Any(hint => hint.scriptSymbol != "" && IsDue(hint));

    static bool IsDue(HintParameter lesson) => Bind.HintManager_CanExecute(lesson.hashSymbol, false) && !IsKnown(lesson.scriptSymbol);

    /// <summary>What the player has heard often enough still counts.</summary>
    async Routine CheckAndExecuteDialog(HintParameter param)
    {
        if (!Bind.HintManager_CanExecute(param.hashSymbol, true)) return;
        if (!Bind.HintManager_CanExecute(param.hashSymbol, false)) Bind.HintManager_UpdateFlag(param.hashSymbol);
        else
        {
            nextNotice = Clock.Now + TimeToTry;
            await ExecuteDialog(param, 0);
        }
    }

    /// <summary>Nobody explains what is open already.</summary>
    static bool IsKnown(string lesson) => PartOf(lesson) is { } part && GameOption.Instance.GetUiUnlock(part);

    static GameOption.UiUnlock? PartOf(string lesson) =>
        lesson.StartsWith(LessonMark) && Enum.TryParse(lesson[LessonMark.Length..], ignoreCase: true, out GameOption.UiUnlock part) ? part : null;

    /// <summary>Shows a notice, which counts as soon as it is closed. Whoever leaves the screen instead has not read it.</summary>
    /// <param name="nativeControlId">Who in the game core waits for its end; 0 for nobody.</param>
    public Promise ExecuteDialog(HintParameter param, int nativeControlId)
    {
        var option = new CommonDialog.Option { ButtonOk = Words.Of(MESSAGE_MD_COMMON.HINT_COMMON_BUTTON), ComesUnasked = true };
        if (!param.bFilter) option.ScreenLockerOption = new() { FullModal = true, FilterColor = Color.Clear };
        SoundSystem.Instance.PlaySe("SE_SYS_HINT");
        GameData.Instance.dungeon?.ResetTouchedEvent(false);
        var said = Say(Words.Of((MESSAGE_MD_COMMON)param.eMessageId), option);
        return said.Finally(() =>
        {
            if (nativeControlId != 0) ToNativeController.Current?.MakeCommand_FinishedHintDialog(nativeControlId);
            if (!said.IsResolved) return;
            Bind.HintManager_UpdateFlag(param.hashSymbol);
            if (nativeControlId != 0) UiaData.Instance.KeepInRun();
        });
    }

    /// <summary>What points somewhere is said in a balloon beside it, and all else in a dialog.</summary>
    static Promise<int> Say(string text, CommonDialog.Option option)
    {
        if (!text.Contains(GuideText.PageEnd))
        {
            // Only one speaks at a time: a lesson of the run goes on afterwards.
            var lesson = Mask?.Object;
            if (lesson != null) lesson.Active = false;
            return HintDialog.Open(Words.Of(MESSAGE_MD_COMMON.HINT_COMMON_TITLE), text, option).Finally(() =>
            {
                if (lesson is { IsAlive: true }) lesson.Active = true;
            });
        }
        ScreenLocker.LockForTutorial();
        return GuideDialog.Open(option, text, true).Finally(() => ScreenLocker.UnlockForTutorial(0));
    }

    /// <summary>The game core has decided that a hint is due, and waits until the player has read it.</summary>
    public void ExecuteDialogForNative(uint hash, int nativeControlId)
    {
        var hint = HintParameter.ReadFromNative(hash);
        // Nobody waits for a hint that does not exist, or that nobody reads. Whoever has a finger on a button reads it another time.
        if (hint.hashSymbol == 0 || GameData.Instance.IsAgingMode() || AppButton.nowClickBtn.IsAlive()) ToNativeController.Instance.MakeCommand_FinishedHintDialog(nativeControlId);
        else if (hint.scriptSymbol == "") GameData.Instance.dungeon?.Run(ExecuteInTurn(hint, nativeControlId));
        else
        {
            Bind.HintManager_UpdateFlag(hash);
            ScenarioEventManager.Current?.SetEventGuide(hint.scriptSymbol, nativeControlId, true);
        }
    }

    /// <summary>Whoever reads something else finishes that first.</summary>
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

    /// <summary>
    /// Nobody can do anything but what the lesson asks for. It is saved as a whole, unless it leads on to another one; whoever closes the game in its midst
    /// has it once more. What it opens is open also when it ends early.
    /// </summary>
    async Routine PlayLesson(HintParameter hint)
    {
        var data = GameData.Instance;
        HoldPlayer(true);
        UiaData.Instance.DoNotSavePlayerData = true;
        try
        {
            await ScenarioScriptManager.Instance.ExecuteSimpleScene(hint.scriptSymbol);
            GroundMain.Instance?.MaskController.EndLesson();
            if (PartOf(hint.scriptSymbol) is { } part) GameOption.Instance.SetUiUnlock(part, true);
            Bind.HintManager_UpdateFlag(hint.hashSymbol);
            UiaData.Instance.DoNotSavePlayerData = false;
            if (!data.IsTutorialFlag) await UiaData.Instance.SaveGameDataJSONtoServer().Settled();
            data.IsTutorialFlag = false;
            if (data.TutorialSetFrameLast != "") ShowLastFrame("/menu/" + data.TutorialSetFrameLast);
            data.TutorialSetFrameLast = "";
        }
        finally
        {
            nextNotice = Clock.Now + TimeToTry;
            if (ScreenLocker.IsValid && GameData.IsValid)
            {
                HoldPlayer(false);
                // Whoever closes the game has the lesson once more, with all that it gives, so that its end must not save. Only a game that goes on does.
                if (UiaData.Instance.DoNotSavePlayerData) PromiseFactory.StartDelay(0).Done(() => UiaData.Instance.DoNotSavePlayerData = false);
            }
        }
    }

    static void HoldPlayer(bool holds)
    {
        if (holds) ScreenLocker.LockForTutorial();
        else ScreenLocker.UnlockForTutorial(UnlockDelay);
        ScreenLocker.Instance.BackKeyDisabled = GameData.Instance.IsTutorial = holds;
    }

    /// <summary>The next screen comes up before anybody can touch the old one.</summary>
    static void ShowLastFrame(string path)
    {
        ScreenLocker.LockForTutorial();
        GroundMain.SetFrameAndWait(path, new() { ClearHistory = true }).Finally(() =>
            PromiseFactory.StartDelay(0.3f).Done(() => ScreenLocker.UnlockForTutorial(UnlockDelay)));
    }
}
