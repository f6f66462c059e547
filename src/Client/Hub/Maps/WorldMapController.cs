namespace Quorlane.Client.Hub;

/// <summary>The world map, as long as one of its screens is open.</summary>
[Pending]
public sealed class WorldMapController : HubStage<WorldMapController>
{
    public enum ViewMode { NORMAL, EVENT, RESCUE }

    public override bool Ready => true;

    /// <summary>Some screen has told the map what to show.</summary>
    [Engine.NotAuthored] public bool Initialized { get; set; }

    /// <summary>Shows an area at a difficulty from 0 to 2.</summary>
    public void SetViewModeByArea(ViewMode mode, world.area.DataInfo area, int difficulty) { }
}
