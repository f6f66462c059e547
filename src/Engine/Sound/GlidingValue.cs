namespace Quorlane.Engine;

/// <summary>A value that changes gradually, such as a volume. The game sets a target value, and the mixer's thread moves the value towards it.</summary>
public sealed class GlidingValue(float value, bool isVolume = true)
{
    /// <summary>A goal that the game has set, and how far the value has got on its way there.</summary>
    sealed class Request(float to, float seconds)
    {
        public readonly float To = to, FramesInTotal = MathF.Max(seconds * SoundClip.Rate, 1);
        public float From, FramesDone;
        public bool Began;
    }

    Request? request;

    /// <summary>The current value, as the mixer uses it.</summary>
    public float Value { get; private set; } = value;

    /// <summary>The value that the game has last asked for.</summary>
    public float Goal { get; private set; } = value;

    /// <summary>Changes the value to a goal: gradually within the given seconds, or at once if they are 0.</summary>
    public void To(float goal, float seconds = 0)
    {
        Goal = goal;
        Volatile.Write(ref request, new(goal, seconds));
    }

    /// <summary>Moves the value on by a number of audio frames. Only the mixer's thread calls this.</summary>
    internal void Advance(int frames)
    {
        if (Volatile.Read(ref request) is not { } current) return;
        if (!current.Began)
        {
            current.From = Value;
            current.Began = true;
        }
        current.FramesDone += frames;
        float progress = MathF.Min(current.FramesDone / current.FramesInTotal, 1);
        if (progress < 1)
        {
            Value = isVolume ? FadeVolume(current.From, current.To, progress) : float.Lerp(current.From, current.To, progress);
            return;
        }
        Value = current.To;
        // The goal is reached, so remove it, unless the game has set a new one meanwhile.
        Interlocked.CompareExchange(ref request, null, current);
    }

    /// <summary>Returns a volume between two others. While one sound fades into another, their total loudness stays the same.</summary>
    static float FadeVolume(float from, float to, float progress)
    {
        float share = MathF.Pow(MathF.Sin(progress * MathF.PI / 2), 2);
        return MathF.Sqrt(from * from * (1 - share) + to * to * share);
    }
}
