using Quorlane.Client.Features.Tutorial;

namespace Quorlane.Client.Hub;

// The tutorial points at controls of the hub's screens, and waits for things that happen on the hub's screens.
public sealed partial class GroundMain
{
    readonly List<string> maskEvents_ = [];

    public GroundMaskController MaskController { get; set; } = null!;

    public void SendMaskEvent(string eventName) => maskEvents_.Add(eventName);

    /// <param name="unlockTemporary">The player can touch the screen meanwhile.</param>
    public async Routine WaitMaskEvent(string eventName, bool unlockTemporary)
    {
        if (unlockTemporary) ScreenLocker.UnlockForTutorial(0.2f);
        try { while (!maskEvents_.Contains(eventName)) await Wait.NextFrame; }
        finally { if (unlockTemporary) ScreenLocker.LockForTutorial(); }
        maskEvents_.Clear();
    }
}
