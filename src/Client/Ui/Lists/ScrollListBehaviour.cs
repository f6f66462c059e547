using System.Numerics;

namespace Quorlane.Client.Ui.Lists;

/// <summary>
/// Shows a list of any length in a scroll view with scene objects only for the rows in sight. Its owner makes a row when it comes into
/// sight and takes it back when it leaves.
/// </summary>
[FrameOrder(1)]
public sealed class ScrollListBehaviour : Component, IUpdate
{
    /// <summary>One element of the list.</summary>
    public sealed class ScrollItem(int index, object? data)
    {
        public int Index => index;
        public object? Data => data;

        /// <summary>Its row, while it is in sight.</summary>
        public SceneObject? Obj { get; internal set; }
    }

    public interface IScrollListOwner
    {
        /// <summary>Gives a row filled with the item's data, most often one from a <see cref="PoolBehaviour"/>.</summary>
        SceneObject CreateItem(ScrollItem item);

        /// <summary>Takes the item's row back.</summary>
        void DeleteItem(ScrollItem item);
    }

    IReadOnlyList<ScrollItem> items_ = [];
    bool isFilled;
    IScrollListOwner? listOwner_;
    float cachedContentHeight_;
    (int First, int End) live;

    /// <summary>The object with the <see cref="IScrollListOwner"/>.</summary>
    public SceneObject Owner { get; set; } = null!;
    public ScrollView ScrollView { get; set; } = null!;

    /// <summary>Shown when the list has no items, but not before anybody has looked for some.</summary>
    public SceneObject? EmptyText { get; set; }

    /// <summary>What can be read there then.</summary>
    [NotAuthored] public string WhyEmpty { set => EmptyText!.GetBelow<Label>().First().Text = value; }

    public int MarginTop { get; set; }
    public int MarginBottom { get; set; }
    public int MarginLeft { get; set; }

    /// <summary>Room between two rows.</summary>
    public int Margin { get; set; }
    public int ItemHeight { get; set; } = 200;

    /// <summary>How far out of sight a row may be and still be kept.</summary>
    public int ItemExtent { get; set; }

    /// <summary>Items in a row.</summary>
    public int ColumnNum { get; set; } = 1;

    /// <summary>Width of an item and room between two, where there are several in a row.</summary>
    public int ItemWidth { get; set; } = 200;
    public int ColumnMargin { get; set; }

    public IReadOnlyList<ScrollItem> Items => items_;

    /// <summary>Takes a new list. Its rows appear with the next frame; the list stays scrolled as it was.</summary>
    public void SetItems(IEnumerable<object?> items)
    {
        clearAllItems();
        items_ = [.. items.Select((data, index) => new ScrollItem(index, data))];
        isFilled = true;
    }

    /// <summary>Puts the items of before away while others are looked for.</summary>
    public void AwaitItems()
    {
        SetItems([]);
        isFilled = false;
    }

    /// <summary>Makes all rows anew, after their data has changed.</summary>
    public void RedrawAll()
    {
        clearAllItems();
        Update();
    }

    /// <summary>Gives all rows back, as a closing screen does.</summary>
    public void clearAllItems()
    {
        for (int i = live.First; i < live.End; i++) Delete(items_[i]);
        live = default;
    }

    public void ResetScrollBar(bool resetScrollPos) => (ScrollView as AppScrollRect)?.ResetScrollBar(resetScrollPos);

    /// <summary>Where a row hangs in the content, from its top middle, or from its upper left corner with several items in a row.</summary>
    public Vector2 GetItemPosition(int index)
    {
        var (row, column) = Math.DivRem(index, ColumnNum);
        float x = ColumnNum < 2 ? MarginLeft : MarginLeft + ItemWidth / 2 + column * (ItemWidth + ColumnMargin);
        return new(x, -(ItemHeight / 2) - MarginTop - row * (ItemHeight + Margin));
    }

    /// <summary>Brings an item into the middle, as far as the list reaches.</summary>
    public void ScrollTo(int index)
    {
        float view = ScrollView.ViewSize.Y, top = -GetItemPosition(index).Y - view / 2;
        ScrollView.Offset = new(0, Math.Clamp(top, 0, MathF.Max(0, cachedContentHeight_ - view)));
        Update();
    }

    /// <summary>Brings an item into the middle, unless all of it is seen.</summary>
    public void Reveal(int index)
    {
        float place = -GetItemPosition(index).Y - ScrollView.Offset.Y;
        if (place < ItemHeight / 2 || place > ScrollView.ViewSize.Y - ItemHeight / 2) ScrollTo(index);
    }

    /// <summary>Brings rows and content up to date, each frame and whenever somebody cannot wait for it.</summary>
    public void Update()
    {
        if (!ScrollView.IsAlive()) return;
        Redraw();
        Resize();
    }

    protected override void OnCreate() => listOwner_ = Owner.Get<IScrollListOwner>();

    void Redraw()
    {
        var (first, end) = RangeInSight();
        for (int i = live.First; i < live.End; i++)
            if (i < first || i >= end) Delete(items_[i]);
        live = (first, end);
        for (int i = first; i < end; i++)
            if (items_[i].Obj == null) Create(items_[i]);
        if (EmptyText.IsAlive()) EmptyText.Active = isFilled && items_.Count == 0;
    }

    (int First, int End) RangeInSight()
    {
        float pitch = ItemHeight + Margin, top = ScrollView.Offset.Y - MarginTop, height = ScrollView.Object.Rect!.Size.Y;
        int first = (int)MathF.Floor((top - ItemExtent) / pitch) * ColumnNum;
        int end = (int)MathF.Ceiling((top + height + ItemExtent) / pitch) * ColumnNum;
        first = Math.Clamp(first, 0, items_.Count);
        return (first, Math.Clamp(end, first, items_.Count));
    }

    void Create(ScrollItem item)
    {
        if (listOwner_ == null) return;
        var row = item.Obj = listOwner_.CreateItem(item);
        row.SetParent(ScrollView.Content, keepWorld: false);
        row.Rect!.Hang(ColumnNum < 2 ? new(0.5f, 1) : new(0, 1));
        row.Rect.Anchored = GetItemPosition(item.Index);
        row.Active = true;
    }

    void Delete(ScrollItem item)
    {
        if (item.Obj == null) return;
        listOwner_!.DeleteItem(item);
        item.Obj = null;
    }

    /// <summary>Few items leave no empty room below them.</summary>
    public void Shrink()
    {
        var view = ScrollView.Object.Rect!;
        view.Size = view.Size with { Y = MathF.Min(view.Size.Y, ItemsHeight) };
        Resize();
    }

    float ItemsHeight => MarginBottom + MarginTop - Margin + (items_.Count + ColumnNum - 1) / ColumnNum * (Margin + ItemHeight);

    void Resize()
    {
        float height = MathF.Max(ItemsHeight, ScrollView.Object.Rect!.Size.Y);
        if (height == cachedContentHeight_) return;
        cachedContentHeight_ = height;
        var content = ScrollView.Content.Rect!;
        content.Size = new(content.Size.X, height);
    }
}
