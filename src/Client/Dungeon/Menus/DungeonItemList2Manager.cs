using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>
/// The bag during a run. It has a row for each place: empty ones at the top, and the item under the leader's feet at the bottom, near the player's thumb. The
/// same list opens when the player has to choose an item. The game core sends the items and what can be done with them.
/// </summary>
public sealed partial class DungeonItemList2Manager : Component, ScrollListBehaviour.IScrollListOwner
{
    public enum FilterMode { All, Potion, Wand, Other, Shop }

    /// <summary>
    /// What the player has to choose: nothing (None), an item (Doreo), a member who gets an item (Dareni), an item into which others are merged (Base), or
    /// these others (Sozai).
    /// </summary>
    public enum DoreDare { None, Doreo, Dareni, Base, Sozai }

    sealed record Place(Item Item, int No);

    static readonly MESSAGE_MD_DUNGEON[] filterNames =
        [ITEM_CATEGORY_ALL, ITEM_CATEGORY_POTION, ITEM_CATEGORY_WAND, ITEM_CATEGORY_ETC, ITEM_CATEGORY_SHOP];

    List<Place> places = [];
    FilterMode filter, lastFilter = FilterMode.Other;
    /// <summary>The filter that is set again after the player has chosen an item; null if there is none. During the choice, the list shows all items.</summary>
    FilterMode? savedFilter;
    int selected = -1;
    /// <summary>The number of the item that was last selected in the bag. It stays the same while the player chooses another item for it.</summary>
    uint selectedXid;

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
    /// <summary>One dot for each filter except the first.</summary>
    public SceneObject[] Dots { get; set; } = [];
    public SceneObject EmptyText { get; set; } = null!;

    /// <summary>Whether the names of the items are shown beside their icons.</summary>
    public bool isShowOnName { get; set; }

    [NotAuthored] public DoreDare Mode { get; private set; }

    /// <summary>
    /// The kind of an item, or a part of its name, if a lesson has just mentioned the item; empty otherwise. The next time that the bag opens, this item is
    /// selected.
    /// </summary>
    [NotAuthored] public string Topic { get; set; } = "";

    bool Picks => Mode is DoreDare.Doreo or DoreDare.Base or DoreDare.Sozai;
    Item? Selected => selected >= 0 && selected < places.Count && places[selected].Item is { XId: not 0 } item ? item : null;
    static DungeonMain Screen => GameData.Instance.dungeon!;

    /// <param name="keepsSelection">Whether the item that was last selected in the bag is selected again.</param>
    /// <returns>The number of rows in the list.</returns>
    public int OpenMenu(DoreDare mode, bool keepsSelection)
    {
        Mode = mode;
        InfoText.Text = Words.Of(mode switch
        {
            DoreDare.Doreo => ITEM_MESSAGE_INFO_DOREO,
            DoreDare.Dareni => ITEM_MESSAGE_INFO_DARENI,
            DoreDare.Base => ITEM_MESSAGE_INFO_BASE,
            DoreDare.Sozai => ITEM_MESSAGE_INFO_SOZAI,
            _ => ITEM_MESSAGE_INFO_BAG,
        });
        SortButton.Active = mode == DoreDare.None;
        FilterButton.Interactable = mode is not (DoreDare.Sozai or DoreDare.Dareni);
        if (mode == DoreDare.Sozai) Synthesis.Open(GameData.Instance.doreoData_);
        else Synthesis.Close();
        ChooseFilter(keepsSelection);
        updateItemInfo();
        if (mode == DoreDare.Sozai) Select(-1);
        else if (!ShowTopic())
        {
            // Scroll to the item, because the list has started at its end again, and sorting may have moved the item.
            if (keepsSelection && SelectItem(selectedXid)) List.Reveal(selected);
            else SelectLastItem();
        }
        return places.Count;
    }

    public void OnFilterButton()
    {
        SoundSystem.Instance.PlaySe("SE_SYS_CURSOR");
        filter = filter < lastFilter ? filter + 1 : FilterMode.All;
        updateItemInfo();
        SelectLastItem();
    }

    public void OnClickNameButton()
    {
        isShowOnName = !isShowOnName;
        List.RedrawAll();
    }

