using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

// Changes from one screen of the hub to the next.
public sealed partial class GroundMain
{
    const float SlideTime = 0.3f, SlideWay = 100, FadeTime = 0.15f, InputDelay = 0.1f;

    /// <summary>
    /// Part of the address of the screen where a party is equipped. This screen shows the character itself, so the hub must not open a detail over it.
    /// </summary>
    const string OwnDetail = "GroundItemList?mode=equip_party";

    readonly Queue<(Func<Routine?> Begin, Promise InPlace)> turns = [];
    /// <summary>The routines that the current screen has begun on its arrival, such as a lesson. They stop when the player leaves the screen.</summary>
    readonly List<Routine> arrivals = [];
    SceneObject? currentFrame;
    TransitionInfo? transitionInfo_, lockedFor;
    string lastPlayBGM = "";
    bool isChanging;

    /// <summary>Whether a link from outside may replace the current screen.</summary>
    public static bool isMovableRescue { get; private set; }

    /// <summary>The parent of all screens of the hub.</summary>
    public SceneObject frameRoot_ { get; set; } = null!;
    public SceneObject? CurrentFrame => currentFrame;
    FrameBase? CurrentScreen => currentFrame?.Get<FrameBase>();

    /// <summary>A change from one screen to another. On the way back, PostFrame is the screen that the player leaves.</summary>
    public sealed record TransitionInfo(FrameOption? PrevFrame, FrameOption PostFrame, bool IsBack);

    /// <summary>Returns the change that is under way; null once the new screen has finished everything that it does on arrival.</summary>
    public TransitionInfo? GetTransitionInfo() => transitionInfo_;

    /// <summary>
    /// Carries out one change after another. A request that comes during a change waits for its end, and then starts from the screen that is shown by
    /// then.
    /// </summary>
    /// <returns>Resolves when the change is done, or when it turns out that nothing has to change.</returns>
    Promise InTurn(Func<Routine?> change)
    {
        var inPlace = new Promise();
        turns.Enqueue((change, inPlace));
        if (!isChanging) Run(TakeTurns());
        return inPlace;
    }

    async Routine TakeTurns()
    {
        isChanging = true;
        // Wait for a frame. The request may come from the arrival routine of the current screen, and the change is going to stop that routine.
        await Wait.NextFrame;
        while (turns.TryDequeue(out var turn))
        {
            await Step(turn.Begin);
            turn.InPlace.Resolve();
        }
        isChanging = false;
    }

    /// <param name="prev">The older of the two requests. Its screen is left or, on the way back, shown again.</param>
    /// <param name="post">The newer of the two requests.</param>
    async Routine changeFrame(FrameOption? prev, FrameOption post, bool isBack, object? result)
    {
        if (!post.IsPushState && CurrentScreen is { } left && await Stays(left)) return;
        var change = lockedFor = transitionInfo_ = new(prev, post, isBack);
        ScreenLocker.UnlockAll();
        ScreenLocker.Lock();
        // Close the main menu. It can be open if a link from outside opens the screen.
        if (Menu.IsOpen) Menu.Close(true);
        var (after, before) = isBack ? (prev!, post) : (post, prev);
        after.IsBack = isBack;
        after.BackResult = result;
        try
        {
            bool opensCurtain = false;
            if (post.IsPushState) StayWith(post, after, before);
            else opensCurtain = await Replace(post, after, before);
            await Step(() => checkAndPlayBGM(after));
            if (opensCurtain) await OpenCurtain(post);
        }
        finally { PromiseFactory.StartDelay(InputDelay).Done(() => UnlockAfter(change)); }
        arrivals.RemoveAll(arrival => arrival.IsDone);
        arrivals.Add(Run(Arrive(change, after, before)));
    }

    /// <summary>
    /// Returns whether the player wants to stay, if the screen asks that before it closes. If the question fails or is never answered, the player
    /// leaves.
    /// </summary>
    static async Routine<bool> Stays(FrameBase screen)
    {
        bool stays = false;
        await Step(async () => stays = screen.BeforeLeaveFrame() is { } question && !await question);
        return stays;
    }

