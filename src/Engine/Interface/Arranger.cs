using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Places the children of its object, such as in a row or a grid. It does so in each frame, before the children are drawn.</summary>
public abstract class Arranger : Component
{
    public Edges Padding { get; set; }

    /// <summary>Places the children at once, for code that needs their places before the next frame.</summary>
    public abstract void Arrange();

    /// <summary>The size that the children need, including the padding.</summary>
    public abstract Vector2 ContentSize { get; }

    private protected override void OnAttach() => Object.GetOrAddRect().Arranger = this;

    /// <summary>The rectangles of the children to place. Each call reuses the same list, to create no garbage in each frame.</summary>
    protected List<UiRect> Items
    {
        get
        {
            items.Clear();
            var children = Object.Children;
            for (int i = 0; i < children.Count; i++)
                if (children[i] is { Active: true, IsAlive: true, Rect: { } rect } child && child.Get<Unarranged>() == null) items.Add(rect);
            return items;
        }
    }
    readonly List<UiRect> items = [];
}

/// <summary>Marks an object that the row, column or grid around it does not place.</summary>
public sealed class Unarranged : Component;

/// <summary>Lets an object grow into the free space of the row or column around it.</summary>
public sealed class Grow : Component
{
    /// <summary>How much of the free space the object gets. An object with 2 gets twice as much as one with 1.</summary>
    public float Share { get; set; } = 1;

    private protected override void OnAttach() => Object.GetOrAddRect().Grow = this;
}

/// <summary>Gives an object the size that its text, its picture or its children need.</summary>
public sealed class FitContent : Component
{
    /// <summary>Whether the object gets the width of its content. If not, it keeps its own.</summary>
    public bool Width { get; set; } = true;
    /// <summary>Whether the object gets the height of its content. If not, it keeps its own.</summary>
    public bool Height { get; set; } = true;
    /// <summary>The smallest size that the object gets.</summary>
    public Vector2 Least { get; set; }

    /// <summary>The largest size that the object gets; 0 for no limit. A text that would be wider than this gets more lines.</summary>
    public Vector2 Most { get; set; }
    /// <summary>How much larger the object is than its content.</summary>
    public Vector2 Margin { get; set; }

    /// <summary>Gives the object the size that its content needs.</summary>
    public void Apply()
    {
        var rect = Object.Rect;
        if (rect == null) return;
        // Width and Height tell whether the object takes the width and the height of its content. If not, it keeps its own.
        bool fitsWidth = Width, fitsHeight = Height;
        Vector2 minSize = Least, maxSize = Most;
        var current = rect.Size;
        float maxTextWidth = fitsWidth ? maxSize.X : current.X;
        var needed = rect.Arranger?.ContentSize ?? rect.Graphic?.Measure(maxTextWidth) ?? current;
        // A maximum of 0 stands for no limit.
        var limit = new Vector2(maxSize.X > 0 ? maxSize.X : float.MaxValue, maxSize.Y > 0 ? maxSize.Y : float.MaxValue);
        needed = Vector2.Min(Vector2.Max(needed + Margin, minSize), limit);
        var size = new Vector2(fitsWidth ? needed.X : current.X, fitsHeight ? needed.Y : current.Y);
        bool hasChanged = Vector2.DistanceSquared(size, current) > 1e-5f;
        if (hasChanged) rect.Size = size;
    }

    private protected override void OnAttach() => Object.GetOrAddRect().Fit = this;
}

public enum StackAlign { Start, Center, End, Stretch }

/// <summary>Places its children in a row from the left, or in a column from the top. A child without any length leaves no gap.</summary>
public sealed class Stack : Arranger
{
    public bool Vertical { get; set; }
    public float Spacing { get; set; }

    /// <summary>How the children are aligned across the row or column: vertically in a row, horizontally in a column.</summary>
    public StackAlign Across { get; set; } = StackAlign.Center;
    /// <summary>How the children are aligned along the row or column if there is free space.</summary>
    public StackAlign Along { get; set; }

    public override Vector2 ContentSize
    {
        get
        {
            FitItems();
            float along = -Spacing, across = 0;
            foreach (var item in Items)
            {
                if (!TakesSpace(item)) continue;
                along += LengthOf(item.Size) + Spacing;
                across = MathF.Max(across, BreadthOf(item.Size));
            }
            var content = Vertical ? new Vector2(across, MathF.Max(0, along)) : new Vector2(MathF.Max(0, along), across);
            return content + new Vector2(Padding.Width, Padding.Height);
        }
    }

    public override void Arrange()
    {
        FitItems();
        var room = Object.Rect!.Size - new Vector2(Padding.Width, Padding.Height);
        var (freeLength, shares) = MeasureFreeLength(LengthOf(room));
        float offset = 0;
        if (shares == 0) offset = Along switch { StackAlign.Center => freeLength / 2, StackAlign.End => freeLength, _ => 0 };
        foreach (var item in Items)
        {
            if (!TakesSpace(item)) continue;
            float share = ShareOf(item);
            if (share > 0) item.Size = WithLength(item.Size, MathF.Max(0, freeLength * share / shares));
            Place(item, offset, room);
            offset += LengthOf(item.Size) + Spacing;
        }
    }

