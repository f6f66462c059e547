namespace Quorlane.Client.Hub;

/// <summary>Tells quick flicks over the room from slow drags.</summary>
public sealed class GroundSchoolTouchManager : Component, IDragBegin, IDrag, IDragEnd, IUpdate
{
    /// <summary>How far a flick goes at least, and how far in its last moment: on a phone 1,080 pixels wide, 40 and 80 of them.</summary>
    const int c_subDiff_ = 27, c_moveDiff = 53;

    /// <summary>That moment in seconds: the same flick counts, however many frames there are.</summary>
    const float Moment = 1 / 30f;

    float start_x_, momentPrev_x_, momentCur_x_, movePow_;

    /// <summary>The finger moves to the left, and what is on the right comes.</summary>
    [NotAuthored] public Action? onSwipeRight { get; set; }
    [NotAuthored] public Action? onSwipeLeft { get; set; }

    /// <summary>A drag is under way.</summary>
    public bool TouchEnable { get; private set; }

    public void OnDragBegin(PointerEvent e)
    {
        TouchEnable = true;
        // Measured from the press, as a quick flick may be over in two frames.
        start_x_ = momentPrev_x_ = e.PressPosition.X;
        momentCur_x_ = e.Position.X;
        movePow_ = 0;
    }

    public void OnDrag(PointerEvent e) => momentCur_x_ = e.Position.X;

    public void Update()
    {
        movePow_ = (momentCur_x_ - momentPrev_x_) * Moment / Clock.Delta;
        momentPrev_x_ = momentCur_x_;
    }

    public void OnDragEnd(PointerEvent e)
    {
        TouchEnable = false;
        if (e.IsBrokenOff) return;
        if (MathF.Abs(start_x_ - e.Position.X) >= c_subDiff_ && MathF.Abs(movePow_) >= c_moveDiff) (movePow_ < 0 ? onSwipeRight : onSwipeLeft)?.Invoke();
    }
}
