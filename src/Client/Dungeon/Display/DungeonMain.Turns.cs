using System.Numerics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

// Shows the order in which the party and its foes act.
public sealed partial class DungeonMain
{
    public DungeonTurnPanelWindow turnPanelWindow_ { get; set; } = null!;
    /// <summary>The template for the marks over models. Each mark shows whether the model acts now.</summary>
    public SceneObject turnMarker_ { get; set; } = null!;

    public void ShowTurnMarker(int turn_stat, Vector3 position, ModelBase target, int control_id) =>
        GetOrCreateGauge(turnMarker_, control_id).Get<DungeonTurnMarker>()!.SetMarker(turn_stat, target);

    public void HideTurnMarker() => RemoveGauges(turnMarker_);
}
