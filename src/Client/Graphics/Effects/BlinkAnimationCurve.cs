namespace Quorlane.Client.Graphics;

/// <summary>How a place's lights come and go, again and again: a curve of the bundle "blinkcurve".</summary>
public sealed class BlinkAnimationCurve(Curve curve)
{
    public Curve Curve => curve;

    /// <summary>Seconds until it begins again.</summary>
    public float MaxTime => curve.Length;

    /// <summary>None where a place has none, or one that does not exist.</summary>
    public static BlinkAnimationCurve? Find(string name) =>
        name != "" && Bundles.Find<Curve>($"blinkcurve/{name}") is { } curve ? new(curve) : null;

    /// <param name="time">Up to twice the whole time.</param>
    public float Evaluate(float time) => curve.At(time > MaxTime ? time - MaxTime : time);
}
