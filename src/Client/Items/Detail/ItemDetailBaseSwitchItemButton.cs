namespace Quorlane.Client.Items;

/// <summary>Leads from an item to those before and after it in a list, and from its end to its beginning.</summary>
public sealed class ItemDetailBaseSwitchItemButton : Component
{
    Item item_ = new();
    IReadOnlyList<Item> itemList_ = [];
    Action<Item>? onSwitchItem_;

    public Label itemPosition_ { get; set; } = null!;

    int Place => itemList_.ToList().FindIndex(other => other.XId == item_.XId);

    /// <param name="onSwitchItem">Shows another item, and sets this up for it.</param>
    public void Setup(Item item, IReadOnlyList<Item>? itemList, Action<Item> onSwitchItem)
    {
        item_ = item;
        itemList_ = itemList ?? [];
        onSwitchItem_ = onSwitchItem;
        Object.Active = item.XId != 0 && itemList_.Count > 1 && Place >= 0;
        itemPosition_.Text = $"{Place + 1}/{itemList_.Count}";
    }

    public void OnClick(int step)
    {
        if (Place is >= 0 and var place) onSwitchItem_?.Invoke(itemList_[(place + step + itemList_.Count) % itemList_.Count]);
    }
}
