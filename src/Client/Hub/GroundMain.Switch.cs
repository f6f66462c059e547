using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

// Changes from one screen of the hub to the next.
public sealed partial class GroundMain
{
    const float SlideTime = 0.3f, SlideDistance = 100, FadeTime = 0.15f, InputDelay = 0.1f;

    /// <summary>Part of the URL of the screen where a party member gets his equipment. This screen also shows the details of the member.</summary>
    const string ScreenWithDetails = "GroundItemList?mode=equip_party";

    readonly Queue<(Func<Routine?> Begin, Promise Finished)> queuedChanges = [];
    /// <summary>
    /// The <see cref="FrameBase.AfterActivate"/> routines of the current screen, for example a lesson. These routines stop when the player leaves the screen.
    /// </summary>
    readonly List<Routine> afterActivateRoutines = [];
    SceneObject? currentFrame;
    TransitionInfo? transitionInfo_;
    /// <summary>The change of screens that currently locks the screen for touches; null if none does.</summary>
    TransitionInfo? lockingChange;
    string lastPlayBGM = "";
    bool isChanging;

    /// <summary>Whether a link from outside the game may close the current screen and open another one.</summary>
    public static bool isMovableRescue { get; private set; }

    /// <summary>The parent of all screens of the hub.</summary>
    public SceneObject frameRoot_ { get; set; } = null!;
    public SceneObject? CurrentFrame => currentFrame;
    FrameBase? CurrentScreen => currentFrame?.Get<FrameBase>();

    /// <summary>A change from one screen to another. On the way back, the player leaves PostFrame, and PrevFrame opens again.</summary>
    public sealed record TransitionInfo(FrameOption? PrevFrame, FrameOption PostFrame, bool IsBack);

    /// <summary>Returns the current change of the screen; null once the <see cref="FrameBase.AfterActivate"/> routine of the new screen has ended.</summary>
    public TransitionInfo? GetTransitionInfo() => transitionInfo_;

    /// <summary>Adds a change of screens to the queue. The change starts when all earlier changes are finished.</summary>
    /// <returns>Resolves when the change is finished, even if the hub has kept the current screen.</returns>
    Promise QueueChange(Func<Routine?> change)
    {
        var finished = new Promise();
        queuedChanges.Enqueue((change, finished));
        if (!isChanging) Run(RunQueuedChanges());
        return finished;
    }

    async Routine RunQueuedChanges()
    {
        isChanging = true;
        // Wait for a frame, so that the AfterActivate routine of the current screen can end if it has requested this change.
        await Wait.NextFrame;
        while (queuedChanges.TryDequeue(out var change))
        {
            // Step runs the change to its end. It only logs errors, so that the next change can still begin.
            await Step(change.Begin);
            change.Finished.Resolve();
        }
        isChanging = false;
    }

    /// <param name="older">The request of the screen that was opened first. On the way back, this screen opens again. Null if there is no such screen.</param>
    /// <param name="newer">The request of the screen that was opened last. On the way back, this screen closes.</param>
    async Routine changeFrame(FrameOption? older, FrameOption newer, bool isBack, object? result)
    {
        // On the way back, the newer screen closes and the older one opens again.
        var (openRequest, requestOfClosedScreen) = isBack ? (older!, newer) : (newer, older);
        // IsPushState means that both requests belong to the same screen, and only its state differs, such as the tab.
        bool keepsScreen = newer.IsPushState;
        if (!keepsScreen && CurrentScreen is { } screen && await WantsToStay(screen)) return;
        var change = new TransitionInfo(older, newer, isBack);
        BeginChange(change);
        openRequest.IsBack = isBack;
        openRequest.BackResult = result;
        // Fade as the newer screen wants, both when it opens and when the player goes back from it.
        try { await ShowRequested(openRequest, requestOfClosedScreen, keepsScreen, fadeOptions: newer); }
        finally { PromiseFactory.StartDelay(InputDelay).Done(() => UnlockAfter(change)); }
        afterActivateRoutines.RemoveAll(arrival => arrival.IsDone);
        afterActivateRoutines.Add(Run(RunAfterActivate(change, openRequest, requestOfClosedScreen)));
    }

    /// <summary>Shows the requested screen or state with its music, and fades in if the picture is black.</summary>
    /// <param name="keepsScreen">Whether only the state of the current screen changes, such as its tab.</param>
    /// <param name="fadeOptions">The request whose options decide how the picture fades.</param>
    async Routine ShowRequested(FrameOption openRequest, FrameOption? requestOfClosedScreen, bool keepsScreen, FrameOption fadeOptions)
    {
        bool fadesIn = false;
        if (keepsScreen) ShowNewStateOfScreen(openRequest, requestOfClosedScreen);
        else fadesIn = await ReplaceScreen(openRequest, requestOfClosedScreen, fadeOptions);
        // Start the music of the screen. If this fails, Step only logs the error, so that the screen still fades in.
        await Step(() => checkAndPlayBGM(openRequest));
        // fadeOptions is the newer of the two requests. On the way back, this is the request of the closed screen.
        if (fadesIn) await FadeIn(fadeOptions);
    }

