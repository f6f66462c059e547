using System.Numerics;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog.TUTORIAL_STEP;
using static Quorlane.Client.Graphics.FadeConst;

namespace Quorlane.Client.Script;

// Plays a scene, from covering the screen until everything that the scene created has been removed.
public sealed partial class ScenarioScriptManager
{
    /// <summary>The first scene of the story, the movie that follows, and the scene after the movie.</summary>
    const string FirstScene = "ch01m010_scene01", Film = "mov_intro.mp4", SecondScene = "ch01m010_scene02";

    /// <summary>How to undo the changes of the current scene, by the names of what it has changed.</summary>
    readonly Dictionary<string, Action> undoAtEnd = [];
    bool isPlaying;

    /// <summary>Called at the end of each scene, also after an error. Code that has created something for the scene must remove it then.</summary>
    public event Action? SceneEnded;

    /// <summary>Registers how to undo a change that a scene makes to the game behind it. This is done when the scene ends, is skipped or fails.</summary>
    /// <param name="what">A name for what is changed. Only the first registration for each name counts, because only that one knows the original state.</param>
    public void GiveBackAtEnd(string what, Action giveBack) => undoAtEnd.TryAdd(what, giveBack);

    /// <summary>Whether the last scene was played without an error, to its end or until the player skipped it.</summary>
    public bool HasPlayedWhole { get; private set; }

    /// <summary>Plays a scene that does not belong to the story, such as a lesson, a hint or a page of the help.</summary>
    public Routine ExecuteSimpleScene(string entrySymbol) => Execute(entrySymbol, false, false, false);

    /// <summary>Plays a scene of the story. The first scene is followed by a movie and a second scene.</summary>
    /// <param name="bEpisode">Whether the player is watching the scene again.</param>
    public async Routine ExecuteDrama(string entrySymbol, bool _bDebug, bool bEpisode)
    {
        if (IsDramaStarted) return;
        if (!bEpisode) LogTutorialStep(StepOf(entrySymbol));
        await Execute(entrySymbol, true, _bDebug, bEpisode);
        if (bEpisode || entrySymbol != FirstScene) return;
        if (!GameData.Instance.IsAgingMode())
        {
            LogTutorialStep(TUTORIAL_MOVIE_01_START);
            Fader.Instance.Fadein(Fader.ColorType.BLACK, 3, Pattern.TOP);
            await MoviePlayer.PlayFullScreen(GameSystem.Instance.CommonCanvas!.Part("Drama"), Film);
            MoviePlayer.Close();
        }
        LogTutorialStep(EVENT_SCENE_02_START);
        await Execute(SecondScene, true, _bDebug, bEpisode);
    }

    /// <summary>
    /// Plays a scene as soon as the one before it has ended. After an error the
    /// scene ends early, but in the usual way, because the game waits for its end.
    /// </summary>
    /// <param name="bDrama">Whether it is a scene of the story, which the story player shows.</param>
    /// <param name="_bDebug">Whether to uncover the screen at the end. Otherwise the caller has to do that.</param>
    public async Routine Execute(string entrySymbol, bool bDrama, bool _bDebug, bool episode)
    {
        if (IsDramaStarted) return;
        await WaitInitializeLua();
        while (isPlaying) await Wait.NextFrame;
        isPlaying = true;
        DebugCancel = false;
        HasPlayedWhole = false;
        int mistakesBefore = lua.ErrorCount;
        try
        {
            SetupEntryList(entrySymbol);
            if (currentScene == null) return;
            CoverScreen(currentScene);
            if (bDrama) await PlayDrama(entrySymbol, episode);
            else await PlayParts();
            HasPlayedWhole = lua.ErrorCount == mistakesBefore;
        }
        catch (Exception mistake) when (mistake is not RoutineStoppedException) { Log.Error($"The scene \"{entrySymbol}\" was stopped by an error: {mistake.Message}"); }
        finally
        {
            isPlaying = false;
            if (currentScene != null) CleanUp(_bDebug || !HasPlayedWhole);
        }
    }

    /// <summary>Removes all curtains from the screen.</summary>
    public void ResetScreen()
    {
        foreach (var pattern in (ReadOnlySpan<Pattern>)[Pattern.TOP, Pattern.UI_BACK, Pattern.UI_BACK_COLORFILTER, Pattern.FOOTER_BACK])
            Fader.Current?.Fadein(Fader.ColorType.BLACK, 0, pattern);
    }

    static bool IsDramaStarted => DramaLogManager.Current?.IsDramaStarted == true;

    /// <summary>Returns the step of the tutorial that begins with a scene; null for all other scenes.</summary>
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

    /// <summary>Plays a scene of the story. The name of the floor is hidden meanwhile, because it would cover the story.</summary>
    async Routine PlayDrama(string entrySymbol, bool episode)
    {
        var banner = Banner.Current?.Object;
        if (banner != null) banner.Scale = Vector3.Zero;
        GiveBackAtEnd("music", SoundSystem.Instance.KeepMusic());
        try
        {
            await DramaLogManager.Instance.StartDrama(entrySymbol, episode);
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

    void CleanUp(bool resetsScreen)
    {
        DebugCancel = false;
        // If the caller was stopped before the end of the scene, a function of the scene is still running. Stop it.
        if (IsTaskExecution) CallFunction("Task_Kill");
        if (resetsScreen) ResetScreen();
        ClearActiveTalker();
        AllUnregisterProductionDramaCharacter();
        AllClearProductionBg();
        foreach (var giveBack in undoAtEnd.Values) giveBack();
        undoAtEnd.Clear();
        SceneEnded?.Invoke();
        // Clear the stage before its pictures are released. After an error it may still show some, and drawing them would load them again.
        DramaLogManager.Current?.ClearStage();
        SpriteResourceManager.Current?.DestroyGroupBundle(SpriteResourceManager.GroupId.DRAMA);
    }
}
