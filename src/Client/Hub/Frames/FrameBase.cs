using Quorlane.Client.Features.Tutorial;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Client.Hub;

/// <summary>
/// The base class of all screens in the hub. A screen overrides the steps that it needs. The hub calls them in this order when the screen opens, when it
/// closes, and when it stays open but gets a new state, such as another tab:
/// <code>
/// opens       BeforeInitializeFrame, OnInitializeFrame (once), OnStartFrame, OnStartFrameFadeoutAfter, OnLoadFrame, OnChangeState, OnActivateFrame, AfterActivate
/// closes      OnBackKeyPushed (only on the way back), BeforeLeaveFrame, OnDeactivateFrame, OnFinishFrame, OnCheckFinishAfterReleaseAll, OnSaveState (not on the way back)
/// new state   OnSaveState (not on the way back), OnChangeState, AfterActivate
/// </code>
/// A screen that the player leaves is kept for the next visit, and its members keep their values. Touches are locked during the change, until shortly after
/// <see cref="AfterActivate"/> has begun.
/// </summary>
public class FrameBase : Component
{
    /// <summary>
    /// Whether <see cref="OnInitializeFrame"/> has already been called. The hub calls that method only once, even if the player opens the screen several times.
    /// </summary>
    [NotAuthored] public bool FrameInitialized { get; internal set; }

    /// <summary>Whether links from outside the game may open this screen.</summary>
    protected virtual bool TakesLinks => false;

    /// <summary>Returns the feature that the player must have unlocked to open this screen; None if the screen is always open.</summary>
    protected virtual UiUnlock UnlockFor(FrameOption opt) => UiUnlock.None;

    /// <summary>
    /// Returns whether the dungeon, item or other thing exists that the request names. A link can contain any id, and an item can be used up before the player
    /// comes back to its screen.
    /// </summary>
    protected virtual bool IsThere(FrameOption opt) => true;

    /// <summary>
    /// Returns whether the request can open this screen now. The hub usually asks the template of the screen, before the screen itself exists. So this method
    /// must not use any state of the screen.
    /// </summary>
    internal bool Opens(FrameOption opt)
    {
        if (opt.IsLink && !TakesLinks) return false;
        return IsThere(opt) && IsUnlocked(opt);
    }

    internal bool IsUnlocked(FrameOption opt)
    {
        var feature = UnlockFor(opt);
        return feature == UiUnlock.None || GameOption.Current?.GetUiUnlock(feature) != false;
    }

    internal string WhyClosed(FrameOption opt) => Limits.Condition(UnlockFor(opt));

    /// <summary>
    /// Called first, while the screen is still invisible. Here the screen must say which 3D scene it needs, because the hub then fades to that scene.
    /// </summary>
    public virtual void BeforeInitializeFrame(FrameOption opt) { }

    /// <summary>Called once, when the player opens the screen for the first time. Here the screen prepares what it needs on every visit.</summary>
    public virtual void OnInitializeFrame(FrameOption opt) { }

    /// <summary>Called at the start of each visit. Here the screen sets its header, footer, caption and music in <paramref name="opt"/>.</summary>
    public virtual void OnStartFrame(FrameOption opt) { }
    public virtual void OnStartFrameFadeoutAfter(FrameOption opt) { }

    /// <summary>Loads what the screen needs. The screen becomes visible when this routine has ended.</summary>
    public virtual async Routine OnLoadFrame(FrameOption opt) => await Wait.NextFrame;

    /// <summary>
    /// Shows the state that <paramref name="opt"/> describes, such as a tab. Called on each visit, and when the state changes while the screen stays open.
    /// </summary>
    public virtual void OnChangeState(FrameOption opt) { }
    public virtual void OnActivateFrame() { }

    /// <summary>Called when the screen has appeared, shortly before the player can touch it. The routine stops when the player leaves the screen.</summary>
    public virtual async Routine AfterActivate(FrameOption opt) => await Wait.NextFrame;

    /// <summary>
    /// Called before the hub goes back from this screen, for example after a press of the back button. If the player has to stay on this screen, the screen
    /// sets <see cref="FrameOption.CancelBack"/>.
    /// </summary>
    public virtual Routine? OnBackKeyPushed(FrameOption opt) => null;

    /// <summary>Called before the screen closes for any reason, so that the screen can ask the player whether to stay.</summary>
    /// <returns>False if the player wants to stay; null if there is nothing to ask.</returns>
    public virtual Routine<bool>? BeforeLeaveFrame() => null;
    public virtual Routine? OnDeactivateFrame() => null;
    public virtual Routine? OnFinishFrame() => null;

    /// <summary>Returns whether the game should release unused resources when this screen closes. Screens that need much memory return true.</summary>
    public virtual bool OnCheckFinishAfterReleaseAll() => false;

    /// <summary>
    /// Called when data has changed while the screen is open. For example, the player's party was rescued, an errand is over, or the player has closed the
    /// details of a character.
    /// </summary>
    public virtual void OnNews() { }

    /// <summary>Saves the state of the screen in <paramref name="opt"/>, so that the screen looks the same when the player comes back.</summary>
    public virtual void OnSaveState(FrameOption opt) { }
}
