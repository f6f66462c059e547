using System.Numerics;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog.TUTORIAL_STEP;
using static Quorlane.Client.Graphics.FadeConst;

namespace Quorlane.Client.Script;

// Plays a scene, and afterwards removes everything that the scene has created.
public sealed partial class ScenarioScriptManager
{
    /// <summary>The first scene of the story.</summary>
    const string FirstScene = "ch01m010_scene01";
    /// <summary>The introductory movie, which plays after the first scene of the story.</summary>
    const string IntroMovie = "mov_intro.mp4";
    /// <summary>The second scene of the story. It follows the introductory movie.</summary>
    const string SecondScene = "ch01m010_scene02";

    /// <summary>Actions that undo the changes of the current scene. The keys name what was changed, such as "music".</summary>
    readonly Dictionary<string, Action> undoAtEnd = [];
    bool isPlaying;

    /// <summary>Called at the end of each scene, also after an error. Handlers remove what they have created for the scene.</summary>
    public event Action? SceneEnded;

    /// <summary>Registers an action that undoes a scene's change to the rest of the game, however the scene ends.</summary>
    /// <param name="what">
    /// What is changed, such as "music". Only the first action for it counts, because only that one knows the original state.
    /// </param>
    public void UndoAtEnd(string what, Action giveBack) => undoAtEnd.TryAdd(what, giveBack);

    /// <summary>Whether the last scene had no error, and was played to its end or skipped by the player.</summary>
    public bool HasPlayedWhole { get; private set; }

    /// <summary>Plays a scene that does not belong to the story, such as a lesson, a hint or a help text.</summary>
    public Routine ExecuteSimpleScene(string entrySymbol) => Execute(entrySymbol, bDrama: false, _bDebug: false, episode: false);

    /// <summary>Plays a scene of the story. After the very first scene, also plays the introductory movie and the second scene.</summary>
    /// <param name="bEpisode">Whether the player is watching the scene again.</param>
    public async Routine ExecuteDrama(string entrySymbol, bool _bDebug, bool bEpisode)
    {
        if (IsDramaStarted) return;
        bool isReplay = bEpisode;
        if (!isReplay) LogTutorialStep(StepOf(entrySymbol));
        await Execute(entrySymbol, bDrama: true, _bDebug, bEpisode);
        bool startsStory = entrySymbol == FirstScene && !isReplay;
        if (!startsStory) return;
        bool isAutomaticTest = GameData.Instance.IsAgingMode();
        if (!isAutomaticTest) await PlayIntroMovie();
        LogTutorialStep(EVENT_SCENE_02_START);
        await Execute(SecondScene, bDrama: true, _bDebug, bEpisode);
    }

    static async Routine PlayIntroMovie()
    {
        LogTutorialStep(TUTORIAL_MOVIE_01_START);
        Fader.Instance.Fadein(Fader.ColorType.BLACK, 3, Pattern.TOP);
        await MoviePlayer.PlayFullScreen(GameSystem.Instance.CommonCanvas!.Part("Drama"), IntroMovie);
        MoviePlayer.Close();
    }

    /// <summary>Plays a scene after the current one has ended. Does nothing if the current scene belongs to the story. Logs errors in the scene.</summary>
    /// <param name="entrySymbol">The name of the scene.</param>
    /// <param name="bDrama">Whether the scene belongs to the story, so that the story log shows it.</param>
    /// <param name="_bDebug">Whether to remove all fades from the screen after the scene. After an error, they are always removed.</param>
    /// <param name="episode">Whether the player is watching a scene of the story again.</param>
    public async Routine Execute(string entrySymbol, bool bDrama, bool _bDebug, bool episode)
    {
        // A "drama" is a scene of the story, and an "episode" is such a scene that the player is watching again.
        bool isStoryScene = bDrama;
        bool isReplay = episode;
        // Despite its name, _bDebug only says to remove the fades from the screen in any case.
        bool alwaysRemovesFades = _bDebug;
        bool isStoryScenePlaying = IsDramaStarted;
        if (isStoryScenePlaying) return;
        await WaitInitializeLua();
        // Wait for the end of any other scene.
        while (isPlaying) await Wait.NextFrame;
        isPlaying = true;
        // Despite its name, DebugCancel says whether the player has skipped the scene.
        DebugCancel = false;
        HasPlayedWhole = false;
        try { await PlayScene(entrySymbol, isStoryScene, isReplay); }
        catch (Exception mistake) when (mistake is not RoutineStoppedException)
        {
            Log.Error($"The scene \"{entrySymbol}\" was stopped by an error: {mistake.Message}");
        }
        finally
        {
            isPlaying = false;
            // Remove the fades after an error, because they may still cover the screen.
            bool removesFades = alwaysRemovesFades || !HasPlayedWhole;
            if (currentScene != null) CleanUp(removesFades);
        }
    }

