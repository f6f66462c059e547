using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>Shows a party that is away, and can bring it home.</summary>
public abstract class HomecomingScreen : FrameBase
{
    bool isComing_;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    /// <summary>One way home at a time.</summary>
    protected void Return(Func<Routine> way) => Run(ReturnOnce(way));

    async Routine ReturnOnce(Func<Routine> way)
    {
        if (isComing_) return;
        isComing_ = true;
        try { await way(); }
        finally { isComing_ = false; }
    }
}
