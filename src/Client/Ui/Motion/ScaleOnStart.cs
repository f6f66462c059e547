using System.Numerics;
using Quorlane.Client.Features.Tutorial;

namespace Quorlane.Client.Ui.Motion;

/// <summary>
/// Animates a control of the hub when it appears: it fades in and shrinks to its normal size. Controls that are higher on the screen start earlier.
/// </summary>
public sealed class ScaleOnStart : Component
{
    const float Duration = 0.5f, GreatestDelay = 0.5f, SlideWay = 600, StartScale = 2;

    public bool AutoStart { get; set; }
    public bool IsScale { get; set; } = true;
    /// <summary>Whether the control also slides: from the right when it appears, and from the left when it disappears.</summary>
    public bool WithSlide { get; set; }

    public Routine InAnimate() => Play(from: 0, to: 1, IsScale, SlideWay);
    public Routine OutAnimate() => Play(from: 1, to: 0, scales: true, -SlideWay);

    protected override void OnStart()
    {
        if (AutoStart) Run(InAnimate());
    }

    async Routine Play(float from, float to, bool scales, float slide)
    {
        var group = Object.GetOrAdd<AlphaGroup>();
        if (to > 0 && (Get<GuideMaskMarker>() ?? Get<GuideMaskTracer>()?.CurrentMarker) is { IsLocked: true }) return;
        group.Alpha = from;
        // Wait until the layout has placed the control.
        await Wait.Frames(2);
        float height = Object.WorldPosition.Y / Screen.CanvasSize.Y + 0.5f;
        await Wait.Seconds((1 - Math.Clamp(height, 0, 1)) * GreatestDelay);
        if (!IsAlive) return;
        if (scales) Object.ScaleTo(Object.Scale, Duration).From(new Vector3(StartScale, StartScale, 0));
        if (WithSlide) Object.MoveXTo(Object.Position.X, Duration).From(Object.Position.X + slide);
        await Object.FadeTo(to, Duration);
    }
}
