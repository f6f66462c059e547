using Quorlane.Engine;

namespace Quorlane.Client.Hub;

/// <summary>The picture behind the screens of the hub.</summary>
[Pending]
public sealed class GroundMainBackground : Component
{
    public void SetOpt(FrameOption option) { }
}