    /// <param name="isDrama">Whether the scene belongs to the story, and appears in its log. All other scenes run in the present screen.</param>
    async Routine PlayScene(string name, bool isDrama, bool isReplay)
    {
        int mistakesBefore = lua.ErrorCount;
        SetupEntryList(name);
        if (currentScene == null) return;
        CoverScreen(currentScene);
        if (isDrama) await PlayDrama(name, isReplay);
        else await PlayParts();
        HasPlayedWhole = lua.ErrorCount == mistakesBefore;
    }

    /// <summary>Removes all fades, so that the screen is fully visible.</summary>
    public void ResetScreen()
    {
        foreach (var pattern in (ReadOnlySpan<Pattern>)[Pattern.TOP, Pattern.UI_BACK, Pattern.UI_BACK_COLORFILTER, Pattern.FOOTER_BACK])
            Fader.Current?.Fadein(Fader.ColorType.BLACK, 0, pattern);
    }

    static bool IsDramaStarted => DramaLogManager.Current?.IsDramaStarted == true;

    /// <summary>Returns the tutorial step that begins with this scene, for the log; null for all other scenes.</summary>
    static UiaUtilPlayLog.TUTORIAL_STEP? StepOf(string entrySymbol) => entrySymbol switch
    {
        FirstScene => EVENT_SCENE01_START,
        "ch01m010_scene03" => EVENT_SCENE_03_START,
        "ch01m010_scene04" => EVENT_SCENE_04_START,
        _ => null,
    };

    static void LogTutorialStep(UiaUtilPlayLog.TUTORIAL_STEP? step)
    {
        if (step is { } reached) UiaData.Instance.SendLogTutotiralStep(reached);
    }

    static void CoverScreen(EntryParameter entry)
    {
        if (entry.screenColor == ScreenColor.NONE) return;
        var color = entry.screenColor == ScreenColor.BLACK ? Fader.ColorType.BLACK : Fader.ColorType.WHITE;
        Fader.Instance.Fadeout(color, 0, Pattern.TOP);
        if (entry.screenType == ScreenType.DOUBLE) Fader.Instance.Fadeout(color, 0, Pattern.UI_BACK);
    }

    /// <summary>Plays a scene of the story on the screen that shows its speeches as a log.</summary>
    async Routine PlayDrama(string entrySymbol, bool isReplay)
    {
        var banner = Banner.Current?.Object;
        // Hide the banner with the name of the floor, because it would cover the story.
        if (banner != null) banner.Scale = Vector3.Zero;
        UndoAtEnd("music", SoundSystem.Instance.RememberMusic());
        try
        {
            await DramaLogManager.Instance.StartDrama(entrySymbol, isReplay);
            try { await PlayParts(); }
            finally { await DramaLogManager.Instance.StopDrama(entrySymbol); }
        }
        finally { if (banner.IsAlive()) banner.Scale = Vector3.One; }
    }

    async Routine PlayParts()
    {
        await ExecuteFunc_Init();
        await ExecuteFunc_Start();
        await ExecuteFunc_End();
    }

    void CleanUp(bool removesFades)
    {
        DebugCancel = false;
        // End the script function that is still running if the scene was stopped before its end.
        if (IsTaskExecution) CallFunction("Task_Kill");
        if (removesFades) ResetScreen();
        ClearActiveTalker();
        AllUnregisterProductionDramaCharacter();
        AllClearProductionBg();
        UndoChanges();
        SceneEnded?.Invoke();
        // Remove pictures that are left after an error, because drawing them would load their bundles again.
        DramaLogManager.Current?.ClearStage();
        SpriteResourceManager.Current?.DestroyGroupBundle(SpriteResourceManager.GroupId.DRAMA);
    }

    /// <summary>Undoes the changes that the scene has made to the rest of the game.</summary>
    void UndoChanges()
    {
        foreach (var giveBack in undoAtEnd.Values) giveBack();
        undoAtEnd.Clear();
    }
}
