using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

// This part of the class decides which items are listed, how each of them looks, and what a tap on it does.
public partial class GroundItemListManager : ScrollListBehaviour.IScrollListOwner
{
    /// <summary>The name by which the first lessons find this weapon in the list.</summary>
    const string LessonMarker = "Item_001_03_02";

    readonly Dictionary<uint, PartyStatus> wearers = [];
    /// <summary>The entries of the list. All consumables of the same kind share one entry. Every other item has its own.</summary>
    List<ScrollListItem> listItems = [];
    List<Item> itemList_ = [];

    /// <summary>Makes the list again, after the items, the tab or the order have changed.</summary>
    public void updateItemInfo()
    {
        List<Item> source = [.. ReadSource()];
        wearers.Clear();
        listItems = MakeCells(Sorting.SortAndFilterItem(source, itemSortOption));
        itemList_ = listItems.ConvertAll(ItemOf);
        List.SetItems(listItems);
        List.WhyEmpty = source.Exists(IsOnTab) ? Words.Of(SORT_DIALOG__TEXT_ALL_HIDDEN) : Words.Of(purpose.Nothing, ("level", CrystalLevel));
        sortHeader_.Redraw(itemSortOption);
        ShowNumber(source.Count);
        switch (viewMode)
        {
            case ViewMode.Sell or ViewMode.Disassemble:
                updateSellInfo();
                break;
            case ViewMode.Bag:
                ShowBag();
                break;
            case ViewMode.CraftLimitBreakCrystal:
                ShowLimitBreak();
                break;
            case ViewMode.Recipe:
                ChooseRecipe(recipeItem_);
                break;
        }
    }

