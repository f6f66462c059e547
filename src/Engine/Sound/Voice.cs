using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Brings one sound into the mix, on the mixer's thread.</summary>
sealed class Voice(PlayingSound sound, Action<Action> report)
{
    readonly ClipReader reader = new(sound.Clip, Math.Max(0, (int)(sound.Settings.From * SoundClip.Rate)));
    int delay = (int)(sound.Settings.Delay * SoundClip.Rate);
    Vector2 gain;
    bool started;

    /// <summary>How loud it was in the last block; of a new sound, how loud it may get.</summary>
    public float Loudness { get; private set; } = sound.Settings.Volume;

    public string Name => sound.Clip.Name;
    public MixGroup Group => sound.Group;
    public bool Loops => sound.Clip.Loop != null;
    public bool IsStopping => sound.IsStopping;
    public void Stop() => sound.Stop();

    /// <summary>Adds the next block. False when the sound is over.</summary>
    public bool Mix(Span<Vector2> block, bool pausing)
    {
        pausing |= sound.Paused || sound.Group.Paused;
        if (sound.IsStopping && (delay > 0 || gain == Vector2.Zero && (started || pausing))) return End();
        if (pausing && gain == Vector2.Zero) return true;
        if (delay >= block.Length)
        {
            delay -= block.Length;
            return true;
        }
        sound.Advance(block.Length);
        var wanted = pausing ? Vector2.Zero : sound.Level;
        if (!started) Start(wanted);
        Add(block[delay..], wanted);
        delay = 0;
        sound.Frame = reader.Position;
        sound.Rounds = reader.Rounds;
        return !reader.IsOver || End();
    }

    /// <summary>Also for a sound that cannot be read any further.</summary>
    public bool End()
    {
        if (!started) Start(default);
        report(sound.Ended.Resolve);
        return false;
    }

    void Start(Vector2 wanted)
    {
        started = true;
        // Sounds begin in silence, and their first stroke must not be softened; only from the middle it takes a short rise.
        if (sound.Settings.From <= 0) gain = wanted;
        report(sound.Started.Resolve);
    }

    void Add(Span<Vector2> block, Vector2 wanted)
    {
        var step = (wanted - gain) / block.Length;
        float speed = Math.Clamp(sound.Pitch, 0.01f, 16), loudest = 0;
        foreach (ref var frame in block)
        {
            var value = reader.Read(speed) * (gain += step);
            frame += value;
            loudest = MathF.Max(loudest, MathF.Abs(value.X) + MathF.Abs(value.Y));
        }
        gain = wanted;
        Loudness = loudest;
    }
}
