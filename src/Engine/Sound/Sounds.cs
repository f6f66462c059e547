using System.Numerics;

namespace Quorlane.Engine;

/// <summary>All that the game lets hear. Without a sound device time passes for the sounds all the same, so that whoever waits for one goes on.</summary>
public static class Sounds
{
    static readonly Vector2[] unheard = new Vector2[1024];
    static readonly Lock mixing = new();

    public static Mixer Mixer { get; private set; } = new();

    /// <summary>From now on the computer's sound device is heard, whenever there is one.</summary>
    public static void Open() => SoundDevice.Begin();

    /// <summary>Starts a sound. A missing clip counts as a sound without length.</summary>
    public static PlayingSound Play(SoundClip? clip, SoundSettings? settings = null) => Mixer.Play(clip ?? SoundClip.Silence, settings);

    /// <summary>Lets one sound go while another comes, as loud together as each alone.</summary>
    public static PlayingSound CrossFade(PlayingSound? from, SoundClip? to, float seconds, SoundSettings? settings = null)
    {
        from?.Stop(seconds);
        return Play(to, (settings ?? new()) with { FadeIn = seconds });
    }

    public static MixGroup Group(string name) => Mixer.Group(name);

    internal static void Advance()
    {
        if (!SoundDevice.IsListening)
            for (int left = (int)(Clock.RealDelta * SoundClip.Rate); left > 0; left -= unheard.Length) Mix(unheard.AsSpan(0, Math.Min(unheard.Length, left)));
        Mixer.Report();
    }

    /// <summary>Gives what comes next. When a device comes or goes, it and the game may ask at the same time.</summary>
    internal static void Mix(Span<Vector2> output)
    {
        lock (mixing) Mixer.Mix(output);
    }

    internal static void Reset() => Mixer = new();
}