    void BeginChange(TransitionInfo change)
    {
        transitionInfo_ = change;
        LockDuring(change);
        // Close the main menu, which can still be open if a link from outside has requested the screen.
        if (Menu.IsOpen) Menu.Close(true);
    }

    /// <summary>Lets the screen ask the player before it closes, and returns whether he wants to stay.</summary>
    static async Routine<bool> WantsToStay(FrameBase screen)
    {
        bool wantsToStay = false;
        // Step logs errors of the screen. After an error, wantsToStay is still false, so the player can leave the screen.
        await Step(async () =>
        {
            if (screen.BeforeLeaveFrame() is { } question) wantsToStay = !await question;
        });
        return wantsToStay;
    }

    /// <summary>Locks the screen for touches until <see cref="UnlockAfter"/> is called. Releases all older locks.</summary>
    void LockDuring(TransitionInfo change)
    {
        lockingChange = change;
        ScreenLocker.UnlockAll();
        ScreenLocker.Lock();
    }

    /// <summary>Releases the screen lock that <see cref="LockDuring"/> has set for a change. Does nothing if a newer change has set its own lock.</summary>
    void UnlockAfter(TransitionInfo change)
    {
        if (lockingChange != change) return;
        lockingChange = null;
        ScreenLocker.Current?.DoUnlock();
    }

    /// <summary>Keeps the current screen, and shows its new state.</summary>
    void ShowNewStateOfScreen(FrameOption openRequest, FrameOption? requestOfClosedScreen)
    {
        UpdateHistory(openRequest, requestOfClosedScreen);
        UpdateScreenHeaderAndFooter(openRequest);
        SetCaption(openRequest);
    }

    /// <summary>Closes the current screen and opens another.</summary>
    /// <param name="fadeOptions">The request whose options decide how the picture fades.</param>
    /// <returns>Whether the caller must fade in. False if the new screen does this by itself.</returns>
    async Routine<bool> ReplaceScreen(FrameOption openRequest, FrameOption? requestOfClosedScreen, FrameOption fadeOptions)
    {
        // The old screen slides out to one side, and the new screen slides in from the other side.
        float distance = openRequest.IsBack ? SlideDistance : -SlideDistance;
        bool shouldFreeMemory = false;
        if (CurrentScreen is { } oldScreen) shouldFreeMemory = await CloseScreen(oldScreen, requestOfClosedScreen, distance);
        UpdateHistory(openRequest, requestOfClosedScreen);
        if (shouldFreeMemory) ReleaseUnusedResources();
        // fadeOptions is the newer of the two requests. On the way back, this is the request of the closed screen.
        bool hasFadedOut = await OpenScreen(openRequest, requestOfClosedScreen, fadeOptions);
        SetCaption(openRequest);
        await SlideIn(-distance);
        // If this change has faded out, always fade in again. Otherwise, only fade in if the request does not have NoFadein.
        bool shouldFadeIn = hasFadedOut || !fadeOptions.NoFadein;
        return shouldFadeIn;
    }

    /// <summary>Releases all unused resources immediately. Usually, they stay in memory for some time after their last use.</summary>
    static void ReleaseUnusedResources() => ResourceCache.ReleaseAll(forceDelay: 0);

    /// <summary>
    /// Runs the <see cref="FrameBase.AfterActivate"/> routine of the new screen. This routine can take long, and stops when the player leaves the screen.
    /// </summary>
    async Routine RunAfterActivate(TransitionInfo change, FrameOption openRequest, FrameOption? requestOfClosedScreen)
    {
        var screen = CurrentScreen!;
        // Step runs the routine of the screen, and logs its errors instead of throwing them.
        try { await Step(() => screen.AfterActivate(openRequest)); }
        finally
        {
            UiaData.Instance.SendLogTransitionPage(requestOfClosedScreen?.Url ?? "", openRequest.Url);
            // Forget that the state of the screen has changed. Otherwise, the change is animated again when the player comes back to the screen.
            var newerRequest = change.PostFrame;
            newerRequest.IsChangeState = false;
            bool isNewestChange = transitionInfo_ == change;
            if (isNewestChange) transitionInfo_ = null;
        }
    }