    /// <summary>
    /// Releases the screen lock of a change. Does nothing if a newer change has begun, because that one has dropped all locks and holds its own.
    /// </summary>
    void UnlockAfter(TransitionInfo change)
    {
        if (lockedFor != change) return;
        lockedFor = null;
        ScreenLocker.Current?.DoUnlock();
    }

    /// <summary>Keeps the current screen, and only changes its state.</summary>
    void StayWith(FrameOption post, FrameOption after, FrameOption? before)
    {
        Remember(post, before, after.IsBack);
        ShowState(after);
        SetCaption(after);
    }

    /// <returns>Whether the fader must open now, in case the screen is still black.</returns>
    async Routine<bool> Replace(FrameOption post, FrameOption after, FrameOption? before)
    {
        float way = after.IsBack ? SlideWay : -SlideWay;
        bool freesMemory = CurrentScreen is { } screen && await Leave(screen, before, way);
        Remember(post, before, after.IsBack);
        if (freesMemory) ResourceCache.ReleaseAll(0);
        bool opensCurtain = await Enter(post, after, before) || !post.NoFadein;
        SetCaption(after);
        await SlideIn(-way);
        return opensCurtain;
    }

    /// <summary>Runs what a screen does on its arrival. This can take long, and stops when the player leaves the screen.</summary>
    async Routine Arrive(TransitionInfo change, FrameOption after, FrameOption? before)
    {
        var screen = CurrentScreen!;
        try { await Step(() => screen.AfterActivate(after)); }
        finally
        {
            UiaData.Instance.SendLogTransitionPage(before?.Url ?? "", after.Url);
            change.PostFrame.IsChangeState = false;
            if (transitionInfo_ == change) transitionInfo_ = null;
        }
    }

    /// <returns>Whether unused resources should be released now, because the screen needed much memory.</returns>
    async Routine<bool> Leave(FrameBase screen, FrameOption? request, float way)
    {
        foreach (var arrival in arrivals) arrival.Stop();
        arrivals.Clear();
        var frame = screen.Object;
        Slide(frame, frame.Position + new Vector3(way, 0, 0), 0).AtEnd(() =>
        {
            if (request?.ReuseFrame != false) ResourceCache.Unrent(frame);
            else frame.Destroy();
        });
        await Step(screen.OnDeactivateFrame);
        await Step(screen.OnFinishFrame);
        return screen.OnCheckFinishAfterReleaseAll();
    }

    void Remember(FrameOption post, FrameOption? before, bool isBack)
    {
        if (isBack) frameHistory_.RemoveAt(frameHistory_.Count - 1);
        else
        {
            if (post.ClearHistory) frameHistory_.Clear();
            frameHistory_.Add(post);
            if (before != null && CurrentScreen is { } shown) Step(() => shown.OnSaveState(before));
        }
    }

    /// <returns>Whether the screen was faded to black, because another 3D scene had to load.</returns>
    async Routine<bool> Enter(FrameOption post, FrameOption after, FrameOption? before)
    {
        string layout = after.LocalPath[1..];
        var bundle = await ResourceCache.LoadBundle(ResourceCache.SplitResourceName(layout).Bundle);
        var frame = currentFrame = ResourceCache.Rent(layout);
        frame.GetOrAdd<ResourceCache.ResourceRefcountBehaviour>().targetResource = bundle;
        frame.SetParent(frameRoot_, keepWorld: false);
        frame.Scale = Vector3.One;
        frame.Position = Vector3.Zero;
        frame.GetOrAdd<AlphaGroup>().Alpha = 0;
        frame.Active = true;
        var screen = frame.GetOrAdd<FrameBase>();
        Step(() => screen.BeforeInitializeFrame(after));
        bool isNewDay = UiaData.Instance.GetDayChanged();
        bool changesWorld = before != null && (isNewDay || SchoolTop3DController.IsValid != after.IsSchoolTop3D || WorldMapController.IsValid != after.IsWorldMap);
        if (changesWorld) await CloseCurtain(post);
        // Close the home room. The room and its notice boards still belong to the day before.
        if (isNewDay) await SchoolTop3DController.Close();
        if (!screen.FrameInitialized) Step(() => screen.OnInitializeFrame(after));
        screen.FrameInitialized = true;
        Step(() => screen.OnStartFrame(after));
        Step(() => screen.OnStartFrameFadeoutAfter(after));
        await ShowWorld(after);
        await Step(() => screen.OnLoadFrame(after));
        isMovableRescue = after.IsMovableRescue;
        ShowState(after);
        background_.SetOpt(after);
        Step(screen.OnActivateFrame);
        if (after.modalOption != null && !after.Url.Contains(OwnDetail)) OnOpenModalCharacter(after.modalOption);
        return changesWorld;
    }

