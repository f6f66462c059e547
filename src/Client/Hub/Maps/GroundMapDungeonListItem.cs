using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Hub;

/// <summary>What there is to know of a dungeon. The list of dungeons, with stars and rewards, is still to come.</summary>
[Pending]
public sealed class GroundMapDungeonListItem : Modal
{
    public Label AreaName { get; set; } = null!;
    public Label DungeonName { get; set; } = null!;
    public Label Difficulty { get; set; } = null!;
    public Label Level { get; set; } = null!;
    public Label Floor { get; set; } = null!;
    public Image Terrain { get; set; } = null!;

    /// <param name="floor">Where the party is.</param>
    public static Promise<ScreenLocker.ModalInfo> Open(dg.dungeon.DataInfo dungeon, int floor) =>
        Open<GroundMapDungeonListItem>("menu/DungeonListItem", item => item.Show(dungeon, floor));

    void Show(dg.dungeon.DataInfo dungeon, int floor)
    {
        AreaName.Text = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId).Name;
        DungeonName.Text = dungeon.Name;
        Difficulty.Text = dg.dungeon.DataInfo.DifficultyNames[dungeon.DifficultyMode];
        Level.Text = $"Lv.{dungeon.RightLevel}";
        Floor.Text = Words.Of(DUNGEON_INFO__FLOOR, ("now", floor), ("all", Math.Max(dungeon.MaxFloor, dungeon.LastFloor)));
        Terrain.Sprite = IconManager.GetUiICon($"Ui_Icon_ItemAreaIcon_{(dg.terrain.Index)dungeon.Terrain}");
    }
}
