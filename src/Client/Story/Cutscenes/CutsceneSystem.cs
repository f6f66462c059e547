using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.Native;
using Quorlane.Client.Ui.Gestures;
using static Quorlane.Client.Graphics.FadeConst;

namespace Quorlane.Client.Story;

/// <summary>Plays cut-scenes for the game core. The core waits for them, so failures are reported as ends.</summary>
public sealed partial class CutsceneSystem : SingletonComponent<CutsceneSystem>, IUpdate, ILateUpdate
{
    public enum CutsceneType { EVENT, SKILL, BOSS }

    /// <summary>Seconds for the fade from the last frame of a cut-scene to the dungeon.</summary>
    const float CrossFade = 0.3f;

    readonly Queue<Func<Routine?>> requests = [];
    readonly Dictionary<string, CutscenePlayer> players = [];
    readonly CutsceneScreen screen = new();

    /// <summary>Whether a cut-scene has started, and its end was not yet reported to the game core.</summary>
    bool hasStarted;
    bool maySkip, isSkipped, fadesToDungeon, watchesForLastFrame, isLastFrameCaptured;

    /// <summary>Returns whether a cut-scene is playing, or is loaded and has not started yet.</summary>
    public bool IsPlaying() => players.Count > 0;

    public void RequestLoadFromNative(int nativeControlId, string fileName, float fDelay, CutsceneType eType, bool bOriginPlayerPosition) =>
        requests.Enqueue(() => Load(nativeControlId, new CutscenePlayerTimeline(SymbolOf(nativeControlId), fileName, bOriginPlayerPosition, eType)));

    public void RequestPlayFromNative(int nativeControlId, bool bSkipEnable) => Request(() => Play(SymbolOf(nativeControlId), bSkipEnable));
    public void RequestSkipFromNative(int nativeControlId) => Request(() => players.GetValueOrDefault(SymbolOf(nativeControlId))?.Skip());

    void Request(Action request) => requests.Enqueue(() =>
    {
        request();
        return null;
    });

    static string SymbolOf(int nativeControlId) => $"native{nativeControlId}";

    protected override void OnStart() => Run(ProcessRequests());

    protected override void OnDestroy()
    {
        foreach (var player in players.Values) player.Terminate();
        players.Clear();
        ClearProductionInfo();
    }

    /// <summary>In each frame, ends cut-scenes that are over, and then carries out the new requests of the game core.</summary>
    async Routine ProcessRequests()
    {
        while (true)
        {
            await Wait.NextFrame;
            if (hasStarted) EndOrSkip();
            while (requests.TryDequeue(out var request))
            {
                // Carry out the request. Only a request to load a cut-scene takes time, and returns a routine to wait for.
                if (request() is { } work) await work;
            }
        }
    }

    async Routine Load(int nativeControlId, CutscenePlayer player)
    {
        string symbol = SymbolOf(nativeControlId);
        if (players.Remove(symbol, out var before)) before.Terminate();
        try { await player.SetupCutscenePlayer(); }
        catch (Exception error) when (error is not RoutineStoppedException) { Log.Error($"The cut-scene \"{symbol}\" cannot be loaded", error); }
        players[symbol] = player;
        bool isCoreWaiting = nativeControlId != Frame.NATIVE_CONTROL_ID_NONE;
        if (isCoreWaiting) ToNativeController.Instance.MakeCommand_CutsceneLoadFinished();
    }

    void Play(string symbol, bool mayBeSkipped)
    {
        var player = players.GetValueOrDefault(symbol);
        if (player == null) Log.Warning($"The cut-scene \"{symbol}\" is skipped, because it was not loaded before.");
        player?.Start();
        if (!hasStarted) screen.HideButtons();
        hasStarted = true;
        maySkip = mayBeSkipped;
        // Fade from the last frame to the dungeon, except after a boss scene, which ends with a white screen.
        fadesToDungeon = player is { Type: not CutsceneType.BOSS };
    }

    /// <summary>Reports the end of the cut-scene if it is over. Skips it if the player touches the screen and may skip it.</summary>
    void EndOrSkip()
    {
        if (!IsPlaying()) Finish();
        else if (isSkipped) EndSkippedCutscenes();
        else if (IsSkippedNow) Skip();
        // Let LateUpdate watch for the last frame of the cut-scene, in which it prepares the change to the dungeon.
        else watchesForLastFrame = true;
    }

    /// <summary>Whether the player touches the screen in this frame, and may skip the cut-scene.</summary>
    bool IsSkippedNow => maySkip && InputSystem.Instance.IsEdge;

    void EndSkippedCutscenes()
    {
        foreach (var player in players.Values.Where(player => !player.IsFinished)) player.Skip();
    }

    /// <summary>Skips the cut-scene in the next frame, because the current one is captured for the fade to the dungeon.</summary>
    void Skip()
    {
        if (fadesToDungeon) Capture();
        foreach (var player in players.Values) player.IsSkippedByPlayer = true;
        isSkipped = true;
        watchesForLastFrame = false;
    }

    void Finish()
    {
        screen.ShowButtons();
        bool isDungeonStillOpen = GameData.Current?.dungeon is not null;
        // The game core waits for this command before it goes on with the run.
        if (isDungeonStillOpen) ToNativeController.Current?.MakeCommand_CutscenePlayFinished();
        if (fadesToDungeon) Fader.Instance.CaptureCrossFadein(CrossFade);
        hasStarted = false;
        isSkipped = false;
        watchesForLastFrame = false;
        isLastFrameCaptured = false;
    }

    /// <summary>Captures the current frame. <see cref="Finish"/> later fades from it to the dungeon.</summary>
    void Capture()
    {
        if (isLastFrameCaptured) return;
        Fader.Instance.CaptureCrossFadeReady();
        isLastFrameCaptured = true;
    }

    public void Update()
    {
        string[] finished = [.. players.Where(player => player.Value.IsFinished).Select(player => player.Key)];
        if (finished.Length == 0) return;
        foreach (string symbol in finished)
            if (players.Remove(symbol, out var player)) player.Terminate();
        MainCamera.Current?.AllSetPostEffectDarty();
    }

    /// <summary>In the last frame, prepares the fade to the dungeon, or the white screen after a boss scene.</summary>
    public void LateUpdate()
    {
        if (!watchesForLastFrame) return;
        var ending = players.Values.FirstOrDefault(player => player.IsAtLastFrame);
        if (ending == null) return;
        if (ending.Type == CutsceneType.BOSS) Fader.Instance.Fadeout(Fader.ColorType.WHITE, 0, Pattern.TOP);
        else Capture();
    }
}
