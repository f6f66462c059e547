namespace Quorlane.Client.Framework.Aulo;

/// <summary>Plays pieces of music one after the other, and starts again after the last one.</summary>
sealed class MediaPlayer
{
    /// <summary>Pieces of music that would repeat endlessly are only played once, and then fade out in this many seconds.</summary>
    const float FadeOutTime = 3;

    SoundClip[] pieces = [];
    PlayingSound? sound;
    /// <summary>The index of the current piece.</summary>
    int current;

    public bool IsPlaying => sound is { Paused: false };

    /// <summary>Starts the music in the given order. Returns false if there is no music, or if the order is unknown.</summary>
    public bool Play(AudioMediaPlayerPlayType type, IEnumerable<SoundClip> music)
    {
        switch (type)
        {
            case AudioMediaPlayerPlayType.Normal:
                pieces = [.. music];
                current = 0;
                break;
            case AudioMediaPlayerPlayType.Shuffle:
                pieces = [.. music.Shuffle()];
                current = 0;
                break;
            case AudioMediaPlayerPlayType.NowItem: break;
            default: return false;
        }
        Stop();
        if (pieces.Length == 0) return false;
        Begin();
        return true;
    }

    public bool Pause(bool paused)
    {
        if (sound == null) return false;
        sound.Paused = paused;
        return true;
    }

    public bool Stop()
    {
        if (sound == null) return false;
        sound.Stop();
        sound = null;
        return true;
    }

    public void Update()
    {
        if (sound == null) return;
        bool hasPlayedOnce = sound.IsOver || sound.Rounds > 0;
        if (!hasPlayedOnce) return;
        sound.Stop(FadeOutTime);
        current = (current + 1) % pieces.Length;
        Begin();
    }

    void Begin() => sound = Sounds.Play(pieces[current], new() { Group = Sounds.Group("MEDIA") });
}
