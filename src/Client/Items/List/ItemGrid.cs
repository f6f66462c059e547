using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>A grid of items, which can be scrolled. A long tap on an item opens its detail window.</summary>
public sealed class ItemGrid : Component, ScrollListBehaviour.IScrollListOwner
{
    public ScrollListBehaviour List { get; set; } = null!;
    public PoolBehaviour Pool { get; set; } = null!;

    public void Show(IEnumerable<Item> items) => List.SetItems(items);

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem place)
    {
        var icon = Pool.Create(parent: null, active: false);
        var item = (Item)place.Data!;
        icon.Name = $"ItemThumbnail:{item.XId}";
        var thumbnail = icon.Get<ItemThumbnail>()!;
        thumbnail.ShowNumber = !item.IsEquipmentItem;
        thumbnail.Item = item;
        return icon;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem place) => Pool.Release(place.Obj!);
}
