using System.Numerics;
using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>A scroll view with thin scroll bars. They appear while the player scrolls, and fade out when the list has stopped.</summary>
public sealed class AppScrollRect : ScrollView
{
    public enum InactiveAction { AutoHide, ChangeColor }

    public enum Status { None, WaitShowing, Showing, Shown, Hiding }

    /// <summary>Seconds from the beginning of a movement until the scroll bars begin to fade in.</summary>
    const float Delay = 0.1f;
    /// <summary>Seconds for which the scroll bars fade in or out.</summary>
    const float FadeTime = 0.2f;
    /// <summary>Seconds from the end of a movement until the scroll bars begin to fade out.</summary>
    const float RestTime = 2;

    /// <summary>If the content moves farther than this, the scroll bar appears without a delay.</summary>
    const float FarAway = 1000;

    /// <summary>The free space at both ends of a scroll bar together.</summary>
    const float EndGap = 40;

    /// <summary>Seconds since <see cref="status_"/> has changed. While the bars are visible, seconds since the last movement.</summary>
    float statusTime;
    /// <summary>The scroll position in the last frame.</summary>
    Vector2 lastPosition;
    /// <summary>The scroll position at which the current movement began.</summary>
    Vector2 startPosition;
    bool isMoving;

    /// <summary>Whether the content is clipped at the edges of the view.</summary>
    public bool HasViewport { get; set; }
    public bool HasVerticalScrollBar { get; set; }
    public bool HasHorizontalScrollBar { get; set; }
    public float ScrollHandleThickness { get; set; } = 6;
    public InactiveAction ScrollHandleInactiveMode { get; set; }

    /// <summary>The colour of the handle while the list moves. Only used if <see cref="ScrollHandleInactiveMode"/> is <c>ChangeColor</c>.</summary>
    public Color ScrollHandleActiveColor { get; set; } = Color.White;
    /// <summary>The colour of the handle while the list does not move. Only used if <see cref="ScrollHandleInactiveMode"/> is <c>ChangeColor</c>.</summary>
    public Color ScrollHandleInactiveColor { get; set; } = new(37 / 255f, 122 / 255f, 127 / 255f);

    public Status status_ { get; private set; }

    /// <summary>Stops scrolling and hides the scroll bars, for example because the list shows something new.</summary>
    public void ResetScrollBar(bool resetPosition)
    {
        StopAndHideBars();
        if (resetPosition) NormalizedPosition = NormalizedPosition with { Y = 1 };
    }

    public override void Update()
    {
        base.Update();
        FollowMovement();
        float visibility = Math.Clamp(UpdateStatus(), 0, 1);
        ApplyScrollbar(VerticalBar, visibility);
        ApplyScrollbar(HorizontalBar, visibility);
    }

    protected override void OnStart()
    {
        if (HasViewport) Object.GetOrAdd<ClipMask>();
        if (HasVerticalScrollBar) VerticalBar = BuildBar("VerticalScrollBar", horizontal: false);
        if (HasHorizontalScrollBar) HorizontalBar = BuildBar("HorizontalScrollBar", horizontal: true);
        if (ScrollHandleInactiveMode == InactiveAction.ChangeColor) status_ = Status.Shown;
        lastPosition = NormalizedPosition;
    }

    protected override void OnEnable() => StopAndHideBars();

    protected override void OnDisable()
    {
        base.OnDisable();
        status_ = Status.None;
        ApplyScrollbar(VerticalBar, 0);
    }

    void StopAndHideBars()
    {
        StopMovement();
        lastPosition = NormalizedPosition;
        status_ = Status.None;
    }

    void FollowMovement()
    {
        var now = NormalizedPosition;
        isMoving = now != lastPosition;
        if (!isMoving) startPosition = now;
        lastPosition = now;
    }

    /// <summary>Advances the animation of the scroll bars. Returns how visible they are, from 0 to 1.</summary>
    float UpdateStatus()
    {
        statusTime += Clock.Delta;
        float time = statusTime;
        // Each case returns how visible the scroll bars are, from 0 to 1.
        switch (status_)
        {
            case Status.None:
                if (isMoving) SetStatus(Status.WaitShowing);
                return 0;
            case Status.WaitShowing:
                if (!isMoving) SetStatus(Status.None);
                else if (time >= Delay || MovedDistance > FarAway) SetStatus(Status.Showing);
                return 0;
            case Status.Showing:
                if (time >= FadeTime) SetStatus(Status.Shown);
                return time / FadeTime;
            case Status.Shown:
                if (isMoving) statusTime = 0;
                else if (time > RestTime) SetStatus(Status.Hiding);
                return 1;
            case Status.Hiding:
            default:
                if (isMoving) SetStatus(Status.Shown);
                else if (time > FadeTime) SetStatus(Status.None);
                return 1 - time / FadeTime;
        }
    }

    float MovedDistance => MathF.Abs(startPosition.Y - lastPosition.Y) * Content.Rect!.Size.Y;

    void SetStatus(Status next)
    {
        status_ = next;
        statusTime = 0;
    }

    void ApplyScrollbar(ScrollBar? bar, float visibility)
    {
        if (!bar.IsAlive()) return;
        bool changesColor = ScrollHandleInactiveMode == InactiveAction.ChangeColor;
        bar.Object.GetOrAdd<AlphaGroup>().Alpha = changesColor ? 1 : visibility;
        if (changesColor) bar.Handle.Get<Image>()!.Color = Color.Lerp(ScrollHandleInactiveColor, ScrollHandleActiveColor, visibility);
    }

    ScrollBar BuildBar(string name, bool horizontal)
    {
        var track = new SceneObject(name, Object);
        track.Add<AlphaGroup>().Alpha = 0;
        PlaceAtEdge(track.Rect!, horizontal);
        var handle = new SceneObject("ScrollBarHandle", track).Add<Image>();
        if (horizontal) handle.Color = Theme.Color("teal");
        else handle.Sprite = ResourceCache.LoadSync<Sprite>("ui", "UI_ScrollBar");
        handle.HitTarget = false;
        var bar = track.Add<ScrollBar>();
        bar.Handle = handle.Object;
        bar.Horizontal = horizontal;
        return bar;
    }

    /// <summary>Places a horizontal bar at the lower edge of the view, and a vertical bar at the right edge.</summary>
    void PlaceAtEdge(UiRect track, bool horizontal)
    {
        // A horizontal track lies along the lower edge of the view, and a vertical one along the right edge.
        var startOfEdge = horizontal ? Vector2.Zero : Vector2.UnitX;
        var alongEdge = horizontal ? Vector2.UnitX : Vector2.UnitY;
        var middleOfEdge = startOfEdge + alongEdge / 2;
        track.AnchorMin = startOfEdge;
        track.AnchorMax = startOfEdge + alongEdge;
        track.Pivot = middleOfEdge;
        track.SizeOffset = horizontal ? new(-EndGap, ScrollHandleThickness) : new(ScrollHandleThickness, -EndGap);
    }
}
