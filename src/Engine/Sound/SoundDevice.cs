using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>
/// The computer's sound device, which may come and go. A thread of its own looks after it, since a system whose sound server has ended or hangs answers late or never.
/// </summary>
static unsafe class SoundDevice
{
    /// <summary>Milliseconds between two looks whether the device is still there, and between two tries to find one.</summary>
    const int LookInterval = 500, SearchInterval = 3000;

    /// <summary>A device that has not asked for sound for so many milliseconds rests.</summary>
    const int Patience = 2000;

    /// <summary>Frames that the device has in store, 43 ms. With half of them music breaks off while the machine has other work, and with more a tap would be heard too late.</summary>
    const int Store = 2048;

    static readonly Vector2[] given = new Vector2[1024];
    static SDL_AudioStream* stream;
    static long lastAsked = -Patience;

    /// <summary>Somebody may hear what is mixed. Else the game has to let the time pass for its sounds.</summary>
    public static bool IsListening => Environment.TickCount64 - Volatile.Read(ref lastAsked) < Patience;

    /// <summary>SDL also looks for changes of its sound devices when it listens to the window, and then nobody may take them away.</summary>
    public static Lock Ending { get; } = new();

    public static void Begin()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{Store}");
        new Thread(Follow) { IsBackground = true, Name = nameof(SoundDevice) }.Start();
    }

    static void Follow()
    {
        for (bool wasThere = true; ; Thread.Sleep(SearchInterval))
        {
            bool isThere = Open();
            if (isThere != wasThere) Log.Info(isThere ? "There is a sound device again." : "There is no sound device; the game goes on in silence.");
            wasThere = isThere;
            while (isThere && CountDevices() > 0) Thread.Sleep(LookInterval);
            Close();
        }
    }

    static bool Open()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) || CountDevices() == 0 || IsAlsaAlone()) return false;
        var wanted = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundClip.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, &Give, 0);
        Volatile.Write(ref lastAsked, Environment.TickCount64);
        return stream != null && SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Without a sound card ALSA still offers a device, and complains aloud at each try to open it.</summary>
    static bool IsAlsaAlone() => SDL_GetCurrentAudioDriver() == "alsa" && !(Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*p").Any());

    static void Close()
    {
        Volatile.Write(ref lastAsked, -Patience);
        // SDL tells of each device that is gone, and must have come to an end with it on the game's thread.
        Thread.Sleep(LookInterval);
        SDL_RunOnMainThread(&Pass, 0, true);
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
        lock (Ending) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    static int CountDevices()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices?.Count ?? 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Pass(nint user) { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Give(nint user, SDL_AudioStream* to, int wanted, int all)
    {
        Volatile.Write(ref lastAsked, Environment.TickCount64);
        fixed (Vector2* data = given)
            for (int left = wanted / sizeof(Vector2); left > 0; left -= given.Length)
            {
                int count = Math.Min(left, given.Length);
                Sounds.Mix(given.AsSpan(0, count));
                SDL_PutAudioStreamData(to, (nint)data, count * sizeof(Vector2));
            }
    }
}
