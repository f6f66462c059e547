using System.Numerics;

namespace Quorlane.Client.Ui.Lists;

/// <summary>Shows a list of any length in a scroll view. Its owner creates scene objects only for the visible entries.</summary>
[FrameOrder(1)]
public sealed class ScrollListBehaviour : Component, IUpdate
{
    /// <summary>One entry of the list.</summary>
    public sealed class ScrollItem(int index, object? data)
    {
        public int Index => index;
        public object? Data => data;

        /// <summary>The scene object that shows this entry; null while the entry is not visible.</summary>
        public SceneObject? Obj { get; internal set; }
    }

    public interface IScrollListOwner
    {
        /// <summary>Returns a scene object that shows this entry, usually from a <see cref="PoolBehaviour"/>.</summary>
        SceneObject CreateItem(ScrollItem item);

        /// <summary>
        /// Called when an entry is no longer visible. The owner releases the scene object of the entry, usually to a <see cref="PoolBehaviour"/>.
        /// </summary>
        void DeleteItem(ScrollItem item);
    }

    IReadOnlyList<ScrollItem> items_ = [];
    bool isFilled;
    IScrollListOwner? listOwner_;
    float cachedContentHeight_;
    /// <summary>The range of entries that have a scene object. <c>End</c> is the index after the last of them.</summary>
    (int First, int End) visible;

    /// <summary>The object with the <see cref="IScrollListOwner"/>, which creates the scene objects of the entries.</summary>
    public SceneObject Owner { get; set; } = null!;
    public ScrollView ScrollView { get; set; } = null!;

    /// <summary>Shown when the list is empty, but not while its entries are still being loaded.</summary>
    public SceneObject? EmptyText { get; set; }

    /// <summary>The text that tells the player why the list is empty.</summary>
    [NotAuthored] public string WhyEmpty { set => EmptyText!.GetBelow<Label>().First().Text = value; }

    public int MarginTop { get; set; }
    public int MarginBottom { get; set; }
    public int MarginLeft { get; set; }

    /// <summary>The space between two rows.</summary>
    public int Margin { get; set; }
    public int ItemHeight { get; set; } = 200;

    /// <summary>How far an entry must be outside the visible area before its scene object is removed.</summary>
    public int ItemExtent { get; set; }

    /// <summary>The number of entries in each row.</summary>
    public int ColumnNum { get; set; } = 1;

    /// <summary>The width of an entry. Only used if there are several entries in each row.</summary>
    public int ItemWidth { get; set; } = 200;
    /// <summary>The space between two entries of the same row.</summary>
    public int ColumnMargin { get; set; }

    public IReadOnlyList<ScrollItem> Items => items_;

    /// <summary>Replaces all entries. They are visible from the next frame on. The scroll position does not change.</summary>
    public void SetItems(IEnumerable<object?> items)
    {
        clearAllItems();
        items_ = [.. items.Select((data, index) => new ScrollItem(index, data))];
        isFilled = true;
    }

    /// <summary>Removes all entries while new ones are being loaded. The text for an empty list stays hidden.</summary>
    public void AwaitItems()
    {
        SetItems([]);
        isFilled = false;
    }

    /// <summary>Creates the scene objects of all visible entries again, because their data has changed.</summary>
    public void RedrawAll()
    {
        clearAllItems();
        Update();
    }

    /// <summary>Removes the scene objects of all entries, for example when the screen closes.</summary>
    public void clearAllItems()
    {
        for (int i = visible.First; i < visible.End; i++) Delete(items_[i]);
        visible = default;
    }

    public void ResetScrollBar(bool resetScrollPos) => (ScrollView as AppScrollRect)?.ResetScrollBar(resetScrollPos);

