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
    /// <summary>The marker name of the first weapon. The tutorial uses it to find the weapon in the list.</summary>
    const string LessonMarker = "Item_001_03_02";

    readonly Dictionary<uint, PartyStatus> wearers = [];
    /// <summary>The entries of the list. All consumables of the same kind share one entry, and every other item has its own.</summary>
    List<ScrollListItem> entries = [];
    List<Item> itemList_ = [];

    /// <summary>Fills the list again after the items, the tab or the sort order have changed.</summary>
    public void updateItemInfo()
    {
        List<Item> allItems = [.. ReadItemsForPurpose()];
        wearers.Clear();
        entries = MakeEntries(Sorting.SortAndFilterItem(allItems, itemSortOption));
        itemList_ = entries.ConvertAll(ItemOf);
        List.SetItems(entries);
        // If the list is empty although there are items for the tab, the player's filters hide all of them.
        bool hasItemsForTab = allItems.Exists(IsOnTab);
        List.WhyEmpty = hasItemsForTab ? Words.Of(SORT_DIALOG__TEXT_ALL_HIDDEN) : Words.Of(purpose.EmptyText, ("level", CrystalLevel));
        sortHeader_.Redraw(itemSortOption);
        ShowNumber(allItems.Count);
        UpdateForPurpose();
    }

    /// <summary>Updates the parts of the screen that depend on the purpose of the list, such as the total price when selling.</summary>
    void UpdateForPurpose()
    {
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
                ChooseRecipe(chosenProduct);
                break;
        }
    }

    /// <summary>Called when the player taps an item. What happens depends on the purpose of the list.</summary>
    public void OnItemButtonClick(SceneObject item_obj)
    {
        if (item_obj.Get<ItemThumbnail>()?.Item is not { } item) return;
        if (WhereaboutsIfAway(item) is { } placeOfWearer)
        {
            GroundDispatchUtil.TellAbsence(placeOfWearer, TEAM_EDIT__WARNING_MEMBER_BUSY);
            return;
        }
        switch (viewMode)
        {
            // Do nothing here, because a tap on the icon already opens the details of the item.
            case ViewMode.Default:
                break;
            case ViewMode.Bag:
                ChangeBag(item);
                break;
            case ViewMode.Sell or ViewMode.Disassemble:
                ChooseToSell(item, item_obj);
                break;
            case ViewMode.Equip:
                ChooseToWear(item);
                break;
            case ViewMode.HomeItem:
                UseHomeItem(item);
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
        bool isFirstWeapon = (int)ItemOf(cell).Id == Const.ItemIndex.QUELLAN_ARMS_01_00;
        // Name the icon, so that the tutorial can point at it. The first weapon has a fixed name.
        icon.GetOrAdd<GuideMaskMarker>().MarkerName = isFirstWeapon ? LessonMarker : $"Item:{item.Index}";
        return icon;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => itemBase.Release(item.Obj!);

    static Item ItemOf(ScrollListItem entry) => (Item)entry.Obj!;
    static bool IsStackable(Item item) => item is { IsConsumable: true, IsWanted: false, IsCrystal: false };

    /// <summary>Updates all icons that are visible at the moment.</summary>
    void RedrawAllItems()
    {
        foreach (var place in List.Items)
            if (place.Obj != null) updateItemThumbnail(place.Obj, (ScrollListItem)place.Data!);
    }

    IEnumerable<Item> ReadItemsForPurpose() => viewMode switch
    {
        ViewMode.Default or ViewMode.Sell or ViewMode.Disassemble or ViewMode.Bag => Data.GetItemWarehouse(),
        ViewMode.Equip => ReadWearable(),
        ViewMode.HomeItem => ReadHomeItems(),
        ViewMode.Recipe => knownRecipes.Select(recipe => Item.FromIndex(recipe.index)),
        _ => ReadCandidates(),
    };

    /// <summary>Returns the player's items with these ids. Ids of items that are not in the warehouse are skipped.</summary>
    static IEnumerable<Item> FindInWarehouse(IEnumerable<uint> ids)
    {
        var itemsById = Data.GetItemWarehouse().ToLookup(item => item.XId);
        return ids.Where(id => id != 0).SelectMany(id => itemsById[id].Take(1));
    }

    /// <summary>Returns the list entries for the given items. Leaves out items that do not belong to the open tab.</summary>
    List<ScrollListItem> MakeEntries(List<Item> items)
    {
        List<ScrollListItem> result = [];
        Dictionary<dg.item.Index, ScrollListItem> stacks = [];
        foreach (var item in items.Where(IsOnTab))
        {
            bool isStack = IsInStack(item);
            bool isPacked = viewMode == ViewMode.Bag && bag.ContainsItem(item.XId);
            if (isStack && stacks.TryGetValue(item.Id, out var stack))
            {
                if (!isPacked) AddToStack(stack, item);
                continue;
            }
            // Use a copy for a stack, because the Count of the item in the warehouse must not change.
            var shownItem = isStack ? item.Copy() : item;
            // List a packed item with the number 0. If it vanished, the next item would move up, and the player could tap it by mistake.
            var entry = new ScrollListItem { Obj = shownItem, IsStack = isStack, Sum = isPacked ? 0 : 1 };
            result.Add(entry);
            if (isStack) stacks.Add(item.Id, entry);
        }
        return result;
    }

    /// <summary>Counts one more item in a stack. The entry represents the first item that is not in the bag yet, so it may change to this item.</summary>
    static void AddToStack(ScrollListItem stack, Item item)
    {
        bool isFirstUnpacked = stack.Sum == 0;
        if (isFirstUnpacked) stack.Obj = item.Copy();
        stack.Sum++;
    }

    /// <summary>Returns whether the item belongs to the open tab. Always true if the purpose of the list has no tabs.</summary>
    bool IsOnTab(Item item)
    {
        if (viewMode is ViewMode.HomeItem or ViewMode.Recipe) return true;
        bool listsOnlyOneItem = viewMode == ViewMode.CraftOne && onlyItem != 0;
        if (listsOnlyOneItem) return true;
        return openTab switch
        {
            EquipmentTab => !item.IsCrystal && !IsStackable(item),
            ConsumablesTab => IsStackable(item),
            _ => item.IsCrystal,
        };
    }

    /// <summary>Returns whether the item shares one entry with others of its kind.</summary>
    bool IsInStack(Item item) => IsStackable(item) && viewMode switch
    {
        ViewMode.HomeItem or ViewMode.Recipe or ViewMode.CraftOne => false,
        ViewMode.Sell or ViewMode.Disassemble => CanBeSold(item),
        _ => true,
    };

    /// <summary>Updates the icon of a list entry.</summary>
    void updateItemThumbnail(SceneObject icon, ScrollListItem entry)
    {
        var item = ItemOf(entry);
        var thumbnail = icon.Get<ItemThumbnail>()!;
        icon.Name = $"ItemThumbnail:{IdInIconName(item)}";
        UpdateSelection(entry, item);
        uint characterId = IdOfShownCharacter(item);
        thumbnail.Owner = characterId == 0 ? null : FindWearer(characterId);
        bool isChosen = entry.SelectionNumber > 0;
        // "Selected" colours the middle of the icon, and "Active" its frame.
        thumbnail.Selected = isChosen;
        thumbnail.Active = isChosen;
        var placeOfAbsentWearer = WhereaboutsIfAway(item);
        bool isWearerAway = placeOfAbsentWearer != null;
        string? whyDisabled = isWearerAway ? GroundDispatchUtil.CoverTextOf(placeOfAbsentWearer!.Value) : null;
        thumbnail.Reason = whyDisabled;
        // Sum is the number of items in this entry that the player has not packed into his bag.
        bool areAllPacked = entry.Sum == 0;
        thumbnail.Disable = areAllPacked || isWearerAway || CannotBeChosen(item);
        SetThumbnailOptions(thumbnail, item, entry);
        thumbnail.Item = item;
        // Let the player tap the item even if he cannot choose it. The tap then tells him why, or opens its detail window.
        bool answersTap = IsSellingList || isWearerAway || thumbnail.ShowDetailOnClick;
        if (answersTap) icon.Get<AppButton>()!.Interactable = true;
    }

    void UpdateSelection(ScrollListItem entry, Item item)
    {
        entry.SelectionNumber = SelectionNumberOf(entry);
        if (!entry.IsStack) return;
        item.Count = entry.Sum;
        item.Select = entry.SelectionNumber;
    }

    /// <summary>Sets which texts and marks the icon shows.</summary>
    void SetThumbnailOptions(ItemThumbnail thumbnail, Item item, ScrollListItem entry)
    {
        bool isHomeItem = viewMode == ViewMode.HomeItem && !IsForTitles;
        thumbnail.ShowNumber = entry.IsStack || isHomeItem;
        // Write a short name over the icon if the player has switched this on.
        thumbnail.ShowOnName = isShowOnName;
        thumbnail.ShowLevel = viewMode != ViewMode.Recipe;
        // A list of the player's titles ("XTitle") needs their full names, because all titles have the same icon.
        thumbnail.ShowName = IsForTitles;
        thumbnail.ShowRarity = !IsForTitles;
        thumbnail.enableXTitleSetting_ = IsForTitles;
        bool cannotBeUsed = isHomeItem && !IsUsedAtHome(item);
        // Let a tap open the details of the item, unless it uses or chooses the item.
        thumbnail.ShowDetailOnClick = viewMode == ViewMode.Default || cannotBeUsed;
        thumbnail.ItemList = itemList_;
    }

    /// <summary>Returns the number that ends the name of the icon's object: the item's id or, if the player does not own it, its kind.</summary>
    uint IdInIconName(Item item)
    {
        if (IsForTitles) return item.UniqueId;
        return item.XId != 0 ? item.XId : (uint)item.Id;
    }

    /// <summary>Returns the id of the character whose face is drawn on the icon, usually the wearer of the item; 0 for none.</summary>
    uint IdOfShownCharacter(Item item)
    {
        bool isPresentTitle = IsForTitles && item.UniqueId == presentTitle;
        return isPresentTitle ? (uint)Data.ReadTransferSuketto() : item.OwnerXid;
    }

    bool CannotBeChosen(Item item) => viewMode switch
    {
        ViewMode.Sell or ViewMode.Disassemble => !CanBeSold(item),
        ViewMode.HomeItem => !IsForTitles && !item.IsWanted && !IsUsedAtHome(item),
        _ => false,
    };

    /// <summary>Returns where the item's wearer is if the item cannot be chosen because he is away; otherwise null.</summary>
    PartyUnitPlayingStatus? WhereaboutsIfAway(Item item)
    {
        bool isWorn = item.OwnerXid != 0;
        if (!NeedsGearAtHome || !isWorn) return null;
        var whereabouts = FindWearer(item.OwnerXid).GetPlayingStatus();
        return whereabouts == PartyUnitPlayingStatus.OnGround ? null : whereabouts;
    }

    bool NeedsGearAtHome => viewMode is ViewMode.Equip or ViewMode.CraftStrengthening or ViewMode.CraftAwake or ViewMode.CraftSKill or ViewMode.CraftLimitBreak;

    /// <summary>Returns the position of the item among the chosen ones, from 1; for a stack, the number of its chosen items.</summary>
    int SelectionNumberOf(ScrollListItem entry) => viewMode switch
    {
        ViewMode.Sell or ViewMode.Disassemble => SaleNumberOf(entry),
        ViewMode.Equip => ItemOf(entry).XId == chosenItem?.XId ? 1 : 0,
        ViewMode.HomeItem => IsForTitles && ItemOf(entry).UniqueId == chosenItem?.UniqueId ? 1 : 0,
        ViewMode.Recipe => ItemOf(entry).Id == chosenProduct?.Id ? 1 : 0,
        ViewMode.CraftLimitBreakCrystal => ItemOf(entry).XId == crystalId ? 1 : 0,
        ViewMode.CraftOne => craftItems_.FindIndex(item => item.XId == ItemOf(entry).XId) + 1,
        _ => 0,
    };

    PartyStatus FindWearer(uint id)
    {
        if (wearers.TryGetValue(id, out var known)) return known;
        var wearer = new PartyStatus();
        wearers[id] = wearer;
        wearer.readStatusByUniqueIdOfBase((int)id);
        return wearer;
    }

    /// <summary>Shows how full the warehouse is or, in a list of recipes or titles, how many there are.</summary>
    void ShowNumber(int listedCount)
    {
        textItemNumber.Object.Active = viewMode != ViewMode.HomeItem || IsForTitles;
        if (viewMode == ViewMode.Recipe) textItemNumber.Text = Words.Of(CRAFT_SELECT_SYSTEM__TEXT_RECIPE_NUMBER, ("n0", listedCount));
        else if (IsForTitles) textItemNumber.Text = $"{listedCount}";
        else textItemNumber.Text = WarehouseText();
    }

    static string WarehouseText()
    {
        var size = Data.GetItemWarehouseUsefulSize();
        int stored = size.incount[0];
        bool isTooFull = stored > size.nowsize;
        string count = isTooFull ? $"<color={UIUtility.PARAM_DOWN_COLOR_TAG}>{stored}</color>" : $"{stored}";
        return $"{count}/{size.nowsize}";
    }
}