    /// <returns>Whether the game should release unused resources now, because the screen needed much memory.</returns>
    async Routine<bool> CloseScreen(FrameBase screen, FrameOption? requestOfClosedScreen, float distance)
    {
        foreach (var arrival in afterActivateRoutines) arrival.Stop();
        afterActivateRoutines.Clear();
        var frame = screen.Object;
        Slide(frame, frame.Position + new Vector3(distance, 0, 0), alpha: 0).AtEnd(() =>
        {
            bool isReused = requestOfClosedScreen?.ReuseFrame ?? true;
            if (isReused) ResourceCache.Unrent(frame);
            else frame.Destroy();
        });
        // Step only logs errors of the screen, so that the player can always leave it.
        await Step(screen.OnDeactivateFrame);
        await Step(screen.OnFinishFrame);
        bool shouldFreeMemory = screen.OnCheckFinishAfterReleaseAll();
        return shouldFreeMemory;
    }

    void UpdateHistory(FrameOption openRequest, FrameOption? requestOfClosedScreen)
    {
        if (openRequest.IsBack)
        {
            frameHistory_.RemoveAt(frameHistory_.Count - 1);
            return;
        }
        if (openRequest.ClearHistory) frameHistory_.Clear();
        frameHistory_.Add(openRequest);
        // Let the old screen save its state in the history, so that it looks the same when the player comes back. Step logs errors.
        if (requestOfClosedScreen != null && CurrentScreen is { } oldScreen) Step(() => oldScreen.OnSaveState(requestOfClosedScreen));
    }

    /// <summary>Opens a screen, and fades to black before that if the 3D scene behind the screens has to change.</summary>
    /// <returns>Whether the hub has faded to black.</returns>
    async Routine<bool> OpenScreen(FrameOption openRequest, FrameOption? requestOfClosedScreen, FrameOption fadeOptions)
    {
        // The path begins with a slash, but the name of the layout does not.
        string layout = openRequest.LocalPath[1..];
        var bundle = await ResourceCache.LoadBundle(ResourceCache.SplitResourceName(layout).Bundle);
        var screen = CreateInvisible(layout, bundle);
        // Step calls a method of the screen and logs its errors. In this first call, the screen tells which 3D scene it needs.
        Step(() => screen.BeforeInitializeFrame(openRequest));
        bool isFirstScreen = requestOfClosedScreen == null;
        bool hasFadedOut = await FadeOutIf3dSceneChanges(openRequest, isFirstScreen, fadeOptions);
        StartScreen(screen, openRequest);
        await Open3dScenes(openRequest);
        // Wait until the screen has loaded what it needs. It is still invisible.
        await Step(() => screen.OnLoadFrame(openRequest));
        ShowLoaded(screen, openRequest);
        return hasFadedOut;
    }

    void ShowLoaded(FrameBase screen, FrameOption openRequest)
    {
        // Remember whether links from outside the game may replace this screen. Despite the name, they need not lead to a rescue.
        isMovableRescue = openRequest.IsMovableRescue;
        UpdateScreenHeaderAndFooter(openRequest);
        background_.SetOpt(openRequest);
        // Step calls the screen's method and logs its errors.
        Step(screen.OnActivateFrame);
        // Open the details of a character again if they were open before. The ScreenWithDetails already contains them.
        if (openRequest.modalOption != null && !openRequest.Url.Contains(ScreenWithDetails)) OnOpenModalCharacter(openRequest.modalOption);
    }

    /// <summary>Fades to black if the next screen needs another 3D scene, or if a new day has begun. On a new day, also removes the home room.</summary>
    /// <returns>Whether the hub has faded to black.</returns>
    async Routine<bool> FadeOutIf3dSceneChanges(FrameOption openRequest, bool isFirstScreen, FrameOption fadeOptions)
    {
        bool isNewDay = UiaData.Instance.GetDayChanged();
        // Fade out if the 3D scene changes. Before the first screen of the hub, there is no old scene to hide.
        bool fadesOut = !isFirstScreen && (isNewDay || NeedsOther3dScene(openRequest));
        if (fadesOut) await FadeOut(fadeOptions);
        // Close the home room on a new day. When it opens again, it has the decoration and the notice boards of this day.
        if (isNewDay) await SchoolTop3DController.Close();
        return fadesOut;
    }

    static void StartScreen(FrameBase screen, FrameOption openRequest)
    {
        // Step calls a method of the screen and logs its errors.
        if (!screen.FrameInitialized) Step(() => screen.OnInitializeFrame(openRequest));
        screen.FrameInitialized = true;
        Step(() => screen.OnStartFrame(openRequest));
        Step(() => screen.OnStartFrameFadeoutAfter(openRequest));
    }

