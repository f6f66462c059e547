/*
 * Turns dungeons into pooled rows and reports a chosen one, with its area, through OnClick.
 * SetItems hands the dungeons to the scroll list, which calls CreateItem and DeleteItem for the
 * rows.
 */
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>Lists the dungeons of an area for errands. Those that the player has not cleared are blocked.</summary>
public sealed class GroundDispatchDungeonList : Component, ScrollListBehaviour.IScrollListOwner
{
    world.area.DataInfo area_ = new();

    public PoolBehaviour Pool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;
    [NotAuthored] public Action<world.area.Index, dg.dungeon.Index>? OnClick { get; set; }

    public SceneObject Content => ScrollList.ScrollView.Content;

    public void SetItems(world.area.DataInfo area, IEnumerable<dg.dungeon.DataInfo> dungeons)
    {
        // Must be set before the items, because CreateItem reads the area for each row.
        area_ = area;
        ScrollList.SetItems(dungeons);
    }

    public void ScrollTop() => ScrollList.ScrollView.NormalizedPosition = new(0, 1);

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = Pool.Create(Content, active: true);
        var dungeon = (dg.dungeon.DataInfo)item.Data!;
        var content = row.Get<GroundDispatchDungeonListContent>()!;
        // Set before Show, which checks whether OnChoose is null to decide if a tap on a reward
        // opens its details. OnClick itself is read at the time of the tap, so it may be replaced
        // while rows exist.
        content.OnChoose = () => OnClick?.Invoke(area_.AreaIndex, dungeon.DungeonIndex);
        content.Show(area_, dungeon);
        content.Block.Active = !dungeon.IsCleared();
        row.Name = $"dungeon:{dungeon.Index}";
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => Pool.Release(item.Obj!);
}
