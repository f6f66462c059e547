using Quorlane.Client.Features.Tutorial;

namespace Quorlane.Client.Hub;

// The tutorial's masks, which highlight one control, and the events that it waits for, such as "GachaLoaded".
public sealed partial class GroundMain
{
    readonly List<string> maskEvents_ = [];

    public GroundMaskController MaskController { get; set; } = null!;

    public void SendMaskEvent(string eventName) => maskEvents_.Add(eventName);

    /// <param name="unlockTemporary">Whether the player can touch the screen while the tutorial waits.</param>
    public async Routine WaitMaskEvent(string eventName, bool unlockTemporary)
    {
        const float UnlockDelay = 0.2f;
        if (unlockTemporary) ScreenLocker.UnlockForTutorial(UnlockDelay);
        try
        {
            while (!maskEvents_.Contains(eventName)) await Wait.NextFrame;
        }
        finally
        {
            if (unlockTemporary) ScreenLocker.LockForTutorial();
        }
        maskEvents_.Clear();
    }
}
