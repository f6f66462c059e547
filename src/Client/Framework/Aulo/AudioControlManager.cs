namespace Quorlane.Client.Framework.Aulo;

/// <summary>Creates the audio project and the media player when they are first needed, and again after they have ended.</summary>
public sealed class AudioControlManager : Singleton<AudioControlManager>, IDestroyPrepareable
{
    AudioProject? project;
    AudioMediaPlayer? mediaPlayer;

    /// <summary>The audio project. The first access starts the audio server.</summary>
    public static AudioProject AudioProject => GetOrCreate(ref Instance.project, () => new(AuloSetting.AudioFileBasePath, AuloSetting.ProjectFileName));
    public static AudioMediaPlayer MediaPlayer => GetOrCreate(ref Instance.mediaPlayer, () => new());

    /// <summary>Whether the audio project is ready. Reading this property does not start the audio server.</summary>
    public static bool IsAudioProjectAvailable => Instance.project is { IsAvailable: true };

    public int PrepareDestroyPriority => 0;
    public bool IsIgnoredReBootDestroy => true;

    /// <summary>Sets the sample rate, in samples per second. Must be called before the first access to <see cref="AudioProject"/>.</summary>
    public static SetSampleRate SetSampleRate(int sampleRate)
    {
        var part = new SetSampleRate(sampleRate);
        part.Initialized();
        return part;
    }

    public IWaitObject PrepareDestroy(bool isReboot)
    {
        AuloLogger.Log("AuloManager PrepareDestroy Called");
        var request = new PrepareDestroyRequest();
        Run(FinishLater(request));
        return request;
    }

    static async Routine FinishLater(PrepareDestroyRequest request)
    {
        await Wait.NextFrame;
        request.Finalized(null);
    }

    static T GetOrCreate<T>(ref T? part, Func<T> create) where T : AudioPart
    {
        if (part is { IsEternalStatus: false }) return part;
        part = create();
        part.Initialized();
        return part;
    }
}
