namespace Quorlane.Client.Hub;

/// <summary>Recognises quick swipes over the home room. Slow movements of the finger are ignored.</summary>
public sealed class GroundSchoolTouchManager : Component, IDragBegin, IDrag, IDragEnd, IUpdate
{
    /// <summary>The shortest length of a swipe in canvas units: 40 pixels on a phone with a width of 1080 pixels.</summary>
    const int c_subDiff_ = 27;
    /// <summary>The lowest speed of the finger at the end of a swipe, in canvas units per <see cref="SpeedPeriod"/>.</summary>
    const int c_moveDiff = 53;

    /// <summary>The unit of time for all speeds here, in seconds.</summary>
    const float SpeedPeriod = 1 / 30f;

    bool isFingerDragging;
    float start_x_, momentPrev_x_, momentCur_x_;
    /// <summary>The speed of the finger in canvas units per <see cref="SpeedPeriod"/>; below 0 if it moves to the left.</summary>
    float movePow_;

    /// <summary>Called when the camera should turn to the right side of the room. For this, the player swipes to the left.</summary>
    [NotAuthored] public Action? onSwipeRight { get; set; }
    [NotAuthored] public Action? onSwipeLeft { get; set; }

    /// <summary>Whether the player's finger is dragging over the room.</summary>
    public bool TouchEnable => isFingerDragging;

    public void OnDragBegin(PointerEvent e)
    {
        isFingerDragging = true;
        // Measure from the first touch, because a quick swipe can be nearly over before this event.
        start_x_ = e.PressPosition.X;
        // Update calculates the speed of the finger (movePow_) from its previous and its current position.
        momentPrev_x_ = e.PressPosition.X;
        momentCur_x_ = e.Position.X;
        movePow_ = 0;
    }

    public void OnDrag(PointerEvent e) => momentCur_x_ = e.Position.X;

    public void Update()
    {
        movePow_ = (momentCur_x_ - momentPrev_x_) * SpeedPeriod / Clock.Delta;
        momentPrev_x_ = momentCur_x_;
    }

    public void OnDragEnd(PointerEvent e)
    {
        isFingerDragging = false;
        if (e.IsBrokenOff) return;
        const int ShortestSwipe = c_subDiff_, LowestSpeed = c_moveDiff;
        float distance = MathF.Abs(start_x_ - e.Position.X);
        // Negative if the finger moves to the left.
        float speed = movePow_;
        bool isSwipe = distance >= ShortestSwipe && MathF.Abs(speed) >= LowestSpeed;
        if (!isSwipe) return;
        // The actions are named after the turn of the camera: a swipe to the left turns it to the right.
        if (speed < 0) onSwipeRight?.Invoke();
        else onSwipeLeft?.Invoke();
    }
}
