using Quorlane.Engine;

namespace Quorlane.Client.Hub;

/// <summary>The tabs below some screens of the hub.</summary>
[Pending]
public sealed class GroundMainFooter : Component
{
    public enum FooterType { None, Map, Shop, Dispatch }

    public void SetType(FrameOption option) { }
}
