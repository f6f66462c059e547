namespace Quorlane.Engine;

/// <summary>
/// A level that glides. The game says where to and how fast; the mixer, on its own thread, moves it. Loudness, not the plain number,
/// changes evenly, so that two sounds that fade into each other stay as loud together as each was alone.
/// </summary>
sealed class GlidingLevel(float level)
{
    sealed class Glide(float to, float seconds)
    {
        public readonly float To = to, Frames = MathF.Max(seconds * SoundClip.Rate, 1);
        public float From, Done;
        public bool Began;
    }

    Glide? glide;

    public float Level { get; private set; } = level;

    /// <summary>Where it is going, or stands.</summary>
    public float Goal { get; private set; } = level;

    public void To(float goal, float seconds)
    {
        Goal = goal;
        Volatile.Write(ref glide, new(goal, seconds));
    }

    public void Advance(int frames)
    {
        if (Volatile.Read(ref glide) is not { } now) return;
        if (!now.Began) (now.From, now.Began) = (Level, true);
        float part = MathF.Min((now.Done += frames) / now.Frames, 1);
        float turned = MathF.Pow(MathF.Sin(part * MathF.PI / 2), 2);
        Level = part == 1 ? now.To : MathF.Sqrt(now.From * now.From * (1 - turned) + now.To * now.To * turned);
        // A newer wish that came meanwhile stays.
        if (part == 1) Interlocked.CompareExchange(ref glide, null, now);
    }
}
