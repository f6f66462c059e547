using Quorlane.Client.Features.Tutorial;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Client.Hub;

/// <summary>
/// A screen of the hub. It overrides the steps that it needs; the hub calls them in this order:
/// <code>
/// entered     BeforeInitializeFrame, OnInitializeFrame (once), OnStartFrame, OnStartFrameFadeoutAfter, OnLoadFrame, OnChangeState, OnActivateFrame, AfterActivate
/// left        OnBackKeyPushed (on the way back), BeforeLeaveFrame, OnDeactivateFrame, OnFinishFrame, OnCheckFinishAfterReleaseAll, OnSaveState (on the way on)
/// new state   OnSaveState (on the way on), OnChangeState, AfterActivate
/// </code>
/// A screen that was left is kept and shown again, with its members as they were. It is input-locked until shortly after <see cref="AfterActivate"/> has begun.
/// </summary>
public class FrameBase : Component
{
    /// <summary>Set-up is behind it. A screen that is shown again does not repeat it.</summary>
    [NotAuthored] public bool FrameInitialized { get; internal set; }

    /// <summary>Links from outside may lead here at any time.</summary>
    protected virtual bool TakesLinks => false;

    /// <summary>What the player must have unlocked in the course of the game.</summary>
    protected virtual UiUnlock UnlockFor(FrameOption opt) => UiUnlock.None;

    /// <summary>There is what the request names. Links can name anything, and what a screen is handed can be used up when somebody comes back.</summary>
    protected virtual bool IsThere(FrameOption opt) => true;

    /// <summary>Asked before the screen opens, of its layout.</summary>
    internal bool Opens(FrameOption opt) => (TakesLinks || !opt.IsLink) && IsThere(opt) && IsUnlocked(opt);

    internal bool IsUnlocked(FrameOption opt) => UnlockFor(opt) is var unlock && (unlock == UiUnlock.None || GameOption.Current?.GetUiUnlock(unlock) != false);

    internal string WhyClosed(FrameOption opt) => Limits.Condition(UnlockFor(opt));

    /// <summary>Nothing of the screen can be seen yet. What the request says of background and fades can still be changed here.</summary>
    public virtual void BeforeInitializeFrame(FrameOption opt) { }

    /// <summary>What is set up once and serves all later visits.</summary>
    public virtual void OnInitializeFrame(FrameOption opt) { }

    /// <summary>Each visit begins here. The request takes the screen's choices of header, footer, caption and music.</summary>
    public virtual void OnStartFrame(FrameOption opt) { }
    public virtual void OnStartFrameFadeoutAfter(FrameOption opt) { }

    /// <summary>The screen is shown when this has ended.</summary>
    public virtual async Routine OnLoadFrame(FrameOption opt) => await Wait.NextFrame;

    /// <summary>Shows the state that the request tells, such as a tab: on each visit, and when it changes while the screen stays.</summary>
    public virtual void OnChangeState(FrameOption opt) { }
    public virtual void OnActivateFrame() { }

    /// <summary>What follows once the player can see the screen and touch it. It ends when the screen is left.</summary>
    public virtual async Routine AfterActivate(FrameOption opt) => await Wait.NextFrame;

    /// <summary>The player wants to go back. <see cref="FrameOption.CancelBack"/> keeps them here.</summary>
    public virtual Routine? OnBackKeyPushed(FrameOption opt) => null;

    /// <summary>The last moment to ask something, whatever way the player goes.</summary>
    /// <returns>False when the player would rather stay.</returns>
    public virtual Routine<bool>? BeforeLeaveFrame() => null;
    public virtual Routine? OnDeactivateFrame() => null;
    public virtual Routine? OnFinishFrame() => null;

    /// <summary>True when much memory can be given back after this screen.</summary>
    public virtual bool OnCheckFinishAfterReleaseAll() => false;

    /// <summary>Something has changed while the player sees the screen: a party was saved, somebody is back or well again, or was locked in the detail over it.</summary>
    public virtual void OnNews() { }

    /// <summary>Notes in the request what a way back should find again.</summary>
    public virtual void OnSaveState(FrameOption opt) { }
}
