namespace Quorlane.Client.Graphics;

/// <summary>A repeating brightness curve for the glowing parts of a floor. It comes from the bundle "blinkcurve".</summary>
public sealed class BlinkAnimationCurve(Curve curve)
{
    public Curve Curve => curve;

    /// <summary>The length of the curve, in seconds. After this time, the curve starts again.</summary>
    public float MaxTime => curve.Length;

    /// <summary>Returns the curve of this name; null if the name is empty or there is no such curve.</summary>
    public static BlinkAnimationCurve? Find(string name) =>
        name != "" && Bundles.Find<Curve>($"blinkcurve/{name}") is { } curve ? new(curve) : null;

    /// <param name="time">Seconds since the start, at most twice the length of the curve.</param>
    public float Evaluate(float time) => curve.At(time > MaxTime ? time - MaxTime : time);
}
