using System.Numerics;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog.TUTORIAL_STEP;
using static Quorlane.Client.Graphics.FadeConst;

namespace Quorlane.Client.Script;

// A scene from its first curtain to the last trace of it.
public sealed partial class ScenarioScriptManager
{
    /// <summary>The film that follows the first scene, and the scene that follows the film.</summary>
    const string FirstScene = "ch01m010_scene01", Film = "mov_intro.mp4", SecondScene = "ch01m010_scene02";

    readonly Dictionary<string, Action> lent = [];
    bool isPlaying;

    /// <summary>Each scene ends with this, also after a mistake: whoever made something for it puts it away.</summary>
    public event Action? SceneEnded;

    /// <summary>What a scene changes in the world behind it is again as it was when it is over, also if the player skips it or it breaks off.</summary>
    /// <param name="what">Its name: the first change knows how it was.</param>
    public void GiveBackAtEnd(string what, Action giveBack) => lent.TryAdd(what, giveBack);

    /// <summary>The last scene came to its end, or to where the player skipped it.</summary>
    public bool HasPlayedWhole { get; private set; }

    /// <summary>Plays a scene that is no story: a lesson, a hint, a page of the help.</summary>
    public Routine ExecuteSimpleScene(string entrySymbol) => Execute(entrySymbol, false, false, false);

    /// <summary>Plays a story. The first one goes on with a film and a second scene.</summary>
    /// <param name="bEpisode">Somebody wants to see it again.</param>
    public async Routine ExecuteDrama(string entrySymbol, bool _bDebug, bool bEpisode)
    {
        if (IsDramaStarted) return;
        if (!bEpisode)
            TellStep(entrySymbol switch
            {
                FirstScene => EVENT_SCENE01_START, "ch01m010_scene03" => EVENT_SCENE_03_START, "ch01m010_scene04" => EVENT_SCENE_04_START, _ => null,
            });
        await Execute(entrySymbol, true, _bDebug, bEpisode);
        if (bEpisode || entrySymbol != FirstScene) return;
        if (!GameData.Instance.IsAgingMode())
        {
            TellStep(TUTORIAL_MOVIE_01_START);
            Fader.Instance.Fadein(Fader.ColorType.BLACK, 3, Pattern.TOP);
            await MoviePlayer.PlayFullScreen(GameSystem.Instance.CommonCanvas!.Part("Drama"), Film);
            MoviePlayer.Close();
        }
        TellStep(EVENT_SCENE_02_START);
        await Execute(SecondScene, true, _bDebug, bEpisode);
    }

    /// <summary>Plays a scene when the one before it is over. One with a mistake ends early, but it ends like any other, for the game waits for it.</summary>
    /// <param name="bDrama">It is a story, which the story player shows.</param>
    /// <param name="_bDebug">Opens all curtains at the end, and does not leave it to whoever asked.</param>
    public async Routine Execute(string entrySymbol, bool bDrama, bool _bDebug, bool episode)
    {
        if (IsDramaStarted) return;
        await WaitInitializeLua();
        while (isPlaying) await Wait.NextFrame;
        isPlaying = true;
        DebugCancel = false;
        HasPlayedWhole = false;
        int mistakes = lua.Mistakes;
        try
        {
            SetupEntryList(entrySymbol);
            if (currentEntryList_ == null) return;
            Cover(currentEntryList_);
            if (bDrama) await PlayDrama(entrySymbol, episode);
            else await PlayParts();
            HasPlayedWhole = mistakes == lua.Mistakes;
        }
        catch (Exception mistake) when (mistake is not RoutineStoppedException) { Log.Error($"The scene \"{entrySymbol}\" was stopped by an error: {mistake.Message}"); }
        finally
        {
            isPlaying = false;
            if (currentEntryList_ != null) CleanUp(_bDebug || !HasPlayedWhole);
        }
    }

    /// <summary>Opens all curtains.</summary>
    public void ResetScreen()
    {
        foreach (var pattern in (ReadOnlySpan<Pattern>)[Pattern.TOP, Pattern.UI_BACK, Pattern.UI_BACK_COLORFILTER, Pattern.FOOTER_BACK])
            Fader.Current?.Fadein(Fader.ColorType.BLACK, 0, pattern);
    }

    static bool IsDramaStarted => DramaLogManager.Current?.IsDramaStarted == true;

    static void TellStep(UiaUtilPlayLog.TUTORIAL_STEP? step)
    {
        if (step is { } reached) UiaData.Instance.SendLogTutotiralStep(reached);
    }

    static void Cover(EntryParameter entry)
    {
        if (entry.screenColor == ScreenColor.NONE) return;
        var color = entry.screenColor == ScreenColor.BLACK ? Fader.ColorType.BLACK : Fader.ColorType.WHITE;
        Fader.Instance.Fadeout(color, 0, Pattern.TOP);
        if (entry.screenType == ScreenType.DOUBLE) Fader.Instance.Fadeout(color, 0, Pattern.UI_BACK);
    }

    /// <summary>The name of a floor does not stand in the way of a story.</summary>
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
        // Whoever asked may have gone before the end.
        if (IsTaskExecution) CallFunction("Task_Kill");
        if (resetsScreen) ResetScreen();
        ClearActiveTalker();
        AllUnregisterProductionDramaCharacter();
        AllClearProductionBg();
        foreach (var giveBack in lent.Values) giveBack();
        lent.Clear();
        SceneEnded?.Invoke();
        // Whoever broke off has not cleared it yet, and what is still drawn would load its picture again.
        DramaLogManager.Current?.ClearStage();
        SpriteResourceManager.Current?.DestroyGroupBundle(SpriteResourceManager.GroupId.DRAMA);
    }
}
