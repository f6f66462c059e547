using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Script;
using static Quorlane.Client.Graphics.FadeConst.Pattern;

namespace Quorlane.Client.Dungeon;

// Stories, lessons, help pages and dialogs that the game core has asked for. The run waits until each of them has ended.
public sealed partial class DungeonMain
{
    const float StoryFade = 0.25f;
    const string PartMark = "[split:";
    const int NoAnswer = -1;
    /// <summary>The most frames that a story waits until the screenshot for its background is taken.</summary>
    const int MaxScreenshotFrames = 60;

    static ScenarioEventManager Requests => ScenarioEventManager.Instance;

    async Routine ServeRequestsOfCore()
    {
        if (Requests.dramaEvent is { } story) await PlayStory(story);
        if (helpTargetScript != "") await ShowHelp();
        if (Requests.GuideEventEnable) await PlayGuide();
        if (Requests.SystemDialogEventEnable) await ShowWindow();
        if (maskManager_ is { ScriptOnFinishMask: not "" } mask) await PlayNextLessonScene(mask);
    }

    /// <summary>Plays the next scene of a lesson, after the player has done what the lesson asked for.</summary>
    async Routine PlayNextLessonScene(UIGuideMaskManager mask)
    {
        string scene = mask.ScriptOnFinishMask;
        mask.ScriptOnFinishMask = "";
        await PlayLesson(scene);
    }

    /// <summary>Plays a scene of a lesson or of the help. Locks the screen, so that no touch counts between two messages.</summary>
    async Routine PlayLesson(string scene)
    {
        StopParty();
        ScreenLocker.LockForTutorial();
        try { await ScenarioScriptManager.Instance.ExecuteSimpleScene(scene); }
        finally { ScreenLocker.UnlockForTutorial(delay: 0); }
    }

    /// <summary>Plays a story in front of a screenshot of the dungeon. The screen is black afterwards.</summary>
    async Routine PlayStory(ScenarioEvent story)
    {
        bool wasInterfaceShown = IsDispAllUI;
        bool isAfterBoss = story.trigger_ == ScenarioEvent.EventTrigger.ID_KILL_BOSS;
        // After a victory over a boss, always stop automatic play. Before any other story, keep it on if the player has locked it on.
        if (isAfterBoss) StopParty();
        else ReleaseHeldButtons();
        try
        {
            await ReplaceDungeonByScreenshot();
            await Requests.Play(story);
            if (isAfterBoss) await PlayStoryAboutOpenedDungeon(story);
        }
        finally { EndStory(wasInterfaceShown); }
    }

    async Routine ReplaceDungeonByScreenshot()
    {
        var camera = MainCamera.Instance;
        var curtain = Fader.Instance;
        if (!curtain.IsFadeouted(TOP)) curtain.Fadeout(Fader.ColorType.BLACK, StoryFade, TOP);
        await curtain.Wait(TOP);
        SetDispAllUI(false);
        // A screenshot of the 3D dungeon was requested when the story was chosen. Wait until it is taken, but not forever.
        for (int frame = 0; frame < MaxScreenshotFrames && camera.IsRequestDramaScreenShot; frame++) await Wait.NextFrame;
        camera.ShowDramaScreenShotTexture();
        // The screenshot now covers the screen, so stop drawing the 3D dungeon.
        lunet.SceneObjectManager.Instance.SetRootVisible(false);
    }

    /// <summary>Plays the story about the dungeon that a victory over a boss has opened, if there is such a story.</summary>
    static async Routine PlayStoryAboutOpenedDungeon(ScenarioEvent bossStory)
    {
        var next = Requests.GetValidScenarioEventInDungeon(ScenarioEvent.EventTrigger.ID_OPEN_DUNGEON, bossStory.dungeon_, bossStory.floor_);
        if (next != null) await Requests.Play(next);
    }

    /// <summary>Makes the screen black, puts the dungeon back in the place of the story, and tells the game core that the story is over.</summary>
    void EndStory(bool showsInterface)
    {
        Requests.dramaEvent = null;
        Fader.Current?.Fadeout(Fader.ColorType.BLACK, 0, TOP);
        // Show the 3D dungeon again, and remove the screenshot that was the background of the story.
        lunet.SceneObjectManager.Current?.SetRootVisible(true);
        MainCamera.Current?.ClearDramaScreenShotTexture();
        if (IsAlive)
        {
            SetDispAllUI(showsInterface);
            // Turn off what the story has turned on. During a run, a touch on a button must not also count as a touch on the floor.
            PassTouchesToCore(isOn: false);
        }
        const int StoryWasPlayed = 1;
        ToNativeController.Current?.MakeCommand_DramaFinished(StoryWasPlayed);
    }

    async Routine ShowHelp()
    {
        try { await PlayLesson(helpTargetScript); }
        finally { helpTargetScript = ""; }
    }

    async Routine PlayGuide()
    {
        try { await PlayLesson(Requests.GuideScriptSymbol); }
        finally
        {
            int guideId = Requests.GuideNativeControlId;
            bool isCoreWaiting = guideId != 0;
            if (isCoreWaiting && Requests.GuideFromHintSystem) ToNativeController.Current?.MakeCommand_FinishedHintDialog(guideId);
            else if (isCoreWaiting) ToNativeController.Current?.MakeCommand_FinishedGuide(guideId);
            Requests.ClearEventGuide();
        }
    }

    /// <summary>Shows a dialog of the game core with a button for each answer, and sends back the player's answer.</summary>
    async Routine ShowWindow()
    {
        StopParty();
        ScenarioEventManager.SelectItem[] answers = [.. Requests.SystemDialogSelectItem.Where(item => !item.bGrayed)];
        string text = Requests.SystemDialogText;
        // Only texts about rewards are divided into parts by marks such as "[split:caption]".
        bool isReward = answers.Length == 0 && text.Contains(PartMark);
        int button = isReward ? await ShowReward(text) : await CommonDialog.Open(OptionFor(answers), text);
        int result = button < answers.Length ? answers[button].result : NoAnswer;
        int dialogId = Requests.SysyemMsgNativeControlId;
        bool isAwaited = dialogId != 0;
        if (isAwaited) ToNativeController.Instance.MakeCommand_FinishedWindowMsg(dialogId, result);
        Requests.ClearEventSystemDialog();
    }

    /// <summary>Returns the settings of a dialog with a button for each of up to two answers.</summary>
    static CommonDialog.Option OptionFor(ScenarioEventManager.SelectItem[] answers)
    {
        var option = answers.Length < 2 ? CommonDialog.Option.NOTICE_CLOSE : CommonDialog.Option.CONFIRM_YES_NO;
        option.ComesUnasked = true;
        if (answers.Length > 0) option.ButtonOk = answers[0].text;
        if (answers.Length > 1) option.ButtonCancel = answers[1].text;
        return option;
    }

    /// <summary>Shows the text about a reward. Marks such as "[split:caption]" divide the text into parts. The mascot says the part "divu".</summary>
    static Promise<int> ShowReward(string text)
    {
        var namesAndTexts = text.Split(PartMark, StringSplitOptions.RemoveEmptyEntries).Select(part => part.Split(']', 2));
        var parts = namesAndTexts.ToLookup(part => part[0], part => part[^1]);
        return DialogRewardGet.Open(new(null, TextOf("divu")), $"{TextOf("caption")}\n{TextOf("text")}");

        string TextOf(string name) => string.Concat(parts[name]);
    }
}
