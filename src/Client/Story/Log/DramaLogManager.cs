using System.Text.RegularExpressions;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Script.Api;

namespace Quorlane.Client.Story;

/// <summary>Plays the scenes of stories, as a log in which each entry moves up when the player has read it.</summary>
public sealed partial class DramaLogManager : SingletonComponent<DramaLogManager>, IUpdate, IFixedUpdate
{
    public enum ScriptType { MAIN, EVENT, EPISODE }

    /// <summary>The number of frames to wait before everything is reset, so that running actions can end.</summary>
    const int FramesToSettle = 4;

    /// <summary>The kind of scene. It decides which table contains the texts.</summary>
    internal ScriptType scriptType { get; private set; }
    internal string entrySymbol_ { get; private set; } = "";
    /// <summary>Whether the player has seen the scene before, and watches it again.</summary>
    internal bool isWatchedAgain { get; private set; }
    /// <summary>Whether the scene is ending, because the player has skipped it or has read the last entry.</summary>
    internal bool dramaFinishing { get; private set; }
    /// <summary>Whether the display was kept on before the story. <see cref="StopDrama"/> restores this.</summary>
    bool wasSleepDisabled;

    /// <summary>Whether a story is playing.</summary>
    public bool IsDramaStarted { get; private set; }
    /// <summary>Whether the player is dragging the log.</summary>
    public bool IsDragged => ScrollRect2.isDrag;
    /// <summary>Whether the player may go on to the next entry.</summary>
    public bool IsReady => phase == ReadingPhase.CanGoOn;

    /// <summary>The entry that is playing; null if there is none.</summary>
    public SceneObject? mainObject { get; set; }
    /// <summary>Whether the story has a background that hides the game: the picture of a place, or an image of coloured paper.</summary>
    bool HidesGame
    {
        get
        {
            bool isPlaceShown = CaptureBg.Sprite != null && CaptureBg.Object.ActiveInTree;
            return isPlaceShown || (BeforeBg.Active && BeforeBg.Get<AlphaGroup>()!.Alpha == 1);
        }
    }
    BaseCommon? Entry => mainObject.IsAlive() ? mainObject.Get<BaseCommon>() : null;

    /// <summary>Prepares the screen for a scene. From the first frame on, the back key asks whether to skip the story.</summary>
    public async Routine StartDrama(string entrySymbol, bool episode)
    {
        entrySymbol_ = entrySymbol;
        // Despite its name, episode means that the player watches the scene again.
        isWatchedAgain = episode;
        dramaFinishing = false;
        scriptType = ScriptTypeOf(entrySymbol);
        wasSleepDisabled = GameData.Instance.IsSleepDisable();
        // The device may switch off its screen, until the player starts automatic reading.
        GameData.Instance.SetSleepDisable(false);
        ScreenLocker.PushBackKeyHandler(OnClickReturnButton);
        // Let running actions end before everything is reset.
        await Wait.Frames(FramesToSettle);
        PrepareStage();
        await LoadVoiceBank(entrySymbol);
        framesToIgnoreTaps = TapGuard;
        IsDramaStarted = true;
    }

    void PrepareStage()
    {
        ShowParticlesOfDungeon(false);
        Reset();
        // Show the 3D world of the game as the background, in its normal colours. Without a screenshot of it, show coloured paper instead.
        SetDefaultBg1();
        bool hasScreenshotOfWorld = MainCamera.Instance.IsDramaScreenShotTextureShowMode;
        if (!hasScreenshotOfWorld) ShowPaper(BgFilterType.Normal, fadeInTime: 0);
        SetSparks(SparksType.Fire, speed: 1);
        // Show the entries of the log, and the panel with the title and the buttons.
        DramaBackLogCanvas.Instance.Active = true;
        FixedPanel.Active = true;
        ScrollRect2.Object.Active = true;
    }

