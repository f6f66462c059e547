using System.Numerics;

namespace Quorlane.Client.Shell;

/// <summary>Jitters an object around its place, less and less. Whoever owns it calls <see cref="Update"/> once a frame.</summary>
/// <param name="fSize">The radius to begin with.</param>
/// <param name="fSec">How long until it is still; with 0 it goes on until somebody ends it.</param>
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
        // The root spreads the points evenly over the disc.
        var (sin, cos) = MathF.SinCos(Fate.Dice().NextSingle() * MathF.Tau);
        MoveBy(new Vector2(cos, sin) * MathF.Sqrt(Fate.Dice().NextSingle()) * radius);
    }

    public void Pause()
    {
        pause = true;
        MoveBy(Vector2.Zero);
    }

    public void Resume() => pause = false;

    /// <summary>Ends it for good, with the object back in its place.</summary>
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
