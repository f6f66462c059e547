namespace Quorlane.Engine;

/// <summary>How a sound is to be played.</summary>
public sealed record SoundSettings
{
    public float Volume { get; init; } = 1;

    /// <summary>-1 for the left ear alone, 1 for the right.</summary>
    public float Pan { get; init; }

    /// <summary>2 is an octave higher, and twice as fast.</summary>
    public float Pitch { get; init; } = 1;

    /// <summary>Seconds until it starts.</summary>
    public float Delay { get; init; }
    public float FadeIn { get; init; }

    /// <summary>Seconds into the sound where it starts.</summary>
    public float From { get; init; }

    /// <summary>"effects" when not set.</summary>
    public MixGroup? Group { get; init; }
}

/// <summary>A sound on its way: whoever started it steers it by this. Its properties are wishes, which the mixer follows without a click.</summary>
public sealed class PlayingSound
{
    readonly GlidingLevel volume, presence;

    internal PlayingSound(SoundClip clip, SoundSettings settings, MixGroup group)
    {
        (Clip, Settings, Group, Pan, Pitch) = (clip, settings, group, settings.Pan, settings.Pitch);
        volume = new(settings.Volume);
        presence = new(settings.FadeIn > 0 ? 0 : 1);
        if (settings.FadeIn > 0) presence.To(1, settings.FadeIn);
    }

    public SoundClip Clip { get; }
    public MixGroup Group { get; }

    /// <summary>Settles in the frame in which the sound is first heard. Every sound reports its start and then its end, once each, however it ends.</summary>
    public Promise Started { get; } = new();
    public Promise Ended { get; } = new();
    public bool IsOver => Ended.IsSettled;

    public float Volume
    {
        get => volume.Goal;
        set => volume.To(value, 0);
    }

    public float Pan { get; set; }
    public float Pitch { get; set; }
    public bool Paused { get; set; }

    /// <summary>Seconds into the sound, now.</summary>
    public float Position => (float)Frame / SoundClip.Rate;

    public void FadeTo(float goal, float seconds) => volume.To(goal, seconds);

    public void Stop(float fade = 0)
    {
        presence.To(0, fade);
        IsStopping = true;
    }

    // What the mixer's thread uses.
    internal SoundSettings Settings { get; }
    internal int Frame { get; set; }
    internal bool IsStopping { get; private set; }
    internal float Level => volume.Level * presence.Level * Group.Level;

    internal void Advance(int frames)
    {
        volume.Advance(frames);
        presence.Advance(frames);
    }
}
