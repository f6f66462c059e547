namespace Quorlane.Client.Hub;

/// <summary>The world map, as long as one of its screens is open.</summary>
[Pending]
public sealed class WorldMapController : HubStage<WorldMapController>
{
    public override bool Ready => true;
}
