namespace Quorlane.Client.Items;

/// <summary>The buttons that lead to the next or the previous item of a list. After the last item comes the first one.</summary>
public sealed class ItemDetailBaseSwitchItemButton : Component
{
    Item item_ = new();
    IReadOnlyList<Item> itemList_ = [];
    Action<Item>? onSwitchItem_;

    public Label itemPosition_ { get; set; } = null!;

    /// <summary>The index of the shown item in the list; -1 if it is not in the list.</summary>
    int CurrentIndex => itemList_.ToList().FindIndex(other => other.XId == item_.XId);

    /// <param name="onSwitchItem">Called with the next or previous item when the player taps a button. Must show this item.</param>
    public void Setup(Item item, IReadOnlyList<Item>? itemList, Action<Item> onSwitchItem)
    {
        item_ = item;
        itemList_ = itemList ?? [];
        onSwitchItem_ = onSwitchItem;
        Object.Active = item.XId != 0 && itemList_.Count > 1 && CurrentIndex >= 0;
        itemPosition_.Text = $"{CurrentIndex + 1}/{itemList_.Count}";
    }

    public void OnClick(int step)
    {
        int current = CurrentIndex;
        if (current < 0) return;
        int next = (current + step + itemList_.Count) % itemList_.Count;
        onSwitchItem_?.Invoke(itemList_[next]);
    }
}
