using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The bag during a run, with a row for each slot. The same list opens when the player has to choose an item.</summary>
public sealed partial class DungeonItemList2Manager : Component, ScrollListBehaviour.IScrollListOwner
{
    public enum FilterMode { All, Potion, Wand, Other, Shop }

    /// <summary>What the player has to choose: nothing, an item, a member who gets it, an item to improve, or what to merge into it.</summary>
    public enum DoreDare { None, Doreo, Dareni, Base, Sozai }

    sealed record Slot(Item Item, int Number);

    /// <summary>Tells the game core that the player only looks at an item, and does nothing with it yet.</summary>
    const uint OnlyLooking = 0;
    const int NoRow = -1;

    static readonly MESSAGE_MD_DUNGEON[] filterNames =
        [ITEM_CATEGORY_ALL, ITEM_CATEGORY_POTION, ITEM_CATEGORY_WAND, ITEM_CATEGORY_ETC, ITEM_CATEGORY_SHOP];

    List<Slot> slots = [];
    FilterMode filter, lastUsableFilter = FilterMode.Other;
    /// <summary>The filter to set again after the player has chosen an item; null if there is none.</summary>
    FilterMode? savedFilter;
    int selectedRow = NoRow;
    /// <summary>The item that was last selected in the bag. Does not change while the player has to choose an item.</summary>
    uint lastSelectedInBag;

    public ScrollListBehaviour List { get; set; } = null!;
    public PoolBehaviour Rows { get; set; } = null!;
    public DungeonItemExplain Explain { get; set; } = null!;
    public DungeonItemSynthesis Synthesis { get; set; } = null!;
    public DungeonItemCommands Commands { get; set; } = null!;
    public DungeonPanel Panel { get; set; } = null!;
    /// <summary>The text that says what the player has to choose, or that this is the bag.</summary>
    public Label InfoText { get; set; } = null!;
    public AppButton FilterButton { get; set; } = null!;
    public SceneObject SortButton { get; set; } = null!;
    public Label FilterName { get; set; } = null!;
    public Label Number { get; set; } = null!;
    public Label Money { get; set; } = null!;
    /// <summary>One dot for each filter except <see cref="FilterMode.All"/>.</summary>
    public SceneObject[] Dots { get; set; } = [];
    public SceneObject EmptyText { get; set; } = null!;

    /// <summary>Whether the names of the items are shown beside their icons.</summary>
    public bool isShowOnName { get; set; }

    [NotAuthored] public DoreDare Mode { get; private set; }

    /// <summary>The kind of the item that a lesson has just mentioned, or a part of its name; empty if there is none.</summary>
    [NotAuthored] public string LessonItem { get; set; } = "";

    /// <summary>Whether the player has just ended or cancelled a choice, and the panel for this choice is still closing.</summary>
    public bool IsClosingAfterChoice => !IsBag && Panel.IsMoving;

    /// <summary>Whether the player only looks into the bag, and does not have to choose anything.</summary>
    bool IsBag => Mode == DoreDare.None;
    /// <summary>Whether the player chooses the items that are merged into another one.</summary>
    bool IsChoosingMaterials => Mode == DoreDare.Sozai;
    /// <summary>Whether the player chooses a member who gets an item.</summary>
    bool IsChoosingMember => Mode == DoreDare.Dareni;
    bool IsChoosingItem => Mode is DoreDare.Doreo or DoreDare.Base or DoreDare.Sozai;
    /// <summary>The items from which the player has to choose, as the game core has sent them.</summary>
    static KorvoDoreoMenuParameter ItemsToChooseFrom => GameData.Instance.doreoData_;
    static DungeonMain Screen => GameData.Instance.dungeon!;

    /// <summary>The selected item; null if there is none, or if the selected slot is empty.</summary>
    Item? Selected
    {
        get
        {
            if (selectedRow < 0 || selectedRow >= slots.Count) return null;
            var item = slots[selectedRow].Item;
            return item.XId == 0 ? null : item;
        }
    }

    /// <param name="keepsSelection">Whether the item that was last selected in the bag is selected again.</param>
    /// <returns>The number of rows in the list.</returns>
    public int OpenMenu(DoreDare mode, bool keepsSelection)
    {
        // The mode says what the player has to choose: an item, a member, or nothing.
        Mode = mode;
        InfoText.Text = Words.Of(TitleFor(mode));
        SortButton.Active = IsBag;
        FilterButton.Interactable = !IsChoosingMaterials && !IsChoosingMember;
        if (IsChoosingMaterials) Synthesis.Open(ItemsToChooseFrom);
        else Synthesis.Close();
        ChooseFilter(keepsSelection);
        FillList();
        SelectOnOpening(keepsSelection);
        return slots.Count;
    }

