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

    /// <summary>A lesson that one of the hints asks for. It comes after all notices.</summary>
    HintParameter? executingTutorialHintParam;

    /// <summary>Gives the lock back that keeps the player from touching the screen between two hints.</summary>
    Action letGo = () => { };

    /// <summary>All hints come once more.</summary>
    public void AllClearFlag() => Bind.HintManager_AllClearFlag();
    /// <summary>No hint comes any more.</summary>
    public void AllOpenFlag() => Bind.HintManager_AllOpenFlag();

    /// <summary>Gives the hints that are due at an event, one after the other.</summary>
    public async Routine CheckAndExecuteDialogFromTrigger(string triggerSymbol)
    {
        executingTutorialHintParam = null;
        var hints = PickupDataInfoFromTrigerSymbol(Crc32.Of(triggerSymbol));
        letGo = ScreenLocker.Hold();
        try
        {
            foreach (var hint in hints) await CheckAndExecuteDialog(hint);
        }
        finally { letGo(); }
        if (executingTutorialHintParam != null && GameData.Instance.IsGround()) await PlayLesson();
    }

    /// <summary>What the player has heard often enough still counts.</summary>
    async Routine CheckAndExecuteDialog(HintParameter param)
    {
        if (!Bind.HintManager_CanExecute(param.hashSymbol, true)) return;
        if (!Bind.HintManager_CanExecute(param.hashSymbol, false)) Bind.HintManager_UpdateFlag(param.hashSymbol);
        else if (param.scriptSymbol != "")
        {
            executingTutorialHintParam = param;
            Bind.HintManager_UpdateFlag(param.hashSymbol);
        }
        else
        {
            var read = ExecuteDialog(param, 0);
            letGo();
            // Whoever leaves the screen drops the notice with it.
            await Wait.For(() => read.IsSettled || !ScreenLocker.IsModaled);
            letGo = ScreenLocker.Hold();
        }
    }

    /// <summary>Shows a notice, which counts as soon as it is closed.</summary>
    /// <param name="nativeControlId">Who in the game core waits for its end; 0 for nobody.</param>
    public Promise ExecuteDialog(HintParameter param, int nativeControlId)
    {
        var option = new CommonDialog.Option { ButtonOk = Words.Of(MESSAGE_MD_COMMON.HINT_COMMON_BUTTON) };
        if (!param.bFilter) option.ScreenLockerOption = new() { FullModal = true, FilterColor = Color.Clear };
        SoundSystem.Instance.PlaySe("SE_SYS_HINT");
        GameData.Instance.dungeon?.ResetTouchedEvent(false);
        return HintDialog.Open(Words.Of(MESSAGE_MD_COMMON.HINT_COMMON_TITLE), Words.Of((MESSAGE_MD_COMMON)param.eMessageId), option).Finally(() =>
        {
            if (nativeControlId != 0) ToNativeController.Instance.MakeCommand_FinishedHintDialog(nativeControlId);
            Bind.HintManager_UpdateFlag(param.hashSymbol);
        });
    }

    /// <summary>The game core has decided that a hint is due, and waits until the player has read it.</summary>
    public void ExecuteDialogForNative(uint hash, int nativeControlId)
    {
        var hint = HintParameter.ReadFromNative(hash);
        // Nobody waits for a hint that does not exist, or that nobody reads.
        if (hint.hashSymbol == 0 || GameData.Instance.IsAgingMode()) ToNativeController.Instance.MakeCommand_FinishedHintDialog(nativeControlId);
        else if (hint.scriptSymbol == "") ExecuteDialog(hint, nativeControlId);
        else ScenarioEventManager.Current?.SetEventGuide(hint.scriptSymbol, nativeControlId, true);
    }

    static HintParameter[] PickupDataInfoFromTrigerSymbol(uint triggerSymbol)
    {
        var list = new DataExchangeByteMemoryStream();
        list.Open(GraphicsSystem.DataExchangeShareBuffer);
        Bind.HintDatabase_GetHashSymbolListFromTrigger(list.Buffer, list.BufferSize, triggerSymbol);
        uint[] symbols = [.. Enumerable.Range(0, list.ReadS32()).Select(_ => list.ReadU32())];
        return Array.ConvertAll(symbols, HintParameter.ReadFromNative);
    }

    /// <summary>Nobody can do anything but what the lesson asks for. It is saved as a whole, unless it leads on to another one.</summary>
    async Routine PlayLesson()
    {
        string lesson = executingTutorialHintParam!.scriptSymbol;
        executingTutorialHintParam = null;
        var data = GameData.Instance;
        HoldPlayer(true);
        try
        {
            await ScenarioScriptManager.Instance.ExecuteSimpleScene(lesson);
            UiaData.Instance.DoNotSavePlayerData = false;
            if (!data.IsTutorialFlag) await UiaData.Instance.SaveGameDataJSONtoServer().Settled();
            data.IsTutorialFlag = false;
            if (data.TutorialSetFrameLast != "") ShowLastFrame("/menu/" + data.TutorialSetFrameLast);
            data.TutorialSetFrameLast = "";
        }
        finally { HoldPlayer(false); }
    }

    static void HoldPlayer(bool holds)
    {
        if (holds) ScreenLocker.LockForTutorial();
        else ScreenLocker.UnlockForTutorial(UnlockDelay);
        ScreenLocker.Instance.BackKeyDisabled = GameData.Instance.IsTutorial = UiaData.Instance.DoNotSavePlayerData = holds;
    }

    /// <summary>The next screen comes up before anybody can touch the old one.</summary>
    static void ShowLastFrame(string path)
    {
        ScreenLocker.LockForTutorial();
        GroundMain.SetFrameAndWait(path, new() { ClearHistory = true }).Finally(() =>
            PromiseFactory.StartDelay(0.3f).Done(() => ScreenLocker.UnlockForTutorial(UnlockDelay)));
    }
}
