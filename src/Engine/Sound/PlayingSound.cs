using System.Numerics;

namespace Quorlane.Engine;

/// <summary>How a sound is to be played.</summary>
public sealed record SoundSettings
{
    public float Volume { get; init; } = 1;

    /// <summary>-1 for the left ear alone, 1 for the right.</summary>
    public float Pan { get; init; }

    /// <summary>Where it comes from; see <see cref="PlayingSound.MoveTo"/>. By itself it is nowhere, and only <see cref="Pan"/> counts.</summary>
    public Vector3? Place { get; init; }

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
    readonly GlidingValue volume, presence;
    SoundPlace? place;

    internal PlayingSound(SoundClip clip, SoundSettings settings, MixGroup group)
    {
        Clip = clip;
        Settings = settings;
        Group = group;
        Pan = settings.Pan;
        Pitch = settings.Pitch;
        volume = new(settings.Volume);
        presence = new(settings.FadeIn > 0 ? 0 : 1);
        if (settings.FadeIn > 0) presence.To(1, settings.FadeIn);
        if (settings.Place is { } from) place = new(from);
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
        set => volume.To(value);
    }

    public float Pan { get; set; }
    public float Pitch { get; set; }
    public bool Paused { get; set; }

    /// <summary>How often its loop has begun anew.</summary>
    public int Rounds { get; internal set; }

    /// <summary>Seconds into the sound, now.</summary>
    public float Position => (float)Frame / SoundClip.Rate;

    public void FadeTo(float goal, float seconds) => volume.To(goal, seconds);

    /// <summary>Lets it wander around the listener, who is at zero, looks along z and has x to the right. Up to a distance of 1 it is as loud as it can be.</summary>
    public void MoveTo(Vector3 goal, float seconds = 0)
    {
        if (place == null) place = new(goal);
        else place.MoveTo(goal, seconds);
    }

    public void Stop(float fade = 0)
    {
        presence.To(0, fade);
        IsStopping = true;
    }

    // What the mixer's thread uses.
    internal SoundSettings Settings { get; }
    internal int Frame { get; set; }
    internal bool IsStopping { get; private set; }

    /// <summary>For the left and the right ear.</summary>
    internal Vector2 Level =>
        volume.Value * presence.Value * Group.Level * (place?.Level ?? SoundPlace.Sides(Pan));

    internal void Advance(int frames)
    {
        volume.Advance(frames);
        presence.Advance(frames);
        place?.Advance(frames);
    }
}

/// <summary>Where a sound comes from.</summary>
sealed class SoundPlace(Vector3 at)
{
    /// <summary>Also what sounds from the side reaches the other ear.</summary>
    const float Farthest = 0.8f;

    readonly GlidingValue x = new(at.X, isLevel: false), y = new(at.Y, isLevel: false), z = new(at.Z, isLevel: false);

    public Vector2 Level
    {
        get
        {
            float distance = MathF.Max(new Vector3(x.Value, y.Value, z.Value).Length(), 1);
            return Sides(x.Value / distance * Farthest) / distance;
        }
    }

    public static Vector2 Sides(float pan) => new(Math.Min(1, 1 - pan), Math.Min(1, 1 + pan));

    public void MoveTo(Vector3 goal, float seconds)
    {
        x.To(goal.X, seconds);
        y.To(goal.Y, seconds);
        z.To(goal.Z, seconds);
    }

    public void Advance(int frames)
    {
        x.Advance(frames);
        y.Advance(frames);
        z.Advance(frames);
    }
}
