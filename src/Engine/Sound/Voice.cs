using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Adds one sound to the mix. Only the mixer's thread uses this class.</summary>
sealed class Voice(PlayingSound sound, Action<Action> report)
{
    readonly ClipReader reader = new(sound.Clip, Math.Max(0, (int)(sound.Settings.From * SoundClip.Rate)));
    /// <summary>The number of frames until the sound starts.</summary>
    int delay = (int)(sound.Settings.Delay * SoundClip.Rate);
    /// <summary>The volume for the left and the right ear at the end of the last block.</summary>
    Vector2 gain;
    bool started;

    /// <summary>How loud the sound was in the last block. For a new sound, this is the volume from its settings.</summary>
    public float Loudness { get; private set; } = sound.Settings.Volume;

    public string Name => sound.Clip.Name;
    public MixGroup Group => sound.Group;
    public bool Loops => sound.Clip.Loop != null;
    public bool IsStopping => sound.IsStopping;
    public void Stop() => sound.Stop();

    /// <summary>Adds the next part of the sound to a block. Returns false if the sound has ended.</summary>
    public bool Mix(Span<Vector2> block, bool pausing)
    {
        pausing |= sound.Paused || sound.Group.Paused;
        bool isSilent = gain == Vector2.Zero;
        bool hasFadedOut = isSilent && (started || pausing);
        if (sound.IsStopping && (delay > 0 || hasFadedOut)) return End();
        if (pausing && isSilent) return true;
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

    /// <summary>
    /// Reports the end of the sound. Also called for a sound that cannot be read any further. Always returns false, because the sound has ended.
    /// </summary>
    public bool End()
    {
        if (!started) Start(default);
        report(sound.Ended.Resolve);
        return false;
    }

    /// <summary>Called when the first frame of the sound is due.</summary>
    void Start(Vector2 wanted)
    {
        started = true;
        // Clips begin with silence, so start at full volume. A gradual start would weaken the first beat. Only a sound that starts in the middle of its clip needs
        // one.
        if (sound.Settings.From <= 0) gain = wanted;
        report(sound.Started.Resolve);
    }

    /// <summary>Adds frames of the sound to a block. The volume changes gradually to the wanted one.</summary>
    void Add(Span<Vector2> block, Vector2 wanted)
    {
        var step = (wanted - gain) / block.Length;
        float speed = Math.Clamp(sound.Pitch, 0.01f, 16);
        float loudest = 0;
        foreach (ref var frame in block)
        {
            gain += step;
            var value = reader.Read(speed) * gain;
            frame += value;
            loudest = MathF.Max(loudest, MathF.Abs(value.X) + MathF.Abs(value.Y));
        }
        gain = wanted;
        Loudness = loudest;
    }
}
