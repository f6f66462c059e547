namespace Quorlane.Client.Shell;

/// <summary>A value that moves to a target within some time. Its owner must call <see cref="Tick"/> once per frame.</summary>
public abstract class MoveValue<T>(T now)
{
    T now = now, start = now, target = now;
    float sec, tick;
    Ease ease;

    public bool IsMove { get; private set; }

    public T Get() => now;

    /// <summary>Sets the value without a movement.</summary>
    public void Set(T value)
    {
        now = value;
        IsMove = false;
    }

    /// <param name="sec">The duration in seconds of game time; 0 to reach the target at once.</param>
    public void Linear(T target, float sec) => Move(target, sec, Ease.Linear);

    public void Tick()
    {
        if (!IsMove) return;
        tick += Clock.Delta;
        IsMove = tick < sec;
        now = IsMove ? Between(start, target, ease.At(tick / sec)) : target;
    }

    protected void Move(T target, float sec, Ease ease)
    {
        start = now;
        this.target = target;
        this.sec = sec;
        this.ease = ease;
        tick = 0;
        IsMove = sec > 0;
        if (!IsMove) now = target;
    }

    protected abstract T Between(T from, T to, float part);
}

public sealed class MoveFloat(float fInitValue) : MoveValue<float>(fInitValue)
{
    /// <summary>The course of a movement: at an even speed, with a slow start, or with a slow end.</summary>
    public enum EaseType { NORMAL, IN, OUT }

    public void Interpolation(float target, float sec, EaseType eType) =>
        Move(target, sec, eType switch { EaseType.IN => Ease.InQuad, EaseType.OUT => Ease.OutQuad, _ => Ease.Linear });

    protected override float Between(float from, float to, float part) => float.Lerp(from, to, part);
}

public sealed class MoveColor(Color c) : MoveValue<Color>(c)
{
    public MoveColor() : this(Color.White) { }

    /// <summary>Whether the colour is black, no matter how transparent it is.</summary>
    public bool IsBlack => Get() is { R: 0, G: 0, B: 0 };

    protected override Color Between(Color from, Color to, float part) => Color.Lerp(from, to, part);
}