    static MESSAGE_MD_DUNGEON TitleFor(DoreDare mode) => mode switch
    {
        DoreDare.Doreo => ITEM_MESSAGE_INFO_DOREO,
        DoreDare.Dareni => ITEM_MESSAGE_INFO_DARENI,
        DoreDare.Base => ITEM_MESSAGE_INFO_BASE,
        DoreDare.Sozai => ITEM_MESSAGE_INFO_SOZAI,
        _ => ITEM_MESSAGE_INFO_BAG,
    };

    /// <summary>Selects the row with which the list opens.</summary>
    void SelectOnOpening(bool keepsSelection)
    {
        if (IsChoosingMaterials)
        {
            Select(NoRow);
            return;
        }
        if (TrySelectItemOfLesson()) return;
        // Select the same item as before, if it is still in the list.
        bool isSelectedAgain = keepsSelection && TrySelectItem(lastSelectedInBag);
        // Scroll to this item. Sorting may have moved it, and the list forgets its scroll position when it closes.
        if (isSelectedAgain) List.Reveal(selectedRow);
        // If no item is selected again, select the last row. It is at the bottom of the list, near the player's thumb.
        else SelectLastItem();
    }

    public void OnFilterButton()
    {
        SoundSystem.Instance.PlaySe("SE_SYS_CURSOR");
        filter = filter < lastUsableFilter ? filter + 1 : FilterMode.All;
        FillList();
        SelectLastItem();
    }

    public void OnClickNameButton()
    {
        isShowOnName = !isShowOnName;
        List.RedrawAll();
    }

    /// <param name="row">The row that was tapped. Its name contains the id of the item.</param>
    public void OnItemThumbnailClick(SceneObject row)
    {
        int xid = UIUtility.GetId(row);
        if (xid <= 0) return;
        int tapped = slots.FindIndex(slot => slot.Item.XId == xid);
        if (tapped < 0) return;
        // If a tutorial lesson is running, tell it that the player has pressed something.
        Screen.maskManager_?.Check();
        SoundSystem.Instance.PlaySe("SE_SYS_DUN_TAP");
        if (IsChoosingMaterials) Synthesis.Toggle(slots[tapped].Item);
        Select(tapped);
    }

