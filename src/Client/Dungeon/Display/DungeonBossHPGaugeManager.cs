using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>What a boss's gauge has beside its life: marks where something happens, and how close it is to boiling over.</summary>
public sealed class DungeonBossHPGaugeManager : Component
{
    public SceneObject[] kusabiOverDrive { get; set; } = [];
    public SceneObject OdGaugeObj { get; set; } = null!;
    public Image overDriveGauge_ { get; set; } = null!;
    public Label OverDriveRestTurn { get; set; } = null!;

    /// <param name="pin">Points of life; 0 for no mark.</param>
    public void SetPins(int[] pin, int maxhp)
    {
        float width = Object.Rect!.Size.X;
        foreach (var (no, mark) in kusabiOverDrive.Index())
        {
            mark.Active = no < pin.Length && pin[no] > 0;
            if (mark.Active) mark.Position = new(((float)pin[no] / maxhp - 0.5f) * width, mark.Position.Y, 0);
        }
    }

    /// <param name="rest_turn">Until it calms down; 0 while it is still heating up.</param>
    public void SetAmountOverDrive(float amount, int rest_turn)
    {
        OdGaugeObj.Active = amount > 0;
        overDriveGauge_.Fill = amount;
        OverDriveRestTurn.Text = rest_turn > 0 ? $"{rest_turn}" : "";
    }
}
