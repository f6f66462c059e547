namespace Quorlane.Client.Hub;

/// <summary>An entry in the list of towers, with the player's highest score in the tower.</summary>
public sealed class MapBabelAreaItem : Component
{
    public MapEventAreaItem Banner { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Image TzIcon { get; set; } = null!;
    public Label HighscoreText { get; set; } = null!;

    /// <summary>How often the player can still enter the tower today.</summary>
    public Label RestoreTimeText { get; set; } = null!;

    public void Redraw(world.area.DataInfo area)
    {
        Banner.Redraw(area, showsEnd: true, () => GroundMain.SetFrame($"menu/MapDungeonList?Area={area.Index}", new() { NoFade = true }));
        NameText.Text = area.Name;
        // Sort[1] is the number of a dungeon in its area. The last dungeon is the tower, and the others only lead to it.
        if (area.Dungeons.MaxBy(dungeon => dungeon.Sort[1]) is not { } tower) return;
        TzIcon.Sprite = IconManager.GetUiICon($"Ui_Icon_ItemAreaIcon_{tower.TerrainIndex}");
        HighscoreText.Text = $"{tower.TotalState.bookStateHighScore64bit:N0}";
        // In spite of its name, RestoreTimeText shows how often the player can still enter the tower today.
        RestoreTimeText.Text = GroundMapDungeonHeader.TellEntriesLeft(tower);
    }
}
