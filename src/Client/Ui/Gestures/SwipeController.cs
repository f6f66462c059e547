namespace Quorlane.Client.Ui.Gestures;

/// <summary>Raises an event when the player swipes to the left or to the right on its object.</summary>
public sealed class SwipeController : Component, IDragBegin, IDrag, IDragEnd
{
    /// <summary>Whether a finger is moving across the object. Screens check this, because the end of a swipe must not count as a tap.</summary>
    [NotAuthored] public bool IsDrag { get; set; }

    /// <summary>Enables or disables swiping.</summary>
    public bool IsSwipe { set => Enabled = value; }

    public UiEvent LeftSwipeActon { get; set; } = new();
    public UiEvent RightSwipeActon { get; set; } = new();

    /// <summary>The shortest horizontal distance that counts as a swipe.</summary>
    public float SwipeThreshold { get; set; } = 30;

    public void OnDragBegin(PointerEvent e) => IsDrag = true;
    public void OnDrag(PointerEvent e) { }

    public void OnDragEnd(PointerEvent e)
    {
        float distance = e.IsBrokenOff ? 0 : e.Position.X - e.PressPosition.X;
        if (distance > SwipeThreshold) RightSwipeActon.Invoke();
        else if (distance < -SwipeThreshold) LeftSwipeActon.Invoke();
        IsDrag = false;
    }

    protected override void OnDisable() => IsDrag = false;
}