    /// <summary>Called when the player taps an item. The action depends on the purpose of the list.</summary>
    public void OnItemButtonClick(SceneObject item_obj)
    {
        if (item_obj.Get<ItemThumbnail>()?.Item is not { } item) return;
        if (AbsenceOf(item) is { } where)
        {
            GroundDispatchUtil.TellAbsence(where, TEAM_EDIT__WARNING_MEMBER_BUSY);
            return;
        }
        switch (viewMode)
        {
            case ViewMode.Default:
                break;
            case ViewMode.Bag:
                Pack(item);
                break;
            case ViewMode.Sell or ViewMode.Disassemble:
                ChooseToPart(item, item_obj);
                break;
            case ViewMode.Equip:
                TryOn(item);
                break;
            case ViewMode.HomeItem:
                ChooseAtHome(item);
                break;
            case ViewMode.Recipe:
                ChooseRecipe(item);
                break;
            default:
                ChooseForCraft(item);
                break;
        }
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

    /// <summary>Updates all icons that are visible at the moment.</summary>
    void RedrawAllItems()
    {
        foreach (var place in List.Items)
            if (place.Obj != null) updateItemThumbnail(place.Obj, (ScrollListItem)place.Data!);
    }

    IEnumerable<Item> ReadSource() => viewMode switch
    {
        ViewMode.Default or ViewMode.Sell or ViewMode.Disassemble or ViewMode.Bag => Data.GetItemWarehouse(),
        ViewMode.Equip => ReadWearable(),
        ViewMode.HomeItem => ReadHomeItems(),
        ViewMode.Recipe => recipeIndexList.Select(recipe => Item.FromIndex(recipe.index)),
        _ => ReadCandidates(),
    };

    /// <summary>Returns the player's items with these ids. Ids of items that are not in the warehouse are skipped.</summary>
    static IEnumerable<Item> Owned(IEnumerable<uint> numbers)
    {
        var all = Data.GetItemWarehouse().ToLookup(item => item.XId);
        return numbers.Where(number => number != 0).SelectMany(number => all[number].Take(1));
    }

    List<ScrollListItem> MakeCells(List<Item> items)
    {
        List<ScrollListItem> cells = [];
        Dictionary<dg.item.Index, ScrollListItem> stacks = [];
        foreach (var item in items.Where(IsOnTab))
        {
            // A packed item leaves an empty place in the list. Otherwise the next item would move there, and the player could tap it by mistake.
            bool isStack = IsInStack(item), isPacked = viewMode == ViewMode.Bag && bag.ContainsItem(item.XId);
            if (isStack && stacks.TryGetValue(item.Id, out var stack))
            {
                if (!isPacked && stack.Sum++ == 0) stack.Obj = item.Copy();
                continue;
            }
            // Use a copy for a stack. It gets the number of items in the stack, which must not change the item in the warehouse.
            var cell = new ScrollListItem { Obj = isStack ? item.Copy() : item, Consume = isStack, Sum = isPacked ? 0 : 1 };
            cells.Add(cell);
            if (isStack) stacks.Add(item.Id, cell);
        }
        return cells;
    }

    bool IsOnTab(Item item) => viewMode is ViewMode.HomeItem or ViewMode.Recipe || viewMode == ViewMode.CraftOne && itemCraftFilter_ != 0 || filterMode switch
    {
        Equipment => !item.IsCrystal && !IsStackable(item),
        Consumables => IsStackable(item),
        _ => item.IsCrystal,
    };

    /// <summary>
    /// Returns whether the item shares one entry with others of its kind. While the player sells items, those that he cannot sell have their own
    /// entries.
    /// </summary>
    bool IsInStack(Item item) => IsStackable(item) && viewMode switch
    {
        ViewMode.HomeItem or ViewMode.Recipe or ViewMode.CraftOne => false,
        ViewMode.Sell or ViewMode.Disassemble => CanGo(item),
        _ => true,
    };

    void updateItemThumbnail(SceneObject icon, ScrollListItem cell)
    {
        var item = ItemOf(cell);
        var thumbnail = icon.Get<ItemThumbnail>()!;
        cell.selected_no = ChosenNumber(cell);
        if (cell.Consume)
        {
            item.Count = cell.Sum;
            item.Select = cell.selected_no;
        }
        icon.Name = $"ItemThumbnail:{(IsForTitles ? item.UniqueId : item.XId != 0 ? item.XId : (uint)item.Id)}";
        uint wearer = IsForTitles && item.UniqueId == defaultXtitleIndex ? (uint)Data.ReadTransferSuketto() : item.OwnerXid;
        thumbnail.Owner = wearer == 0 ? null : WearerOf(wearer);
        thumbnail.Active = thumbnail.Selected = cell.selected_no > 0;
        thumbnail.Reason = AbsenceOf(item) is { } where ? GroundDispatchUtil.SignOf(where) : null;
        thumbnail.Disable = cell.Sum == 0 || thumbnail.Reason != null || IsOutOfReach(item);
        thumbnail.ShowNumber = cell.Consume || viewMode == ViewMode.HomeItem && !IsForTitles;
        thumbnail.ShowOnName = isShowOnName;
        thumbnail.ShowLevel = viewMode != ViewMode.Recipe;
        thumbnail.ShowRarity = !IsForTitles;
        thumbnail.enableXTitleSetting_ = IsForTitles;
        // Show the names of titles, because all titles have the same icon.
        thumbnail.ShowName = IsForTitles;
        thumbnail.ShowDetailOnClick = viewMode == ViewMode.Default || viewMode == ViewMode.HomeItem && !IsForTitles && !IsUsedAtHome(item);
        thumbnail.ItemList = itemList_;
        thumbnail.Item = item;
        // Let the player tap the item even if he cannot choose it. The tap then tells him why, or opens its detail window.
        if (IsForParting || thumbnail.Reason != null || thumbnail.ShowDetailOnClick) icon.Get<AppButton>()!.Interactable = true;
    }

    bool IsOutOfReach(Item item) => viewMode switch
    {
        ViewMode.Sell or ViewMode.Disassemble => !CanGo(item),
        ViewMode.HomeItem => !IsForTitles && !item.IsWanted && !IsUsedAtHome(item),
        _ => false,
    };

    /// <summary>Returns where the character is who wears this item, if the item is needed here and the character is away. Otherwise returns null.</summary>
    PartyUnitPlayingStatus? AbsenceOf(Item item) => NeedsGearAtHome && item.OwnerXid != 0
        && WearerOf(item.OwnerXid).GetPlayingStatus() is not PartyUnitPlayingStatus.OnGround and var where ? where : null;

    bool NeedsGearAtHome => viewMode is ViewMode.Equip or ViewMode.CraftStrengthening or ViewMode.CraftAwake or ViewMode.CraftSKill or ViewMode.CraftLimitBreak;

    /// <summary>
    /// Returns the position of the item among the chosen ones, starting at 1. For a stack, returns how many of its items are chosen. Returns 0 if it
    /// is not chosen.
    /// </summary>
    int ChosenNumber(ScrollListItem cell) => viewMode switch
    {
        ViewMode.Sell or ViewMode.Disassemble => NumberInChosen(cell),
        ViewMode.Equip => ItemOf(cell).XId == equipItem_?.XId ? 1 : 0,
        ViewMode.HomeItem => IsForTitles && ItemOf(cell).UniqueId == equipItem_?.UniqueId ? 1 : 0,
        ViewMode.Recipe => ItemOf(cell).Id == recipeItem_?.Id ? 1 : 0,
        ViewMode.CraftLimitBreakCrystal => ItemOf(cell).XId == limitbreak_crystal_xid ? 1 : 0,
        ViewMode.CraftOne => craftItems_.FindIndex(item => item.XId == ItemOf(cell).XId) + 1,
        _ => 0,
    };

    PartyStatus WearerOf(uint number)
    {
        if (wearers.TryGetValue(number, out var known)) return known;
        var wearer = wearers[number] = new();
        wearer.readStatusByUniqueIdOfBase((int)number);
        return wearer;
    }

    /// <summary>Shows how full the warehouse is. Recipes and titles take no space there, so for them it shows how many are listed.</summary>
    void ShowNumber(int listed)
    {
        var room = Data.GetItemWarehouseUsefulSize();
        int stored = room.incount[0];
        textItemNumber.Object.Active = viewMode != ViewMode.HomeItem || IsForTitles;
        textItemNumber.Text = viewMode == ViewMode.Recipe ? Words.Of(CRAFT_SELECT_SYSTEM__TEXT_RECIPE_NUMBER, ("n0", listed))
            : IsForTitles ? $"{listed}" : stored > room.nowsize ? $"<color={UIUtility.PARAM_DOWN_COLOR_TAG}>{stored}</color>/{room.nowsize}" : $"{stored}/{room.nowsize}";
    }
}
