using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// A change of one thing about an object over a time; <see cref="Tweens"/> begins them. It starts from what it finds when its delay is over and
/// ends exactly at its target. A later change of the same thing takes over, while the earlier one still ends on time with its call-back.
/// A routine can await it: that wait ends with the tween, however it ends.
/// </summary>
public sealed class Tween : IMotion
{
    /// <summary>Frame times do not add up exactly.</summary>
    const float Tolerance = 1e-4f;

    readonly SceneObject target;
    readonly Aspect aspect;
    readonly Vector4 to;
    readonly float seconds;
    readonly Ease ease;
    Vector4? from;
    float time;
    float rounds = 1;
    bool thereAndBack, realTime, begun, overtaken, over;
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

    public bool IsOver => over;

    /// <summary>Settles when the tween ends, is stopped or loses its object.</summary>
    public Promise Ended
    {
        get
        {
            if (ended == null && over) return Promise.Resolved();
            return ended ??= new Promise();
        }
    }

    public PromiseAwaiter GetAwaiter() => Ended.GetAwaiter();

    /// <summary>Puts the object at a start of its own at once, also before a delay.</summary>
    public Tween From(float value) => From(new Vector4(value));
    public Tween From(float x, float y) => From(new Vector4(x, y, 0, 0));
    public Tween From(Vector3 value) => From(new Vector4(value, 0));
    public Tween From(Color value) => From(value.Vector);

    /// <summary>Waits before it begins.</summary>
    public Tween After(float delay)
    {
        time = -delay;
        return this;
    }

    /// <summary>Begins anew each time it has arrived: so many times, or for ever.</summary>
    public Tween Loop(float times = float.PositiveInfinity)
    {
        rounds = times;
        return this;
    }

    /// <summary>Goes to its target and back again, so many times or for ever.</summary>
    public Tween PingPong(float times = float.PositiveInfinity)
    {
        thereAndBack = true;
        return Loop(times * 2);
    }

    /// <summary>Goes on while the game's time stands still.</summary>
    public Tween InRealTime()
    {
        realTime = true;
        return this;
    }

    public Tween AtStart(Action action)
    {
        atStart += action;
        return this;
    }

    /// <summary>Called when the time is up. Not called after a stop or for a destroyed object.</summary>
    public Tween AtEnd(Action action)
    {
        atEnd += action;
        return this;
    }

    /// <summary>Leaves the object as it is now; a shake or punch leaves it where it was before.</summary>
    public void Stop()
    {
        if (over) return;
        GoHome();
        End(null);
    }

    /// <summary>Goes to the end at once.</summary>
    public void Finish()
    {
        if (over || !target.IsAlive) return;
        if (!begun) Begin();
        Arrive();
    }

    bool IMotion.Advance()
    {
        try { return Advance(); }
        catch
        {
            // Whoever waits for the tween must not hang on a failing call-back.
            End(null);
            throw;
        }
    }

    internal bool Moves(SceneObject at) => target == at && !over;

    Tween From(Vector4 value)
    {
        from = value;
        aspect.Write(target, value);
        return this;
    }

    bool Advance()
    {
        if (!target.IsAlive) End(null);
        if (over) return false;
        time += realTime ? Clock.RealDelta : Clock.Delta;
        if (time < -Tolerance) return true;
        if (!begun) Begin();
        if (seconds <= 0 || time >= seconds * rounds - Tolerance) Arrive();
        else if (!overtaken) Show(time / seconds);
        return !over;
    }

    void Begin()
    {
        begun = true;
        foreach (var other in Motions.Running<Tween>())
            if (other != this && other.begun && other.target == target && (other.aspect.Channels & aspect.Channels) != 0) other.GiveWay();
        from ??= aspect.Read(target);
        atStart?.Invoke();
    }

    void GiveWay()
    {
        GoHome();
        overtaken = true;
        if (float.IsInfinity(rounds)) End(null);
    }

    void GoHome()
    {
        if (aspect.GoesHome && begun && !overtaken && target.IsAlive) aspect.Write(target, to);
    }

    void Show(float passed)
    {
        float part = thereAndBack ? 1 - MathF.Abs(passed % 2 - 1) : passed % 1;
        aspect.Write(target, Vector4.Lerp(from!.Value, to, ease.At(part)));
    }

    void Arrive()
    {
        if (!overtaken) aspect.Write(target, thereAndBack ? from!.Value : to);
        End(atEnd);
    }

    void End(Action? last)
    {
        if (over) return;
        over = true;
        Motions.Stop(this);
        try { last?.Invoke(); }
        finally { ended?.Resolve(); }
    }
}
