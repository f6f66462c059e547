using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Adds one sound to the mix. Only the mixer's thread uses this class.</summary>
sealed class Voice(PlayingSound sound, Action<Action> report)
{
    readonly ClipReader reader = new(sound.Clip, Math.Max(0, (int)(sound.Settings.From * SoundClip.Rate)));
    /// <summary>The number of audio frames until the sound starts.</summary>
    int delay = (int)(sound.Settings.Delay * SoundClip.Rate);
    /// <summary>The volume for the left and the right ear at the end of the last block.</summary>
    Vector2 lastGain;
    bool hasStarted;

    /// <summary>How loud the sound was in the last block. For a new sound, this is the volume from its settings.</summary>
    public float Loudness { get; private set; } = sound.Settings.Volume;

    /// <summary>Whether the sound is over, so that the mixer can remove it.</summary>
    public bool HasEnded { get; private set; }

    public string Name => sound.Clip.Name;
    public MixGroup Group => sound.Group;
    public bool Loops => sound.Clip.Loop != null;
    public bool IsStopping => sound.IsStopping;
    public void Stop() => sound.Stop();

    /// <summary>Adds the next part of the sound to a block. Ends the sound if it is over.</summary>
    public void Mix(Span<Vector2> block, bool isPaused)
    {
        isPaused |= sound.Paused || sound.Group.Paused;
        // lastGain is the volume at the end of the last block.
        bool isSilent = lastGain == Vector2.Zero;
        if (sound.IsStopping && CanEndWithoutClick(isSilent, isPaused))
        {
            End();
            return;
        }
        if (isPaused && isSilent) return;
        bool startsAfterBlock = delay >= block.Length;
        if (startsAfterBlock) delay -= block.Length;
        else MixAudibleBlock(block, isPaused);
    }

    /// <summary>Returns whether a stopped sound can end without a click, because it has not begun yet or has faded out.</summary>
    bool CanEndWithoutClick(bool isSilent, bool isPaused)
    {
        bool isWaitingForStart = delay > 0;
        bool hasFadedOut = isSilent && (hasStarted || isPaused);
        return isWaitingForStart || hasFadedOut;
    }

    /// <summary>Adds the next part of the sound to a block of output. Ends the sound after its last part.</summary>
    void MixAudibleBlock(Span<Vector2> block, bool isPaused)
    {
        // Continue the gradual changes of the volume and the place. The sound itself is only read in Add.
        sound.Advance(block.Length);
        // Fade out a sound that is paused, and do not cut it off, so that there is no click.
        var targetVolume = isPaused ? Vector2.Zero : sound.Level;
        if (!hasStarted) Start(targetVolume);
        // A sound can start in the middle of this block.
        Add(block[delay..], targetVolume);
        delay = 0;
        sound.Frame = reader.Position;
        sound.Rounds = reader.Rounds;
        if (reader.IsOver) End();
    }

    /// <summary>Ends the sound and reports that. Also called if the sound cannot be read any further because of an error.</summary>
    public void End()
    {
        HasEnded = true;
        // Each sound reports its start before its end, even if it was stopped before it could be heard.
        if (!hasStarted) Start(default);
        report(sound.Ended.Resolve);
    }

    /// <summary>Reports the start of the sound, and sets its first volume.</summary>
    /// <param name="targetVolume">The volume for the left and the right ear.</param>
    void Start(Vector2 targetVolume)
    {
        hasStarted = true;
        // Clips begin with silence, so only a sound that starts in the middle needs a gradual start.
        if (sound.Settings.From <= 0) lastGain = targetVolume;
        report(sound.Started.Resolve);
    }

    /// <summary>Adds audio frames of the sound to a block. The volume changes gradually to the target volume.</summary>
    void Add(Span<Vector2> block, Vector2 targetVolume)
    {
        var step = (targetVolume - lastGain) / block.Length;
        float speed = Math.Clamp(sound.Pitch, 0.01f, 16);
        float loudest = 0;
        foreach (ref var frame in block)
        {
            lastGain += step;
            var value = reader.Read(speed) * lastGain;
            frame += value;
            loudest = MathF.Max(loudest, MathF.Abs(value.X) + MathF.Abs(value.Y));
        }
        lastGain = targetVolume;
        Loudness = loudest;
    }
}
