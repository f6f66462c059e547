namespace Quorlane.Client.Hub;

/// <summary>The map of the world: a button for each area, over its sign.</summary>
[Pending]
public sealed partial class GroundMapMain : FrameBase
{
}
