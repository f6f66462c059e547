namespace Quorlane.Client.Dungeon;

// Who acts in which order.
public sealed partial class DungeonMain
{
    public DungeonTurnPanelWindow turnPanelWindow_ { get; set; } = null!;

    public void HideTurnMarker() { }
}
