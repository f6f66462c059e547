using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// An interface object's rectangle, y up. It hangs on its parent's rectangle: the anchors are points of the parent (0 to 1, from the lower left),
/// the size is what lies between the anchors plus <see cref="SizeOffset"/>, and the pivot sits at <see cref="Anchored"/> from the anchors.
/// </summary>
public sealed class UiRect
{
    readonly SceneObject owner;
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), anchored, sizeOffset, contentShift;
    Vector2 size;

    internal UiRect(SceneObject owner) => this.owner = owner;

    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }
    public Vector2 Anchored { get => anchored; set => Set(ref anchored, value); }
    public Vector2 SizeOffset { get => sizeOffset; set => Set(ref sizeOffset, value); }

    /// <summary>Moves all that hangs on this rectangle, as a pressed button does with its label.</summary>
    public Vector2 ContentShift { get => contentShift; set => Set(ref contentShift, value); }

    /// <summary>The size it really has. Setting it changes the size offset.</summary>
    public Vector2 Size
    {
        get { _ = owner.ToWorld; return size; }
        set => SizeOffset = value - Between(owner.Parent?.Rect);
    }

    /// <summary>The lower left corner as seen from the pivot.</summary>
    public Vector2 Min => -pivot * Size;

    public bool Contains(Vector2 local)
    {
        var at = local - Min;
        return at.X >= 0 && at.Y >= 0 && at.X <= size.X && at.Y <= size.Y;
    }

    public bool ContainsRound(Vector2 local) => ((local - Min) / size - new Vector2(0.5f)).Length() <= 0.5f;

    /// <summary>Fills the parent but for margins.</summary>
    public void Fill(Edges margin = default)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        SizeOffset = new(-margin.Width, -margin.Height);
        Anchored = new(margin.Left * (1 - pivot.X) - margin.Right * pivot.X, margin.Bottom * (1 - pivot.Y) - margin.Top * pivot.Y);
    }

    /// <summary>Hangs on one point of the parent.</summary>
    public void Hang(Vector2 anchor) => (AnchorMin, AnchorMax) = (anchor, anchor);

    // What the painter needs at hand; the components register here when they are attached.
    internal Graphic? Graphic { get; set; }
    internal AlphaGroup? Group { get; set; }
    internal ClipMask? Clip { get; set; }
    internal Arranger? Arranger { get; set; }
    internal FitContent? Fit { get; set; }
    internal Grow? Grow { get; set; }

    internal void SetPosition(Vector2 local) => anchored = local - Reference(owner.Parent?.Rect);

    internal Vector2 Settle(UiRect? parent)
    {
        size = Between(parent) + sizeOffset;
        return Reference(parent) + anchored;
    }

    (Vector2, Vector2, Vector2, Vector2, Vector2) Place
    {
        get => (anchorMin, anchorMax, pivot, anchored, sizeOffset);
        set => (anchorMin, anchorMax, pivot, anchored, sizeOffset) = value;
    }

    internal void TakeFrom(UiRect other) => Place = other.Place;
    internal bool HasPlaceOf(UiRect other) => Place == other.Place;

    Vector2 Between(UiRect? parent) => parent == null ? Vector2.Zero : parent.Size * (anchorMax - anchorMin);
    Vector2 Reference(UiRect? parent) => parent == null ? Vector2.Zero : parent.Min + parent.contentShift + parent.Size * (anchorMin + (anchorMax - anchorMin) * pivot);

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        owner.MarkMoved();
    }
}