    /// <summary>Returns the position of an entry's middle. With one column, x is relative to the middle of the list; otherwise, to its left edge.</summary>
    public Vector2 GetItemPosition(int index)
    {
        var (row, column) = Math.DivRem(index, ColumnNum);
        float x = ColumnNum < 2 ? MarginLeft : MarginLeft + ItemWidth / 2 + column * (ItemWidth + ColumnMargin);
        return new(x, -(ItemHeight / 2) - MarginTop - row * (ItemHeight + Margin));
    }

    /// <summary>Scrolls until the entry is in the middle, or as close to the middle as the list allows.</summary>
    public void ScrollTo(int index)
    {
        float viewHeight = ScrollView.ViewSize.Y;
        float top = -GetItemPosition(index).Y - viewHeight / 2;
        float lowestTop = MathF.Max(0, cachedContentHeight_ - viewHeight);
        ScrollView.Offset = new(0, Math.Clamp(top, 0, lowestTop));
        Update();
    }

    /// <summary>Scrolls the entry to the middle, unless it is already completely visible.</summary>
    public void Reveal(int index)
    {
        float middle = -GetItemPosition(index).Y - ScrollView.Offset.Y;
        bool isCutOff = middle < ItemHeight / 2 || middle > ScrollView.ViewSize.Y - ItemHeight / 2;
        if (isCutOff) ScrollTo(index);
    }

    /// <summary>Creates and removes scene objects to match the scroll position. Call this if the next frame would be too late.</summary>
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
        for (int i = visible.First; i < visible.End; i++)
        {
            bool isStillVisible = i >= first && i < end;
            if (!isStillVisible) Delete(items_[i]);
        }
        visible = (first, end);
        for (int i = first; i < end; i++)
            if (items_[i].Obj == null) Create(items_[i]);
        if (EmptyText.IsAlive()) EmptyText.Active = isFilled && items_.Count == 0;
    }

    (int First, int End) RangeInSight()
    {
        float rowPitch = ItemHeight + Margin;
        float top = ScrollView.Offset.Y - MarginTop;
        float bottom = top + ScrollView.Object.Rect!.Size.Y;
        // Include rows that are outside the visible area, but not further than ItemExtent.
        int firstRow = (int)MathF.Floor((top - ItemExtent) / rowPitch);
        int endRow = (int)MathF.Ceiling((bottom + ItemExtent) / rowPitch);
        int first = Math.Clamp(firstRow * ColumnNum, 0, items_.Count);
        int end = Math.Clamp(endRow * ColumnNum, first, items_.Count);
        return (first, end);
    }

    void Create(ScrollItem item)
    {
        if (listOwner_ == null) return;
        var row = listOwner_.CreateItem(item);
        item.Obj = row;
        row.SetParent(ScrollView.Content, keepWorld: false);
        // GetItemPosition is relative to the middle of the upper edge, or with several columns to the upper left corner.
        bool hasOneColumn = ColumnNum < 2;
        row.Rect!.AnchorTo(hasOneColumn ? new(0.5f, 1) : new(0, 1));
        row.Rect.AnchoredPosition = GetItemPosition(item.Index);
        row.Active = true;
    }

    void Delete(ScrollItem item)
    {
        if (item.Obj == null) return;
        listOwner_!.DeleteItem(item);
        item.Obj = null;
    }

    /// <summary>Makes the view smaller if the list is short, so that there is no empty space below the last entry.</summary>
    public void Shrink()
    {
        var view = ScrollView.Object.Rect!;
        float height = MathF.Min(view.Size.Y, ItemsHeight);
        view.Size = new(view.Size.X, height);
        Resize();
    }

    float ItemsHeight
    {
        get
        {
            int rows = (items_.Count + ColumnNum - 1) / ColumnNum;
            return MarginTop + rows * (ItemHeight + Margin) - Margin + MarginBottom;
        }
    }

    void Resize()
    {
        float height = MathF.Max(ItemsHeight, ScrollView.Object.Rect!.Size.Y);
        if (height == cachedContentHeight_) return;
        cachedContentHeight_ = height;
        var content = ScrollView.Content.Rect!;
        content.Size = new(content.Size.X, height);
    }
}