    async Routine CloseCurtain(FrameOption post)
    {
        if (Fader.Instance.IsFadeouted(FadeConst.Pattern.TOP)) return;
        await Wait.NextFrame;
        Fader.Instance.Fadeout(post.FaderColorType, FadeTime, post.FaderPattern);
        Fader.Instance.RequestEnableLoading(true);
        await Fader.Instance.WaitAll();
        await Wait.NextFrame;
        ResourceCache.ReleaseAll(0);
    }

    static async Routine OpenCurtain(FrameOption post)
    {
        if (!Fader.Instance.IsFadeouted(FadeConst.Pattern.TOP)) return;
        // Collect the garbage that loading has left. It would otherwise stay in memory for minutes. The collection must not block, because it would
        // stop all threads, and so the music.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        Fader.Instance.Fadein(post.FaderColorType, FadeTime, post.FaderPattern);
        await Fader.Instance.WaitAll();
    }

    static async Routine ShowWorld(FrameOption after)
    {
        if (!after.IsWorldMap) await WorldMapController.Close();
        if (!after.IsSchoolTop3D) await SchoolTop3DController.Close();
        if (after.IsWorldMap) await WorldMapController.Open("WorldMap", after.IsBack);
        if (after.IsSchoolTop3D) await SchoolTop3DController.Open("SchoolTop3D", after.IsBack);
    }

    void ShowState(FrameOption after)
    {
        if (CurrentScreen is { } screen) Step(() => screen.OnChangeState(after));
        footer.SetType(after);
        header.SetType(after);
    }

    void SetCaption(FrameOption after)
    {
        if (!after.Caption.IsEmpty) setHeader(after.Caption, after.Subcaption, noBackButton: false);
    }

    async Routine SlideIn(float from)
    {
        currentFrame!.Position = new(from, 0, 0);
        Slide(currentFrame, Vector3.Zero, 1);
        await Wait.Seconds(SlideTime);
    }

    static Tween Slide(SceneObject frame, Vector3 to, float alpha)
    {
        frame.GetOrAdd<AlphaGroup>();
        frame.FadeTo(alpha, SlideTime);
        return frame.MoveTo(to, SlideTime);
    }

    async Routine checkAndPlayBGM(FrameOption opt)
    {
        if (opt.BGM is "MAINTAIN" or "OPENING") return;
        string symbol = opt.BGM is { Length: > 0 } own ? own : HomeMusic;
        if (symbol == lastPlayBGM) return;
        await Wait.NextFrame;
        if (SoundSystem.Instance.PlayBgm(symbol, 0, 0)) lastPlayBGM = symbol;
    }

    static string HomeMusic =>
        GameData.Instance.GetHomeArrangeEnableList().MinBy(row => row.Priority) is { } today
        && GameData.Instance.ConvertKorvoString(today.BgmString) is var music && music is not ("" or "NONE")
            ? music : "BGM_HOME";

    /// <summary>
    /// Runs one step in the life cycle of a screen. If the step fails, the next steps still run, so that the player can always leave the screen.
    /// </summary>
    static async Routine Step(Func<Routine?> step)
    {
        try
        {
            if (step() is { } routine) await routine;
        }
        // This is no failure. The step was cancelled, for example because the player has left the screen before answering a question.
        catch (OperationCanceledException reason) when (reason is not RoutineStoppedException) { }
        catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("A screen of the hub has failed", error); }
    }

    static void Step(Action step)
    {
        try { step(); }
        catch (Exception error) { Log.Error("A screen of the hub has failed", error); }
    }
}
