namespace Quorlane.Client.Shell;

/// <summary>A value that changes gradually until it reaches a target. Its owner must call <see cref="Tick"/> once per frame.</summary>
public abstract class MoveValue<T>(T now)
{
    T currentValue = now, start = now, target = now;
    float duration, passedTime;
    Ease ease;

    public bool IsMove { get; private set; }

    public T Get() => currentValue;

    /// <summary>Sets the value at once, and ends a running change.</summary>
    public void Set(T value)
    {
        currentValue = value;
        IsMove = false;
    }

    /// <param name="duration">The duration in seconds of game time; 0 to reach the target at once.</param>
    public void Linear(T target, float duration) => Move(target, duration, Ease.Linear);

    public void Tick()
    {
        if (!IsMove) return;
        passedTime += Clock.Delta;
        IsMove = passedTime < duration;
        currentValue = IsMove ? Between(start, target, ease.At(passedTime / duration)) : target;
    }

    protected void Move(T target, float duration, Ease ease)
    {
        start = currentValue;
        this.target = target;
        this.duration = duration;
        this.ease = ease;
        passedTime = 0;
        IsMove = duration > 0;
        if (!IsMove) currentValue = target;
    }

    protected abstract T Between(T from, T to, float progress);
}

public sealed class MoveFloat(float fInitValue) : MoveValue<float>(fInitValue)
{
    /// <summary>How the speed of the change varies: constant, with a slow start, or with a slow end.</summary>
    public enum EaseType { NORMAL, IN, OUT }

    public void Interpolation(float target, float sec, EaseType eType) =>
        Move(target, sec, eType switch { EaseType.IN => Ease.InQuad, EaseType.OUT => Ease.OutQuad, _ => Ease.Linear });

    protected override float Between(float from, float to, float progress) => float.Lerp(from, to, progress);
}

public sealed class MoveColor(Color c) : MoveValue<Color>(c)
{
    public MoveColor() : this(Color.White) { }

    /// <summary>Whether the colour is black, no matter how transparent it is.</summary>
    public bool IsBlack => Get() is { R: 0, G: 0, B: 0 };

    protected override Color Between(Color from, Color to, float progress) => Color.Lerp(from, to, progress);
}