    /// <summary>Called when the player presses the button for sorting. The game core sorts the items and sends them again.</summary>
    public void OnClickSortBagButton()
    {
        Panel.AwaitContent();
        Screen.SortItemBag();
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = Rows.Create(null, false);
        DrawRow(item.Index, row);
        return row;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => Rows.Release(item.Obj!);

    /// <summary>Chooses the filter with which the list opens.</summary>
    void ChooseFilter(bool keepsSelection)
    {
        bool hasGoods = HasGoods(GameData.Instance.itemData_);
        // The last filter shows only the unpaid goods of a shop. Leave it out if the party has none.
        lastUsableFilter = hasGoods ? FilterMode.Shop : FilterMode.Other;
        bool hasLessonMentionedItem = LessonItem != "";
        if (hasLessonMentionedItem)
        {
            // Show all items, so that the player finds the one from the lesson.
            filter = FilterMode.All;
            savedFilter = null;
        }
        else if (IsChoosingItem)
        {
            // Show all items while the player has to choose one, and remember his filter for afterwards.
            if (filter != FilterMode.All) savedFilter ??= filter;
            filter = FilterMode.All;
        }
        else
        {
            // A bag that was already open keeps its selection. If the selection is not kept, the bag has just been opened.
            bool hasJustOpenedBag = IsBag && !keepsSelection;
            RestoreFilter(hasGoods, hasJustOpenedBag);
        }
    }

    /// <summary>Restores the filter from before the player had to choose an item. If the party has unpaid goods, a newly opened bag shows only those.</summary>
    void RestoreFilter(bool hasGoods, bool hasJustOpenedBag)
    {
        filter = savedFilter ?? filter;
        savedFilter = null;
        if (!hasGoods && filter == FilterMode.Shop) filter = FilterMode.All;
        else if (hasGoods && hasJustOpenedBag) filter = FilterMode.Shop;
    }

    /// <summary>Returns whether the party carries unpaid goods of a shop, or stands on some.</summary>
    static bool HasGoods(KorvoItemMenuParameter bag)
    {
        if (bag.footItemPrice > 0) return true;
        for (int slot = 0; slot < bag.itemXID.Length; slot++)
            if (bag.itemPrice[slot] > 0 && bag.itemXID[slot] > 0) return true;
        return false;
    }

    void FillList()
    {
        var data = GameData.Instance;
        // Usually show the bag. Its record (itemData_) has another type than ItemsToChooseFrom, so convert the record.
        var bag = IsChoosingItem ? ItemsToChooseFrom : data.itemData_.CopyTo(new KorvoDoreoMenuParameter());
        var items = BagItems.ItemsOf(bag).ToList();
        int bagSize = bag.BagUsefulSize;
        // Empty slots come first, so that the items are at the bottom, near the player's thumb.
        slots = [.. EmptySlots(items.Count, bagSize), .. FilledSlots(items)];
        bool hasFilter = filter != FilterMode.All;
        // With a filter, the list has no empty slots. So the number of slots is the number of items that pass the filter.
        Number.Text = hasFilter ? $"{slots.Count}" : $"{items.Count}/{bagSize}";
        AddUnderfoot(bag);
        Money.Text = Words.Of(ITEM_PRICE, ("n", data.viewData_.vellin));
        EmptyText.Active = slots.Count == 0;
        ShowFilter();
        List.SetItems(slots);
        List.Update();
    }

    /// <summary>Returns a slot for each item that the list shows. Its number is the item's position in the whole bag, counted from the last item.</summary>
    IEnumerable<Slot> FilledSlots(List<Item> items) =>
        items.Select((item, index) => new Slot(item, items.Count - index)).Where(slot => Shows(slot.Item));

    /// <summary>Returns the empty slots to show. There are none while the player has to choose something, while a filter is set, or if the whole bag is empty.</summary>
    IEnumerable<Slot> EmptySlots(int itemCount, int bagSize)
    {
        bool showsEmptySlots = IsBag && filter == FilterMode.All && itemCount > 0;
        int emptyCount = showsEmptySlots ? bagSize - itemCount : 0;
        return Enumerable.Range(0, emptyCount).Select(index => new Slot(new(), bagSize - index));
    }

    /// <summary>Adds the item underfoot as the last row, with the number 0.</summary>
    void AddUnderfoot(KorvoDoreoMenuParameter bag)
    {
        if (BagItems.UnderfootOf(bag) is not { } underfoot) return;
        bool isShown = !IsChoosingMember || Shows(underfoot);
        if (isShown) slots.Add(new(underfoot, Number: 0));
    }

    void ShowFilter()
    {
        FilterName.Text = Words.Of(filterNames[(int)filter]);
        foreach (var (index, dot) in Dots.Index())
        {
            // There is no dot for the first filter, which shows all items.
            var filterOfDot = (FilterMode)(index + 1);
            dot.Active = filterOfDot <= lastUsableFilter;
            dot.Part("DotOn").Active = filter == FilterMode.All || filter == filterOfDot;
        }
    }

    /// <summary>Returns whether the list shows an item. While the player chooses a member for an item, it shows only this item.</summary>
    bool Shows(Item item) => IsChoosingMember ? item.XId == Screen.ParamDareni.useItemXID : filter.Passes(item);

    bool TrySelectItem(uint xid)
    {
        if (xid == 0) return false;
        int found = slots.FindIndex(slot => slot.Item.XId == xid);
        if (found < 0) return false;
        Select(found);
        return true;
    }

    /// <summary>Selects the item that a lesson has mentioned. Returns false if there is no such item.</summary>
    bool TrySelectItemOfLesson()
    {
        if (LessonItem == "") return false;
        // LessonItem contains either a part of the item's name, or its kind, such as "FOOD".
        int found = slots.FindIndex(slot => slot.Item.Name.Contains(LessonItem) || $"{slot.Item.KindIndex}" == LessonItem);
        LessonItem = "";
        if (found < 0) return false;
        Select(found);
        List.ScrollTo(found);
        return true;
    }

    void SelectLastItem()
    {
        List.ScrollView.NormalizedPosition = default;
        Select(slots.Count - 1);
    }

    /// <summary>Selects a row, and shows the description and the buttons for its item. Also tells the game core which item is selected.</summary>
    void Select(int row)
    {
        int rowBefore = selectedRow;
        selectedRow = row;
        if (rowBefore >= 0 && rowBefore < slots.Count) RedrawRow(rowBefore);
        if (row >= 0) RedrawRow(row);
        if (Selected is { } item)
        {
            // Tell the game core that the player looks at this item.
            GameData.AnswerItemMenu(OnlyLooking, item.XId);
            // Remember the selected item, so that the bag can select it again. Leave out items that the player has to choose, such as for a merge.
            if (!IsChoosingItem) lastSelectedInBag = item.XId;
        }
        // While the player chooses items to merge, the panel for merging is visible instead of the description.
        if (Selected == null || IsChoosingMaterials) Explain.Hide();
        else Explain.Show(Selected);
        SetItemCommandButton(Selected);
    }

    void RedrawRow(int index)
    {
        if (List.Items[index].Obj is { } row) DrawRow(index, row);
    }

    void DrawRow(int index, SceneObject row)
    {
        var (item, number) = slots[index];
        bool isMarked = IsChoosingMaterials ? Synthesis.Has(item) : index == selectedRow;
        bool isChosen = item.XId != 0 && isMarked;
        row.Get<DungeonItemRow>()!.Show(item, number, isChosen, isShowOnName);
    }
}
