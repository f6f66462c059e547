using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// Changes a property of an object gradually, from the value that it has at the beginning exactly to the target. A routine can await a tween.
/// <para>
/// A later tween of the same property takes its place. The earlier one still ends on time and calls its handlers, unless it would repeat forever.
/// </para>
/// </summary>
public sealed class Tween : IMotion
{
    /// <summary>Seconds that a tween may end too early, because the lengths of frames do not add up exactly.</summary>
    const float Tolerance = 1e-4f;

    readonly SceneObject target;
    readonly Aspect aspect;
    readonly Vector4 to;
    readonly float seconds;
    readonly Ease ease;
    Vector4? from;
    /// <summary>Seconds since the tween began; negative during its delay.</summary>
    float time;
    /// <summary>How many times the property changes from one end to the other. There and back counts as 2.</summary>
    float rounds = 1;
    bool isPingPong, usesRealTime, hasBegun, isReplaced, isOver;
    Action? atStart, atEnd;
    Promise? ended;

    internal Tween(SceneObject target, Aspect aspect, Vector4 to, float seconds, Ease ease)
    {
        this.target = target;
        this.aspect = aspect;
        this.to = to;
        this.seconds = seconds;
        this.ease = ease;
        Motions.Start(this);
    }

    public bool IsOver => isOver;

    /// <summary>Resolved when the tween has ended or was stopped, or when its object is destroyed.</summary>
    public Promise Ended
    {
        get
        {
            if (ended == null && isOver) return Promise.Resolved();
            return ended ??= new Promise();
        }
    }

    public PromiseAwaiter GetAwaiter() => Ended.GetAwaiter();

    /// <summary>Sets the value with which the tween begins. The object gets this value at once, even if the tween has a delay.</summary>
    public Tween From(float value) => From(new Vector4(value));
    public Tween From(float x, float y) => From(new Vector4(x, y, 0, 0));
    public Tween From(Vector3 value) => From(new Vector4(value, 0));
    public Tween From(Color value) => From(value.Vector);

    /// <summary>Sets a delay in seconds before the tween begins.</summary>
    public Tween After(float delay)
    {
        time = -delay;
        return this;
    }

    /// <summary>Repeats the tween from its beginning: the given number of times, or forever.</summary>
    public Tween Loop(float times = float.PositiveInfinity)
    {
        rounds = times;
        return this;
    }

    /// <summary>Lets the tween go to its target and back: the given number of times, or forever.</summary>
    public Tween PingPong(float times = float.PositiveInfinity)
    {
        isPingPong = true;
        return Loop(times * 2);
    }

    /// <summary>Lets the tween run in real time. It then goes on while game time stands still.</summary>
    public Tween InRealTime()
    {
        usesRealTime = true;
        return this;
    }

    /// <summary>Adds a handler that is called when the tween begins, after its delay.</summary>
    public Tween AtStart(Action action)
    {
        atStart += action;
        return this;
    }

    /// <summary>Adds a handler that is called when the tween has ended on time, but not if it is stopped.</summary>
    public Tween AtEnd(Action action)
    {
        atEnd += action;
        return this;
    }

    /// <summary>Ends the tween and leaves the object as it is now. After a shake or a punch, the object goes back.</summary>
    public void Stop()
    {
        if (isOver) return;
        FinishIfNeeded();
        End(null);
    }

    /// <summary>Jumps to the end of the tween.</summary>
    public void Finish()
    {
        if (isOver || !target.IsAlive) return;
        if (!hasBegun) Begin();
        Arrive();
    }

    bool IMotion.Advance()
    {
        try { return Advance(); }
        catch
        {
            // Also end the tween if one of its handlers fails, so that no code waits for it forever.
            End(null);
            throw;
        }
    }

    /// <summary>Returns whether the tween changes the given object and has not ended.</summary>
    internal bool Moves(SceneObject moved) => target == moved && !isOver;

    Tween From(Vector4 value)
    {
        from = value;
        aspect.Write(target, value);
        return this;
    }

    bool Advance()
    {
        if (!target.IsAlive) End(finalHandlers: null);
        if (isOver) return false;
        time += usesRealTime ? Clock.RealDelta : Clock.Delta;
        // The time is negative until the delay has passed.
        bool isDelayed = time < -Tolerance;
        if (isDelayed) return true;
        if (!hasBegun) Begin();
        bool isTimeUp = seconds <= 0 || time >= seconds * rounds - Tolerance;
        if (isTimeUp) Arrive();
        // If a later tween has taken over the property, this tween no longer changes it, and only runs until its own time is up.
        else if (!isReplaced) Show(time / seconds);
        return !isOver;
    }

    /// <summary>Called after the delay. Stops the effect of earlier tweens that change the same property.</summary>
    void Begin()
    {
        hasBegun = true;
        foreach (var other in Motions.Running<Tween>())
            if (other != this && other.hasBegun && ChangesSame(other)) other.BeReplaced();
        from ??= aspect.Read(target);
        atStart?.Invoke();
    }

    /// <summary>Returns whether both tweens change the same property of the same object.</summary>
    bool ChangesSame(Tween other) => other.target == target && (other.aspect.Channels & aspect.Channels) != 0;

    /// <summary>Called when a later tween changes the same property. This tween has no effect from now on.</summary>
    void BeReplaced()
    {
        FinishIfNeeded();
        isReplaced = true;
        // A replaced tween still runs until its time is up. If it repeats forever, end it now.
        if (float.IsInfinity(rounds)) End(null);
    }

    /// <summary>Called when the tween is stopped early. Sets the final value if the property must not stay half-way, as after a shake.</summary>
    void FinishIfNeeded()
    {
        if (aspect.MustFinish && hasBegun && !isReplaced && target.IsAlive) aspect.Write(target, to);
    }

    /// <summary>Gives the property the value that it has after this many rounds.</summary>
    /// <param name="passedRounds">For example, 1.5 is the middle of the second round.</param>
    void Show(float passedRounds)
    {
        float part = isPingPong ? 1 - MathF.Abs(passedRounds % 2 - 1) : passedRounds % 1;
        aspect.Write(target, Vector4.Lerp(from!.Value, to, ease.At(part)));
    }

    /// <summary>Sets the property to its final value and ends the tween.</summary>
    void Arrive()
    {
        if (!isReplaced) aspect.Write(target, isPingPong ? from!.Value : to);
        End(atEnd);
    }

    /// <summary>Ends the tween.</summary>
    /// <param name="finalHandlers">Handlers to call before the code that awaits the tween continues; null for none.</param>
    void End(Action? finalHandlers)
    {
        if (isOver) return;
        isOver = true;
        Motions.Stop(this);
        try { finalHandlers?.Invoke(); }
        finally { ended?.Resolve(); }
    }
}
