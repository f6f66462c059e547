using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The base of the screens that show one errand, and from which the player can bring the party home.</summary>
public abstract class HomecomingScreen : FrameBase
{
    bool isReturning_;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    /// <summary>Runs an action that brings the party home. Does nothing while an earlier action is still running.</summary>
    protected void Return(Func<Routine> bringHome) => Run(ReturnOnce(bringHome));

    async Routine ReturnOnce(Func<Routine> bringHome)
    {
        if (isReturning_) return;
        isReturning_ = true;
        try { await bringHome(); }
        finally { isReturning_ = false; }
    }
}
