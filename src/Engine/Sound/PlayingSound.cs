using System.Numerics;

namespace Quorlane.Engine;

/// <summary>How a sound is played.</summary>
public sealed record SoundSettings
{
    public float Volume { get; init; } = 1;

    /// <summary>From which side the sound comes: -1 is the left ear alone, 0 the middle, and 1 the right ear alone.</summary>
    public float Pan { get; init; }

    /// <summary>
    /// Where the sound comes from, as <see cref="PlayingSound.MoveTo"/> explains. If this is null, the sound has no place, and only <see cref="Pan"/>
    /// counts.
    /// </summary>
    public Vector3? Place { get; init; }

    /// <summary>The pitch and the speed of the sound: 2 is an octave higher and twice as fast.</summary>
    public float Pitch { get; init; } = 1;

    /// <summary>Seconds until the sound starts.</summary>
    public float Delay { get; init; }
    /// <summary>Seconds in which the sound gets louder at its beginning.</summary>
    public float FadeIn { get; init; }

    /// <summary>Where the sound starts, in seconds after the beginning of the clip.</summary>
    public float From { get; init; }

    /// <summary>The group to which the sound belongs; null for the group "effects".</summary>
    public MixGroup? Group { get; init; }
}

/// <summary>A sound that is being played. The code that has started it can change or stop it with this object.</summary>
public sealed class PlayingSound
{
    /// <summary>The volume that the game has chosen for this sound.</summary>
    readonly GlidingValue volume;
    /// <summary>A second volume, which fades the sound in and out. It is multiplied by the volume that the game has chosen.</summary>
    readonly GlidingValue presence;
    SoundPlace? place;

    internal PlayingSound(SoundClip clip, SoundSettings settings, MixGroup group)
    {
        Clip = clip;
        Settings = settings;
        Group = group;
        Pan = settings.Pan;
        Pitch = settings.Pitch;
        volume = new(settings.Volume);
        // "presence" is a second volume, which fades the sound in and out. It starts at 0 if the sound fades in.
        bool fadesIn = settings.FadeIn > 0;
        presence = new(fadesIn ? 0 : 1);
        if (fadesIn) presence.To(1, settings.FadeIn);
        if (settings.Place is { } position) place = new(position);
    }

    public SoundClip Clip { get; }
    public MixGroup Group { get; }

    /// <summary>
    /// Settled when the sound is first heard. Each sound settles this promise and then <see cref="Ended"/>, even if it is stopped early.
    /// </summary>
    public Promise Started { get; } = new();
    /// <summary>Settled when the sound has ended or was stopped.</summary>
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

    /// <summary>How often the loop of the clip has begun again.</summary>
    public int Rounds { get; internal set; }

    /// <summary>The current position in the clip, in seconds.</summary>
    public float Position => (float)Frame / SoundClip.Rate;

    public void FadeTo(float goal, float seconds) => volume.To(goal, seconds);

    /// <summary>Moves the sound to a place around the listener, who looks along z. Distant sounds are quieter.</summary>
    public void MoveTo(Vector3 goal, float seconds = 0)
    {
        if (place == null) place = new(goal);
        else place.MoveTo(goal, seconds);
    }

    /// <summary>Ends the sound.</summary>
    /// <param name="fade">Seconds in which the sound gets quieter before it ends.</param>
    public void Stop(float fade = 0)
    {
        presence.To(0, fade);
        IsStopping = true;
    }

    // Only the mixer's thread uses the members below.
    internal SoundSettings Settings { get; }
    internal int Frame { get; set; }
    internal bool IsStopping { get; private set; }

    /// <summary>The current volume for the left and for the right ear.</summary>
    internal Vector2 Level =>
        volume.Value * presence.Value * Group.Level * (place?.Level ?? SoundPlace.Sides(Pan));

    internal void Advance(int frames)
    {
        volume.Advance(frames);
        presence.Advance(frames);
        place?.Advance(frames);
    }
}

/// <summary>The place from which a sound comes.</summary>
sealed class SoundPlace(Vector3 at)
{
    /// <summary>The pan of a sound that comes exactly from one side. It is below 1, because each sound also reaches the other ear.</summary>
    const float Farthest = 0.8f;

    readonly GlidingValue x = new(at.X, isVolume: false), y = new(at.Y, isVolume: false), z = new(at.Z, isVolume: false);

    public Vector2 Level
    {
        get
        {
            float distance = MathF.Max(new Vector3(x.Value, y.Value, z.Value).Length(), 1);
            return Sides(x.Value / distance * Farthest) / distance;
        }
    }

    /// <summary>Returns the volumes for the left and for the right ear. The pan goes from -1 (left) to 1 (right).</summary>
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
