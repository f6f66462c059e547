namespace Quorlane.Client.Ui.Gestures;

/// <summary>Does something when a finger is drawn across it to the left or to the right.</summary>
public sealed class SwipeController : Component, IDragBegin, IDrag, IDragEnd
{
    /// <summary>A finger is being drawn. Screens ask, so that its lifting is no tap.</summary>
    [NotAuthored] public bool IsDrag { get; set; }

    /// <summary>Whether it listens.</summary>
    public bool IsSwipe { set => Enabled = value; }

    public UiEvent LeftSwipeActon { get; set; } = new();
    public UiEvent RightSwipeActon { get; set; } = new();

    /// <summary>Shorter ways are none.</summary>
    public float SwipeThreshold { get; set; } = 30;

    public void OnDragBegin(PointerEvent e) => IsDrag = true;
    public void OnDrag(PointerEvent e) { }

    public void OnDragEnd(PointerEvent e)
    {
        float way = e.IsBrokenOff ? 0 : e.Position.X - e.PressPosition.X;
        if (way > SwipeThreshold) RightSwipeActon.Invoke();
        else if (way < -SwipeThreshold) LeftSwipeActon.Invoke();
        IsDrag = false;
    }

    protected override void OnDisable() => IsDrag = false;
}
