using System.Numerics;

namespace Quorlane.Engine;

public enum ScrollLimit { Free, Elastic, Hard }

/// <summary>Shows a part of a larger content that moves with the finger, rolls on after a flick and springs back at its ends.</summary>
public class ScrollView : Component, IUpdate, IDragReady, IDragBegin, IDrag, IDragEnd, IWheel
{
    const float SpringTime = 0.1f;
    const float WheelStep = 120;

    /// <summary>Takes so much of the speed in a second, so that a list comes to rest soon and does not creep on.</summary>
    const float Friction = 400;

    /// <summary>At a higher speed nobody can aim at what rolls by.</summary>
    const float Readable = 120;

    Vector2 velocity, draggedBy;

    /// <summary>The finger that the content follows, whatever others do.</summary>
    PointerEvent? hand;

    public SceneObject Content { get; set; } = null!;

    /// <summary>What the content is seen through; the object's own rectangle when not set.</summary>
    public SceneObject? Viewport { get; set; }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;
    public ScrollLimit Limit { get; set; } = ScrollLimit.Elastic;

    /// <summary>How much of the speed is left after a second.</summary>
    public float Deceleration { get; set; } = 0.135f;
    public ScrollBar? VerticalBar { get; set; }
    public ScrollBar? HorizontalBar { get; set; }
    public UiEvent Scrolled { get; set; } = new();

    [NotAuthored] public Vector2 Velocity { get => velocity; set => velocity = value; }
    public bool IsDragging => hand != null;

    public Vector2 ViewSize => (Viewport ?? Object).Rect!.Size;

    /// <summary>0 to 1 from the left and from the bottom: (0, 1) is the upper left corner of the content.</summary>
    [NotAuthored]
    public Vector2 NormalizedPosition
    {
        get
        {
            var at = Offset;
            var hidden = Hidden;
            return new(hidden.X > 0 ? -at.X / hidden.X : 0, hidden.Y > 0 ? 1 - at.Y / hidden.Y : 1);
        }
        set
        {
            var hidden = Hidden;
            Offset = new(-value.X * hidden.X, (1 - value.Y) * hidden.Y);
        }
    }

    public void StopMovement() => velocity = Vector2.Zero;

    /// <summary>A rolling list stops under the finger. That is then all that the touch was for.</summary>
    public void OnDragReady(PointerEvent e)
    {
        if (velocity.Length() > Readable) e.PressClickTarget = null;
        StopMovement();
    }

    public virtual void OnDragBegin(PointerEvent e)
    {
        hand ??= e;
        velocity = draggedBy = Vector2.Zero;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (e != hand) return;
        var step = Allowed(e.Delta);
        var beyond = Beyond(Offset);
        if (Limit == ScrollLimit.Elastic) step *= new Vector2(beyond.X != 0 ? 0.4f : 1, beyond.Y != 0 ? 0.4f : 1);
        MoveBy(step);
        draggedBy += step;
    }

    public virtual void OnDragEnd(PointerEvent e)
    {
        if (e == hand) hand = null;
    }

    public void OnWheel(PointerEvent e)
    {
        velocity = Vector2.Zero;
        MoveBy(Vertical ? new(0, -e.Wheel * WheelStep) : new(e.Wheel * WheelStep, 0));
        Offset -= Beyond(Offset);
    }

    public virtual void Update()
    {
        if (IsDragging) FollowFinger(Clock.RealDelta);
        else Roll(Clock.RealDelta);
        VerticalBar?.Show(NormalizedPosition.Y, ViewSize.Y / MathF.Max(Content.Rect!.Size.Y, 1));
        HorizontalBar?.Show(NormalizedPosition.X, ViewSize.X / MathF.Max(Content.Rect!.Size.X, 1));
    }

    protected override void OnDisable() => hand = null;

    /// <summary>How far the content has moved from its start: right and up are positive.</summary>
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

    Vector2 Hidden => Vector2.Max(Content.Rect!.Size - ViewSize, Vector2.Zero);

    /// <summary>Takes over the finger's speed, which falls to nothing while it rests.</summary>
    void FollowFinger(float seconds)
    {
        if (seconds > 0) velocity = Vector2.Lerp(velocity, draggedBy / seconds, 0.6f);
        draggedBy = Vector2.Zero;
    }

    void Roll(float seconds)
    {
        if (seconds <= 0) return;
        var beyond = Limit == ScrollLimit.Free ? Vector2.Zero : Beyond(Offset);
        if (beyond != Vector2.Zero)
        {
            // Springs back: most of the way is made good within the spring's time.
            var step = beyond * (1 - MathF.Exp(-seconds / SpringTime * 2));
            MoveBy(Vector2.Abs(beyond).X + Vector2.Abs(beyond).Y < 0.5f ? -beyond : -step);
            velocity *= 0.5f;
        }
        float before = velocity.Length(), now = before * MathF.Pow(Deceleration, seconds) - Friction * seconds;
        velocity = now > 0 ? velocity * (now / before) : Vector2.Zero;
        MoveBy(velocity * seconds);
    }

    void MoveBy(Vector2 step)
    {
        step = Allowed(step);
        if (step == Vector2.Zero) return;
        if (Limit == ScrollLimit.Hard) step -= Beyond(Offset + step);
        Content.Rect!.Anchored += step;
        Scrolled.Invoke(NormalizedPosition);
    }

    Vector2 Allowed(Vector2 step) => new(Horizontal ? step.X : 0, Vertical ? step.Y : 0);

    /// <summary>What must be taken off an offset so that no empty room shows.</summary>
    Vector2 Beyond(Vector2 offset)
    {
        var hidden = Hidden;
        return Allowed(offset - new Vector2(Math.Clamp(offset.X, -hidden.X, 0), Math.Clamp(offset.Y, 0, hidden.Y)));
    }
}

/// <summary>A bar whose handle shows where a scroll view stands.</summary>
public class ScrollBar : Component
{
    public SceneObject Handle { get; set; } = null!;
    public bool Horizontal { get; set; }

    /// <param name="position">0 to 1 from the left or bottom.</param>
    /// <param name="part">How much of the content is visible.</param>
    public void Show(float position, float part)
    {
        var rect = Handle.Rect!;
        part = Math.Clamp(part, 0.05f, 1);
        float from = Math.Clamp(position, 0, 1) * (1 - part);
        rect.AnchorMin = Horizontal ? new(from, 0) : new(0, from);
        rect.AnchorMax = Horizontal ? new(from + part, 1) : new(1, from + part);
        rect.SizeOffset = Vector2.Zero;
        rect.Anchored = Vector2.Zero;
    }
}
