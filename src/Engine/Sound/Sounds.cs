using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Plays the sounds of the game. Without a sound device, nothing is heard, but each sound still takes its usual time.</summary>
public static class Sounds
{
    static readonly Vector2[] unheard = new Vector2[1024];
    static readonly Lock mixing = new();

    public static Mixer Mixer { get; private set; } = new();

    /// <summary>Starts to use the sound device of the computer, as soon as there is one.</summary>
    public static void Open() => SoundDevice.Begin();

    /// <summary>Starts a sound. If the clip is null, the sound has no length.</summary>
    public static PlayingSound Play(SoundClip? clip, SoundSettings? settings = null) => Mixer.Play(clip ?? SoundClip.Silence, settings);

    /// <summary>Fades one sound out while another one fades in. Together they are as loud as each of them alone.</summary>
    public static PlayingSound CrossFade(PlayingSound? from, SoundClip? to, float seconds, SoundSettings? settings = null)
    {
        from?.Stop(seconds);
        return Play(to, (settings ?? new()) with { FadeIn = seconds });
    }

    public static MixGroup Group(string name) => Mixer.Group(name);

    /// <summary>Called once per frame. Settles the promises of sounds. If there is no sound device, also lets time pass for the sounds.</summary>
    internal static void Advance()
    {
        // Mix the sounds here if no device does, because their time only passes while they are mixed.
        int framesLeft = SoundDevice.IsListening ? 0 : (int)(Clock.RealDelta * SoundClip.Rate);
        for (; framesLeft > 0; framesLeft -= unheard.Length) Mix(unheard.AsSpan(0, Math.Min(unheard.Length, framesLeft)));
        Mixer.Report();
    }

    /// <summary>Mixes the next audio frames of all sounds. The device and the game may call this at the same time.</summary>
    internal static void Mix(Span<Vector2> output)
    {
        lock (mixing) Mixer.Mix(output);
    }

    internal static void Reset() => Mixer = new();
}
