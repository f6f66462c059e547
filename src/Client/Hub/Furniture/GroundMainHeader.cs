using Quorlane.Engine;

namespace Quorlane.Client.Hub;

/// <summary>The strip over every screen of the hub, with its caption and what the player has.</summary>
[Pending]
public sealed class GroundMainHeader : Component
{
    public enum HeaderType { None, Full, Mini, Money, PlayerInfo, Hide, Gacha, Garakuta }

    public void SetType(FrameOption option) { }
}
