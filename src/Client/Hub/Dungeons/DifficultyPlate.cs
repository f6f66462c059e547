namespace Quorlane.Client.Hub;

/// <summary>A small plate that names a dungeon's difficulty on a coloured background.</summary>
public sealed class DifficultyPlate : Component
{
    public Image Ground { get; set; } = null!;
    public Label Text { get; set; } = null!;

    /// <param name="isOneOfSeveral">Whether the area has several difficulties. If it has only one, the plate is hidden.</param>
    public void Show(dg.dungeon.DifficultyMode difficulty, bool isOneOfSeveral)
    {
        var look = GroundMapMain.GetDifficultyDisplayInfo(difficulty);
        Object.Active = isOneOfSeveral;
        Text.Text = Words.Of(look.MessageId);
        Ground.Color = look.FlareColor.WithAlpha(1);
    }
}
