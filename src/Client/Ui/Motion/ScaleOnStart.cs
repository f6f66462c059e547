using System.Numerics;
using Quorlane.Client.Features.Tutorial;

namespace Quorlane.Client.Ui.Motion;

/// <summary>Animates a control of the hub when it appears: it fades in, and shrinks to its normal size.</summary>
public sealed class ScaleOnStart : Component
{
    const float Duration = 0.5f, GreatestDelay = 0.5f, SlideDistance = 600, StartScale = 2;

    public bool AutoStart { get; set; }
    public bool IsScale { get; set; } = true;
    /// <summary>Whether the control also slides: from the right when it appears, and from the left when it disappears.</summary>
    public bool WithSlide { get; set; }

    public Routine InAnimate() => Play(fromOpacity: 0, toOpacity: 1, IsScale, SlideDistance);
    public Routine OutAnimate() => Play(fromOpacity: 1, toOpacity: 0, isScaled: true, -SlideDistance);

    protected override void OnStart()
    {
        if (AutoStart) Run(InAnimate());
    }

    async Routine Play(float fromOpacity, float toOpacity, bool isScaled, float slideDistance)
    {
        var group = Object.GetOrAdd<AlphaGroup>();
        bool appears = toOpacity > 0;
        // The control's marker knows whether the player has unlocked its feature. A tracer refers to the marker of another control.
        var marker = Get<GuideMaskMarker>() ?? Get<GuideMaskTracer>()?.CurrentMarker;
        bool mustStayHidden = appears && marker is { IsLocked: true };
        if (mustStayHidden) return;
        group.Alpha = fromOpacity;
        // Wait until the layout has placed the control.
        await Wait.Frames(2);
        await Wait.Seconds(DelayByHeight);
        if (!IsAlive) return;
        if (isScaled) Object.ScaleTo(Object.Scale, Duration).From(new Vector3(StartScale, StartScale, 0));
        if (WithSlide) Object.MoveXTo(Object.Position.X, Duration).From(Object.Position.X + slideDistance);
        await Object.FadeTo(toOpacity, Duration);
    }

    /// <summary>Seconds until the animation starts. Controls that are higher on the screen start earlier.</summary>
    float DelayByHeight
    {
        get
        {
            float heightFrom0To1 = Object.WorldPosition.Y / Screen.CanvasSize.Y + 0.5f;
            return (1 - Math.Clamp(heightFrom0To1, 0, 1)) * GreatestDelay;
        }
    }
}
