using System.Numerics;

namespace Quorlane.Client.Shell;

/// <summary>Shakes an object around its normal position, with decreasing strength. Call <see cref="Update"/> once per frame.</summary>
/// <param name="fSize">The greatest distance from the normal position.</param>
/// <param name="fSec">Seconds until the object stands still; 0 to shake until <see cref="Destroy"/> is called.</param>
public sealed class Shake(SceneObject obj, Vector2 offset, float fSize, float fSec)
{
    readonly float decrement = fSec > 0 ? fSize * Clock.Delta / fSec : 0;
    SceneObject? target = obj;
    float radius = fSize;
    bool pause;

    public void Update()
    {
        if (pause || radius == 0) return;
        radius = MathF.Max(radius - decrement, 0);
        // Choose a random point in a circle. Without the square root, points near the centre would be more frequent.
        var (sin, cos) = MathF.SinCos(Fate.Dice().NextSingle() * MathF.Tau);
        MoveBy(new Vector2(cos, sin) * MathF.Sqrt(Fate.Dice().NextSingle()) * radius);
    }

    public void Pause()
    {
        pause = true;
        MoveBy(Vector2.Zero);
    }

    public void Resume() => pause = false;

    /// <summary>Ends the shaking for good, and moves the object back to its normal position.</summary>
    public void Destroy()
    {
        MoveBy(Vector2.Zero);
        target = null;
    }

    void MoveBy(Vector2 jitter)
    {
        if (target.IsAlive()) target.Position = new(offset + jitter, 0);
    }
}
