namespace Quorlane.Engine;

/// <summary>
/// A value that glides. The game says where to and how fast; the mixer, on its own thread, moves it. Of a level, loudness rather than the
/// plain number changes evenly, so that two sounds that fade into each other stay as loud together as each was alone.
/// </summary>
public sealed class GlidingValue(float value, bool isLevel = true)
{
    sealed class Wish(float to, float seconds)
    {
        public readonly float To = to, Frames = MathF.Max(seconds * SoundClip.Rate, 1);
        public float From, Done;
        public bool Began;
    }

    Wish? wish;

    /// <summary>What it is now, in the mixer.</summary>
    public float Value { get; private set; } = value;

    /// <summary>Where it is going, or stands.</summary>
    public float Goal { get; private set; } = value;

    public void To(float goal, float seconds = 0)
    {
        Goal = goal;
        Volatile.Write(ref wish, new(goal, seconds));
    }

    internal void Advance(int frames)
    {
        if (Volatile.Read(ref wish) is not { } now) return;
        if (!now.Began)
        {
            now.From = Value;
            now.Began = true;
        }
        float part = MathF.Min((now.Done += frames) / now.Frames, 1);
        Value = part == 1 ? now.To : isLevel ? Louder(now.From, now.To, part) : float.Lerp(now.From, now.To, part);
        // A newer wish that came meanwhile stays.
        if (part == 1) Interlocked.CompareExchange(ref wish, null, now);
    }

    static float Louder(float from, float to, float part)
    {
        float turned = MathF.Pow(MathF.Sin(part * MathF.PI / 2), 2);
        return MathF.Sqrt(from * from * (1 - turned) + to * to * turned);
    }
}
