using Quorlane.Client.Features.Tutorial;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Client.Hub;

/// <summary>
/// The base class of all screens in the hub. A screen overrides the steps that it needs. The hub calls them in this order:
/// <code>
/// opens       BeforeInitializeFrame, OnInitializeFrame (once), OnStartFrame, OnStartFrameFadeoutAfter, OnLoadFrame,
///             OnChangeState, OnActivateFrame, AfterActivate
/// closes      OnBackKeyPushed (only on the way back), BeforeLeaveFrame, OnDeactivateFrame, OnFinishFrame,
///             OnCheckFinishAfterReleaseAll, OnSaveState (not on the way back)
/// new state   OnBackKeyPushed (only on the way back), OnSaveState (not on the way back), OnChangeState, AfterActivate
/// </code>
/// With a "new state", the screen stays open but shows something else, such as another tab.
/// A screen that the player leaves is usually kept for the next visit, and its members keep their values.
/// </summary>
public class FrameBase : Component
{
    /// <summary>Whether <see cref="OnInitializeFrame"/> was called. This happens only once, however often the screen opens.</summary>
    [NotAuthored] public bool FrameInitialized { get; internal set; }

    /// <summary>Whether links from outside the game may open this screen.</summary>
    protected virtual bool TakesLinks => false;

    /// <summary>Returns the feature that the player must have unlocked to open this screen; None if the screen is always open.</summary>
    protected virtual UiUnlock RequiredFeature(FrameOption opt) => UiUnlock.None;

    /// <summary>Returns whether the requested area, item or character exists. A link can name anything, and an item may be used up.</summary>
    protected virtual bool IsThere(FrameOption opt) => true;

    /// <summary>Returns whether the request can open this screen now. Called before the screen is prepared, so only look at the request.</summary>
    internal bool Opens(FrameOption opt)
    {
        if (opt.IsLink && !TakesLinks) return false;
        return IsThere(opt) && IsUnlocked(opt);
    }

    internal bool IsUnlocked(FrameOption opt)
    {
        var feature = RequiredFeature(opt);
        return feature == UiUnlock.None || GameOption.Current?.GetUiUnlock(feature) != false;
    }

    internal string WhyClosed(FrameOption opt) => Limits.Condition(RequiredFeature(opt));

    /// <summary>Called first, while the screen is invisible. Set the 3D scene here, because the hub then fades to it.</summary>
    public virtual void BeforeInitializeFrame(FrameOption opt) { }

    /// <summary>Called once, when the player opens the screen for the first time. Here the screen prepares what it needs on every visit.</summary>
    public virtual void OnInitializeFrame(FrameOption opt) { }

    /// <summary>Called at the start of each visit. Here the screen sets its header, footer, caption and music in <paramref name="opt"/>.</summary>
    public virtual void OnStartFrame(FrameOption opt) { }
    public virtual void OnStartFrameFadeoutAfter(FrameOption opt) { }

    /// <summary>Loads what the screen needs. The screen becomes visible when this routine has ended.</summary>
    public virtual async Routine OnLoadFrame(FrameOption opt) => await Wait.NextFrame;

    /// <summary>Shows the state in <paramref name="opt"/>, such as a tab. Called on each visit, and when the state changes.</summary>
    public virtual void OnChangeState(FrameOption opt) { }
    public virtual void OnActivateFrame() { }

    /// <summary>Called when the screen has appeared, shortly before it can be touched. Stops when the player leaves the screen.</summary>
    public virtual async Routine AfterActivate(FrameOption opt) => await Wait.NextFrame;

    /// <summary>Called before the hub goes back from this screen. To prevent that, set <see cref="FrameOption.CancelBack"/>.</summary>
    public virtual Routine? OnBackKeyPushed(FrameOption opt) => null;

    /// <summary>Called before the screen closes. Returns false if the player wants to stay, and null if there is nothing to ask.</summary>
    public virtual Routine<bool>? BeforeLeaveFrame() => null;
    public virtual Routine? OnDeactivateFrame() => null;
    public virtual Routine? OnFinishFrame() => null;

    /// <summary>Returns whether to release unused resources when this screen closes, because it needs much memory.</summary>
    public virtual bool OnCheckFinishAfterReleaseAll() => false;

    /// <summary>Called when data has changed while the screen is open, for example because an errand is over.</summary>
    public virtual void OnNews() { }

    /// <summary>Saves the state of the screen in <paramref name="opt"/>, so that the screen looks the same when the player comes back.</summary>
    public virtual void OnSaveState(FrameOption opt) { }
}