    static bool NeedsOther3dScene(FrameOption openRequest)
    {
        // IsValid tells whether a 3D scene exists now. The new screen tells whether it needs this scene.
        bool changesRoom = SchoolTop3DController.IsValid != openRequest.IsSchoolTop3D;
        bool changesMap = WorldMapController.IsValid != openRequest.IsWorldMap;
        return changesRoom || changesMap;
    }

    FrameBase CreateInvisible(string layout, ResourceCache.Resource bundle)
    {
        var frame = ResourceCache.Rent(layout);
        currentFrame = frame;
        frame.GetOrAdd<ResourceCache.ResourceRefcountBehaviour>().targetResource = bundle;
        frame.SetParent(frameRoot_, keepWorld: false);
        frame.Scale = Vector3.One;
        frame.Position = Vector3.Zero;
        frame.GetOrAdd<AlphaGroup>().Alpha = 0;
        frame.Active = true;
        return frame.GetOrAdd<FrameBase>();
    }

    async Routine FadeOut(FrameOption fadeOptions)
    {
        if (IsPictureBlack) return;
        await Wait.NextFrame;
        Fader.Instance.Fadeout(fadeOptions.FaderColorType, FadeTime, fadeOptions.FaderPattern);
        // While the screen stays black, show the loading animation. It disappears when the screen fades in.
        Fader.Instance.RequestEnableLoading(true);
        await Fader.Instance.WaitAll();
        await Wait.NextFrame;
        ReleaseUnusedResources();
    }

    /// <summary>Whether the curtain over the whole screen (TOP) is closed.</summary>
    static bool IsPictureBlack => Fader.Instance.IsFadeouted(FadeConst.Pattern.TOP);

    static async Routine FadeIn(FrameOption fadeOptions)
    {
        if (!IsPictureBlack) return;
        // Collect the garbage from loading, which could stay for minutes. A blocking collection would interrupt the music.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        Fader.Instance.Fadein(fadeOptions.FaderColorType, FadeTime, fadeOptions.FaderPattern);
        await Fader.Instance.WaitAll();
    }

    static async Routine Open3dScenes(FrameOption openRequest)
    {
        if (!openRequest.IsWorldMap) await WorldMapController.Close();
        if (!openRequest.IsSchoolTop3D) await SchoolTop3DController.Close();
        if (openRequest.IsWorldMap) await WorldMapController.Open("WorldMap", openRequest.IsBack);
        if (openRequest.IsSchoolTop3D) await SchoolTop3DController.Open("SchoolTop3D", openRequest.IsBack);
    }

    void UpdateScreenHeaderAndFooter(FrameOption openRequest)
    {
        // Step calls the screen's method and logs its errors.
        if (CurrentScreen is { } screen) Step(() => screen.OnChangeState(openRequest));
        footer.SetType(openRequest);
        header.SetType(openRequest);
    }

    void SetCaption(FrameOption openRequest)
    {
        if (!openRequest.Caption.IsEmpty) setHeader(openRequest.Caption, openRequest.Subcaption, noBackButton: false);
    }

    async Routine SlideIn(float startX)
    {
        currentFrame!.Position = new(startX, 0, 0);
        Slide(currentFrame, Vector3.Zero, alpha: 1);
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
        bool keepsCurrentMusic = opt.BGM is "MAINTAIN" or "OPENING";
        if (keepsCurrentMusic) return;
        string symbol = opt.BGM is { Length: > 0 } ownMusic ? ownMusic : HomeMusic;
        if (symbol == lastPlayBGM) return;
        await Wait.NextFrame;
        if (SoundSystem.Instance.PlayBgm(symbol, channel: 0, fSec: 0)) lastPlayBGM = symbol;
    }

    static string HomeMusic
    {
        get
        {
            var today = GameData.Instance.GetHomeArrangeEnableList().MinBy(row => row.Priority);
            string music = today == null ? "" : GameData.Instance.ConvertKorvoString(today.BgmString);
            return music is "" or "NONE" ? "BGM_HOME" : music;
        }
    }

    /// <summary>Runs one step in the life cycle of a screen. Only logs errors, so that the player can always leave the screen.</summary>
    static async Routine Step(Func<Routine?> step)
    {
        try
        {
            if (step() is { } routine) await routine;
        }
        // This routine itself was stopped, for example because the player has left the screen. So it must end here.
        catch (RoutineStoppedException) { throw; }
        // The screen has cancelled the step, for example after the player has declined something. This is no error.
        catch (OperationCanceledException) { }
        catch (Exception error) { Log.Error("A screen of the hub has failed", error); }
    }

    static void Step(Action step)
    {
        try { step(); }
        catch (Exception error) { Log.Error("A screen of the hub has failed", error); }
    }
}
