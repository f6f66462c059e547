using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>Who acts next.</summary>
[Pending]
public sealed class DungeonTurnPanelWindow : Component
{
    public void UpdateTurnPanel() { }
}
