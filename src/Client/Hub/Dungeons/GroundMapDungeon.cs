namespace Quorlane.Client.Hub;

/// <summary>The last screen before a run: who goes, with what, and whom to take along.</summary>
[Pending]
public sealed partial class GroundMapDungeon : FrameBase
{
}
