using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

// From one screen to the next.
public sealed partial class GroundMain
{
    const float SlideTime = 0.3f, SlideWay = 100, FadeTime = 0.15f, InputDelay = 0.1f;

    /// <summary>Opens its detail as part of the screen.</summary>
    const string OwnDetail = "GroundItemList?mode=equip_party";

    readonly Queue<(Func<Routine?> Begin, Promise InPlace)> turns = [];
    /// <summary>What the screen that is shown still does since it came.</summary>
    readonly List<Routine> arrivals = [];
    SceneObject? currentFrame;
    TransitionInfo? transitionInfo_, lockedFor;
    string lastPlayBGM = "";
    bool isChanging;

    /// <summary>The screen that is shown may be left for one that somebody outside asks for.</summary>
    public static bool isMovableRescue { get; private set; }

    /// <summary>The parent of all screens.</summary>
    public SceneObject frameRoot_ { get; set; } = null!;
    public SceneObject? CurrentFrame => currentFrame;
    FrameBase? CurrentScreen => currentFrame?.Get<FrameBase>();

    /// <summary>A change from one screen to another. On the way back, the newer of both is the one that is left.</summary>
    public sealed record TransitionInfo(FrameOption? PrevFrame, FrameOption PostFrame, bool IsBack);

    /// <summary>The change that is under way, until the new screen has done all that it does on arrival.</summary>
    public TransitionInfo? GetTransitionInfo() => transitionInfo_;

    /// <summary>One change at a time: what is asked for meanwhile waits, and begins from the screen that is there by then.</summary>
    /// <returns>Resolves when the change is in its place, or turns out not to be needed.</returns>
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
        // A screen that asks on arrival must not end the change that ends its arrival.
        await Wait.NextFrame;
        while (turns.TryDequeue(out var turn))
        {
            await Step(turn.Begin);
            turn.InPlace.Resolve();
        }
        isChanging = false;
    }

    /// <param name="prev">The older request: the one that is left, or on the way back the one that is returned to.</param>
    /// <param name="post">The newer one.</param>
    async Routine changeFrame(FrameOption? prev, FrameOption post, bool isBack, object? result)
    {
        if (!post.IsPushState && CurrentScreen is { } left && await Stays(left)) return;
        var change = lockedFor = transitionInfo_ = new(prev, post, isBack);
        ScreenLocker.UnlockAll();
        ScreenLocker.Lock();
        // A link can come while it is open.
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

    /// <summary>A question that fails, or that nobody can answer any more, holds nobody back.</summary>
    static async Routine<bool> Stays(FrameBase screen)
    {
        bool stays = false;
        await Step(async () => stays = screen.BeforeLeaveFrame() is { } question && !await question);
        return stays;
    }

    /// <summary>Another change has dropped all locks, and holds its own.</summary>
    void UnlockAfter(TransitionInfo change)
    {
        if (lockedFor != change) return;
        lockedFor = null;
        ScreenLocker.Current?.DoUnlock();
    }

    /// <summary>The same screen shows another state.</summary>
    void StayWith(FrameOption post, FrameOption after, FrameOption? before)
    {
        Remember(post, before, after.IsBack);
        ShowState(after);
        SetCaption(after);
    }

    /// <returns>True when the screen is to be seen, should there still be a curtain before it.</returns>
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

    /// <summary>What the screen does on arrival can take long, and ends when the player goes elsewhere.</summary>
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

    /// <returns>True when much memory can be given back.</returns>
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

    /// <returns>True when it happened behind a curtain, because another 3D scene came.</returns>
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
        // The room and what its boards tell are of the day before.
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
        // Loading leaves much behind that would else lie there for minutes. It goes while the game goes on: were all threads to wait for it, so would the music.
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

    /// <summary>A screen that fails in one step goes on with the next, so that the player always finds a way out.</summary>
    static async Routine Step(Func<Routine?> step)
    {
        try
        {
            if (step() is { } routine) await routine;
        }
        // Somebody called it off, such as a player who has gone elsewhere before an answer.
        catch (OperationCanceledException reason) when (reason is not RoutineStoppedException) { }
        catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("A screen of the hub has failed", error); }
    }

    static void Step(Action step)
    {
        try { step(); }
        catch (Exception error) { Log.Error("A screen of the hub has failed", error); }
    }
}
