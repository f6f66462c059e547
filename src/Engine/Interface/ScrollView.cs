using System.Numerics;

namespace Quorlane.Engine;

/// <summary>What happens at the ends of the content: it can be moved further (Free), springs back (Elastic) or stops there (Hard).</summary>
public enum ScrollLimit { Free, Elastic, Hard }

/// <summary>Shows a part of a larger content, which follows the finger, rolls on, and springs back at its ends.</summary>
public class ScrollView : Component, IUpdate, IDragReady, IDragBegin, IDrag, IDragEnd, IWheel
{
    /// <summary>Seconds in which the content springs back most of the way.</summary>
    const float SpringTime = 0.1f;
    /// <summary>How far a step of the mouse wheel moves the content, in virtual units.</summary>
    const float WheelStep = 120;

    /// <summary>The speed lost in each second. <see cref="Deceleration"/> alone would let a list creep on for a long time.</summary>
    const float Friction = 400;

    /// <summary>Above this speed, a touch only stops the content and clicks nothing, because the player cannot have aimed.</summary>
    const float MaxTapSpeed = 120;

    /// <summary>The speed of the content in virtual units per second.</summary>
    Vector2 velocity;
    /// <summary>How far the finger has moved the content since the last frame, in virtual units.</summary>
    Vector2 draggedBy;

    /// <summary>The finger that the content follows; null if there is none. Other fingers have no effect meanwhile.</summary>
    PointerEvent? draggingFinger;

    public SceneObject Content { get; set; } = null!;

    /// <summary>The object through whose rectangle the content is seen; null for the object of the scroll view itself.</summary>
    public SceneObject? Viewport { get; set; }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;
    public ScrollLimit Limit { get; set; } = ScrollLimit.Elastic;

    /// <summary>The share of its speed that the content still has after a second.</summary>
    public float Deceleration { get; set; } = 0.135f;
    public ScrollBar? VerticalBar { get; set; }
    public ScrollBar? HorizontalBar { get; set; }
    public UiEvent Scrolled { get; set; } = new();

    [NotAuthored] public Vector2 Velocity { get => velocity; set => velocity = value; }
    public bool IsDragging => draggingFinger != null;

    public Vector2 ViewSize => (Viewport ?? Object).Rect!.Size;

    /// <summary>Which part of the content is visible, from (0, 0) at its lower left to (1, 1) at its upper right corner.</summary>
    [NotAuthored]
    public Vector2 NormalizedPosition
    {
        get
        {
            var offset = Offset;
            var hidden = Hidden;
            return new(hidden.X > 0 ? -offset.X / hidden.X : 0, hidden.Y > 0 ? 1 - offset.Y / hidden.Y : 1);
        }
        set
        {
            var hidden = Hidden;
            Offset = new(-value.X * hidden.X, (1 - value.Y) * hidden.Y);
        }
    }

    public void StopMovement() => velocity = Vector2.Zero;

    /// <summary>Stops the rolling content when a finger touches it. If the content was fast, the touch also clicks nothing.</summary>
    public void OnDragReady(PointerEvent e)
    {
        if (velocity.Length() > MaxTapSpeed) e.ClickTargetAtPress = null;
        StopMovement();
    }

    public virtual void OnDragBegin(PointerEvent e)
    {
        draggingFinger ??= e;
        velocity = Vector2.Zero;
        draggedBy = Vector2.Zero;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (e != draggingFinger) return;
        // While the content is pulled beyond its end, it only moves by this share of what the finger moves.
        const float Resistance = 0.4f;
        var step = InScrollDirections(e.Delta);
        var beyond = Overshoot(Offset);
        if (Limit == ScrollLimit.Elastic) step *= new Vector2(beyond.X != 0 ? Resistance : 1, beyond.Y != 0 ? Resistance : 1);
        MoveBy(step);
        draggedBy += step;
    }

    public virtual void OnDragEnd(PointerEvent e)
    {
        if (e == draggingFinger) draggingFinger = null;
    }

    public void OnWheel(PointerEvent e)
    {
        velocity = Vector2.Zero;
        MoveBy(Vertical ? new(0, -e.Wheel * WheelStep) : new(e.Wheel * WheelStep, 0));
        Offset -= Overshoot(Offset);
    }