    /// <summary>Clears the screen after a scene, even if the player has skipped the rest of the scene.</summary>
    public async Routine StopDrama(string entrySymbol)
    {
        IsDramaStarted = false;
        dramaFinishing = true;
        NotificationWindow.Current?.CloseMessage();
        SetBacklogMode(false);
        CancelTalkVoice();
        // Hide the log, which is the object of ScrollRect2, and delete its entries.
        ScrollRect2.Object.Active = false;
        ClearLog();
        // Let running actions end before everything is reset.
        await Wait.Frames(FramesToSettle);

        Reset();
        SetSparks(SparksType.Off, speed: 1);
        // Hide the panel with the title and the buttons, and the canvas with the older entries of the log.
        FixedPanel.Active = false;
        DramaBackLogCanvas.Instance.Active = false;
        ShowParticlesOfDungeon(true);
        GameSystem.Instance.SetTouchScreen(true);
        UnloadVoiceBank(entrySymbol);
        UnloadCharaVoiceBank();
        ScreenLocker.PopBackKeyHandler(OnClickReturnButton);
        GameData.Instance.SetSleepDisable(wasSleepDisabled);
    }

    /// <summary>Returns a text of the scene by its id, and fills in the player's name.</summary>
    public string GetScriptText(int textid) => new XString.ID(TextTable, (uint)textid).GetString(("playerName", UiaData.Instance.Player.NameForMarkup));
    public string GetVoiceNameText(int voiceId) => Words.Plain(new((MESSAGE_MD_DATABASE_ASCII_SOUND)voiceId));

    protected override void OnStart() => CreateEntries();

    public void FixedUpdate()
    {
        foreach (var shake in (ReadOnlySpan<Shake?>)[bg1Shake, bg2Shake, windowShake, narrationBgShake]) shake?.Update();
    }

    /// <summary>Resets everything to the state that is needed before a scene.</summary>
    void Reset()
    {
        ScenarioScriptManager.Instance.SetFastMode(false);
        ScriptFunc_Window.Instance.KeyWaitReset();
        MessageWindow.Current?.Close(true);
        // Delete the entries in the log. Then clear the objects that show the current entry, which are used again.
        ClearLog();
        ClearEntries();
        ClearStage();
        ScrollRect2.Initialize();
        ResetProgressBar();
        SetSectionCount(1);
        SetDramaTitle("");
        SetDramaSubTitle("");
        SetDramaSubTime("");
        ResetReadingState();
        ResetButtons();
        nextEntryOptions = 0;
        isEntryAppearing = false;
        isFigureMovingAside = false;
        wipeBusy = false;
        mayOpenLog = false;
        // Forget the voice of the last scene.
        Voices.Begin();
    }

    void ClearEntries()
    {
        foreach (var entry in (ReadOnlySpan<BaseCommon>)[talk, narration, illust, movie])
        {
            entry.SetText("", noEffect: false);
            entry.SetVisible(false);
            entry.Object.Active = false;
        }
        talk.SetVoice(voiceName: null, start: false);
        narration.TextShakeStop();
        ClearCaptureObject();
        SetTalkBg(null, 0);
        ResetNextAppearInfo();
        // From now on, there is no current entry.
        mainObject = null;
        IsSpeakerStillHidden = false;
        // The slot tells which image of a speaker is shown: the whole figure, or a close-up.
        talkerSlot = WholeFigure;
    }

    internal void ClearStage()
    {
        CloseIllust(0);
        StopWindowShake();
        narrationBgShake?.Destroy();
        narrationBgShake = null;
        foreach (var picture in (ReadOnlySpan<Image>)[NarrationBg, IllustImage])
        {
            picture.Object.StopTweens();
            picture.Sprite = null;
            picture.Object.Active = false;
        }
        newPictureSymbol = null;
        illustFadeBusy = false;
        ClearPlaces();
    }

    static void ShowParticlesOfDungeon(bool show)
    {
        if (ParticleTop.Current is { } sparks) sparks.Object.Active = show;
    }

    static ScriptType ScriptTypeOf(string entrySymbol)
    {
        if (entrySymbol.StartsWith("event", StringComparison.Ordinal)) return ScriptType.EVENT;
        return EpisodeName.IsMatch(entrySymbol) ? ScriptType.EPISODE : ScriptType.MAIN;
    }

    byte TextTable => scriptType switch
    {
        ScriptType.EVENT => KorvoConst.MessageChannel.DramaScriptEvent,
        ScriptType.EPISODE => KorvoConst.MessageChannel.DramaScriptEpisode,
        _ => KorvoConst.MessageChannel.DramaScript,
    };

    [GeneratedRegex("^c[0-9]")]
    private static partial Regex EpisodeName { get; }
}