    /// <summary>Returns the length that is left for the children that grow, and the sum of their shares.</summary>
    (float FreeLength, float Shares) MeasureFreeLength(float wholeLength)
    {
        // The loop subtracts a gap for each child, but there is one gap less than there are children. So add one gap first.
        float freeLength = wholeLength + Spacing;
        float shares = 0;
        foreach (var item in Items)
        {
            if (!TakesSpace(item)) continue;
            float share = ShareOf(item);
            float fixedLength = share > 0 ? 0 : LengthOf(item.Size);
            shares += share;
            freeLength -= Spacing + fixedLength;
        }
        return (freeLength, shares);
    }

    /// <summary>Returns whether the child takes space in the row or column.</summary>
    bool TakesSpace(UiRect item) => LengthOf(item.Size) > 0 || ShareOf(item) > 0;

    /// <summary>Places a child at a distance from the beginning of the row or column.</summary>
    void Place(UiRect item, float offset, Vector2 room)
    {
        float freeBreadth = BreadthOf(room) - BreadthOf(item.Size);
        float spaceBefore = Across switch { StackAlign.Center => freeBreadth / 2, StackAlign.End => freeBreadth, _ => 0 };
        float left = Padding.Left + (Vertical ? spaceBefore : offset);
        float top = Padding.Top + (Vertical ? offset : spaceBefore);
        // Measure the position from the upper left corner of the parent. Upwards is positive.
        item.AnchorTo(new(0, 1));
        var upperLeft = new Vector2(left, -top);
        var fromUpperLeftToPivot = new Vector2(item.Pivot.X, item.Pivot.Y - 1) * item.Size;
        item.AnchoredPosition = upperLeft + fromUpperLeftToPivot;
    }

    /// <summary>Gives each child the size that its content needs, before the free space is shared out.</summary>
    void FitItems()
    {
        // The breadth is the height of a row, or the width of a column.
        float breadth = BreadthOf(Object.Rect!.Size - new Vector2(Padding.Width, Padding.Height));
        bool stretchesItems = Across == StackAlign.Stretch && breadth > 0;
        foreach (var item in Items)
        {
            if (stretchesItems) item.Size = Vertical ? new(breadth, item.Size.Y) : new(item.Size.X, breadth);
            item.Fit?.Apply();
        }
    }

    static float ShareOf(UiRect item) => item.Grow is { Share: > 0 } grow ? grow.Share : 0;
    /// <summary>Returns the width of an item in a row, or the height of an item in a column.</summary>
    float LengthOf(Vector2 size) => Vertical ? size.Y : size.X;
    /// <summary>Returns the height of an item in a row, or the width of an item in a column.</summary>
    float BreadthOf(Vector2 size) => Vertical ? size.X : size.Y;
    /// <summary>Returns the size with a new length: this is the width in a row, and the height in a column.</summary>
    Vector2 WithLength(Vector2 size, float length) => Vertical ? new(size.X, length) : new(length, size.Y);
}

/// <summary>Places its children in cells of the same size, row by row from the upper left.</summary>
public sealed class Grid : Arranger
{
    public Vector2 Cell { get; set; } = new(100);
    public Vector2 Spacing { get; set; }

    /// <summary>The number of cells in a row; 0 for as many as fit.</summary>
    public int Columns { get; set; }

    int ColumnCount => Columns > 0 ? Columns
        : Math.Max(1, (int)((Object.Rect!.Size.X - Padding.Width + Spacing.X + 0.01f) / (Cell.X + Spacing.X)));

    public override Vector2 ContentSize
    {
        get
        {
            int count = Items.Count, columns = ColumnCount, rows = (count + columns - 1) / columns;
            var cells = new Vector2(Math.Min(count, columns), rows);
            return cells * Cell + Vector2.Max(cells - Vector2.One, Vector2.Zero) * Spacing + new Vector2(Padding.Width, Padding.Height);
        }
    }

    public override void Arrange()
    {
        int index = 0, columns = ColumnCount;
        foreach (var item in Items)
        {
            int column = index % columns, row = index / columns;
            item.Size = Cell;
            // Measure the position from the upper left corner of the parent. Upwards is positive.
            item.AnchorTo(new(0, 1));
            float left = Padding.Left + column * (Cell.X + Spacing.X);
            float top = -Padding.Top - row * (Cell.Y + Spacing.Y);
            item.AnchoredPosition = new(left + item.Pivot.X * Cell.X, top + (item.Pivot.Y - 1) * Cell.Y);
            index++;
        }
    }
}