    public virtual void Update()
    {
        if (IsDragging) FollowFinger(Clock.RealDelta);
        else Roll(Clock.RealDelta);
        VerticalBar?.Show(NormalizedPosition.Y, ViewSize.Y / MathF.Max(Content.Rect!.Size.Y, 1));
        HorizontalBar?.Show(NormalizedPosition.X, ViewSize.X / MathF.Max(Content.Rect!.Size.X, 1));
    }

    protected override void OnDisable() => draggingFinger = null;

    /// <summary>How far the content has moved from its start, in virtual units. Right and up are positive.</summary>
    [NotAuthored]
    public Vector2 Offset
    {
        get
        {
            var rect = Content.Rect!;
            var view = (Viewport ?? Object).Rect!;
            var topLeft = new Vector2(Content.Position.X, Content.Position.Y) + new Vector2(rect.Min.X, rect.Min.Y + rect.Size.Y);
            return topLeft - new Vector2(view.Min.X, view.Min.Y + view.Size.Y);
        }
        set => MoveBy(value - Offset);
    }

    /// <summary>How much larger the content is than the part that is visible.</summary>
    Vector2 Hidden => Vector2.Max(Content.Rect!.Size - ViewSize, Vector2.Zero);

    /// <summary>Updates the speed of the content from the movement of the finger. The speed falls to 0 while the finger rests.</summary>
    void FollowFinger(float seconds)
    {
        if (seconds > 0) velocity = Vector2.Lerp(velocity, draggedBy / seconds, 0.6f);
        draggedBy = Vector2.Zero;
    }

    /// <summary>Called while no finger drags the content. Lets the content roll on, or spring back if it is beyond its end.</summary>
    void Roll(float seconds)
    {
        if (seconds <= 0) return;
        var beyond = Limit == ScrollLimit.Free ? Vector2.Zero : Overshoot(Offset);
        if (beyond != Vector2.Zero) SpringBack(beyond, seconds);
        float speed = velocity.Length();
        float newSpeed = speed * MathF.Pow(Deceleration, seconds) - Friction * seconds;
        velocity = newSpeed > 0 ? velocity * (newSpeed / speed) : Vector2.Zero;
        MoveBy(velocity * seconds);
    }

    void SpringBack(Vector2 beyond, float seconds)
    {
        // Most of the way is done within SpringTime.
        var step = beyond * (1 - MathF.Exp(-seconds / SpringTime * 2));
        bool isAlmostBack = Vector2.Abs(beyond).X + Vector2.Abs(beyond).Y < 0.5f;
        MoveBy(isAlmostBack ? -beyond : -step);
        // Also slow down, so that the content does not roll on beyond its end.
        velocity *= 0.5f;
    }

    void MoveBy(Vector2 step)
    {
        step = InScrollDirections(step);
        if (step == Vector2.Zero) return;
        if (Limit == ScrollLimit.Hard) step -= Overshoot(Offset + step);
        Content.Rect!.AnchoredPosition += step;
        Scrolled.Invoke(NormalizedPosition);
    }

    /// <summary>Returns only that part of a movement that goes in a direction in which the content can scroll.</summary>
    Vector2 InScrollDirections(Vector2 step) => new(Horizontal ? step.X : 0, Vertical ? step.Y : 0);

    /// <summary>Returns how far an offset is beyond the ends of the content, where empty space would be visible.</summary>
    Vector2 Overshoot(Vector2 offset)
    {
        var hidden = Hidden;
        return InScrollDirections(offset - new Vector2(Math.Clamp(offset.X, -hidden.X, 0), Math.Clamp(offset.Y, 0, hidden.Y)));
    }
}

/// <summary>A bar with a handle that shows which part of a content is visible.</summary>
public class ScrollBar : Component
{
    public SceneObject Handle { get; set; } = null!;
    public bool Horizontal { get; set; }

    /// <summary>Moves the handle. Both arguments go from 0 to 1. The position is measured from the left or from the bottom.</summary>
    public void Show(float position, float visibleShare)
    {
        var rect = Handle.Rect!;
        visibleShare = Math.Clamp(visibleShare, 0.05f, 1);
        float from = Math.Clamp(position, 0, 1) * (1 - visibleShare);
        rect.AnchorMin = Horizontal ? new(from, 0) : new(0, from);
        rect.AnchorMax = Horizontal ? new(from + visibleShare, 1) : new(1, from + visibleShare);
        rect.SizeOffset = Vector2.Zero;
        rect.AnchoredPosition = Vector2.Zero;
    }
}
