using Quorlane.Client.Characters;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;

namespace Quorlane.Client.Items;

// What is listed, and how each thing looks.
public sealed partial class GroundItemListManager : ScrollListBehaviour.IScrollListOwner
{
    /// <summary>The first lessons point at this weapon.</summary>
    const string LessonMarker = "Item_001_03_02";

    readonly Dictionary<uint, PartyStatus> wearers = [];
    /// <summary>One for each thing, and one for all consumables of a kind.</summary>
    List<ScrollListItem> listItems = [];
    List<Item> itemList_ = [];

    /// <summary>Makes the list anew, after things, tab or order have changed.</summary>
    public void updateItemInfo()
    {
        List<Item> source = [.. ReadSource()];
        wearers.Clear();
        listItems = MakeCells(Sorting.SortAndFilterItem(source, itemSortOption));
        itemList_ = listItems.ConvertAll(ItemOf);
        List.SetItems(listItems);
        sortHeader_.Redraw(itemSortOption);
        int room = Data.GetItemWarehouseUsefulSize().nowsize;
        textItemNumber.Text = source.Count > room ? $"<color=#ff0994>{source.Count}</color>/{room}" : $"{source.Count}/{room}";
    }

    /// <summary>Shows all that is in sight as it is now.</summary>
    void RedrawAllItems()
    {
        foreach (var place in List.Items)
            if (place.Obj != null) updateItemThumbnail(place.Obj, (ScrollListItem)place.Data!);
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var icon = itemBase.Create(null, false);
        var cell = (ScrollListItem)item.Data!;
        updateItemThumbnail(icon, cell);
        icon.GetOrAdd<GuideMaskMarker>().MarkerName = (int)ItemOf(cell).Id == Const.ItemIndex.QUELLAN_ARMS_01_00 ? LessonMarker : $"Item:{item.Index}";
        return icon;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => itemBase.Release(item.Obj!);

    static Item ItemOf(ScrollListItem cell) => (Item)cell.Obj!;
    static bool IsStackable(Item item) => item is { IsConsumable: true, IsWanted: false, IsCrystal: false };

    IEnumerable<Item> ReadSource() => viewMode switch
    {
        ViewMode.Equip => ReadWearable(),
        _ => Data.GetItemWarehouse(),
    };

    /// <summary>The player's things of these numbers. What is not in the warehouse is left out.</summary>
    static IEnumerable<Item> Owned(IEnumerable<uint> numbers)
    {
        var all = Data.GetItemWarehouse().ToLookup(item => item.XId);
        return numbers.Where(number => number != 0).SelectMany(number => all[number].Take(1));
    }

    static bool IsOnTab(Item item) => filterMode switch
    {
        Equipment => !item.IsCrystal && !IsStackable(item),
        Consumables => IsStackable(item),
        _ => item.IsCrystal,
    };

    List<ScrollListItem> MakeCells(List<Item> items)
    {
        List<ScrollListItem> cells = [];
        Dictionary<dg.item.Index, ScrollListItem> stacks = [];
        foreach (var item in items)
        {
            if (!IsOnTab(item)) continue;
            bool isStack = IsStackable(item);
            if (isStack && stacks.TryGetValue(item.Id, out var stack))
            {
                stack.Sum++;
                continue;
            }
            // How many lie in a stack here must not change what the warehouse knows.
            var cell = new ScrollListItem { Obj = isStack ? item.Copy() : item, Consume = isStack };
            cells.Add(cell);
            if (isStack) stacks.Add(item.Id, cell);
        }
        return cells;
    }

    void updateItemThumbnail(SceneObject icon, ScrollListItem cell)
    {
        var (item, thumbnail) = (ItemOf(cell), icon.Get<ItemThumbnail>()!);
        cell.selected_no = ChosenNumber(cell);
        if (cell.Consume) (item.Count, item.Select) = (cell.Sum, cell.selected_no);
        icon.Name = $"ItemThumbnail:{item.XId}";
        thumbnail.Owner = item.OwnerXid == 0 ? null : WearerOf(item.OwnerXid);
        thumbnail.Active = thumbnail.Selected = cell.selected_no > 0;
        (thumbnail.ShowNumber, thumbnail.ShowOnName) = (cell.Consume, isShowOnName);
        thumbnail.ShowDetailOnClick = viewMode == ViewMode.Default;
        (thumbnail.ItemList, thumbnail.Item) = (itemList_, item);
    }

    /// <summary>How manieth of what is chosen it is, or how many of its stack are; 0 for none.</summary>
    int ChosenNumber(ScrollListItem cell) => viewMode switch
    {
        ViewMode.Equip => ItemOf(cell).XId == equipItem_?.XId ? 1 : 0,
        _ => 0,
    };

    PartyStatus WearerOf(uint number)
    {
        if (wearers.TryGetValue(number, out var known)) return known;
        var wearer = wearers[number] = new();
        wearer.readStatusByUniqueIdOfBase((int)number);
        return wearer;
    }
}
