using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The base of all screens from which the player can bring home a party that is away.</summary>
public abstract class HomecomingScreen : FrameBase
{
    bool isComing_;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    /// <summary>Runs an action that brings the party home. Does nothing while an earlier action is still running.</summary>
    protected void Return(Func<Routine> way) => Run(ReturnOnce(way));

    async Routine ReturnOnce(Func<Routine> way)
    {
        if (isComing_) return;
        isComing_ = true;
        try { await way(); }
        finally { isComing_ = false; }
    }
}
