namespace Quorlane.Client.Hub;

/// <summary>How hard a dungeon is, by a word and its colour.</summary>
public sealed class DifficultyPlate : Component
{
    public Image Ground { get; set; } = null!;
    public Label Text { get; set; } = null!;

    /// <param name="isOneOfSeveral">Where there is only one difficulty, nobody need be told.</param>
    public void Show(dg.dungeon.DifficultyMode difficulty, bool isOneOfSeveral)
    {
        var look = GroundMapMain.GetDifficultyDisplayInfo(difficulty);
        Object.Active = isOneOfSeveral;
        Text.Text = Words.Of(look.MessageId);
        Ground.Color = look.FlareColor.WithAlpha(1);
    }
}
