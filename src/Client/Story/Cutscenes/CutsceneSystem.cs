using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.Native;
using Quorlane.Client.Ui.Gestures;
using static Quorlane.Client.Graphics.FadeConst;

namespace Quorlane.Client.Story;

/// <summary>
/// Plays the cut-scenes that the game core asks for, with the figures that it lends them. The run waits for an answer to each request, so that
/// everything which cannot be played counts as over.
/// </summary>
public sealed partial class CutsceneSystem : SingletonComponent<CutsceneSystem>, IUpdate, ILateUpdate
{
    public enum CutsceneType { EVENT, SKILL, BOSS }

    /// <summary>Seconds in which the last picture gives way to the dungeon.</summary>
    const float CrossFade = 0.3f;

    readonly Queue<Func<Routine?>> requests = [];
    readonly Dictionary<string, CutscenePlayer> players = [];
    readonly CutsceneScreen screen = new();

    /// <summary>One has begun, and the game core has not heard of its end.</summary>
    bool isPlayed;
    bool maySkip, isSkipped, dissolves, watchesForEnd, isCaptured;

    /// <summary>One is loaded or playing.</summary>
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

    protected override void OnStart() => Run(Serve());

    protected override void OnDestroy()
    {
        foreach (var player in players.Values) player.Terminate();
        players.Clear();
        ClearProductionInfo();
    }

    /// <summary>Requests wait for those before them, but not for the next frame.</summary>
    async Routine Serve()
    {
        while (true)
        {
            await Wait.NextFrame;
            if (isPlayed) Watch();
            while (requests.TryDequeue(out var request))
            {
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
        if (nativeControlId != Frame.NATIVE_CONTROL_ID_NONE) ToNativeController.Instance.MakeCommand_CutsceneLoadFinished();
    }

    void Play(string symbol, bool mayBeSkipped)
    {
        var player = players.GetValueOrDefault(symbol);
        if (player == null) Log.Warning($"The cut-scene \"{symbol}\" is skipped, because it was not loaded before.");
        player?.Start();
        if (!isPlayed) screen.Clear();
        isPlayed = true;
        maySkip = mayBeSkipped;
        dissolves = player is { Type: not CutsceneType.BOSS };
    }

    /// <summary>Looks for a tap and for the end.</summary>
    void Watch()
    {
        if (!IsPlaying()) Close();
        else if (isSkipped)
            foreach (var player in players.Values.Where(player => !player.IsFinished)) player.Skip();
        else if (maySkip && InputSystem.Instance.IsEdge)
        {
            if (dissolves) Capture();
            foreach (var player in players.Values) player.IsTappedAway = true;
            isSkipped = true;
            watchesForEnd = false;
        }
        else watchesForEnd = true;
    }

    void Close()
    {
        if (screen.Return()) ToNativeController.Current?.MakeCommand_CutscenePlayFinished();
        if (dissolves) Fader.Instance.CaptureCrossFadein(CrossFade);
        isPlayed = isSkipped = watchesForEnd = isCaptured = false;
    }

    /// <summary>Holds the picture, so that the dungeon can come through it later.</summary>
    void Capture()
    {
        if (isCaptured) return;
        Fader.Instance.CaptureCrossFadeReady();
        isCaptured = true;
    }

    public void Update()
    {
        string[] over = [.. players.Where(player => player.Value.IsFinished).Select(player => player.Key)];
        if (over.Length == 0) return;
        foreach (string symbol in over)
            if (players.Remove(symbol, out var player)) player.Terminate();
        MainCamera.Current?.AllSetPostEffectDarty();
    }

    /// <summary>Catches the last picture: that of a skill dissolves, and a boss leaves in white.</summary>
    public void LateUpdate()
    {
        if (!watchesForEnd || players.Values.FirstOrDefault(player => player.IsAtLastPicture) is not { } ending) return;
        if (ending.Type == CutsceneType.BOSS) Fader.Instance.Fadeout(Fader.ColorType.WHITE, 0, Pattern.TOP);
        else Capture();
    }
}
