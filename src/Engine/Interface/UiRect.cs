using System.Numerics;

namespace Quorlane.Engine;

/// <summary>The rectangle of an interface object. Its size and position are relative to an area of the parent; y points up.</summary>
public sealed class UiRect
{
    readonly SceneObject owner;
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), anchored, sizeOffset, contentShift;
    Vector2 size;

    internal UiRect(SceneObject owner) => this.owner = owner;

    // The lower left and the upper right corner of the anchor area. This is the part of the parent to which the rectangle is anchored.
    // (0, 0) is the lower left corner of the parent, and (1, 1) its upper right corner.
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }
    /// <summary>The offset of the pivot from the corresponding point of the anchor area: for a pivot in the middle, from the middle of the area.</summary>
    public Vector2 AnchoredPosition { get => anchored; set => Set(ref anchored, value); }
    /// <summary>How much larger the rectangle is than the anchor area, which lies between <see cref="AnchorMin"/> and <see cref="AnchorMax"/>.</summary>
    public Vector2 SizeOffset { get => sizeOffset; set => Set(ref sizeOffset, value); }

    /// <summary>How far the content of this rectangle is moved, such as the label of a button while the button is pressed.</summary>
    public Vector2 ContentShift { get => contentShift; set => Set(ref contentShift, value); }

    /// <summary>The real size of the rectangle. Setting it changes <see cref="SizeOffset"/>.</summary>
    public Vector2 Size
    {
        get
        {
            // Reading ToWorld updates the size if the object has moved.
            _ = owner.ToWorld;
            return size;
        }
        set => SizeOffset = value - SizeBetweenAnchors(owner.Parent?.Rect);
    }

    /// <summary>The lower left corner, measured from the pivot.</summary>
    public Vector2 Min => -pivot * Size;

    /// <summary>Returns whether a point, measured from the pivot, is inside the rectangle.</summary>
    public bool Contains(Vector2 local)
    {
        var fromCorner = local - Min;
        return fromCorner.X >= 0 && fromCorner.Y >= 0 && fromCorner.X <= size.X && fromCorner.Y <= size.Y;
    }

    /// <summary>Returns whether a point, measured from the pivot, is inside the ellipse that fits into the rectangle.</summary>
    public bool ContainsRound(Vector2 local) => ((local - Min) / size - new Vector2(0.5f)).Length() <= 0.5f;

    /// <summary>Makes the rectangle fill its parent, except for the margins.</summary>
    public void Fill(Edges margin = default)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeOffset = new(-margin.Width, -margin.Height);
        AnchoredPosition = new(margin.Left * (1 - pivot.X) - margin.Right * pivot.X, margin.Bottom * (1 - pivot.Y) - margin.Top * pivot.Y);
    }

    /// <summary>Sets both anchors to the same point of the parent. The size then no longer depends on the parent.</summary>
    public void AnchorTo(Vector2 anchor)
    {
        AnchorMin = anchor;
        AnchorMax = anchor;
    }

    // Components on this object that drawing and layout need often. Each sets its property when it is added to the object.
    internal Graphic? Graphic { get; set; }
    internal AlphaGroup? Group { get; set; }
    internal ClipMask? Clip { get; set; }
    internal Arranger? Arranger { get; set; }
    internal FitContent? Fit { get; set; }
    internal Grow? Grow { get; set; }

    /// <summary>Moves the pivot to a position in the parent's space.</summary>
    internal void SetPosition(Vector2 local) => anchored = local - AnchorPoint(owner.Parent?.Rect);

    /// <summary>Calculates the size again.</summary>
    internal void UpdateSize(UiRect? parent) => size = SizeBetweenAnchors(parent) + sizeOffset;

    /// <summary>Returns the position of the pivot in the parent's space.</summary>
    internal Vector2 PositionIn(UiRect? parent) => AnchorPoint(parent) + anchored;

    internal void CopyFrom(UiRect other)
    {
        anchorMin = other.anchorMin;
        anchorMax = other.anchorMax;
        pivot = other.pivot;
        anchored = other.anchored;
        sizeOffset = other.sizeOffset;
    }

    internal bool HasLayoutOf(UiRect other) => anchorMin == other.anchorMin && anchorMax == other.anchorMax
        && pivot == other.pivot && anchored == other.anchored && sizeOffset == other.sizeOffset;

    /// <summary>Returns the size of the area between the anchors.</summary>
    Vector2 SizeBetweenAnchors(UiRect? parent) => parent == null ? Vector2.Zero : parent.Size * (anchorMax - anchorMin);
    /// <summary>Returns the point in the parent's space from which <see cref="AnchoredPosition"/> is measured.</summary>
    Vector2 AnchorPoint(UiRect? parent) => parent == null ? Vector2.Zero : parent.Min + parent.contentShift + parent.Size * (anchorMin + (anchorMax - anchorMin) * pivot);

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        owner.MarkAsMoved();
    }
}
