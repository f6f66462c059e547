using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>The computer's sound device. It has a thread of its own, because the system may answer late or never.</summary>
static unsafe class SoundDevice
{
    /// <summary>Milliseconds between two checks whether the device still exists.</summary>
    const int CheckInterval = 500;
    /// <summary>Milliseconds between two attempts to find a device.</summary>
    const int SearchInterval = 3000;

    /// <summary>Milliseconds after which a device counts as inactive if it has not asked for sound.</summary>
    const int InactiveAfter = 2000;
    /// <summary>Stands for "never" as the time of the last request. It is so early that the device counts as inactive.</summary>
    const long LongAgo = -InactiveAfter;

    /// <summary>How many audio frames the device stores ahead. With fewer, there are gaps; with more, sounds come late.</summary>
    const int BufferedFrames = 2048;

    static readonly Vector2[] buffer = new Vector2[1024];
    static SDL_AudioStream* stream;
    static long lastRequestTime = LongAgo;

    /// <summary>Whether a device is asking for sound. If not, the game itself has to let time pass for its sounds.</summary>
    public static bool IsListening => Environment.TickCount64 - Volatile.Read(ref lastRequestTime) < InactiveAfter;

    /// <summary>Held while a sound device is closed, and while SDL handles events of the window. SDL must not do both at once.</summary>
    public static Lock DeviceLock { get; } = new();

    public static void Begin()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{BufferedFrames}");
        new Thread(KeepDeviceOpen) { IsBackground = true, Name = nameof(SoundDevice) }.Start();
    }

    /// <summary>Opens a sound device whenever there is one, and closes it when it has disappeared.</summary>
    static void KeepDeviceOpen()
    {
        bool wasThere = true;
        while (true)
        {
            bool isThere = Open();
            if (isThere != wasThere) Log.Info(isThere ? "There is a sound device again." : "There is no sound device; the game goes on in silence.");
            wasThere = isThere;
            while (isThere && CountDevices() > 0) Thread.Sleep(CheckInterval);
            Close();
            Thread.Sleep(SearchInterval);
        }
    }

    static bool Open()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) || CountDevices() == 0 || IsAlsaWithoutSoundCard()) return false;
        var wanted = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundClip.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, &SendSound, 0);
        Volatile.Write(ref lastRequestTime, Environment.TickCount64);
        return stream != null && SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Returns whether ALSA is used without a sound card. ALSA lists a device even then, but each attempt to open it would print an error.</summary>
    static bool IsAlsaWithoutSoundCard() =>
        SDL_GetCurrentAudioDriver() == "alsa" && !(Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*p").Any());

    static void Close()
    {
        // Mark the device as inactive. The game's thread then advances the sounds itself, so that they still end in time.
        Volatile.Write(ref lastRequestTime, LongAgo);
        // SDL may still use the stream until the game's thread has handled the loss of the device. So only destroy the stream afterwards.
        WaitUntilLossIsHandled();
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
        lock (DeviceLock) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    static void WaitUntilLossIsHandled()
    {
        // SDL reports the loss of a device to the game's thread as a task. Give this task time to arrive.
        Thread.Sleep(CheckInterval);
        // Wait until an empty task has run. Tasks run in order, so the earlier task that reports the lost device is then done, too.
        const bool WaitsForEnd = true;
        SDL_RunOnMainThread(&DoNothing, 0, WaitsForEnd);
    }

    static int CountDevices()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices?.Count ?? 0;
    }

    /// <summary>An empty task for the game's thread. When the task has run, that thread has finished all earlier tasks.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void DoNothing(nint user) { }

    /// <summary>Called by SDL when the device needs more sound.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void SendSound(nint user, SDL_AudioStream* to, int bytesWanted, int bytesInTotal)
    {
        // Remember when the device last asked for sound. This shows that it is active.
        Volatile.Write(ref lastRequestTime, Environment.TickCount64);
        fixed (Vector2* data = buffer)
            for (int framesLeft = bytesWanted / sizeof(Vector2); framesLeft > 0; framesLeft -= buffer.Length)
            {
                int count = Math.Min(framesLeft, buffer.Length);
                Sounds.Mix(buffer.AsSpan(0, count));
                SDL_PutAudioStreamData(to, (nint)data, count * sizeof(Vector2));
            }
    }
}
