using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>All that the game lets hear. Without a sound device time passes for the sounds all the same, so that whoever waits for one goes on.</summary>
public static unsafe class Sounds
{
    /// <summary>A device that has not asked for sound for so many seconds is gone.</summary>
    const float Patience = 2;

    static readonly Vector2[] unheard = new Vector2[1024];
    static AudioStream stream;
    static long lastTime;
    static float stillFor;

    public static Mixer Mixer { get; private set; } = new();
    public static bool HasDevice { get; private set; }

    /// <summary>Connects to the computer's sound device. Without one the game goes on in silence.</summary>
    public static bool Open()
    {
        if (HasDevice) return true;
        // One line of ours says it better than several about drivers.
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Info);
        if (!Raylib.IsAudioDeviceReady())
        {
            Log.Warning("There is no sound device; the game goes on in silence.");
            return false;
        }
        stream = Raylib.LoadAudioStream(SoundClip.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        return HasDevice = true;
    }

    public static void Close()
    {
        if (!HasDevice) return;
        HasDevice = false;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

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
        if (HasDevice) WatchDevice();
        else
            for (int left = (int)(Clock.RealDelta * SoundClip.Rate); left > 0; left -= unheard.Length)
                Mixer.Mix(unheard.AsSpan(0, Math.Min(unheard.Length, left)));
        Mixer.Report();
    }

    internal static void Reset() => Mixer = new();

    static void WatchDevice()
    {
        stillFor = Mixer.Time == lastTime ? stillFor + Clock.RealDelta : 0;
        lastTime = Mixer.Time;
        if (stillFor < Patience) return;
        Log.Warning("The sound device no longer answers; the game goes on in silence.");
        Close();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* frames, uint count) => Mixer.Mix(new(frames, (int)count));
}