    /// <param name="row">The row that was tapped. Its name contains the number of the item.</param>
    public void OnItemThumbnailClick(SceneObject row)
    {
        int id = UIUtility.GetId(row), at = id > 0 ? places.FindIndex(place => place.Item.XId == id) : -1;
        if (at < 0) return;
        Screen.maskManager_?.Check();
        SoundSystem.Instance.PlaySe("SE_SYS_DUN_TAP");
        if (Mode == DoreDare.Sozai) Synthesis.Toggle(places[at].Item);
        Select(at);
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
        Draw(item.Index, row);
        return row;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => Rows.Release(item.Obj!);

    /// <summary>
    /// Chooses the first filter of the list. If the party carries unpaid goods of a shop, the bag shows only them. If the player has to choose an item or a
    /// lesson has mentioned one, the list shows all items.
    /// </summary>
    void ChooseFilter(bool keepsSelection)
    {
        var bag = GameData.Instance.itemData_;
        bool hasGoods = bag.footItemPrice > 0 || bag.itemPrice.Zip(bag.itemXID).Any(thing => thing is { First: > 0, Second: > 0 });
        lastFilter = hasGoods ? FilterMode.Shop : FilterMode.Other;
        if (Topic != "")
        {
            filter = FilterMode.All;
            savedFilter = null;
        }
        else if (Picks)
        {
            if (filter != FilterMode.All) savedFilter ??= filter;
            filter = FilterMode.All;
        }
        else
        {
            filter = savedFilter ?? filter;
            savedFilter = null;
            if (!hasGoods && filter == FilterMode.Shop) filter = FilterMode.All;
            else if (hasGoods && Mode == DoreDare.None && !keepsSelection) filter = FilterMode.Shop;
        }
    }

    void updateItemInfo()
    {
        var data = GameData.Instance;
        var bag = Picks ? data.doreoData_ : data.itemData_.CopyTo(new KorvoDoreoMenuParameter());
        // Count the rows from the bottom up, so that an item keeps its number when the filter changes. The item underfoot has the number 0.
        var all = BagThings.In(bag).Reverse().Select((item, at) => new Place(item, at + 1)).Reverse().ToList();
        // Only show empty places together with all items. An empty bag shows a text instead.
        int free = Mode == DoreDare.None && filter == FilterMode.All && all.Count > 0 ? bag.BagUsefulSize - all.Count : 0;
        places = [.. Enumerable.Range(0, free).Select(at => new Place(new(), bag.BagUsefulSize - at)), .. all.Where(place => Shows(place.Item))];
        Number.Text = filter == FilterMode.All ? $"{all.Count}/{bag.BagUsefulSize}" : $"{places.Count}";
        if (BagThings.UnderfootOf(bag) is { } foot && (Mode != DoreDare.Dareni || Shows(foot))) places.Add(new(foot, 0));
        Money.Text = Words.Of(ITEM_PRICE, ("n", data.viewData_.vellin));
        EmptyText.Active = places.Count == 0;
        FilterName.Text = Words.Of(filterNames[(int)filter]);
        foreach (var (no, dot) in Dots.Index())
        {
            dot.Active = no < (int)lastFilter;
            dot.Part("DotOn").Active = filter == FilterMode.All || (int)filter == no + 1;
        }
        List.SetItems(places);
        List.Update();
    }

    /// <summary>
    /// Returns whether the list shows an item. While the player chooses a member for an item, the list shows only this item and ignores the filter.
    /// </summary>
    bool Shows(Item item) => Mode == DoreDare.Dareni ? item.XId == Screen.ParamDareni.useItemXID : filter.Passes(item);

    bool SelectItem(uint xid)
    {
        int at = xid == 0 ? -1 : places.FindIndex(place => place.Item.XId == xid);
        if (at < 0) return false;
        Select(at);
        return true;
    }

    bool ShowTopic()
    {
        int at = Topic == "" ? -1 : places.FindIndex(place => place.Item.Name.Contains(Topic) || $"{place.Item.KindIndex}" == Topic);
        Topic = "";
        if (at < 0) return false;
        Select(at);
        List.ScrollTo(at);
        return true;
    }

    void SelectLastItem()
    {
        List.ScrollView.NormalizedPosition = default;
        Select(places.Count - 1);
    }

    /// <summary>Selects a row, and shows the description and the buttons for its item. Also tells the game core which item is selected.</summary>
    void Select(int at)
    {
        int before = selected;
        selected = at;
        if (before >= 0 && before < places.Count) Redraw(before);
        if (at >= 0) Redraw(at);
        if (Selected is { } item)
        {
            GameData.AnswerItemMenu(0, item.XId);
            if (!Picks) selectedXid = item.XId;
        }
        if (Selected == null || Mode == DoreDare.Sozai) Explain.Hide();
        else Explain.Show(Selected);
        SetItemCommandButton(Selected);
    }

    void Redraw(int at)
    {
        if (List.Items[at].Obj is { } row) Draw(at, row);
    }

    void Draw(int at, SceneObject row)
    {
        var (item, no) = places[at];
        bool isChosen = item.XId != 0 && (Mode == DoreDare.Sozai ? Synthesis.Has(item) : at == selected);
        row.Get<DungeonItemRow>()!.Show(item, no, isChosen, isShowOnName);
    }
}
